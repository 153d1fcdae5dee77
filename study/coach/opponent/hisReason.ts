import { roundTo } from '../../../figures/rounding';
import { meanOf, sumOf } from '../../../figures/sums';
import { actionKindOf, inThirdPerson, isSizedAggression } from '../../../poker/actionCodes';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import type { StreetNode } from '../../../solver/street';
import { allOf, capitalized } from '../../../words/forms';
import { OWN_CHOICE_FROM } from '../../knownValues';
import { reachOf } from '../../nodePolicy';
import { codeWords, nounWords } from '../../playWords';
import { isRareLine } from '../../rareLine';
import type { DecisionSpot } from '../decisionSpot';
import { beside, playedByHand, weigh } from '../makeUp';
import {
  codesOf,
  mixOf,
  mixOfHolding,
  mostPlayed,
  type Play,
  PRACTICALLY_NEVER,
  percent,
  resultWords,
  shareOfType,
} from '../mix';
import { type OpponentPlace, opponentPlaceFor } from '../otherLines';
import type { CoachQuestion } from '../question/coachQuestion';
import { type Holding, isHolding, isKind } from '../question/holdings';
import { RANGE_ANSWERS } from '../rangeAnswers';
import { solvedPricePct } from '../source/playSums';
import { combosOf, heldThere, mixOfAlike } from '../strangeHand';
import { handsThat, nothingToDecide, replyAt } from './opponentAnswers';

/** "Why does he check?" What each play wins for him tells, what the player answers, and whose range is ahead. */
export function hisReason(spot: DecisionSpot, question: CoachQuestion): string {
  const { actions, holdings, condition, size } = question;
  const place = ownChoice(spot, question) ?? opponentPlaceFor(spot, actions, condition);
  if (!place) return nothingToDecide(spot, actions, condition);
  const { node } = place;
  const isDone = place.cause === null && spot.before && actions.includes(actionKindOf(spot.before.code));
  if (isDone && isRareLine(spot.node)) return NO_REASON;
  const played = replyAt(place, spot, question);
  const [holding] = holdings;
  const codes = actions.slice(0, 1).flatMap(type => codesOf(node.menu, type));
  // A kind has hands of all sorts, which are played differently for their own reasons.
  const own = holding ? mixOfHolding(node, holding) : mixOf(node);
  const alike = holding && !own ? mixOfAlike(node, holding) : null;
  const mix = own ?? alike?.mix;
  if (!mix) return played;
  const share = sumOf(mix, play => (codes.includes(play.code) ? play.share : 0));
  const isMixed = holding && isKind(holding) && share > PRACTICALLY_NEVER && share < NEARLY_ALWAYS;
  const byHand = isMixed && playedByHand(node, codes, holdings);
  const best = mostPlayed(mix);
  const asked = mix.filter(({ code }) => codes.includes(code));
  const other = asked.length > 0 && !asked.includes(best) ? mostPlayed(asked) : nextBest(mix, best);
  const sizes = size ? mix.filter(({ code }) => isSizedAggression(code)) : [];
  const compared = sizes.length > 1 ? sizes : other ? [best, other] : [];
  const values = isMixed ? null : valuesFor(compared, alike?.name ?? holding);
  // Who never folds has his price anyway.
  const isPriced = !values || (shareOfType(mix, 'fold') ?? 0) >= PRACTICALLY_NEVER;
  const bet = [best, ...(other ? [other] : []), ...mix].find(({ code }) => isSizedAggression(code));
  // "Why did he check top pair?"
  const [combo] = holding && !isKind(holding) ? combosOf(holding, node) : [];
  const isWrong = combo && codes.length > 0 && share < SELDOM;
  return [
    isWrong && `**The solver wouldn't ${actions[0] === 'all-in' ? 'go all-in with' : actions[0]} it.**`,
    holding && heldThere(holding, node),
    played,
    byHand && `Hand by hand he does so with ${byHand}.`,
    isPriced && priceForHim(place, share >= PRACTICALLY_NEVER ? codes : [best.code], holding, spot),
    values,
    bet &&
      (node.menu.includes('X') || codes.some(isSizedAggression)) &&
      ownFolds(spot, node, bet, holding, actions.includes('check')),
    holding && actions.includes('check') && betInvited(spot, node, holding),
    !holding && rangeReason(spot, best),
  ]
    .filter(Boolean)
    .join(' ');
}

const NO_REASON =
  'The solver practically never plays so, and knows no reason for it. People do so with a strong hand that wants to be paid, or with nothing at all.';

/** "Why doesn't he lead?" is about his own first choice, and not about his answer to the player. */
function ownChoice({ before }: DecisionSpot, { actions, condition }: CoachQuestion): OpponentPlace | null {
  const isOffered = before && actions.some(type => codesOf(before.node.menu, type).length > 0);
  return isOffered && !condition ? { node: before.node, cause: null } : null;
}

