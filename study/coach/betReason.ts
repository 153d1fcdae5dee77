import { sumOf } from '../../figures/sums';
import { actionSizeOf, isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide } from '../../poker/solverNode';
import type { StreetNode } from '../../solver/street';
import { handArchetypeOf } from '../archetype';
import { inBb } from '../commentRules';
import { reachOf } from '../nodePolicy';
import { codeWords, nounWords } from '../playWords';
import { isRareLine } from '../rareLine';
import { comparedWith } from '../strengths';
import { strongestOf } from '../strongest';
import { shortOutsWords } from './cards/outs';
import type { DecisionSpot } from './decisionSpot';
import { beside, type WeighedHand, weigh } from './makeUp';
import { mixOf, PRACTICALLY_NEVER, percent, shareOfType } from './mix';

/** So much that it chases away whom the player beats. */
const MANY_FOLDS = 0.3;
const NEARLY_ALL = 0.9;
const SOME_BETTER = 0.2;

/** So many that a bet is no bluff, though better hands call it, too. */
const MANY_WORSE = 0.25;

/** From here on it says more which better hands fold than what the worse ones could still win. */
const MANY_BETTER = 0.1;

/**
 * What a bet or raise is good for with the player's own hand: worse hands pay it, or others fold that would win often enough. Null
 * where nobody has learned to answer it.
 */
export function betReason({ node, combo, opponent, nodeAfter }: DecisionSpot, code: string): string | null {
  const answer = answerTo({ node, combo, nodeAfter }, code);
  if (!answer) return null;
  const { hands, folded, going, foldedShare, left } = answer;
  const worseGoing = sumOf(hands, hand => (hand.difference < 0 ? hand.going : 0)) / going;
  if (worseGoing > 0.5) {
    return `Worse hands pay: ${opponent} goes on with ${percent(going / (folded + going))} of his hands, and ${percent(worseGoing)} of these are worse than yours.`;
  }
  if (foldedShare < PRACTICALLY_NEVER) return null;
  const betterFolded = sumOf(hands, hand => (hand.difference > 0 ? hand.folded : 0)) / folded;
  const foldedRange = hands.flatMap(hand => (hand.folded > 0 ? { combo: hand.combo, weight: hand.folded } : []));
  const stillWon = 1 - (comboEquityVsRange(combo, foldedRange, node.board)?.equity ?? 1);
  if (stillWon < PRACTICALLY_NEVER) return null;
  const given =
    betterFolded >= MANY_BETTER
      ? `, and ${percent(betterFolded)} of these are better than yours`
      : `, which would still win ${percent(stillWon)} of the pots against yours`;
  const atRisk = actionSizeOf(code) / (actionSizeOf(code) + node.pot);
  // Measured by the share that is told.
  const isPaidByFolds = !node.menu.includes('F') && (left ? folded / (folded + going) : foldedShare) > atRisk;
  return [
    `${opponent} folds **${percent(foldedShare)}** of his hands${left} to ${node.menu.includes('F') ? 'a raise' : 'a bet'}${given}.`,
    isPaidByFolds
      ? `That alone pays for the bet, which must work ${percent(atRisk)} of the time.`
      : worseGoing >= MANY_WORSE && `Of those that go on, ${percent(worseGoing)} are worse than yours.`,
    shortOutsWords(combo, node.board),
  ]
    .filter(Boolean)
    .join(' ');
}

/** What speaks against a bet or raise: few fold, and what goes on is better. Null where that isn't so. */
export const betFault = (spot: AnswerSpot, code: string): string | null =>
  aheadWords(spot, code) ?? lessPaidWords(spot, code);

/** "Why only call with a set?" What speaks against a raise in place of the call. Null where nothing does. */
export function raiseFault(spot: AnswerSpot, code: string): string | null {
  const fault = betFault(spot, code);
  return fault?.startsWith(spot.opponent) ? `If you raise, ${fault}` : fault;
}

/** Most of what goes on is better. */
function aheadWords({ node, combo, opponent, nodeAfter }: AnswerSpot, code: string): string | null {
  const answer = answerTo({ node, combo, nodeAfter }, code);
  const betterGoing = answer ? betterShare(answer) : 0;
  return answer && betterGoing > 0.5
    ? `${opponent} goes on with ${percent(1 - answer.foldedShare)} of his hands${answer.goingLeft}, and ${percent(betterGoing)} of these are better than yours.`
    : null;
}

