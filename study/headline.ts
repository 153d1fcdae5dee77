/*
 * Puts the outcome of a hand into a headline and a short summary. With a solve the costliest
 * misstep leads, unless a mistake before the flop takes its place, and without either the grades
 * decide how much praise is due. Without a solve only the result and the kind of pot are told.
 * Missteps and studied decisions point into the hero's decisions by snapshotIndex, so that list
 * has to be whole and in order.
 */
import { roundTo } from '../figures/rounding';
import type { HandRecord } from '../handHistory/handRecord';
import { seatName } from '../handHistory/positions';
import { countOf } from '../words/forms';
import { shareInAnySize } from './bestPlay';
import { actionsOn } from './handActions';
import type { HeroDecision } from './heroDecisions';
import type { Judgement } from './judgeMove';
import { OWN_CHOICE_FROM } from './knownValues';
import { codeWords, infinitiveWords, nounWords, pastWords, playedWords, playName } from './playWords';
import type { PreflopMistake, PreflopReview } from './preflopReview';
import type { Misstep } from './studyRecords';
import type { StudiedDecision } from './studyStreet';

/** The worst decision of a graded hand, in one line. */
export function solvedHeadline(
  decisions: HeroDecision[],
  missteps: Misstep[],
  studied: readonly ToldDecision[],
  preflop: PreflopReview = { isAdvised: true, mistakes: [] },
): string {
  const worst = worstOf(missteps);
  // Nobody has a price for a mistake before the flop, but it takes as much of the score as a small one after it.
  const [early] = preflop.mistakes;
  if (early && !missteps.some(({ label }) => label === 'mistake')) return early.headline;
  if (!worst) return cleanHeadline(decisions, studied, preflop);
  const { action, street } = decisions[worst.snapshotIndex]!;
  const cost = `The ${playName(playedWords(action))} on the ${street} cost ${roundTo(worst.evLoss, 1)}bb`;
  return `${cost}; ${betterThan(worst, studied, 'would')}`;
}

type ToldDecision = Pick<StudiedDecision, 'snapshotIndex' | 'row'> & Judgement;

/** "the solver would call", or "at this price a call is right" where no solver has judged the decision. */
function betterThan({ snapshotIndex, bestActionId }: Misstep, studied: readonly ToldDecision[], would: string): string {
  const isOfPrice = studied.some(one => one.snapshotIndex === snapshotIndex && one.noGrade === 'allIn');
  const better = codeWords(bestActionId);
  return isOfPrice ? `at this price ${nounWords(better)} is right` : `the solver ${would} ${infinitiveWords(better)}`;
}

/** Praise is only for what the solver does itself, and for the whole hand. */
function cleanHeadline(
  decisions: HeroDecision[],
  studied: readonly ToldDecision[],
  preflop: Pick<PreflopReview, 'isAdvised'>,
): string {
  const graded = studied.filter(({ grade }) => grade);
  // Grades that carry a noGrade mark are left out here but stay in graded. That difference in
  // length decides at the end between "like the solver" and "without a mistake".
  const solved = studied.flatMap(({ grade, noGrade, row, snapshotIndex }) => {
    if (!grade || noGrade) return [];
    // A played size that the solver's list lacks has no entry to find, so grade.played stands in
    // for it.
    const played = grade.actions.find(({ actionId }) => actionId === row.playedActionId) ?? grade.played;
    const isOtherSize = shareInAnySize(grade.actions, played.actionId) >= OWN_CHOICE_FROM;
    const { isSmaller, evLossBb } = grade;
    return { snapshotIndex, frequency: played.frequency, isOtherSize, isSmaller, lossBb: roundTo(evLossBb, 1) };
  });
  if (graded.length === 0) return 'No decision could be graded';
  // What nobody could judge may have been the largest one.
  if (graded.length < studied.length) return 'No mistake in the decisions that could be graded';
  // Losses are compared as rounded, so 0.04bb and 0bb tie and the rarer play goes first.
  const [seldom] = solved
    .filter(({ frequency }) => frequency < OWN_CHOICE_FROM)
    .sort((a, b) => b.lossBb - a.lossBb || a.frequency - b.frequency);
  if (seldom) {
    const { action, street } = decisions[seldom.snapshotIndex]!;
    const cost = seldom.lossBb > 0 ? `only ${seldom.lossBb}bb` : 'nothing';
    const play = playName(playedWords(action));
    // Has to come before the naming below, since here the play is the solver's own and only its
    // size falls short.
    if (seldom.isSmaller) {
      return `You ${pastWords(play)} the ${street} as the solver does; a larger size wins ${seldom.lossBb}bb more`;
    }
    // Of "your bet" earlier versions spoke where they meant its size, and are read so.
    const named = !['bet', 'raise'].includes(play)
      ? `your ${play}`
      : seldom.isOtherSize
        ? `your ${play} size`
        : hasPlayed(play, decisions.slice(0, seldom.snapshotIndex), street)
          ? `another ${play}`
          : `a ${play}`;
    return `The solver seldom plays ${named} on the ${street}, but it cost ${cost}`;
  }
  const how = solved.length === graded.length ? 'like the solver' : 'without a mistake';
  return preflop.isAdvised ? `You played this one ${how}` : `You played ${how} from the flop on`;
}

