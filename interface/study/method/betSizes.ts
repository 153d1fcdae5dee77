import type { SolveSide } from '../../../poker/solverNode';
import { STREET_WORDS, type StudyStreet } from '../../../study/solves';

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
  if (Array.isArray(sizes)) return { bets: asTexts(sizes), raises: [] };
  const { bets, raisePcts, raises } = asRecord(sizes);
  // Earlier solves raised to so many times the bet.
  const factors = asTexts(raises).map(size => `${rounded(size, 2)}x`);
  return { bets: asTexts(bets), raises: [...factors, ...asTexts(raisePcts).map(size => `${rounded(size, 1)}%`)] };
}

const asRecord = (value: unknown) => (typeof value === 'object' && value ? value : {}) as Record<string, unknown>;
const asTexts = (value: unknown) => (Array.isArray(value) ? value.map(String) : []);

/**
 * "Flop 33 · 66 · raises 66%". Where the players differ, since each has the size in which he bet: "River BB 33 · 100 · raises 75%, BTN
 * 33 · 66 · raises 75%".
 */
export function betSizesText(
  betSizes: unknown,
  street: StudyStreet = 'flop',
  seats: Record<SolveSide, string> = { oop: 'OOP', ip: 'IP' },
): string {
  const { oop, ip } = normalizeBetSizes(betSizes)[street];
  const [first, last] = [sideText(oop), sideText(ip)];
  const text = first === last || !last ? first : `${seats.oop} ${first}, ${seats.ip} ${last}`;
  return text && `${STREET_WORDS[street]} ${text}`;
}

const sideText = ({ bets, raises }: SideSizes) =>
  [...bets.map(size => rounded(size, 1)), raises.length > 0 && `raises ${raises.join(' ')}`]
    .filter(Boolean)
    .join(' · ');

const rounded = (size: string, digits: number) =>
  Number.isFinite(Number(size)) ? String(Number(Number(size).toFixed(digits))) : size;
