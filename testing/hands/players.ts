import { rankCodes } from '../../poker/ranking';
import type { CardCode } from './playStreet';
import type { Random } from './random';

/** How a player plays, as shares of 1. It stays with his name for a whole session. */
export type Style = {
  /** Starting hands he puts money in with, of those that he may open. */
  plays: number;
  /** How many of these he raises. */
  raises: number;
  /** How often he bets or raises after the flop when he might as well not. */
  attacks: number;
  /** How much worse than the price he still calls. Below 0 he folds too much. */
  clings: number;
  /** The same as `attacks` on turn and river, for who plays them otherwise. */
  goesOn?: number;
};

export const STYLES = {
  rock: { plays: 0.13, raises: 0.7, attacks: 0.35, clings: 0 },
  /** As his opponents do, taken together: a hero without any habit of his own. A regular folds more than they do. */
  average: { plays: 0.28, raises: 0.67, attacks: 0.52, clings: 0.08 },
  regular: { plays: 0.23, raises: 0.82, attacks: 0.5, clings: 0.03 },
  aggressive: { plays: 0.29, raises: 0.88, attacks: 0.65, clings: 0.05 },
  caller: { plays: 0.42, raises: 0.2, attacks: 0.2, clings: 0.14 },
  maniac: { plays: 0.55, raises: 0.65, attacks: 0.75, clings: 0.1 },
  /** Anything at any time: for hands full of rare things. */
  wild: { plays: 0.7, raises: 0.5, attacks: 0.6, clings: 0.3 },
  /** Dealt in, but not there: folds to every bet. */
  away: { plays: 0, raises: 0, attacks: 0, clings: 0 },
} satisfies Record<string, Style>;

/** What a player sees when it is his turn. */
export type Spot = {
  cards: readonly [CardCode, CardCode];
  board: readonly CardCode[];
  chips: number;
  inFront: number;
  /** What the best bet of this street has in front. */
  bet: number;
  pot: number;
  bigBlind: number;
  raises: number;
  /** Others who put money in without a raise, preflop. */
  callers: number;
  /** Others still in the hand. */
  opponents: number;
  /** Others who still have to act after him. */
  behind: number;
  isAggressor: boolean;
};

/** A number is the bet or raise that he would like to have in front of him; the rules may change it. */
export type Choice = 'fold' | 'call' | number;

export function decide(spot: Spot, style: Style, random: Random): Choice {
  const decideStreet = spot.board.length === 0 ? decidePreflop : decidePostflop;
  const choice = style === STYLES.away ? 'fold' : decideStreet(spot, style, random);
  return choice === 'fold' && spot.inFront >= spot.bet ? 'call' : choice;
}

function decidePreflop(spot: Spot, style: Style, random: Random): Choice {
  const { bigBlind, bet, raises, callers } = spot;
  const place = PREFLOP_PLACES[classOf(spot.cards)]!;
  const stackBb = (spot.chips + spot.inFront) / bigBlind;
  const allIn = spot.chips + spot.inFront;
  const openRange = Math.min(0.85, (style.plays * 3.6) / Math.max(spot.behind, 1.3));

  if (raises === 0) {
    if (place > openRange) return 'fold';
    if (stackBb < 11) return allIn;
    const isRaise = random.chance(style.raises) && place < openRange * (callers > 0 ? 0.6 : 1);
    return isRaise ? Math.round(bet * (random.between(4, 6) / 2) + callers * bigBlind) : 'call';
  }
  // Each raise before him leaves a smaller part of his hands.
  const raiseRange = [0.28 * style.plays * style.raises, 0.025, 0.012][raises - 1] ?? 0.006;
  const isBluff = raises === 1 && place < 0.45 && random.chance(0.05 * style.attacks);
  if (place < raiseRange || isBluff)
    return stackBb < 25 || raises > 2 ? allIn : Math.round(bet * (random.between(22, 32) / 10));
  const price = (bet - spot.inFront) / (spot.pot + bet - spot.inFront);
  const callRange = style.plays * ([0.55, 0.16, 0.07][raises - 1] ?? 0.05) * (price < 0.27 ? 1.4 : 1);
  return place < callRange ? 'call' : 'fold';
}

function decidePostflop(spot: Spot, style: Style, random: Random): Choice {
  const { bet, pot, board } = spot;
  const toCall = bet - spot.inFront;
  const strength = roughEquity(spot, random) ** (1 + 0.3 * (spot.opponents - 1));
  const attacks = board.length > 3 ? (style.goesOn ?? style.attacks) : style.attacks;
  const size = () => Math.round(bet + random.pick(BET_SIZES) * (pot + toCall));
  if (toCall === 0) {
    const isFirstBet = spot.isAggressor && board.length === 3;
    const wantsBet = strength > 0.68 ? 0.3 + attacks : attacks * (isFirstBet ? 0.85 : 0.25);
    return random.chance(wantsBet) ? Math.max(spot.bigBlind, size()) : 'call';
  }
  // Whoever bets, and bets again, has more than any two cards.
  const needed = 0.43 + 0.5 * (toCall / (pot + toCall)) + 0.08 * (board.length - 3) + 0.13 * spot.raises;
  if (strength > needed + 0.3 && random.chance(attacks * 0.6)) return size();
  if (random.chance(attacks * 0.04)) return size();
  return strength + style.clings > needed ? 'call' : 'fold';
}

const BET_SIZES = [0.33, 0.33, 0.5, 0.5, 0.66, 0.75, 1];

/** How often the cards beat one unknown hand, from a few tries: people don't know it any better. */
function roughEquity({ cards, board }: Spot, random: Random): number {
  const known = [...cards, ...board];
  let wins = 0;
  for (let i = 0; i < EQUITY_TRIES; i++) {
    const all = [...known];
    while (all.length < 9) {
      const card = random.below(52);
      if (!all.includes(card)) all.push(card);
    }
    const community = all.slice(2, 7);
    const mine = rankCodes([...community, all[0]!, all[1]!]);
    const theirs = rankCodes([...community, all[7]!, all[8]!]);
    wins += mine > theirs ? 1 : mine === theirs ? 0.5 : 0;
  }
  return wins / EQUITY_TRIES;
}

const EQUITY_TRIES = 12;

const classOf = ([a, b]: readonly [CardCode, CardCode]) => {
  const [high, low] = a > b ? [a >> 2, b >> 2] : [b >> 2, a >> 2];
  return (a & 3) === (b & 3) ? high * 13 + low : low * 13 + high;
};

/** For each class of starting hands: the share of all hands that is better. */
const PREFLOP_PLACES = preflopPlaces();

function preflopPlaces(): number[] {
  const classes = Array.from({ length: 169 }, (_, index) => {
    const [row, column] = [Math.floor(index / 13), index % 13];
    const [high, low] = [Math.max(row, column), Math.min(row, column)];
    const isPair = high === low;
    const suitedBonus = row > column ? 2.5 : 0;
    const worth = isPair ? 9 + 2 * high : high + low * 0.55 + suitedBonus - Math.min(high - low, 5) * 0.6;
    return { index, worth, combos: isPair ? 6 : row > column ? 4 : 12 };
  });
  const places = Array<number>(169).fill(0);
  let better = 0;
  for (const { index, combos } of classes.sort((a, b) => b.worth - a.worth)) {
    places[index] = better / 1326;
    better += combos;
  }
  return places;
}
