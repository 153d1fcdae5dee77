import { sumOf } from '../../../figures/sums';
import type { HandRecord } from '../../../handHistory/handRecord';
import { type ClassWeights, writeRange } from '../../../poker/rangeText';
import { handClassOfCombo, handGridNames } from '../../../poker/startingHands';
import { capitalized } from '../../../words/forms';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { raiserRanges } from '../../allIn/allInWords';
import { deepJamAt } from '../../allIn/deepJam';
import { equitiesAgainst } from '../../allIn/jamOrFold';
import { chartBetween, gameOf } from '../../preflop/chartAtTable';
import { mixWords, playedMix } from '../../preflop/chartPlays';
import { CHART_FAMILIES, type ChartFamily, shareOfDeals } from '../../preflop/chartReading';
import { type NamedSeat, seatOf } from '../../preflop/chartSpot';
import { decisionsBefore, raisesBefore } from '../../preflop/table';
import { theSeat } from '../../seatLabels';
import { percent } from '../hands/kinds';
import type { Asked } from '../question/asked';
import { kindOf } from '../question/deeds';
import { classesMeant, type PreflopSpot, RAISES } from '../spot/preflopSpot';
import type { StudiedPlay } from '../spot/studiedPlays';
import { linesOf } from './lines';

/** What the other one has raised with, or how he answers the player's raise. */
export function hisHandsBeforeFlop(spot: PreflopSpot, asked: Asked): string {
  const { hand, play, allIn, versus, raises, isPlayed } = spot;
  if (allIn?.play === 'call' && isPlayed) return hisAllIn(spot, asked, allIn);
  // What he has had before the player's all-in is another question than what he calls it with.
  const isJammed = play.action.allin && (asked.matter !== 'hisHands' || raises === 0);
  const isOfJam =
    isJammed ||
    (allIn && (!versus || (allIn.isOnlyChoice && raises === 0))) ||
    asked.supposed.some(({ isOwn, deed }) => isOwn && deed === 'all-in');
  const jam = isOfJam ? (allIn ?? deepJamAt(hand, play.actionIndex, spot.equities)) : null;
  if (jam?.calledWith) return answerToAllIn(spot, asked, jam, jam.calledWith);
  if (!versus) return 'Nobody else has come in yet.';
  const decision = hisDecision(spot, versus, asked);
  const { family, against, isLast } = decision;
  const charts = family && chartBetween(family, versus, against, gameOf(hand, play.actionIndex));
  if (!charts) return "The charts don't know what he does there.";
  const reached = sumOf(handGridNames, name => shareOfDeals({ [name]: charts.hands[name]!.reach }));
  const played = charts.plays.map(({ play, weights }) => ({ play, weights, share: shareOfDeals(weights) / reached }));
  const folds = 1 - sumOf(played, ({ share }) => share);
  // What he has raised with stands first, and else with what he calls.
  const [first, ...others] = isLast ? played.toReversed() : played;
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
    `${capitalized(theSeat(versus.name))}, by the charts${decision.words}:`,
    [...plays, `- **fold ${percent(folds)}**`].join('\n'),
    winsWords(spot, first!.weights, `against the hands with which he ${first!.play}s`),
  );
}

type HisDecision = {
  family: ChartFamily | undefined;
  /** Who has raised before him. */
  against: NamedSeat | null;
  /** ", against your raise" */
  words: string;
  /** Whether it was a raise that he has made. */
  isLast: boolean;
};

/** Which decision of his is asked about: the raise that is named, a raise that he has called, his answer to the player's, or what he has done. */
function hisDecision({ hand, play, own, raises }: PreflopSpot, versus: NamedSeat, asked: Asked): HisDecision {
  const named = Math.max(...asked.plays.map(deed => RAISES.indexOf(deed)));
  const called = named < 0 ? raiseCalledBy(hand, versus) : null;
  if (called)
    return {
      family: CHART_FAMILIES[called.raises],
      against: called.raiser,
      words: `, against ${theSeat(called.raiser.name)}`,
      isLast: false,
    };
  // "If I 4-bet?" What he has now is what he raised with before.
  const ownRaise = asked.supposed.findLast(({ isOwn, isTold, deed }) => isOwn && !isTold && kindOf(deed) === 'raise');
  const hasRaised = play.action.type === 'raise' && asked.supposed.every(({ isTold }) => isTold);
  const isAnswer = ownRaise !== undefined || (hasRaised && (raises === 0 || asked.matter === 'hisPlay'));
  const family = CHART_FAMILIES[named >= 0 ? named : isAnswer ? raises + 1 : raises - 1];
  return {
    family,
    against: family === 'rfi' ? null : isAnswer || named >= 0 ? own : raisedBy(hand, play, versus, own),
    words: isAnswer ? ', against your raise' : '',
    isLast: !isAnswer,
  };
}

/** Whom he has raised: mostly the player, but behind the two somebody else. */
function raisedBy(hand: HandRecord, { actionIndex }: StudiedPlay, { name }: NamedSeat, own: NamedSeat): NamedSeat {
  const raisers = raisesBefore(hand, actionIndex).map(({ playerIndex }) => seatOf(hand, playerIndex));
  return raisers[raisers.findLastIndex(seat => seat.name === name) - 1] ?? own;
}

/** "What did the button call with?" The raise of somebody else than the player that he has called, and which one it was. */
function raiseCalledBy(hand: HandRecord, { name }: NamedSeat): { raiser: NamedSeat; raises: number } | null {
  const isHis = ({ playerIndex }: { playerIndex: number }) => seatOf(hand, playerIndex).name === name;
  const last = decisionsBefore(hand, hand.actionScript.length).findLast(isHis);
  if (last?.action.type !== 'call') return null;
  const raises = raisesBefore(hand, last.index);
  const raiser = raises.at(-1)?.playerIndex;
  return raiser === undefined || raiser === hand.info.heroSeatIndex
    ? null
    : { raiser: seatOf(hand, raiser), raises: raises.length };
}

/** "KJs wins 37% against the hands with which he 4-bets." Empty where nobody has raised, or no chart knows with what. */
export function winsAgainstRaise(spot: PreflopSpot): string {
  const { versus, raises, own, hand, play } = spot;
  const family = CHART_FAMILIES[raises - 1];
  if (!versus || !family) return '';
  const against = family === 'rfi' ? null : raisedBy(hand, play, versus, own);
  const charts = chartBetween(family, versus, against, gameOf(hand, play.actionIndex));
  const raised = charts?.plays.find(({ play }) => play !== 'call');
  return raised ? winsWords(spot, raised.weights, `against the hands with which he ${raised.play}s`) : '';
}

function winsWords({ ownClass, equities }: PreflopSpot, range: ClassWeights, against: string): string {
  const equity = equitiesAgainst(range, equities)[handGridNames.indexOf(ownClass)]!;
  return `**${ownClass} wins ${percent(equity)}** ${against}.`;
}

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
  const { potOdds, stack_bb: riskBb } = spot.play.input;
  const named = asked.hands.length > 0 ? classesMeant(asked, spot) : [];
  return linesOf(
    `**Everybody folds ${Math.round(own.unansweredPct ?? 0)}%** of the time to your all-in.${asked.subject === 'neededFolds' ? ` With nothing it would have to work ${percent(riskBb / (riskBb + potOdds.potBB))}.` : ''}`,
    ...named.map(name => `**${name} ${(calledWith[name] ?? 0) >= 0.5 ? 'calls' : 'folds'}.**`),
    `It is called with ${writeRange(calledWith) || 'hardly any hand'}.`,
    winsWords(spot, calledWith, 'against these'),
  );
}