/** A bet is called by some better hands, or loses worse ones that could still pay. */
function lessPaidWords({ node, combo, opponent, nodeAfter }: AnswerSpot, code: string): string | null {
  const answer = answerTo({ node, combo, nodeAfter }, code);
  if (!answer) return null;
  const { hands, folded, foldedShare } = answer;
  // On the river a fold of worse hands costs nothing. What goes on is the trouble.
  if (node.board.length === 5) {
    const betterGoing = betterShare(answer);
    return betterGoing > SOME_BETTER
      ? `Of the hands with which ${opponent} goes on, ${percent(betterGoing)} are better than yours.`
      : null;
  }
  // "Why not raise the nuts?"
  const worseFolded = sumOf(hands, hand => (hand.difference < 0 ? hand.folded : 0)) / folded;
  return foldedShare > MANY_FOLDS && worseFolded > NEARLY_ALL
    ? `${opponent} folds ${percent(foldedShare)} of his hands to it, and ${percent(worseFolded)} of these are worse than yours: they could still pay later.`
    : null;
}

const betterShare = ({ hands, going }: NonNullable<ReturnType<typeof answerTo>>) =>
  sumOf(hands, hand => (hand.difference > 0 ? hand.going : 0)) / going;

/**
 * What happens to a bet or raise of which neither is clear: who folds, and how the hand does against the others. Null where nobody has
 * learned to answer it, and it isn't large either.
 */
export function betOutcome(spot: AnswerSpot, code: string): string | null {
  const outcome = outcomeOf(spot, code);
  if (!outcome) return riskWords(spot, code);
  const { foldedShare, left, equity } = outcome;
  return `To ${nounWords(codeWords(code))} ${spot.opponent} folds **${percent(foldedShare)}** of his hands${left}, and against those that go on yours has ${percent(equity)} equity.`;
}

/** How many of his hands fold to a bet or raise, and the equity against those that go on. Null where nobody has learned to answer it, or nobody goes on. */
export function outcomeOf({ node, combo, nodeAfter }: Omit<AnswerSpot, 'opponent'>, code: string) {
  const answer = answerTo({ node, combo, nodeAfter }, code);
  if (!answer) return null;
  const { hands, foldedShare, leftShare, left, goingLeft } = answer;
  const going = hands.flatMap(hand => (hand.going > 0 ? { combo: hand.combo, weight: hand.going } : []));
  const equity = comboEquityVsRange(combo, going, node.board)?.equity;
  return equity === undefined ? null : { foldedShare, leftShare, left, goingLeft, equity };
}

type AnswerSpot = Pick<DecisionSpot, 'node' | 'combo' | 'opponent' | 'nodeAfter'>;

/** Of a bluff on the river, how often it must work. Of any other bet only whether it is large. */
function riskWords({ node, combo, opponent, nodeAfter }: AnswerSpot, code: string): string | null {
  const { pot, board } = node;
  const chips = actionSizeOf(code);
  const isBluff = board.length === 5 && handArchetypeOf(combo, board).madeTier === 'HighCard';
  if (isBluff) {
    const his = nodeAfter(code, node);
    const folds = his?.menu.includes('F') ? mixOf(his, other => beside(combo, [{ combo: other }]).length > 0) : null;
    const works = folds ? `, and ${opponent} folds roughly ${percent(shareOfType(folds, 'fold')!)}` : '';
    return `Such a bluff must work ${percent(chips / (chips + pot))} of the time${works}.`;
  }
  return chips > pot ? `It risks ${inBb(chipsToBb(chips))} for the ${inBb(chipsToBb(pot))} in the pot.` : null;
}

/** What speaks for a check: the bet would be answered by better hands, or he bets himself. Null where neither is so. */
export function checkReason(spot: DecisionSpot, code: string): string | null {
  const ahead = aheadWords(spot, code);
  if (ahead) return `If you bet, ${ahead}`;
  const invited = ownBetWords(spot);
  if (invited) return invited;
  const lessPaid = lessPaidWords(spot, code);
  if (lessPaid) return lessPaid.startsWith(spot.opponent) ? `If you bet, ${lessPaid}` : lessPaid;
  return raisedWords(spot, code) ?? betterHalfWords(spot, code);
}

