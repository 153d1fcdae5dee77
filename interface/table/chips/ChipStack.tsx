import type { ChipColor } from './chipBreakdown';
import { chipPicture } from './chipPicture';

type Chip = { id: string; color: ChipColor };
type StackProps = {
  chips: Chip[];
  chipSize: number /** How far each chip stands out, in relation to its size. */;
  step: number;
};

/** Chips on top of each other, the first at the bottom. Those below lie in the shade. */
function Stack({ chips, chipSize, step }: StackProps) {
  const chipHeight = chipSize * 1.1;
  return (
    <div
      className="pointer-events-none relative shrink-0 select-none"
      style={{ width: chipSize, height: chipHeight + (chips.length - 1) * step * chipSize }}
    >
      {chips.map(({ id, color }, place) => (
        <img
          key={id}
          src={chipPicture(color)}
          alt=""
          draggable={false}
          className="absolute left-0 transition duration-150 starting:translate-y-1 starting:opacity-0"
          style={{
            width: chipSize,
            height: chipHeight,
            bottom: place * step * chipSize,
            filter: place < chips.length - 1 ? 'brightness(0.84)' : undefined,
          }}
        />
      ))}
    </div>
  );
}

type ChipStackProps = { color: ChipColor; count: number; chipSize: number };

export const ChipStack = ({ color, count, chipSize }: ChipStackProps) => (
  <Stack
    chips={Array.from({ length: count }, (_, place) => ({ id: `${color}-${place}`, color }))}
    chipSize={chipSize}
    step={0.2}
  />
);

/** Chips of several colours in one stack, where there is little room. */
export const MixedChipStack = ({ items, chipSize }: { items: Chip[]; chipSize: number }) => (
  <Stack chips={items} chipSize={chipSize} step={0.18} />
);
