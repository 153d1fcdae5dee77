import type { SolveSide } from '../../../poker/solverNode';
import type { StudyStreet } from '../../../study/solves';

type SideSizes = { bets: string[]; raises: string[] };
type NormalBetSizes = Record<StudyStreet, Record<SolveSide, SideSizes>>;

const LATER_SIZES = { bets: [33, 66], raises: [2.5] };
export const DEFAULT_BET_SIZES = {
  flop: { oop: { bets: [33, 66], raises: [3] }, ip: { bets: [33, 66], raises: [3] } },
  turn: { oop: LATER_SIZES, ip: LATER_SIZES },
  river: { oop: LATER_SIZES, ip: LATER_SIZES },
};

/** Reads the sizes of a solve. A list without more means bets only. */
export function normalizeBetSizes(betSizes: unknown): NormalBetSizes {
  const street = (name: StudyStreet) => {
    const { oop, ip } = asRecord(asRecord(betSizes)[name]);
    return { oop: sideSizes(oop), ip: sideSizes(ip) };
  };
  return { flop: street('flop'), turn: street('turn'), river: street('river') };
}

function sideSizes(sizes: unknown): SideSizes {
  if (Array.isArray(sizes)) return { bets: sizes.map(String), raises: [] };
  const { bets, raises } = asRecord(sizes);
  return { bets: asTexts(bets), raises: asTexts(raises) };
}

const asRecord = (value: unknown) => (typeof value === 'object' && value ? value : {}) as Record<string, unknown>;
const asTexts = (value: unknown) => (Array.isArray(value) ? value.map(String) : []);

/** "Flop 33 · 66 · raises 3x" */
export function betSizesText(betSizes: unknown): string {
  const { bets, raises } = normalizeBetSizes(betSizes).flop.oop;
  const betText = bets.map(size => rounded(size, 1)).join(' · ');
  const raiseText = raises.map(size => `${rounded(size, 2)}x`).join(' ');
  return [betText && `Flop ${betText}`, raiseText && `raises ${raiseText}`].filter(Boolean).join(' · ');
}

const rounded = (size: string, digits: number) =>
  Number.isFinite(Number(size)) ? String(Number(Number(size).toFixed(digits))) : size;
