/*
 * Answers questions about how much to bet or raise. After the flop it takes the sized bets among
 * the solver's plays, picks one to stand for the advice, puts a verdict on the named or played
 * size before it, and lists each size with its loss and his folds. Before the flop there is no
 * such list: a usual size is worked out from the raises and callers so far, and the named or
 * played size is measured against it. Where there is no size to speak of, both hand the question
 * to playAnswer.
 */
import { actionSizeOf, isSizedAggression } from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import type { StreetNode } from '../../../solver/street';
import { capitalized } from '../../../words/forms';
import { bestPlayOf } from '../../bestPlay';
import { inBb } from '../../commentRules';
import type { SolvedAction } from '../../grading';
import { codeWords, yourWords } from '../../playWords';
import { decisionsBefore, raisesBefore } from '../../preflop/table';
import { preflopAdvice } from '../../preflopAdvice';
import { percent } from '../hands/kinds';
import { isAmong } from '../hands/namedHands';
import type { Asked } from '../question/asked';
import { timesApart } from '../spot/nodeMeant';
import { RAISES } from '../spot/preflopSpot';
import { equityWhenCalled, foldsAt, foldsNeeded } from '../spot/ranges';
import type { Spot } from '../spot/spot';
import { hisHandsBeforeFlop } from './hisHandsBeforeFlop';
import { mixOf } from './hisPlay';
import { type Answer, aside, firstLineOf, linesFor, linesOf } from './lines';
import { playAnswer, verdictOnPlayed } from './play';
import { chipsNamed, LEAST_LOSS_BB, nameOf, ownPlays, playedAmong, sizeNamed } from './solvedPlays';

