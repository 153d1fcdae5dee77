import { sumOf } from '../../../figures/sums';
import { type ClassWeights, writeRange } from '../../../poker/rangeText';
import { handClassOfCombo, handGridNames, swapComboCards } from '../../../poker/startingHands';
import type { WeightedCombo } from '../../../poker/weightedCombos';
import { capitalized } from '../../../words/forms';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { raiserRanges } from '../../allIn/allInWords';
import { deepJamAt } from '../../allIn/deepJam';
import { equitiesAgainst } from '../../allIn/jamOrFold';
import { heldWords } from '../../holdingWords';
import { chartBetween, gameOf } from '../../preflop/chartAtTable';
import { mixWords, playedMix } from '../../preflop/chartPlays';
import { CHART_FAMILIES, shareOfDeals } from '../../preflop/chartReading';
import { isRareLine } from '../../rareLine';
import { theSeat } from '../../seatLabels';
import { comparedWith } from '../../strengths';
import { examplesIn, kindOf, kindsWords, percent } from '../hands/kinds';
import { isAmong, type NamedHands } from '../hands/namedHands';
import type { Asked } from '../question/asked';
import { classesMeant, type PreflopSpot } from '../spot/preflopSpot';
import { equityAgainst, hisHandsAt, hisHandsWords, partOf } from '../spot/ranges';
import type { Spot } from '../spot/spot';
import { type Card, linesOf } from './card';

/** What he can hold, kind by kind: what beats the player, what doesn't, and whether he bluffs enough for a call. */
export const hisHandsCard: Card = {
  afterFlop(spot, asked) {
    const range = hisHandsAt(spot);
    const equity = equityAgainst(spot, range) ?? 0;
    return linesOf(
      ...asked.hands.map(named => againstNamed(spot, range, named)),
      `${capitalized(hisHandsWords(spot))}:`,
      ...aheadAndBehind(spot, range),
      bluffWords(spot, range) || `You win ${percent(equity)} against them.`,
    );
  },

  beforeFlop(spot, asked) {
    const { hand, play, allIn, versus, own, raises, isPlayed } = spot;
    if (!versus) return 'Nobody else has come in yet.';
    if (allIn?.play === 'call' && isPlayed) return hisAllIn(spot, asked, allIn);
    const isJammed = play.action.allin || asked.supposed.some(({ isOwn, deed }) => isOwn && deed === 'all-in');
    const jam = isJammed ? (allIn ?? deepJamAt(hand, play.actionIndex, spot.equities)) : null;
    if (jam?.calledWith) return answerToAllIn(spot, asked, jam, jam.calledWith);
    // What he has now is what he raised with before.
    const isAnswer =
      play.action.type === 'raise' &&
      asked.supposed.every(({ isTold }) => isTold) &&
      (raises === 0 || (raises < 3 && asked.matter === 'hisPlay'));
    const family = CHART_FAMILIES[isAnswer ? raises + 1 : raises - 1];
    const charts =
      family && chartBetween(family, versus, family === 'rfi' ? null : own, gameOf(hand, play.actionIndex));
    if (!charts) return "The charts don't know what he does there.";
    const reached = sumOf(handGridNames, name => shareOfDeals({ [name]: charts.hands[name]!.reach }));
    const played = charts.plays.map(({ play, weights }) => ({ play, weights, share: shareOfDeals(weights) / reached }));
    const folds = 1 - sumOf(played, ({ share }) => share);
    // What he has done stands first. Against a raise, that is still open.
    const [first, ...others] = isAnswer ? played : played.toReversed();
    const shown = play.hisCards && handClassOfCombo(play.hisCards);
    const meant = asked.hands.length > 0 ? asked.hands : shown ? [{ words: shown, ranks: shown }] : [];
    const named = meant.flatMap(({ words, ranks }) => {
      if (!ranks) return [];
      const held = Object.entries(first!.weights).filter(([name]) => name.startsWith(ranks));
      const share = shareOfDeals(Object.fromEntries(held)) / shareOfDeals(first!.weights);
      const mix = charts.hands[words] ? `The charts ${mixWords(playedMix(charts, words))} with ${words}. ` : '';
      return `${mix}**${capitalized(words)} is ${percent(share)}** of what he ${first!.play}s with.`;
    });
    const plays = [first!, ...others].map(
      ({ play, weights, share }) => `- **${play} ${percent(share)}**: ${writeRange(weights) || 'none'}`,
    );
    return linesOf(
      ...named,
      `${capitalized(theSeat(versus.name))}, by the charts${isAnswer ? ', against your raise' : ''}:`,
      [...plays, `- **fold ${percent(folds)}**`].join('\n'),
      ...winsWords(spot, { ...asked, hands: [] }, first!.weights, `against the hands with which he ${first!.play}s`),
    );
  },
};

