/*
 * Tells what the other player holds or does before the flop, from one of three sources. A called
 * all-in is answered from the all-in solution, the player's own all-in from the range that calls
 * it, and everything else from the charts. The checks run in that order, and each returns at once,
 * so the chart part can count on an opponent being there. Both all-in helpers and the chart part
 * express hands as weights per class, which `winsWords` turns into the equity of the player's own
 * class.
 */
import { sumOf } from '../../../figures/sums';
import { type ClassWeights, writeRange } from '../../../poker/rangeText';
import { handClassOfCombo, handGridNames } from '../../../poker/startingHands';
import { capitalized } from '../../../words/forms';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { raiserRanges } from '../../allIn/allInWords';
import { deepJamAt } from '../../allIn/deepJam';
import { equitiesAgainst } from '../../allIn/jamOrFold';
import { chartBetween, gameOf } from '../../preflop/chartAtTable';
import { mixWords, playedMix } from '../../preflop/chartPlays';
import { CHART_FAMILIES, shareOfDeals } from '../../preflop/chartReading';
import { theSeat } from '../../seatLabels';
import { percent } from '../hands/kinds';
import type { Asked } from '../question/asked';
import { kindOf } from '../spot/nodeMeant';
import { classesMeant, type PreflopSpot, RAISES } from '../spot/preflopSpot';
import { linesOf } from './card';

/** What the other one has raised with, or how he answers the player's raise. */
export function hisHandsBeforeFlop(spot: PreflopSpot, asked: Asked): string {
  const { hand, play, allIn, versus, own, raises, isPlayed } = spot;
  if (allIn?.play === 'call' && isPlayed) return hisAllIn(spot, asked, allIn);
  // What he has had before the player's all-in is another question than what he calls it with.
  const isJammed = play.action.allin && (asked.matter !== 'hisHands' || raises === 0);
  // Three things make it a question about the player's all-in: he went all-in, there is no
  // opponent yet but an all-in answer exists, or he supposes an all-in of his own.
  const isOfJam =
    isJammed || (!versus && allIn) || asked.supposed.some(({ isOwn, deed }) => isOwn && deed === 'all-in');
  // The answer that the spot already has goes first, and `deepJamAt` is asked only where there is
  // none. Without a calling range the charts still get their turn below.
  const jam = isOfJam ? (allIn ?? deepJamAt(hand, play.actionIndex, spot.equities)) : null;
  if (jam?.calledWith) return answerToAllIn(spot, asked, jam, jam.calledWith);
  if (!versus) return 'Nobody else has come in yet.';
  // "If I 4-bet?" What he has now is what he raised with before.
  const ownRaise = asked.supposed.findLast(({ isOwn, isTold, deed }) => isOwn && !isTold && kindOf(deed) === 'raise');
  // `every` is true of an empty list, so a raise also counts when nothing is supposed.
  const hasRaised = play.action.type === 'raise' && asked.supposed.every(({ isTold }) => isTold);
  // If he had raised before the player did, "What does he have?" means that earlier raise, and
  // only a question about his play turns to the answer. With no raise before, there is nothing but
  // the answer to tell.
  const isAnswer = ownRaise !== undefined || (hasRaised && (raises === 0 || asked.matter === 'hisPlay'));
  // "How often does he 3-bet me?" names the raise that is meant.
  const namedRaise = Math.max(...asked.plays.map(deed => RAISES.indexOf(deed)));
  // With one raise so far, index 0 is what he raised with, and index 2 his answer, since the
  // player's own raise takes index 1. Where no raise is named, the maximum is -1 or, for an empty
  // list, -Infinity, and both fall through. An index outside the list gives no family, and so no
  // charts.
  const family = CHART_FAMILIES[namedRaise >= 0 ? namedRaise : isAnswer ? raises + 1 : raises - 1];
  const charts = family && chartBetween(family, versus, family === 'rfi' ? null : own, gameOf(hand, play.actionIndex));
  if (!charts) return "The charts don't know what he does there.";
  // Shares are taken of the hands that get this far, not of all deals: if 20% of deals arrive and
  // 5% raise, he raises 25%.
  const reached = sumOf(handGridNames, name => shareOfDeals({ [name]: charts.hands[name]!.reach }));
  const played = charts.plays.map(({ play, weights }) => ({ play, weights, share: shareOfDeals(weights) / reached }));
  // Folds have no entry among the plays, so they are what remains.
  const folds = 1 - sumOf(played, ({ share }) => share);
  // What he has done stands first. Against a raise, that is still open.
  const [first, ...others] = isAnswer ? played : played.toReversed();
  const shown = play.hisCards && handClassOfCombo(play.hisCards);
  // Hands that the question names go before the cards he has shown.
  const meant = asked.hands.length > 0 ? asked.hands : shown ? [{ words: shown, ranks: shown }] : [];
  const named = meant.flatMap(({ words, ranks }) => {
    if (!ranks) return [];
    // A prefix matches whole groups: "AK" takes in both AKs and AKo.
    const held = Object.entries(first!.weights).filter(([name]) => name.startsWith(ranks));
    const share = shareOfDeals(Object.fromEntries(held)) / shareOfDeals(first!.weights);
    // Only words that are themselves a class, such as "AKs", have an entry in the charts; others
    // get the share alone.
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
    winsWords(spot, first!.weights, `against the hands with which he ${first!.play}s`),
  );
}

function winsWords({ ownClass, equities }: PreflopSpot, range: ClassWeights, against: string): string {
  // The equities stand in the order of `handGridNames`, so the index of the class finds its own.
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
  // Risking 20bb to win a pot of 5bb has to work 20 / 25 = 80% of the time if a call always loses.
  const { potOdds, stack_bb: riskBb } = spot.play.input;
  const named = asked.hands.length > 0 ? classesMeant(asked, spot) : [];
  return linesOf(
    `**Everybody folds ${Math.round(own.unansweredPct ?? 0)}%** of the time to your all-in. With nothing it would have to work ${percent(riskBb / (riskBb + potOdds.potBB))}.`,
    ...named.map(name => `**${name} ${(calledWith[name] ?? 0) >= 0.5 ? 'calls' : 'folds'}.**`),
    `It is called with ${writeRange(calledWith) || 'hardly any hand'}.`,
    winsWords(spot, calledWith, 'against these'),
  );
}
