import { readSigns, type Sign } from '../../../reading/signs';
import type { AskedSubject, CoachQuestion } from './coachQuestion';
import { isOwnDeed } from './handInWords';

/** What a message can take up of a talk. */
export type AskedBefore = {
  /** The message before it, and the one before that */
  text: string;
  first: string | null;
  /** What was asked last, in a few words. Empty when nothing was. */
  topic: string;
  /** The last question of the message before */
  last: CoachQuestion | null;
  /** The last one that was about the hand, whatever has been said since. */
  about: CoachQuestion | null;
  /** Which of the player's decisions it was asked of, by its place in the hand. */
  decision: number | null;
  /** The percentages of the answer to it, without their sign. */
  told?: readonly string[];
};

/** Whoever writes more has said by then what he asks about. */
const MOST_EARLIER = 40;
const MOST_FIRST = 25;

/** "So that's what percent?" is understood by what stands before it and by the hand, which follow here behind the text. */
export function signsInTalk(text: string, before: AskedBefore | null, hand = ''): Sign[] {
  const signs = readSigns(hand).map((sign): Sign => ({ ...sign, said: 'hand' }));
  if (!before) return [...readSigns(text), ...signs];
  const spokenOf = signs.filter(isOwnDeed)[before.decision ?? -1];
  const ofHand = signs.map((sign): Sign => (sign === spokenOf ? { ...sign, said: 'spoken' } : sign));
  const { text: earlier, topic, first } = before;
  const signsOf = (said: Sign['said'], some: Sign[], most: number) =>
    some.slice(0, most).map(sign => ({ ...sign, said }));
  const meant = topic.split(' ').filter(Boolean);
  return [
    ...readSigns(text),
    ...signsOf('earlier', readSigns(earlier), MOST_EARLIER),
    ...meant.map((word): Sign => ({ text: word, kind: 'word', isGlued: false, said: 'meant' })),
    ...signsOf('first', readSigns(first ?? ''), MOST_FIRST),
    ...ofHand,
  ];
}

/** The model knows its own subjects alone. */
const AS_READ: Partial<Record<AskedSubject, AskedSubject>> = { difference: 'comparison', boardLesson: 'lesson' };

/** "neededFolds" is two words to the model. */
const inWords = (subject: AskedSubject) => (AS_READ[subject] ?? subject).replace(/([A-Z])/g, ' $1').toLowerCase();

/** What the next message can take up. A remark between two questions leaves the topic as it was. */
export function beforeNext(text: string, questions: readonly CoachQuestion[], before: AskedBefore | null): AskedBefore {
  const last = questions.at(-1) ?? null;
  // What he was asked back about is what he speaks of all the same.
  const asked = askedBackAbout(last) ?? (last && !last.talk ? last : null);
  const topic = asked ? topicOf(asked) : (before?.topic ?? '');
  const decision = asked?.chancesAt ? likeliest(asked.chancesAt) : (before?.decision ?? null);
  return { text, first: before?.text ?? null, topic, last, about: asked ?? before?.about ?? null, decision };
}

const likeliest = (chances: readonly number[]) => chances.indexOf(Math.max(...chances));

/** What a talk is about: what waits for another word of the player's, or the whole hand. */
function askedBackAbout(last: CoachQuestion | null): CoachQuestion | undefined {
  const talk = last?.talk;
  if (!talk) return undefined;
  if ('mayMean' in talk) return talk.mayMean[0]?.questions.at(-1);
  // "Could I have lost less?" "Why?"
  if ('ofHand' in talk && talk.ofHand !== 'result' && talk.ofHand !== 'antes')
    return { ...last, talk: null, subject: 'mistakes', streets: ['preflop', 'flop', 'turn', 'river'], isPast: true };
  return 'ofWhichHand' in talk ? talk.ofWhichHand : undefined;
}

function topicOf({
  subject,
  isAboutOpponent,
  isPast,
  actions,
  size,
  streets,
  holdings,
  card,
  condition,
}: CoachQuestion) {
  return [
    inWords(subject),
    isAboutOpponent && 'his',
    isPast && 'past',
    ...actions,
    size && 'size',
    ...streets,
    holdings.length > 0 && 'hands',
    card && 'card',
    condition && `if ${condition.by === 'player' ? 'i' : 'he'} ${condition.action}`,
  ]
    .filter(Boolean)
    .join(' ');
}