/** "Why would he call K9 there? He's crushed." What he needs, and what such hands have. Null where he answers no bet. */
function priceForHim(
  { node }: OpponentPlace,
  codes: readonly string[],
  holding: Holding | undefined,
  { combo }: DecisionSpot,
): string | null {
  const { menu, board, actor } = node;
  const [code] = codes;
  if (!menu.includes('F') || !code || codes.some(isSizedAggression)) return null;
  const all = beside(combo, Object.values(node.combos).flat())
    .filter(one => !holding || isHolding(holding, one.combo, board))
    .map(one => ({ combo: one.combo, weight: one.input_weight, share: one.frequencies[menu.indexOf(code)]! }));
  const played = all.map(one => ({ ...one, weight: one.weight * one.share })).filter(({ weight }) => weight > 0);
  if (played.length === 0) return null;
  const own = reachOf(node, otherSide(actor));
  const equity =
    sumOf(played, one => one.weight * (comboEquityVsRange(one.combo, own, board)?.equity ?? 0)) / weigh(played);
  const equityPct = roundTo(equity * 100, 1);
  const neededPct = solvedPricePct(node);
  const name = holding ? (isKind(holding) ? 'such a hand' : holding) : `what ${inThirdPerson(actionKindOf(code))}`;
  const figures = `A call needs ${neededPct}% equity, and ${name} has **${equityPct}%** against all hands with which you bet there, since he can't see yours`;
  if (Math.abs(equityPct - neededPct) < EVEN_PCT)
    return `${figures}. So a call and a fold are worth about the same to him.`;
  const isLast = board.length === 5 || Math.min(node.stack_oop, node.stack_ip) === 0;
  const isPaid = equityPct > neededPct;
  const isOften = weigh(played) / weigh(all) >= OWN_CHOICE_FROM;
  const isAgainst = holding && isOften && isPaid === (code === 'F');
  return isLast || !isAgainst
    ? `${figures}.`
    : `${figures}. But the bets still to come ${isPaid ? 'cost it that' : 'bring the rest'}.`;
}
const EVEN_PCT = 1;

/** Null where the play that he prefers seems to win less: what he does with the stronger of such hands wins more for another reason. */
export function valuesFor([best, ...others]: readonly Play[], holding: string | undefined): string | null {
  if (!best || others.length === 0 || [best, ...others].some(({ evBb }) => evBb === null)) return null;
  if (others.length === 1 && others[0]!.evBb! > best.evBb!) return null;
  const results = [best, ...others].map(play => `${nounWords(codeWords(play.code))} ${resultWords(play)}`);
  return `${capitalized(allOf(results))} for him${holding ? ` with ${holding}` : ' on average'}.`;
}

/** What he bets for, or why he doesn't. Null for a bet that nobody has learned to answer. */
function ownFolds(
  { nodeAfter, combo }: DecisionSpot,
  node: StreetNode,
  { code }: Play,
  holding: Holding | undefined,
  isCheckAsked: boolean,
): string | null {
  const own = nodeAfter(code, node);
  const mix = own && !isRareLine(own) ? mixOf(own) : null;
  const share = mix && shareOfType(mix, 'fold');
  if (!own || share === null) return null;
  const folds = `You fold ${percent(share)} of your range to ${nounWords(codeWords(code))}`;
  const hands =
    holding && !isKind(holding)
      ? beside(
          combo,
          combosOf(holding, node).map(one => ({ combo: one })),
        )
      : [];
  const goingOn = handsThat(
    own,
    own.menu.filter(one => one !== 'F'),
  );
  const equities = hands.flatMap(one => comboEquityVsRange(one.combo, goingOn, node.board)?.equity ?? []);
  if (equities.length === 0) return `${folds}.`;
  const equity = meanOf(equities, one => one);
  // "Why did he check top pair?"
  const isUnpaid = isCheckAsked && equity < PAID_FROM && comparedWithAll(hands, node) >= PAID_FROM;
  return `${folds}, and against the rest ${holding} has ${percent(equity)} equity.${isUnpaid ? ' So little that is worse would pay him.' : ''}`;
}

/** "Why did he check the nuts?" It may win as much when the player bets. Null where he doesn't, and for a hand that wants no bet. */
function betInvited({ nodeAfter, combo }: DecisionSpot, node: StreetNode, holding: Holding): string | null {
  const own = node.menu.includes('X') ? nodeAfter('X', node) : null;
  const mix = own && !isRareLine(own) ? mixOf(own) : null;
  const bets = sumOf(mix ?? [], ({ code, share }) => (isSizedAggression(code) ? share : 0));
  const hands = beside(
    combo,
    combosOf(holding, node).map(one => ({ combo: one })),
  );
  const isStrong = hands.length > 0 && comparedWithAll(hands, node) >= STRONG_FROM;
  return isStrong && bets >= OFTEN_BET
    ? `After his check you bet ${percent(bets)} of your range yourself, so a strong hand can wait for that.`
    : null;
}
const STRONG_FROM = 0.75;
const OFTEN_BET = 0.25;

/** What such a hand has against all that the player can hold there. */
const comparedWithAll = (hands: readonly { combo: string }[], node: StreetNode) =>
  meanOf(
    hands.flatMap(({ combo }) => comboEquityVsRange(combo, reachOf(node, otherSide(node.actor)), node.board) ?? []),
    ({ equity }) => equity,
  );
/** A bet that wins less than this against what calls it is none for value. */
const PAID_FROM = 0.55;

/** Who is ahead bets more. Null where the ranges don't speak for his play. */
function rangeReason(spot: DecisionSpot, { code }: Play): string | null {
  const lead = spot.block().rangeAdvantage?.equityDelta ?? 0;
  return (isSizedAggression(code) ? lead <= -CLEAR_LEAD : code === 'X' && lead >= CLEAR_LEAD)
    ? RANGE_ANSWERS.rangeAdvantage(spot)
    : null;
}
const NEARLY_ALWAYS = 0.97;
const SELDOM = 0.05;

/** In percentage points of equity. */
const CLEAR_LEAD = 4;

export const nextBest = (mix: readonly Play[], best: Play) =>
  mix.filter(play => play !== best && play.type !== best.type).toSorted((a, b) => (b.evBb ?? 0) - (a.evBb ?? 0))[0];