/** Each size, with what it gives up and how often he folds to it. */
export const sizesAnswer: Answer = {
  afterFlop(spot, asked) {
    const plays = ownPlays(spot);
    const sizes = (plays ?? []).filter(({ actionId }) => isSizedAggression(actionId));
    if (!plays || sizes.length === 0) return playAnswer.afterFlop(spot, asked);
    const best = bestPlayOf(plays).best!;
    // The best play may be a check, call or fold. Then frequencies say little about sizes, so the
    // smallest loss picks the size, and frequency only breaks ties.
    const isBet = isSizedAggression(best.actionId);
    // What is hardly ever bet is bet in no size often.
    const size = sizes.toSorted((a, b) =>
      isBet ? b.frequency - a.frequency : a.lossBb - b.lossBb || b.frequency - a.frequency,
    )[0]!;
    const sizeWords = codeWords(size.actionId);
    // If the best play is no bet and this size loses 0.03bb, it still counts as good, being under
    // LEAST_LOSS_BB. It is "the best size" if the others all lose 0.05bb or more, else "as good as
    // any size".
    const advice =
      isBet || size.lossBb < LEAST_LOSS_BB
        ? `**${capitalized(sizeWords)}** is ${sizes.every(one => one === size || one.lossBb >= LEAST_LOSS_BB) ? 'the best size' : isBet ? 'what the solver bets most' : 'as good as any size'} with your hand.`
        : `${capitalized(nameOf(best))} is better than any size. Of these ${sizeWords} comes nearest.`;
    const verdict = verdictOnSize(spot, asked, { sizes, size, best });
    return linesOf(
      nearestWords(spot, asked, sizes),
      verdict ? `${verdict} ${aside(advice)}` : advice,
      sizes.map(one => sizeLine(spot, asked, one)).join('\n'),
    );
  },

  /** A raise is so many times the one before it. */
  beforeFlop(spot, asked) {
    const { hand, play, raises, allIn } = spot;
    const last = raisesBefore(hand, play.actionIndex).at(-1);
    // Only calls after the last raise count, as earlier ones were made at a lower price.
    const callers = decisionsBefore(hand, play.actionIndex).filter(
      ({ action, index }) => action.type === 'call' && index > (last?.index ?? 0),
    );
    // Facing a first raise to 2.5bb with one caller, a player in position gets 3 + 1 = 4 times, so
    // usualBb is 10. From the second raise on the base is 2.2: over 9bb without callers that is
    // 19.8, told as 20bb.
    const times = (raises > 1 ? 2.2 : play.input.next_to_act === 'ip' ? 3 : 4) + callers.length;
    const isOpen = raises === 0 || !last;
    const usualBb = isOpen ? (spot.own.name === 'SB' ? 3 : 2.5) + callers.length : times * last.toBb;
    const usual = isOpen
      ? 'An open is usually 2 to 2.5bb, 3bb from the small blind, and 1bb more for each limper.'
      : `A ${RAISES[raises]} is usually some ${Math.round(usualBb)}bb: ${times} times the raise before it${callers.length > 0 ? ', one of them for each caller' : ''}.`;
    const { isJamOrFold } = hand.header;
    // RAISES has to hold a name for the next raise, because the sentence on the usual size is
    // built with it.
    if (isJamOrFold || !RAISES[raises]) return playAnswer.beforeFlop(spot, asked);
    const isOfJam = allIn?.play === 'all-in' && (asked.plays.includes('all-in') || Boolean(play.action.allin));
    // An all-in has no size to choose, so it leaves ownBb null and isn't measured against the
    // usual one.
    const ownBb = play.action.type === 'raise' && spot.isPlayed && !isOfJam ? play.action.amountBB! : null;
    // A size named in big blinds goes before the played one. One in "times", or none in big
    // blinds, falls back to ownBb.
    const meantBb = asked.size && 'bb' in asked.size && asked.size.unit !== 'times' ? asked.size.bb : ownBb;
    const open = isOfJam ? '' : `**Some ${inBb(usualBb)}.**`;
    // The row's verdict is on the raise as it was played, so it may only speak when that very size
    // is meant.
    const ofDrill = ownBb !== null && meantBb === ownBb && play.row.verdict;
    const lead = ofDrill || (meantBb === null ? open : besideUsual(meantBb, usualBb));
    // The named plays and the past tense are dropped, so that this asks what to play here and not
    // whether some deed was right.
    const advice = firstLineOf(playAnswer.beforeFlop(spot, { ...asked, plays: [], isPast: false }));
    const plays = spot.isPlayed ? (preflopAdvice(hand, play.actionIndex, allIn)?.plays ?? []) : [];
    // No size is fine for who shouldn't raise.
    const isWrong = plays.length > 0 && !plays.some(one => one === 'raise' || one === 'all-in') && !ofDrill;
    // Where raising is wrong the advice goes first and the size follows as an aside. Otherwise the
    // size leads.
    return linesFor(asked.subject, [
      [[], isWrong && advice],
      [
        [],
        lead &&
          (isWrong
            ? `As a size, ${aside(lead)[0]!.toLowerCase()}${aside(lead).slice(1)} ${usual}`
            : `${lead} ${usual}`),
      ],
      [[], !isWrong && (lead ? aside(advice) : advice)],
      [['neededFolds'], isOfJam && firstLineOf(hisHandsBeforeFlop(spot, asked))],
      [[], !lead && `A small raise: ${usual[0]!.toLowerCase()}${usual.slice(1)}`],
    ]);
  },
};

/** Beside what is usual. */
const MUCH = 1.5;
const LITTLE = 0.7;

/**
 * Beside a usual 10bb, more than 15bb is much and less than 7bb is little. The bounds themselves
 * are fine.
 */
function besideUsual(bb: number, usualBb: number): string {
  if (bb > MUCH * usualBb) return `**${inBb(bb)} is much**, and risks more than it has to.`;
  return bb < LITTLE * usualBb ? `**${inBb(bb)} is little**, and gives a good price.` : `**${inBb(bb)} is fine.**`;
}

/**
 * Here size is the one the advice speaks of, while best is the best of all plays and needn't be a
 * bet.
 */
type OfSizes = { sizes: readonly SolvedAction[]; size: SolvedAction; best: SolvedAction };

