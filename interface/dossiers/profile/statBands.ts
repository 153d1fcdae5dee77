/** Where a value is extremely low, low, high and extremely high. */
export type StatCuts = readonly [number, number, number, number];
export type StatBand = 'extreme-low' | 'low' | 'normal' | 'high' | 'extreme-high';

/** A value on a bound belongs to the outer band. */
export function classifyStatBand(value: number, [veryLow, low, high, veryHigh]: StatCuts): StatBand {
  if (value <= veryLow) return 'extreme-low';
  if (value <= low) return 'low';
  if (value >= veryHigh) return 'extreme-high';
  return value >= high ? 'high' : 'normal';
}

const TEXT_TONES = {
  'extreme-low': 'text-[#E8B53B]',
  low: 'text-white/70',
  normal: 'text-white/35',
  high: 'text-white/70',
  'extreme-high': 'text-[#E8B53B]',
} satisfies Record<StatBand, string>;
const DOT_TONES = {
  'extreme-low': 'bg-[#E8B53B]',
  low: 'bg-white/40',
  normal: 'bg-white/15',
  high: 'bg-white/40',
  'extreme-high': 'bg-[#E8B53B]',
} satisfies Record<StatBand, string>;

export const statBandTextTone = (band: StatBand) => TEXT_TONES[band];
export const statBandDotTone = (band: StatBand) => DOT_TONES[band];

const WORDS = [
  { from: 500, word: 'Established', tone: 'text-[#19A84E]' },
  { from: 200, word: 'Likely Pattern', tone: 'text-text-2' },
  { from: 100, word: 'Emerging', tone: 'text-text-2' },
  { from: Number.NEGATIVE_INFINITY, word: 'Early Signal', tone: 'text-text-2' },
];
/** How far so many hands can be trusted. */
export const handConfidenceWord = (hands: number) => WORDS.find(({ from }) => hands >= from)!;

const OPPS_WORDS = [
  { from: 100, word: 'Established', tone: 'text-[#19A84E]' },
  { from: 40, word: 'Likely Pattern', tone: 'text-text-2' },
  { from: 15, word: 'Emerging', tone: 'text-[#E8B53B]' },
  { from: Number.NEGATIVE_INFINITY, word: 'Early Signal', tone: 'text-text-2' },
];
/** The same for decisions in one kind of spot, of which there are fewer. */
export const patternConfidenceWord = (opps: number) => OPPS_WORDS.find(({ from }) => opps >= from)!;
