import { RANK_WORDS } from '../../../reading/cardWords';
import { cardNamed } from './cardNamed';
import { type CoachQuestion, OPPONENT } from './coachQuestion';
import { oneCardIn } from './handsNamed';
import { isKind, SHOWN } from './holdings';
import { type Subject, WIDER_SUBJECTS, type WiderSubject } from './questionWords';
import { talkQuestion } from './talk';
import { OF_OWN_CARDS } from './wording/ofOwnCards';
import { lessonIn, ofHisPlay } from './wording/ofWholeHand';
import { MISTAKES_OF_ALL } from './wording/reading';

/** The narrower question in whose form it is read. */
export const READ_AS: Record<WiderSubject, Subject> = {
  hisVerdict: 'reply',
  lesson: 'mistakes',
  luck: 'mistakes',
  ownCards: 'blockers',
  turningPoint: 'comparison',
  asGood: 'choice',
  cheaper: 'mistakes',
  winMore: 'mistakes',
  dearest: 'mistakes',
  givenUp: 'mistakes',
};

export const isWider = (subject: string): subject is WiderSubject =>
  (WIDER_SUBJECTS as readonly string[]).includes(subject);

/** "A heart", "no clubs", "a red ace", "the Qs" */
const SUIT_SAID = new RegExp(
  `\\b(?:[Rr]ed|[Bb]lack)\\b(?: (?:${Object.keys(RANK_WORDS).join('|')})\\b)?|\\b(?:[Cc]lub|[Dd]iamond|[Hh]eart|[Ss]pade)s?\\b|(?<![2-9TJQKA][cdhs] )\\b(?:10|[2-9TJQKA])[cdhs]\\b(?! ?[2-9TJQKA][cdhs]\\b)`,
);

type Means = (question: CoachQuestion, text: string, before: CoachQuestion | null) => Partial<CoachQuestion>;

const MEANS: Record<WiderSubject, Means> = {
  lesson: lessonIn,
  // "Or was he just lucky?"
  luck: ({ isAboutOpponent }) => talkQuestion({ ofHand: isAboutOpponent ? 'luck' : 'fault' }),
  cheaper: () => talkQuestion({ ofHand: 'cheaper' }),
  dearest: () => talkQuestion({ ofHand: 'dearest' }),
  givenUp: () => talkQuestion({ ofHand: 'givenUp' }),
  // "How do I get the most out of him if the five comes?" That can still be played.
  winMore: ({ streets, card, condition }) =>
    card || condition
      ? { subject: 'choice', isPast: false }
      : streets.length === 1
        ? { subject: 'mistakes', actions: [], isPast: true }
        : talkQuestion({ ofHand: 'winMore' }),
  turningPoint: () => ({ subject: 'turningPoint', actions: [], size: null, isPast: false }),
  asGood: () => ({ subject: 'asGood', isPast: false }),
  hisVerdict(question, text) {
    // "His 9, is that a normal 3-bet?"
    const { size, preflop, actions, streets } = question;
    const isLater = streets.some(street => street !== 'preflop');
    if (size && preflop && !isLater && actions.join() === 'raise')
      return { subject: 'sizing', isAboutOpponent: false, condition: null, preflop: { ...preflop, seat: OPPONENT } };
    // "Did he play it well?" All that he did is judged.
    const isOfAll = question.actions.length + question.streets.length === 0;
    const ofAll = { ...MISTAKES_OF_ALL, subject: 'hisVerdict' as const, holdings: [SHOWN], isAboutOpponent: true };
    // "So his jam is bad? Should be a call": that is what he should have done.
    const judged = question.actions.includes('all-in') ? { actions: ['all-in' as const] } : {};
    const ofPlay = { ...ofHisPlay(question, text), ...judged };
    return { ...(isOfAll ? ofAll : ofPlay), isPast: true, condition: null, size: null };
  },
  ownCards(question, text, before) {
    const reading = OF_OWN_CARDS.find(
      ({ said, not, isMeant }) => said.test(text) && !not?.test(text) && (isMeant?.(question, before, text) ?? true),
    );
    if (reading) return typeof reading.means === 'function' ? reading.means(question, text, before) : reading.means;
    const one = oneCardIn(text);
    // "I have no heart, is that good?", "Would a red ace help?"
    const [suit] = (!one && SUIT_SAID.exec(text)) || [];
    return {
      subject: 'ownCards',
      card: suit ? cardNamed(suit) : null,
      holdings: [one ?? (suit ? [] : question.holdings.filter(holding => !isKind(holding)))].flat(),
      actions: [],
      isPast: false,
    };
  },
};

/** What such a question asks for, with what its very words tell. */
export const asWider = (
  subject: WiderSubject,
  question: CoachQuestion,
  text: string,
  before: CoachQuestion | null,
): CoachQuestion => ({ ...question, ...MEANS[subject](question, text, before) });
