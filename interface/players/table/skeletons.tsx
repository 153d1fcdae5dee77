const ROWS = [1, 0.9, 0.8, 0.7, 0.6, 0.5, 0.4, 0.3];

/** Rows that are still coming, each fainter than the one above it. */
export const PlayersTableSkeleton = () => (
  <div className="animate-loading pt-9" aria-hidden>
    {ROWS.map(opacity => (
      <div key={opacity} className="flex h-14 items-center gap-3 border-line border-b px-3" style={{ opacity }}>
        <span className="size-[34px] rounded-full bg-white/8" />
        <span className="h-4 w-40 rounded bg-white/8" />
        <span className="ml-auto h-4 w-1/3 rounded bg-white/6" />
      </div>
    ))}
  </div>
);

const FACES = [1, 2, 3, 4, 5];

/** Two rows of players who are still coming, in the room that they will have. */
export const TopPlayersSkeleton = () => (
  <div className="animate-loading" aria-hidden>
    {['top', 'bottom'].map(row => (
      <div key={row} className="mt-5 flex gap-4">
        {FACES.map(face => (
          <span key={face} className="flex w-24 flex-col items-center gap-2">
            <span className="size-[52px] rounded-full bg-white/8" />
            <span className="h-3 w-16 rounded bg-white/6" />
          </span>
        ))}
      </div>
    ))}
  </div>
);