/**
 * Compares names and not sizes, so a raise to 8 makes a later raise to 45 another one. The list
 * must end before the decision in question, or that decision would count as its own forerunner.
 */
const hasPlayed = (play: string, before: HeroDecision[], on: string) =>
  before.some(({ action, street }) => street === on && playName(playedWords(action)) === play);

/**
 * Joins up to three parts: the result with the count of grades, the better play, and the first
 * mistake before the flop. When nothing was graded, that early mistake is left out as well.
 */
export function solvedSummary(
  hand: HandRecord,
  decisions: HeroDecision[],
  missteps: Misstep[],
  studied: readonly ToldDecision[],
  [early]: readonly PreflopMistake[],
): string {
  const gradedCount = studied.filter(({ grade }) => grade).length;
  const worst = worstOf(missteps);
  if (gradedCount === 0) return `${resultOf(hand)} None of your decisions could be graded.`;
  const graded = `${countOf(gradedCount, 'decision')} graded`;
  if (!worst) {
    const clean = `${resultOf(hand)} ${graded}, no mistake${gradedCount > 1 ? ' among them' : ''}.`;
    return [clean, early?.sentence].filter(Boolean).join(' ');
  }
  const { action, street } = decisions[worst.snapshotIndex]!;
  // Two mistakes and no inaccuracy give "2 mistakes" alone. The filter looks at the first
  // character, so a count of 10 stays.
  const faults = [
    countOf(missteps.filter(({ label }) => label === 'mistake').length, 'mistake'),
    countOf(missteps.filter(({ label }) => label === 'inaccuracy').length, 'inaccuracy', 'inaccuracies'),
  ].filter(text => !text.startsWith('0'));
  const better = `On the ${street} you ${pastWords(playedWords(action))}; ${betterThan(worst, studied, 'would rather')}.`;
  return [`${resultOf(hand)} ${graded}: ${faults.join(' and ')}.`, better, early?.sentence].filter(Boolean).join(' ');
}

/** "Lost 12bb in a pot between 3 players" */
export const unsolvedHeadline = (hand: HandRecord) =>
  isDivided(hand) ? result(hand) : `${hasResult(hand) ? result(hand) : 'Played'} ${wherePlayed(hand)}`;

export const unsolvedSummary = (hand: HandRecord, reason: string) => `${resultOf(hand)} ${reason}`;

/**
 * Sorts a copy, so the caller's order stays. Equal losses keep the earlier entry first, and an
 * empty list gives undefined.
 */
const worstOf = (missteps: Misstep[]) => missteps.toSorted((a, b) => b.evLoss - a.evLoss)[0];

function wherePlayed(hand: HandRecord): string {
  // Counts who acted on the flop and not who was dealt in, each player once however often he
  // acted.
  const players = new Set(actionsOn(hand, 'flop').map(({ playerIndex }) => playerIndex)).size;
  if (players === 0) return 'before the flop';
  return players === 2 ? 'in a pot between two players' : `in a pot between ${players} players`;
}

function result(hand: HandRecord): string {
  const { info } = hand;
  // Going through Number drops a trailing zero, so 12.04 is told as 12. A result of 0.04 becomes 0
  // and counts as neither won nor lost.
  const bb = Number(Math.abs(info.heroWinningBB).toFixed(1));
  // Comes first because an equal share can still leave a small net win or loss.
  if (isDivided(hand)) return 'Divided the pot';
  if (bb === 0) return 'Neither won nor lost';
  return `${info.heroWinningBB > 0 ? 'Won' : 'Lost'} ${bb}bb`;
}

/** A hand that is told in words may end with a decision, or without a word about who won. */
export const hasResult = ({ actionScript }: HandRecord) =>
  actionScript.some(entry => !entry.isNewStreet && entry.action.type === 'collect');

/** Whether the player and others got the same from it. */
function isDivided({ actionScript, info }: HandRecord): boolean {
  const won = actionScript.flatMap(entry =>
    !entry.isNewStreet && entry.action.type === 'collect'
      ? { isHero: entry.playerIndex === info.heroSeatIndex, amount: entry.action.amount ?? 0 }
      : [],
  );
  const own = won.find(({ isHero }) => isHero);
  // Shares are measured against the hero's: beside 50, a share of 50.5 is off by 0.01 and passes,
  // while 52 is off by 0.04 and does not. A single collect entry, or none of the hero's, is no
  // division.
  return won.length > 1 && own !== undefined && won.every(({ amount }) => Math.abs(amount / own.amount - 1) < EQUAL);
}
/** Odd chips go to one of them. */
const EQUAL = 0.02;

export function resultOf(hand: HandRecord): string {
  const { cards, pos } = hand.preflopSummary;
  // Empty rather than undefined, which the template at the end would print as a word.
  const holding = cards && pos ? `${cards.card1}${cards.card2} from ${seatName(pos)}` : '';
  if (!hasResult(hand)) return holding && `You had ${holding}.`;
  return `${result(hand)}${holding && ` with ${holding}`}.`;
}
