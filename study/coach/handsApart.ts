import { roundTo } from '../../figures/rounding';
import { meanOf, sumOf } from '../../figures/sums';
import { type ActionKind, inThirdPerson, isSizedAggression } from '../../poker/actionCodes';
import type { Card } from '../../poker/cards';
import { chipsToBb } from '../../poker/numberFormats';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide } from '../../poker/solverNode';
import { handClassOfCombo } from '../../poker/startingHands';
import type { StreetNode } from '../../solver/street';
import { allOf, capitalized, eitherOf } from '../../words/forms';
import { handArchetypeOf } from '../archetype';
import { inBb } from '../commentRules';
import { leastLossBb } from '../grading';
import { reachOf } from '../nodePolicy';
import { codeWords, infinitiveWords, nounWords } from '../playWords';
import { comparedWith } from '../strengths';
import { outcomeOf } from './betReason';
import type { DecisionSpot } from './decisionSpot';
import { beside, weigh } from './makeUp';
import { mixOf, mostPlayed, percent } from './mix';
import { codesMeant } from './otherLines';
import { type Holding, isHolding, isKind } from './question/holdings';
import { answerTo, foldsTo } from './source/playSums';

/** "QT calls, but my queens fold?" What sets two hands apart that are played differently. Null for kinds of hands. */
export function handsApart(spot: DecisionSpot, named: readonly Holding[]): string | null {
  const hands = handsNamed(spot, named);
  if (!hands) return null;
  return spot.node.menu.includes('F') ? againstBet(spot, hands) : byFolds(spot, hands);
}

/** Two hands with which the solver comes here. The player's own one stands beside a single other one. */
function handsNamed({ node, combo }: DecisionSpot, named: readonly Holding[]): NamedHand[] | null {
  // "My JT suited" is the one that he holds.
  const all = named.length > 1 ? named : [...named, combo];
  const holdings = all.map(holding => (isHolding(holding, combo, node.board) ? combo : holding));
  const held = Object.values(node.combos)
    .flat()
    .filter(({ input_weight }) => input_weight > 0);
  const hands = holdings.map(name => ({
    name,
    combos: held.filter(one => isHolding(name, one.combo, node.board)).map(one => one.combo),
  }));
  const isVague = hands.some(({ name, combos }) => (isKind(name) && !/ high$/.test(name)) || combos.length === 0);
  return hands.length > 2 || isVague ? null : hands;
}

/** "Would 99 be a better call than TT?" By what the play gains over the other one with each. Null for any other question. */
export function betterOfTwo(spot: DecisionSpot, named: readonly Holding[], actions: readonly ActionKind[]) {
  const { node } = spot;
  const [type, ...others] = actions;
  const hands = named.length === 2 && type && type !== 'fold' && others.length === 0 ? handsNamed(spot, named) : null;
  const codes = type ? codesMeant(node.menu, type) : [];
  if (!hands || codes.length === 0) return null;
  const told = hands.map(({ name, combos }) => ({
    name,
    gain: gainOf(node, codes, combo => combos.includes(combo)),
    share: sumOf(mixOf(node, combo => combos.includes(combo))!, ({ code, share }) =>
      codes.includes(code) ? share : 0,
    ),
  }));
  const [best, other] = told.toSorted((a, b) => b.gain - a.gain) as [(typeof told)[0], (typeof told)[0]];
  const isAlike = !(best.gain - other.gain >= leastLossBb('inaccuracy', chipsToBb(node.pot)));
  const verdict = isAlike ? 'Neither is clearly better' : `${best.name} is better to ${infinitiveWords(type!)} with`;
  const shares = told.map(({ name, share }) => `${percent(share)} of the time with ${name}`);
  return [`**${verdict}.** The solver ${inThirdPerson(type!)} ${allOf(shares)}.`, handsApart(spot, named)]
    .filter(Boolean)
    .join(' ');
}

type NamedHand = { name: string; combos: string[] };

