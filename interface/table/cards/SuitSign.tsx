/**
 * Draws a suit as an SVG on a 24 by 24 grid, scaled to the size asked for. Heart, diamond and
 * spade are single paths, while anything without a path becomes a club of four circles and a stem.
 * A caller that wants nothing drawn for an unknown suit must therefore check first, as SuitGlyph
 * does.
 */
const PATHS: Record<string, string> = {
  h: 'M12 21.5C6.9 17.6 2 13.7 2 8.8 2 5.6 4.4 3.2 7.4 3.2c1.9 0 3.6 1 4.6 2.6 1-1.6 2.7-2.6 4.6-2.6 3 0 5.4 2.4 5.4 5.6 0 4.9-4.9 8.8-10 12.7z',
  d: 'M12 1.5 22.5 12 12 22.5 1.5 12z',
  s: 'M12 2c4.8 4.1 9.7 7.8 9.7 12 0 2.8-2.1 4.8-4.7 4.8-1.3 0-2.5-.5-3.4-1.4.2 1.8 1 3 2.4 4.2H8c1.4-1.2 2.2-2.4 2.4-4.2-.9.9-2.1 1.4-3.4 1.4-2.6 0-4.7-2-4.7-4.8C2.3 9.8 7.2 6.1 12 2z',
};
/**
 * The first circle fills the gap between the outer leaves: the lower two lie 10 apart but reach
 * only 4.2 each.
 */
const CLUB_LEAVES = [
  [12, 11.2],
  [12, 6.5],
  [7, 13.2],
  [17, 13.2],
];

/** A suit, drawn in the colour of the text. It is hidden from screen readers: say the card beside it. */
export function SuitSign({ suit, size = 12, className }: { suit: string; size?: number; className?: string }) {
  return (
    <svg viewBox="0 0 24 24" width={size} height={size} fill="currentColor" className={className} aria-hidden>
      {PATHS[suit] ? (
        <path d={PATHS[suit]} />
      ) : (
        <>
          {CLUB_LEAVES.map(([cx, cy]) => (
            <circle key={`${cx} ${cy}`} cx={cx} cy={cy} r="4.2" />
          ))}
          <path d="M9 14.5c0 3-.8 5.1-2.2 6.8h10.4c-1.4-1.7-2.2-3.8-2.2-6.8z" />
        </>
      )}
    </svg>
  );
}
