/*
 * Turns a solver spot and the hero's cards into what the preflop charts show: grid places, hand
 * classes, weights, facts and notes. A range is a list of percentages in grid order, and
 * gridIndexClass names each place, so a 50 becomes a weight of 0.5 and empty hands are left out.
 * heroCardsGridIndex counts places in the same order.
 */
import type { LibraryMatch } from '../../../bridge/service';
import type { Card } from '../../../poker/cards';
import { otherSide, type SolveSide } from '../../../poker/solverNode';
import { GRID_RANKS, gridCellClass } from '../../../poker/startingHands';
import type { ChartSpot } from '../../solves/handSolver';

/**
 * The cards may come as a list, as a pair of fields or as text such as AhKh. readCards brings them
 * all to a list.
 */
export type HeroCards = readonly Card[] | { card1?: Card; card2?: Card } | string | null;

const SIZE = GRID_RANKS.length;

/** The place of the hero's hand in the grid, counted row by row. -1 without two cards. */
export function heroCardsGridIndex(heroCards: HeroCards | undefined): number {
  const cards = readCards(heroCards);
  const ranks = cards.map(card => GRID_RANKS.indexOf(card.charAt(0)));
  // Too few cards, too many cards or an unknown rank all end here, so the sum below works with two
  // valid ranks.
  if (cards.length !== 2 || ranks.includes(-1)) return -1;
  // The highest rank has the lowest index, so the order in which the cards came does not matter.
  const [high, low] = [Math.min(...ranks), Math.max(...ranks)];
  const isSuited = cards[0]!.at(-1) === cards[1]!.at(-1);
  // Suited hands lie right of the diagonal, offsuit hands below it and pairs on it. AhKh gives 0 ×
  // 13 + 1 = 1, Kd with Ah gives 1 × 13 + 0 = 13, and two sevens give 7 × 13 + 7 = 98.
  return isSuited || high === low ? high * SIZE + low : low * SIZE + high;
}

function readCards(heroCards: HeroCards | undefined): readonly Card[] {
  if (!heroCards) return [];
  if (typeof heroCards === 'string') return heroCards.match(/[A-Z2-9][cdhs]/g) ?? [];
  if ('card1' in heroCards || 'card2' in heroCards) {
    // A missing card leaves a shorter list, which heroCardsGridIndex answers with -1.
    return [heroCards.card1, heroCards.card2].filter(card => card !== undefined);
  }
  return Array.isArray(heroCards) ? heroCards : [];
}

/**
 * The reverse of the row by row count: 98 is row 7, column 7.
 */
export const gridIndexClass = (index: number) => gridCellClass(Math.floor(index / SIZE), index % SIZE);

/** The parts of each starting hand that a chart still holds, as fractions. */
export const chartWeights = (range: readonly number[] = []): Record<string, number> =>
  Object.fromEntries(range.flatMap((pct, index) => (pct > 0 ? [[gridIndexClass(index), pct / 100]] : [])));

const POT_TYPE_WORDS: ReadonlyMap<string, string> = new Map([
  ['SRP', 'single-raised pot'],
  ['3BP', '3-bet pot'],
  ['4BP', '4-bet pot'],
  ['5BP', '5-bet pot'],
  ['LP1', 'limped pot'],
  ['LP2', 'limped pot'],
  ['LP3', 'limped pot'],
  ['SQZ', 'squeezed pot'],
]);

/**
 * A stack of 0 and an unlisted pot type drop out, while 99.6 reads as 100bb effective.
 */
export const spotFacts = ({ gameType, stackBb, potType }: ChartSpot): string[] =>
  [
    gameType === 'cash' ? 'Cash' : 'Tournament',
    stackBb ? `${Math.round(stackBb)}bb effective` : undefined,
    POT_TYPE_WORDS.get(potType),
  ].filter(fact => fact !== undefined);

/** The hero's side first. */
export const sidesOf = (heroSide: SolveSide | undefined): SolveSide[] =>
  heroSide === 'ip' ? ['ip', 'oop'] : ['oop', 'ip'];

/** The closest stored solve has other stacks. */
export const isNearbyStack = ({ result, usedStackBb, actualStackBb }: LibraryMatch) =>
  result === 'close' && Boolean(usedStackBb && actualStackBb) && usedStackBb !== actualStackBb;

export type ChartNote = { label: string; detail?: string };

export function chartRangeNotes({ gameType, stackBb, potBb, heroSide, players, library }: ChartSpot): ChartNote[] {
  const game = gameType === 'cash' ? 'cash' : 'tournament';
  const otherSeat = players[heroSide ? otherSide(heroSide) : 'oop']?.seat;
  const notes: (ChartNote | false | undefined | '' | 0)[] = [
    {
      label: 'Ranges from the preflop charts',
      detail: `${Math.round(stackBb)}bb ${game} charts. Each cell shows how much of that hand the player still holds on the flop.`,
    },
    otherSeat && {
      label: `${otherSeat} plays the chart`,
      detail: 'Their range is what the chart takes to this flop, not a read on this player.',
    },
    potBb && { label: `${Number(potBb.toFixed(1))}bb in the pot on the flop` },
    library && libraryNote(library),
  ];
  // Drops the entries whose seat, pot or library was missing. The list type has no null, which
  // would pass this test.
  return notes.filter(note => typeof note === 'object');
}

function libraryNote(library: LibraryMatch): ChartNote | undefined {
  if (library.result === 'new') return { label: 'Solved this flop for this hand' };
  // Comes before the general close match below, because a nearby stack is also a close result.
  if (isNearbyStack(library)) {
    const { usedStackBb, actualStackBb } = library;
    const detail = `Solved with ${usedStackBb}bb behind on the flop, you had ${actualStackBb}bb.`;
    return { label: 'Using a nearby stack depth', detail };
  }
  if (library.result === 'exact') return { label: 'Matching flop ready', detail: 'The stored solve is used as it is.' };
  if (library.result !== 'close') return undefined;
  return { label: 'Matching flop ready', detail: 'The closest stored solve of this spot is used.' };
}