/** Each has its equity, and where the weaker one has more of it, the cards tell why. */
function againstBet({ node, decision }: DecisionSpot, hands: readonly NamedHand[]): string {
  const range = reachOf(node, otherSide(node.actor));
  const told = hands.map(({ name, combos }) => ({
    name,
    equity: meanOf(combos, combo => comboEquityVsRange(combo, range, node.board)?.equity ?? 0),
    better: takenFrom(combos, difference => difference > 0),
    worse: takenFrom(combos, difference => difference < 0),
  }));
  const equities = told.map(({ name, equity }) => `${name} has ${roundTo(equity * 100, 1)}%`);
  const [one, other] = told as [(typeof told)[0], (typeof told)[0]];
  // The hand with more equity leaves him more bluffs, or takes away more of what beats it.
  const more = one.equity > other.equity ? 1 : -1;
  const ofWorse = (other.worse - one.worse) * more;
  const ofBetter = (one.better - other.better) * more;
  const cards = Math.abs(one.equity - other.equity) < BY_CARDS && Math.max(ofWorse, ofBetter) >= CLEARLY;
  // What the weaker one can still become pays for its call.
  const [weaker, stronger] = one.equity < other.equity ? hands : hands.toReversed();
  const isLater = decision.input.stack_bb > 0;
  const drawn = isLater
    ? drawsOf(weaker!, node.board).filter(draw => !drawsOf(stronger!, node.board).includes(draw))
    : [];
  const neededPct = decision.input.potOdds.requiredEquity * 100;
  // "Queens have 30% and need 23%. Why do they fold?"
  const costly = told.filter(
    ({ equity }, place) =>
      isLater &&
      equity * 100 > neededPct &&
      mostPlayed(mixOf(node, one => hands[place]!.combos.includes(one))!).type === 'fold',
  );
  return [
    `Against the hands that bet here, ${allOf(equities)} equity, and a call needs ${roundTo(neededPct, 1)}%.`,
    costly.length > 0 && `But the bets still to come cost ${allOf(costly.map(({ name }) => name))} more than that.`,
    drawn.length > 0 && `${weaker!.name} can still make ${eitherOf(drawn)}, and wins more than this pot when it does.`,
    cards &&
      drawn.length === 0 &&
      `The cards matter: of the hands that ${ofWorse > ofBetter ? 'it beats' : 'beat it'}, ${allOf(told.map(({ name, better, worse }) => `${name} takes away ${percent(ofWorse > ofBetter ? worse : better)}`))}.`,
  ]
    .filter(Boolean)
    .join(' ');

  /** How much of such hands of his the cards make impossible. */
  function takenFrom(combos: readonly string[], isSuch: (difference: number) => boolean): number {
    return meanOf(combos, combo => {
      const differenceOf = comparedWith(combo, node.board);
      const such = range.filter(one => isSuch(differenceOf(one.combo)));
      return such.length > 0 ? 1 - weigh(beside(combo, such)) / weigh(such) : 0;
    });
  }
}
const CLEARLY = 0.02;
/** What is further apart is so by its strength. */
const BY_CARDS = 0.1;

/** "a flush", "a straight": what a hand needs one card for. */
function drawsOf({ combos }: NamedHand, board: readonly Card[]): string[] {
  const { drawFlags } = handArchetypeOf(combos[0]!, board);
  if (board.length === 5) return [];
  return [
    ...(drawFlags.includes('FLUSH_DRAW') ? ['a flush'] : []),
    ...(drawFlags.some(flag => ['OESD', 'GUTSHOT', 'DOUBLE_GUT'].includes(flag)) ? ['a straight'] : []),
  ];
}

