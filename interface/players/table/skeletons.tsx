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
