import { meanOf, sum, sumOf } from '../../../figures/sums';
import type { HandRecord } from '../../../handHistory/handRecord';
import { simulateAllInEquity } from './allInEquity';
import { actionsOf, boardOf, foldersOf, heroOf, knownHoleCards, type PlacedAction, withRecord } from './recordedHand';

/** How the all-ins before the river ran against what the cards were worth. */
export type AllInEv = {
  evHands: number;
  /** The hero's mean share of the pots, from 0 to 1. */
  avgEquity: number;
  /** What he won beyond his share, in big blinds. */
  ranBb: number;
};

export type HandAllInEv = {
  actualBb: number;
  /** What the hero would have won on average. */
  evBb: number;
  equity: number;
};

export const summarizeAllInEv = (hands: HandAllInEv[]): AllInEv => ({
  evHands: hands.length,
  avgEquity: hands.length === 0 ? 0 : meanOf(hands, ({ equity }) => equity),
  ranBb: sumOf(hands, ({ actualBb }) => actualBb) - sumOf(hands, ({ evBb }) => evBb),
});

/** Null for a hand whose cards or chips are not all known. The hand's id is the seed, so the answer never changes. */
export const computeHandAllInEv = (handId: number, rawData: string): HandAllInEv | null =>
  withRecord(rawData, record => evOf(handId, record));

const VISIBLE_CARDS = new Map([
  ['flop', 3],
  ['turn', 4],
]);

function evOf(handId: number, record: HandRecord): HandAllInEv | null {
  const hero = heroOf(record);
  const bigBlind = hero.chips / hero.bb;
  const actions = actionsOf(record);
  const street = actions.findLast(({ action }) => action.allin)?.street ?? 'preflop';
  const paid = contributionsOf(record, actions);
  if (!(hero.bb > 0 && hero.chips > 0) || street === 'river' || !paid) return null;

  const folders = foldersOf(actions);
  const known = knownHoleCards(record);
  const stayed = [...paid].filter(([name, chips]) => chips > 0 && !folders.has(name)).map(([name]) => name);
  if (!stayed.includes(hero.name) || !stayed.every(name => known.has(name))) return null;
  const contestants = [...known.keys()].filter(name => stayed.includes(name));

  const board = boardOf(record).slice(0, VISIBLE_CARDS.get(street) ?? 0);
  const cardsOf = (name: string) => known.get(name)!;
  let [expected, contested, won] = [0, 0, 0];
  for (const pot of potsOf(paid, contestants)) {
    if (!pot.contestants.includes(hero.name)) continue;
    const others = pot.contestants.filter(name => name !== hero.name);
    if (others.length === 0) {
      expected += pot.chips;
      continue;
    }
    const equity = simulateAllInEquity(cardsOf(hero.name), others.map(cardsOf), board, handId);
    if (equity === null) return null;
    contested += pot.chips;
    won += equity * pot.chips;
  }
  const actualBb = hero.winLoss / bigBlind;
  if (contested === 0 || !Number.isFinite(actualBb)) return null;
  return { actualBb, evBb: (expected + won - paid.get(hero.name)!) / bigBlind, equity: won / contested };
}

const PAYING_ACTIONS = ['fold', 'check', 'call', 'bet', 'raise', 'allin', 'jam', 'post'];

/** What each player put into the pot. Null when it doesn't add up to the pot. */
function contributionsOf({ playerChips, totalPot }: HandRecord, actions: PlacedAction[]): Map<string, number> | null {
  const chipsLeft = new Map(playerChips.map(({ name, chipsAfter }) => [name, chipsAfter]));
  for (const { name, action } of actions) {
    const isKnown = PAYING_ACTIONS.includes(action.type) && typeof action.chipsAfter === 'number';
    if (name !== undefined && isKnown) chipsLeft.set(name, action.chipsAfter);
  }
  const paid = new Map(playerChips.map(({ name, chips }) => [name, Math.max(0, chips - chipsLeft.get(name)!)]));
  const pot = totalPot.amount;
  const excess = sum([...paid.values()]) - pot;
  const tolerance = Math.max(pot * 0.02, 1);
  if (!(pot > 0) || excess < -tolerance) return null;
  if (excess <= tolerance) return paid;

  // The rest of a bet that nobody called in full went back to who made it.
  const [[name, largest], [, second] = ['', 0]] = [...paid].sort(([, a], [, b]) => b - a) as [Paid, Paid?];
  return excess > largest - second + tolerance ? null : paid.set(name, largest - excess);
}

type Paid = [name: string, chips: number];

type Pot = { chips: number; contestants: string[] };
const MOST_POTS = 32;

/** The main pot and the side pots: each is as deep as the shortest stack that is left in it. */
function potsOf(paid: Map<string, number>, contestants: string[]): Pot[] {
  const left = new Map(paid);
  const pots: Pot[] = [];
  while (pots.length < MOST_POTS) {
    const inPot = contestants.filter(name => left.get(name)! > 0);
    if (inPot.length === 0) break;
    const depth = Math.min(...inPot.map(name => left.get(name)!));
    let chips = 0;
    for (const [name, rest] of left) {
      chips += Math.min(depth, rest);
      left.set(name, rest - Math.min(depth, rest));
    }
    pots.push({ chips, contestants: inPot });
  }
  return pots;
}
