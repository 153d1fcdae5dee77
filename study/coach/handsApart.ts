import { roundTo } from '../../figures/rounding';
import { meanOf } from '../../figures/sums';
import { isSizedAggression } from '../../poker/actionCodes';
import type { Card } from '../../poker/cards';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide } from '../../poker/solverNode';
import { allOf, eitherOf } from '../../words/forms';
import { handArchetypeOf } from '../archetype';
import { reachOf } from '../nodePolicy';
import { codeWords, nounWords } from '../playWords';
import type { DecisionSpot } from './decisionSpot';
import { beside, weigh } from './makeUp';
import { mixOf, mostPlayed, percent } from './mix';
import { type Holding, isHolding, isKind } from './question/holdings';
import { answerTo, foldsTo } from './source/playSums';
import { comparedWith } from './strengths';

/** "QT calls, but my queens fold?" What sets two hands apart that are played differently. Null for kinds of hands. */
export function handsApart(spot: DecisionSpot, named: readonly Holding[]): string | null {
  const { node, combo } = spot;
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
  if (
    hands.length > 2 ||
    hands.some(({ name, combos }) => (isKind(name) && !/ high$/.test(name)) || combos.length === 0)
  )
    return null;
  return node.menu.includes('F') ? againstBet(spot, hands) : byFolds(spot, hands);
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
  return [
    `Against the hands that bet here, ${allOf(equities)} equity, and a call needs ${roundTo(decision.input.potOdds.requiredEquity * 100, 1)}%.`,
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

/** "KJo bets, and KhJh doesn't?" */
function byFolds(spot: DecisionSpot, hands: readonly NamedHand[]): string | null {
  const bets = mixOf(spot.node)?.filter(({ code }) => isSizedAggression(code)) ?? [];
  const bet = bets.length > 0 ? mostPlayed(bets) : null;
  const his = bet && answerTo(spot, bet);
  if (!his) return null;
  const folds = hands.map(
    ({ name, combos }) => `${percent(meanOf(combos, combo => foldsTo(his, combo)[1]))} when you have ${name}`,
  );
  return `To ${nounWords(codeWords(bet.code))} ${spot.opponent} folds ${allOf(folds)}: your own cards take some of his hands away.`;
}