/** "KJo bets, and KhJh doesn't?" Who folds beside their cards, what they have when called, and what they win without a bet. */
function byFolds(spot: DecisionSpot, hands: readonly NamedHand[]): string | null {
  const { node, opponent } = spot;
  const bets = mixOf(node)?.filter(({ code }) => isSizedAggression(code)) ?? [];
  const bet = bets.length > 0 ? mostPlayed(bets) : null;
  const his = bet && answerTo(spot, bet);
  if (!his) return null;
  const range = reachOf(node, otherSide(node.actor));
  const told = hands.map(({ name, combos }) => ({
    name,
    folds: meanOf(combos, combo => foldsTo(his, combo)[1]),
    called: meanOf(combos, combo => outcomeOf({ ...spot, combo }, bet.code)?.equity ?? 0),
    shown: meanOf(combos, combo => comboEquityVsRange(combo, range, node.board)?.equity ?? 0),
    gain: gainOf(node, [bet.code], combo => combos.includes(combo)),
  }));
  // Only what speaks for the hand that gains more by the bet is a reason.
  const [more, less] = told.toSorted((a, b) => b.gain - a.gain) as [(typeof told)[0], (typeof told)[0]];
  const isBluff = told.every(({ called }) => called < BLUFF_BELOW);
  const isMore = (figure: 'folds' | 'called' | 'shown') => more[figure] - less[figure] >= CLEARLY;
  const isLess = (figure: 'folds' | 'called' | 'shown') => less[figure] - more[figure] >= CLEARLY;
  const reasons = [
    (isBluff ? isMore('folds') : isMore('folds') || isLess('folds')) &&
      `To ${nounWords(codeWords(bet.code))} ${opponent} folds ${allOf(told.map(({ name, folds }) => `${percent(folds)} when you have ${name}`))}: your own cards take some of his hands away.`,
    isMore('called') &&
      `Against those that go on, ${allOf(told.map(({ name, called }) => `${name} has ${percent(called)}`))} equity.`,
    isBluff &&
      isLess('shown') &&
      `Without a bet ${allOf(told.map(({ name, shown }) => `${name} is good ${percent(shown)}`))} of the time, and what wins by a check has less to gain by a bluff.`,
  ].filter(Boolean);
  return reasons.length > 0
    ? reasons.join(' ')
    : `Between ${allOf(told.map(({ name }) => name))} hardly anything is different: ${opponent} folds as often, and they win about as much when called.`;
}
const BLUFF_BELOW = 0.3;

/** "Which missed draws are better to shove than AKo?" What a bet or raise gains over the best other play, for each hand of such a kind. */
export function betterOfKind(spot: DecisionSpot, holdings: readonly Holding[], actions: readonly ActionKind[]) {
  const { node } = spot;
  const [kind, ...kinds] = holdings.filter(isKind);
  const [name, ...names] = holdings.filter(holding => !isKind(holding));
  const codes = actions.filter(isSizedAggression).flatMap(type => codesMeant(node.menu, type));
  if (!kind || !name || kinds.length + names.length > 0 || codes.length === 0) return null;
  const own = gainOf(node, codes, combo => isHolding(name, combo, node.board));
  const others = Object.keys(node.combos)
    .map(hand => ({
      hand,
      gain: gainOf(node, codes, combo => handClassOfCombo(combo) === hand && isHolding(kind, combo, node.board)),
    }))
    .filter(({ gain }) => Number.isFinite(gain))
    .toSorted((a, b) => b.gain - a.gain);
  if (!Number.isFinite(own) || others.length === 0) return null;
  const better = others.filter(({ gain }) => gain - own >= 0.05).slice(0, MOST_BETTER);
  const play = capitalized(nounWords(codeWords(codes.at(-1)!)));
  const rival = node.menu.includes('F') ? 'a call or fold' : 'a check';
  const lead = (gain: number) => `${inBb(Math.abs(gain))} ${gain < 0 ? 'less' : 'more'}`;
  const [best] = others as [(typeof others)[0]];
  return better.length > 0
    ? `**Better than ${name}: ${allOf(better.map(({ hand }) => hand))}.** ${play} wins ${lead(best.gain)} than ${rival} with ${best.hand}, and ${lead(own)} with ${name}.`
    : `**None is better than ${name}.** ${play} wins ${lead(own)} than ${rival} with it, and ${lead(best.gain)} with ${best.hand}, the best of the others.`;
}
const MOST_BETTER = 6;

/** How much more such hands win by a bet or raise than by the best play without one. */
function gainOf(node: StreetNode, codes: readonly string[], isMeant: (combo: string) => boolean): number {
  const mix = mixOf(node, isMeant) ?? [];
  const bestOf = (isOf: (code: string) => boolean) =>
    Math.max(...mix.flatMap(({ code, evBb }) => (isOf(code) && evBb !== null ? evBb : [])));
  return bestOf(code => codes.includes(code)) - bestOf(code => !codes.includes(code) && !isSizedAggression(code));
}
