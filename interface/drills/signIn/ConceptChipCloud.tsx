/*
 * Fills the background with rows of poker concepts as tilted chips, set against the right edge and
 * faded out by a mask towards the left and the bottom. It is pure decoration: hidden from screen
 * readers and deaf to the pointer. Tilt and delays are worked out from a chip's row and place, so
 * each render gives the same picture.
 */
import {
  Activity,
  ArrowUpRight,
  Crosshair,
  Gem,
  Layers,
  type LucideIcon,
  Percent,
  Scale,
  Shield,
  Target,
  Zap,
} from 'lucide-react';
import { classes } from '../../look';
import './signIn.css';

/**
 * The size is a key of SIZES, so a new size needs an entry there too.
 */
type Chip = [label: string, size: 'sm' | 'md' | 'lg', icon: LucideIcon];

/**
 * Labels serve as React keys within a row, and the first label is the key of the row, so no row
 * may be empty. The chip in row 2 at place 1 has the sum 3: it tilts by 3 % 3 - 1 = -1 degree and
 * starts after 2.1 s.
 */
const ROWS: Chip[][] = [
  [
    ['C-Betting', 'lg', Target],
    ['Defending', 'md', Shield],
    ['Value Bet', 'sm', Gem],
    ['Aggression', 'md', Zap],
  ],
  [
    ['Bluff Catching', 'md', Shield],
    ['Pot Control', 'lg', Scale],
    ['Barreling', 'sm', ArrowUpRight],
    ['Board Texture', 'lg', Layers],
  ],
  [
    ['Check-Raise', 'sm', Zap],
    ['Probe Betting', 'lg', Crosshair],
    ['Frequencies', 'md', Percent],
    ['Nut Advantage', 'sm', Gem],
  ],
  [
    ['Mixed Strategy', 'lg', Activity],
    ['3-Bet Pots', 'sm', ArrowUpRight],
    ['Thin Value', 'md', Gem],
  ],
  [
    ['Equity Denial', 'md', Shield],
    ['Polarization', 'lg', Activity],
    ['Semi-Bluff', 'md', Zap],
  ],
  [
    ['Range Advantage', 'lg', Layers],
    ['Sizing Tells', 'md', Scale],
    ['GTO Baseline', 'lg', Target],
  ],
];
/**
 * Larger chips also carry a higher --shine, from 0.12 to 0.3.
 */
const SIZES = {
  sm: 'h-8 px-3 text-[12px] [--shine:0.12]',
  md: 'h-10 px-4 text-[13px] [--shine:0.2]',
  lg: 'h-12 px-5 text-[15px] [--shine:0.3]',
};

/** What can be learnt here, far behind the question. */
export const ConceptChipCloud = () => (
  <div
    aria-hidden
    className="pointer-events-none absolute inset-0 flex flex-col justify-evenly overflow-hidden [mask-image:linear-gradient(to_left,black,transparent_55%),linear-gradient(black_55%,transparent)] [mask-composite:intersect]"
  >
    {ROWS.map((chips, row) => (
      <div
        key={chips[0]![0]}
        className="drill-chips flex justify-end gap-4"
        style={{ animationDelay: `${row * 0.1}s` }}
      >
        {chips.map(([label, size, Icon], place) => (
          <span
            key={label}
            className={classes(
              'drill-chip flex shrink-0 items-center gap-2 rounded-full border border-white/25 font-medium',
              SIZES[size],
            )}
            style={{ rotate: `${((row + place) % 3) - 1}deg`, animationDelay: `${(row + place) * 0.7}s` }}
          >
            <Icon size={14} strokeWidth={1.75} />
            {label}
          </span>
        ))}
      </div>
    ))}
  </div>
);