/** What is said first: of the size that is named, or that was played. Empty where the advice tells it. */
function verdictOnSize(spot: Spot, asked: Asked, { sizes, size, best }: OfSizes): string {
  const { row } = spot.play;
  const played =
    spot.isPlayed && isSizedAggression(row.playedActionId ?? '') ? playedAmong(sizes, spot.play) : undefined;
  // "Bigger" is meant beside the played size, or beside the advised one if no size was played. The
  // advised size wins if it lies in that direction.
  const named = sizeNamed(sizes, spot, asked, played ?? size, size);
  if (asked.subject === 'neededFolds') return workWords(spot, named ?? played ?? size);
  // A named size that is also the played or the advised one gets no sentence here, as the lines
  // below or the advice speak of it.
  if (named && named !== played && named !== size) {
    const name = capitalized(nameOf(named));
    return named.lossBb < LEAST_LOSS_BB ? `**${name} is as good.**` : `**${name} gives up ${inBb(named.lossBb)}.**`;
  }
  // Only a graded play asked about in the past is judged. Its own verdict goes first, then the
  // label.
  if (!played || !asked.isPast || !row.graded) return '';
  if (row.verdict) return row.verdict;
  return row.label === 'correct' ? `**${yourWords(row.played)} was no mistake.**` : verdictOnPlayed(spot, best);
}

/** Up to here one size answers for another. */
const NEAR = 0.2;

/** "The solver knows no bet of 50bb. Nearest to it is 37.5bb." */
function nearestWords(spot: Spot, asked: Asked, sizes: readonly SolvedAction[]): string {
  const chips = asked.size && chipsNamed(spot, asked.size);
  // sizes can't be empty, since afterFlop has turned to playAnswer by then. As chips is known,
  // sizeNamed goes by distance alone, and sizes[0] merely fills the place of the size to compare
  // with.
  const nearest = chips && actionSizeOf(sizeNamed(sizes, spot, asked, sizes[0]!)!.actionId);
  if (!chips || !nearest || timesApart(nearest, chips) <= NEAR) return '';
  return `The solver knows no size of ${inBb(chipsToBb(chips))}. Nearest to it is ${inBb(chipsToBb(nearest))}.`;
}

/** "- bet 6bb (50% of the pot): gives up 0.2bb. He folds 41%, and you win 55% against the rest" */
function sizeLine(spot: Spot, asked: Asked, { actionId, lossBb }: SolvedAction): string {
  // Without a node after this bet, the line keeps the size and its loss but says nothing of folds
  // or equity.
  const answer = spot.after(actionId);
  const equity = answer && equityWhenCalled(answer, spot.combo);
  const rest = equity == null ? '' : `, and you win ${percent(equity)} against the rest`;
  const folds = answer ? `. He folds ${foldsWords(answer, spot.combo, asked)}${rest}` : '';
  const loss = lossBb >= LEAST_LOSS_BB ? `gives up ${inBb(lossBb)}` : 'gives up nothing';
  return `- ${codeWords(actionId)} (${percent(actionSizeOf(actionId) / spot.node.pot)} of the pot): ${loss}${folds}`;
}

/** "A bet of 17bb has to work 43% of the time, and he folds 44%." */
function workWords({ after, node, combo }: Spot, play: SolvedAction): string {
  // An empty string here leaves afterFlop with the advice alone.
  const answer = after(play.actionId);
  return answer
    ? `**${capitalized(nameOf(play))} has to work ${percent(foldsNeeded(node, answer))}** of the time, and he folds ${percent(foldsAt(answer, combo))}.`
    : '';
}

/** "45%, and 10% with KT" */
function foldsWords(answer: StreetNode, combo: string, { hands }: Asked): string {
  // A named hand that has no fold in its mix is left out, rather than shown with 0%.
  const named = hands.flatMap(one => {
    const folds = mixOf(answer, held => isAmong(held, one, answer.board))?.find(({ words }) => words === 'fold');
    return folds ? `${percent(folds.share)} with ${one.words}` : [];
  });
  return [percent(foldsAt(answer, combo)), ...named].join(', and ');
}
