// No screen shows this yet.
import { type Card, type CardsInput, normalizeHoleCards } from './cards';

/** Two cards and how often they are played, usually from 0 to 1. */
export type RangeItem = { combo: Card[]; weight: number };
export type RangeItemInput = string | { combo: CardsInput; weight?: number | null };

/**
 * Reads a list, or a text such as "AhKh:0.5,QsQd". In a text a weight that is no weight only loses its combo; in a list it
 * is an error. A bad combo is an error in both.
 */
export function parseRange(input: string | readonly RangeItemInput[]): RangeItem[] {
  if (Array.isArray(input)) return input.map(normalizeRangeItem);
  if (typeof input !== 'string') throw new TypeError('Range must be a string or an array');
  return input
    .split(',')
    .map(piece => piece.trim().split(':'))
    .map(([combo = '', weight = '1']) => ({ combo, weight: Number(weight) }))
    .filter(({ combo, weight }) => combo !== '' && isWeight(weight))
    .map(normalizeRangeItem);
}

export function normalizeRangeItem(item: RangeItemInput): RangeItem {
  if (typeof item === 'string') return { combo: normalizeHoleCards(item), weight: 1 };
  if (item?.combo == null) throw new TypeError('Range items require a combo');
  const weight = Number(item.weight ?? 1);
  if (!isWeight(weight)) throw new RangeError(`Invalid range weight: ${item.weight}`);
  return { combo: normalizeHoleCards(item.combo), weight };
}

const isWeight = (weight: number) => Number.isFinite(weight) && weight >= 0;
