/*
 * Explains why some hands are raised before the flop and others aren't, and which of the player's
 * own raises are bluffs. raisedRather sets two hands side by side and looks for what the raised
 * one has and the other lacks, by the tests in ADVANTAGES. whyAnAce has one fixed answer, and
 * ownBluffs compares the raised hands with those that go on against them. Each gives null where
 * the question is of another kind, so that a caller can try something else.
 */
import { GRID_RANKS } from '../../../poker/startingHands';
import { allOf } from '../../../words/forms';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { callWorthOf } from '../../preflop/callWorth';
import { mixWords, playedMix } from '../../preflop/chartPlays';
import { type AskedSubject, OPPONENT } from '../question/coachQuestion';
import { startingKindOf } from '../question/holdings';
import { ownRaiseAsked } from './ownRaise';
import { classesOf, ownClass } from './preflopClasses';
import { nameOfPlay, place, rangeWords, shareOfPlay, whoPlays } from './preflopRanges';
import { answersToRaise, type PreflopFacts, wantFolds } from './preflopWorth';

type Facts = Omit<PreflopFacts, 'charts'>;

/** "Why A5 and not A9?" What one hand has that the other lacks tells why it is raised. Null for any other question. */
export function raisedRather({ hand, decision, question }: Facts, allIn: AllInAnswer | null): string | null {
  const { subject, condition, holdings, actions } = question;
  if (subject !== 'comparison' || condition || holdings.length === 0) return null;
  const own = ownClass(hand);
  // One holding can stand for several classes, so alike narrows it first. If more classes than
  // holdings are left, it is unclear which hand is meant, and no answer is given.
  const named = [...new Set(holdings.flatMap(one => alike(classesOf(one), [own, ...holdings])))];
  // "A9" beside a pair can be either one.
  if (named.length > holdings.length) return null;
  // A single named hand is compared with the player's own. Naming just his own hand leaves two
  // equal ones, which the next test turns away.
  const [one, other, ...more] = named.length === 1 ? [own, ...named] : named;
  const raise = ownRaiseAsked(question, hand, decision);
  if (!one || !other || one === other || more.length > 0 || !raise) return null;
  // "Why call with 88 and not with AJ?" But what is folded to an all-in was raised for another reason.
  const isOfAnswer = actions.some(type => type === 'call' || type === 'fold');
  // Both must be folds against the all-in: if either is called, the question is about the call and
  // not about the raise.
  const areFolded = [one, other].every(name => allIn?.play === 'call' && allIn.hands[name]!.best === 'fold');
  if (isOfAnswer && !areFolded) return null;
  const { charts } = raise;
  const [shareOfOne, shareOfOther] = [one, other].map(name => shareOfPlay(charts, name, 'raise')) as [number, number];
  if (shareOfOne === shareOfOther) return null;
  const [raised, passed] = shareOfOne > shareOfOther ? [one, other] : [other, one];
  const isCalled = shareOfPlay(charts, passed, 'call') >= 50;
  // With A5s raised and A9s passed, only the straight is left, since both are suited and both hold
  // an ace. Whatever stays in the list is lacking in the passed hand, which makes "has none of
  // that" true for several.
  const better = ADVANTAGES.filter(({ has }) => has(raised) && !has(passed));
  const lack = better.length > 1 ? 'has none of that' : better[0]?.lack;
  const advantage = lack && `${raised} ${allOf(better.map(({ words }) => words))}, and ${passed} ${lack}.`;
  const reasons = [
    isCalled &&
      `${passed} does better by a call: a raise with it folds out the hands that it beats, and those that beat it go on.`,
    advantage,
  ].filter(Boolean);
  const isStronger = callWorthOf(raised) > callWorthOf(passed);
  if (reasons.length === 0 && !isStronger) return null;
  // The default steps in only when there are no reasons, and the test above has then made sure
  // that the raised hand is the stronger one.
  const [first = `${raised} is simply the stronger hand.`, ...others] = reasons;
  const [playsRaised, playsPassed] = [raised, passed].map(name => `${mixWords(playedMix(charts, name))} with ${name}`);
  const told = `${place(charts)} ${whoPlays(charts)} ${playsRaised}, and ${playsPassed}.`;
  return [`**${first}**`, ...others, told].join(' ');
}

