/*
 * Decides which hands the list shows and in what order, without keeping any state. listedHands
 * filters first and then sorts what is left, by way of the tables HAND_FILTERS and HAND_SORTS,
 * which also feed the tabs and the sort menu. An unknown filter lets all hands through, and an
 * unknown key gives the usual order. The orders by hand number rely on hands that come in oldest
 * first.
 */
import { lossOfHand } from '../../../study/lossOfHand';
import type { SessionHand } from '../sessionHand';

/** Which hands the list can show. */
export const HAND_FILTERS = [
  { value: 'all', label: 'All', holds: () => true },
  { value: 'vpip', label: 'Vpip', holds: hand => hand.is_vpip === 1 },
  { value: 'won', label: 'Won', holds: hand => (hand.hero_winning ?? 0) > 0 },
  { value: 'lost', label: 'Lost', holds: hand => (hand.hero_winning ?? 0) < 0 },
  { value: 'analyzed', label: 'Analyzed', holds: hand => hand.analysis_status === 'complete' },
] as const satisfies { value: string; label: string; holds: (hand: SessionHand) => boolean }[];

type Compare = (a: SessionHand, b: SessionHand) => number;
/**
 * A missing result counts as 0, here as in the filters, so such a hand is neither won nor lost and
 * stands between the two.
 */
const byProfit: Compare = (a, b) => (a.hero_winning ?? 0) - (b.hero_winning ?? 0);
const byPot: Compare = (a, b) => (a.total_pot_bb ?? 0) - (b.total_pot_bb ?? 0);

export const USUAL_SORT = 'hand_asc';

/** `short` stands on the button that opens the choice. */
export const HAND_SORTS: {
  key: string;
  label: string;
  short: string;
  /**
   * May return the very array it was given, as the usual order does, but must not change it.
   * worstFirst can stand in this table before its definition only because it is a function
   * declaration.
   */
  sort: (hands: SessionHand[]) => SessionHand[];
}[] = [
  { key: 'score_asc', label: 'Mistakes, biggest GTO gap first', short: 'Mistakes', sort: worstFirst },
  { key: USUAL_SORT, label: 'Hand #, oldest first', short: 'Hand #', sort: hands => hands },
  { key: 'hand_desc', label: 'Hand #, newest first', short: 'Hand #', sort: hands => hands.toReversed() },
  {
    key: 'profit_desc',
    label: 'Profit, best first',
    short: 'Profit',
    // The arguments are swapped instead of the result reversed, because a reversal would also turn
    // equal hands around: two wins of 5 at places 1 and 3 have to stay 1, 3.
    sort: hands => hands.toSorted((a, b) => byProfit(b, a)),
  },
  { key: 'profit_asc', label: 'Profit, worst first', short: 'Profit', sort: hands => hands.toSorted(byProfit) },
  {
    key: 'pot_desc',
    label: 'Pot Size, biggest first',
    short: 'Pot',
    sort: hands => hands.toSorted((a, b) => byPot(b, a)),
  },
  { key: 'pot_asc', label: 'Pot Size, smallest first', short: 'Pot', sort: hands => hands.toSorted(byPot) },
];

/** By what they cost, or where nobody has a price by their score. Most hands of a long session have neither, and need no sorting. */
function worstFirst(hands: SessionHand[]): SessionHand[] {
  const scoreOf = ({ analysis }: SessionHand) => analysis?.handScore ?? null;
  // Equal losses subtract to 0, and only then the score decides, lowest first. Losses of 2.8, 0.8
  // and 0.8 with the scores 72, 35 and 10 give the order 72, 10, 35. The sort in place works on
  // the new array from `map`, so `hands` stays as it was.
  const scored = hands
    .filter(hand => scoreOf(hand) !== null)
    .map(hand => ({ hand, score: scoreOf(hand)!, lossBb: lossOfHand(hand.analysis) }))
    .sort((a, b) => b.lossBb - a.lossBb || a.score - b.score)
    .map(({ hand }) => hand);
  return [...scored, ...hands.filter(hand => scoreOf(hand) === null)];
}

export const handSort = (key: string) =>
  HAND_SORTS.find(sort => sort.key === key) ?? HAND_SORTS.find(sort => sort.key === USUAL_SORT)!;

/** The hands that the list shows, in its order. Equal ones stay as they were played. */
export const listedHands = (hands: SessionHand[], filter: string, sortKey: string) =>
  handSort(sortKey).sort(hands.filter(HAND_FILTERS.find(({ value }) => value === filter)?.holds ?? (() => true)));

export const handFilterTabs = (hands: SessionHand[]) =>
  HAND_FILTERS.map(({ value, label, holds }) => {
    let count = 0;
    for (const hand of hands) if (holds(hand)) count++;
    return { value, label, count };
  });
