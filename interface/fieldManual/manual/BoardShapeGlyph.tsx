import { parseBoardArchetype } from '../../../insights/pool/boardArchetypes';

const TILE_COLORS: Record<string, { background: string; color: string }> = {
  H: { background: '#E8C266', color: '#1A1303' },
  M: { background: '#C8995E', color: '#1A1206' },
  L: { background: '#9AA2AB', color: '#101418' },
};
const HIGH_TOPS = 'AKQB';
const SIZE = 13;

/** The heights of three flop cards as tiles, the highest one by its name. */
export function BoardShapeGlyph({ archetype }: { archetype: string }) {
  const { top, shape } = parseBoardArchetype(archetype);
  const tiles = [{ letter: top, height: HIGH_TOPS.includes(top) ? 'H' : top }];
  for (const letter of shape.slice(1)) tiles.push({ letter, height: letter });
  return (
    <span className="inline-flex gap-0.5" data-fine-print aria-hidden>
      {tiles.map(({ letter, height }, place) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: a height may come three times, and they never change
          key={place}
          className="grid place-items-center rounded-[2px] font-extrabold font-mono text-[9px]"
          style={{ width: SIZE, height: Math.round(SIZE * 1.36), ...TILE_COLORS[height] }}
        >
          {letter}
        </span>
      ))}
    </span>
  );
}
