import { cardFace, SuitIcon } from '../../table';

const COLORS: Record<string, string> = { h: '#f2706b', d: '#6ba6f2', c: '#5fc98a' };

/** A card as a word of a text, in the colour of its suit. */
export function CardText({ card }: { card: string }) {
  const { rank, suit, symbol } = cardFace(card);
  return (
    <span
      role="img"
      aria-label={rank + symbol}
      className="inline-flex items-center gap-px whitespace-nowrap font-bold"
      style={{ color: COLORS[suit] }}
    >
      {rank}
      <SuitIcon suit={suit} className="size-[0.8em]" />
    </span>
  );
}