/** "A9" beside A5s is suited, too. */
function alike(classes: readonly string[], beside: readonly string[]): string[] {
  // The player's own hand stands first in the list, so its suit letter wins over those of the
  // named hands. Pairs have two letters and decide nothing.
  const suits = beside.flatMap(name => (name.length === 3 ? name[2]! : []))[0];
  return classes.length === 2 && suits ? classes.filter(name => name.endsWith(suits)) : [...classes];
}

const ranksOf = (handClass: string) => [0, 1].map(at => GRID_RANKS.indexOf(handClass[at]!)) as [number, number];
/** Both cards fit into one straight. The ace is also the lowest card. */
function makesStraights(handClass: string): boolean {
  // Places in GRID_RANKS, where the ace is 0. AT is 4 apart and fits, A9 is 5 apart and doesn't,
  // and A5 fits again through the low ace. A pair has two equal places and never does.
  const [high, low] = ranksOf(handClass);
  return high !== low && (low - high <= 4 || (high === 0 && low >= GRID_RANKS.indexOf('5')));
}
const ADVANTAGES: { words: string; lack: string; has: (handClass: string) => boolean }[] = [
  { words: 'can make a straight with both cards', lack: "can't", has: makesStraights },
  { words: 'often makes a flush', lack: "doesn't", has: name => name.endsWith('s') },
  { words: 'makes AA and AK rarer with its ace', lack: "doesn't", has: name => name[0] === 'A' },
];

/** "Why do they want an ace in it?" */
export function whyAnAce({ question }: Facts): string | null {
  const { subject, holdings } = question;
  const isOfAce = holdings.length > 0 && holdings.every(one => startingKindOf(one)?.name === 'an ace');
  return isOfAce && (subject === 'comparison' || subject === 'hisReason') ? ACE : null;
}
/**
 * Three aces are left to the others: they make 3 pairs, and with four kings 12 combos of AK.
 */
const ACE =
  '**An ace makes AA and AK rarer.** Beside one ace others can have 3 combos of AA and not 6, and 12 of AK and not 16, and these go on against any raise. So a bluff with an ace works more often. The small suited ones also make straights and flushes when they are called.';

/** "Which hands do I 4-bet as a bluff?" Null where no chart knows that raise, or who goes on against it. */
export function ownBluffs({ hand, decision, question, equities }: Facts): string | null {
  const { subject, actions, condition, isAboutOpponent, preflop, holdings } = question;
  // "What do I 4-bet and then fold?"
  const isRaiseAndFold = OF_RANGE.includes(subject) && actions.includes('raise') && actions.includes('fold');
  const isOther = isAboutOpponent || condition || holdings.length > 0 || preflop?.seat === OPPONENT;
  if (isOther || !equities || !(subject === 'bluffs' || isRaiseAndFold)) return null;
  const raise = ownRaiseAsked(question, hand, decision);
  // The answers are looked up at the decision of the raise that was found, which need not be the
  // one passed in. An open has no versus, so it ends in null.
  const answers = raise && raise.charts.versus !== null && answersToRaise(question, hand, raise.decision);
  const raised = raise?.charts.plays.find(({ play }) => play !== 'call');
  if (!answers || !raised) return null;
  const { charts } = raise;
  // A hand with 40% equity against all that goes on is a bluff, one with 45% isn't: the border is
  // BEHIND.
  const bluffs = wantFolds(raised.weights, answers, equities);
  const name = nameOfPlay(charts, 'raise');
  if (Object.keys(bluffs).length === 0) return `${place(charts)} ${whoPlays(charts)} ${name} no bluffs.`;
  return `**${rangeWords(bluffs)}.** ${place(charts)} ${whoPlays(charts)} ${name} these as bluffs: they are well behind what goes on, so they want a fold, and give up against another raise.`;
}
const OF_RANGE: readonly AskedSubject[] = ['preflopRange', 'bettingRange'];