const winsWords = (spot: PreflopSpot, asked: Pick<Asked, 'hands'>, range: ClassWeights, against: string): string[] =>
  classesMeant(asked, spot).map(name => {
    const equity = equitiesAgainst(range, spot.equities)[handGridNames.indexOf(name)]!;
    return `**${name} wins ${percent(equity)}** ${against}.`;
  });

/** With which hands he has gone all-in. */
const hisAllIn = (spot: PreflopSpot, asked: Asked, allIn: AllInAnswer) =>
  linesOf(
    raiserRanges(allIn),
    ...classesMeant(asked, spot).map(name => {
      const [pct] = allIn.hands[name]!.equityPcts;
      return pct !== undefined && `**${name} wins ${Math.round(pct)}%** against it.`;
    }),
    `A call needs ${Math.round(allIn.neededPct ?? 0)}%.`,
  );

/** How often he folds to the player's all-in, and how the hand does when he calls. */
function answerToAllIn(spot: PreflopSpot, asked: Asked, { hands }: AllInAnswer, calledWith: ClassWeights): string {
  const own = hands[spot.ownClass]!;
  return linesOf(
    `**Everybody folds ${Math.round(own.unansweredPct ?? 0)}%** of the time to your all-in.`,
    `It is called with ${writeRange(calledWith) || 'hardly any hand'}.`,
    ...winsWords(spot, asked, calledWith, 'against these'),
  );
}

/** "68% beat you now: …" and "32% don't: …" */
export function aheadAndBehind({ node: { board }, combo }: Spot, range: readonly WeightedCombo[]): string[] {
  const compare = comparedWith(combo, board);
  const better = range.filter(held => compare(held.combo) > 0);
  const worse = range.filter(held => compare(held.combo) < 0);
  const [ahead, behind] = [better, worse].map(some => kindsWords(some, board, 5, range));
  return [
    ahead ? `**${percent(partOf(better, range))} beat you now**: ${ahead}.` : '**Hardly anything beats you now.**',
    behind ? `**${percent(partOf(worse, range))} don't**: ${behind}.` : '',
  ];
}

/** "A king: 26% of his hands (KQs, KJs), and you win 12% against them." */
export function againstNamed(spot: Spot, range: readonly WeightedCombo[], named: NamedHands): string {
  const words = capitalized(named.words);
  const held = range.filter(one => isAmong(one.combo, named, spot.node.board));
  const share = partOf(held, range);
  const equity = equityAgainst(spot, held);
  if (share < 0.005 || equity === undefined) return `**${words}: practically never.**`;
  const examples = examplesIn(held);
  const such = examples === named.words ? '' : ` (${examples})`;
  return `**${words}: ${percent(share)}** of his hands${such}, and you win ${percent(equity)} against them.`;
}

/** The hand that he showed in the end tells whether luck was in it. */
export function againstShown(spot: Spot): string {
  const { hisCards } = spot.play;
  const equity = hisCards && !spot.hisDeed ? equityAgainst(spot, [{ combo: hisCards, weight: 1 }]) : undefined;
  return equity === undefined
    ? ''
    : `He showed ${swapComboCards(hisCards!)}, ${heldWords(hisCards!, spot.node.board)} there: against it you had **${percent(equity)}**.`;
}

/** What most people bluff with. */
const IS_BLUFF = /^(?:nothing|ace high|a missed .*)$/;

/** What his bluffs mean for a call. Empty before the river, where they can still improve. */
function bluffWords(spot: Spot, range: readonly WeightedCombo[]): string {
  const { odds, node } = spot;
  const bluffs = range.filter(({ combo }) => IS_BLUFF.test(kindOf(combo, node.board)));
  const [all, honest] = [range, range.filter(held => !bluffs.includes(held))].map(
    some => equityAgainst(spot, some) ?? 0,
  );
  if (!odds.isFacingBet || node.board.length < 5 || isRareLine(node)) return '';
  return `**${percent(partOf(bluffs, range))} are bluffs.** You win ${percent(all!)} against all of them and ${percent(honest!)} if he never bluffs, and a call needs ${percent(odds.requiredEquity)}.`;
}