/** "Why check the nuts?" Who bets himself pays without being asked. */
function ownBetWords({ node, combo, opponent, nodeAfter }: DecisionSpot): string | null {
  const his = nodeAfter('X', node);
  if (!his || isRareLine(his)) return null;
  const { share, hands } = playedWith(his, combo, isSizedAggression);
  const worse = worseShare(hands, combo, node.board);
  return share >= OFTEN_BET && worse > MOSTLY
    ? `After a check ${opponent} bets **${percent(share)}** of his hands himself, and ${percent(worse)} of these are worse than yours.`
    : null;
}
const OFTEN_BET = 0.2;
const MOSTLY = 0.6;

/** A raise hurts only what is behind the hands that make it. */
function raisedWords({ node, combo, opponent, nodeAfter }: DecisionSpot, code: string): string | null {
  const his = nodeAfter(code, node);
  if (!his || isRareLine(his)) return null;
  const { share, hands } = playedWith(his, combo, isSizedAggression);
  const equity = comboEquityVsRange(combo, hands, node.board)?.equity ?? 1;
  return share >= OFTEN_RAISED && equity < 0.5
    ? `${opponent} would raise a bet **${percent(share)}** of the time, and then your hand has to pay more, or to go.`
    : null;
}

const OFTEN_RAISED = 0.1;

/** Where the solver hardly ever bets, nobody has learned to answer it. People go on with their better hands. */
function betterHalfWords({ node, combo, opponent, nodeAfter }: DecisionSpot, code: string): string | null {
  if (answerTo({ node, combo, nodeAfter }, code)) return null;
  const held = beside(combo, reachOf(node, otherSide(node.actor)));
  const callers = strongestOf(held, reachOf(node, node.actor), node.board, 0.5);
  const equityAgainst = (hands: typeof held) => comboEquityVsRange(combo, hands, node.board)?.equity ?? 1;
  // What beats nothing would bet for the folds alone.
  return equityAgainst(callers) < 0.5 && equityAgainst(held) >= SOME_WORSE
    ? `If the better half of ${opponent}'s hands called a bet, yours would have ${percent(equityAgainst(callers))} equity against them.`
    : null;
}

const SOME_WORSE = 0.2;

/** How much of his range somebody plays so, beside the player's cards, and with which hands. */
function playedWith({ menu, combos }: StreetNode, combo: string, isPlay: (code: string) => boolean) {
  const all = beside(combo, Object.values(combos).flat());
  const hands = all.map(({ combo, input_weight, frequencies }) => ({
    combo,
    weight: input_weight * sumOf([...menu.keys()], i => (isPlay(menu[i]!) ? frequencies[i]! : 0)),
  }));
  return { share: weigh(hands) / sumOf(all, one => one.input_weight), hands: hands.filter(({ weight }) => weight > 0) };
}

function worseShare(hands: readonly WeighedHand[], combo: string, board: StreetNode['board']): number {
  const differenceOf = comparedWith(combo, board);
  return weigh(hands.filter(one => differenceOf(one.combo) < 0)) / weigh(hands);
}

const CLEARLY_OTHER = 0.03;

/** Which hands of the other one fold to a bet or raise, and which go on. Null where nobody has learned to answer it. */
export function answerTo({ node, combo, nodeAfter }: Pick<DecisionSpot, 'node' | 'combo' | 'nodeAfter'>, code: string) {
  const his = nodeAfter(code, node);
  const fold = his?.menu.indexOf('F') ?? -1;
  if (!his || fold < 0 || isRareLine(his)) return null;
  const differenceOf = comparedWith(combo, node.board);
  const all = Object.values(his.combos).flat();
  const hands = beside(combo, all)
    .filter(one => one.input_weight > 0)
    .map(({ combo, input_weight, frequencies }) => ({
      combo,
      difference: differenceOf(combo),
      folded: input_weight * frequencies[fold]!,
      going: input_weight * (1 - frequencies[fold]!),
    }));
  const [folded, going] = [sumOf(hands, hand => hand.folded), sumOf(hands, hand => hand.going)];
  // As it is told beside any other question.
  const foldedShare =
    sumOf(all, one => one.input_weight * one.frequencies[fold]!) / sumOf(all, one => one.input_weight);
  const leftShare = folded / (folded + going);
  const ofLeft = (share: number) =>
    Math.abs(leftShare - foldedShare) < CLEARLY_OTHER ? '' : ` (${percent(share)} of those that your cards leave him)`;
  return { hands, folded, going, foldedShare, leftShare, left: ofLeft(leftShare), goingLeft: ofLeft(1 - leftShare) };
}
