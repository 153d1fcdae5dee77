import { sum } from '../../../figures/sums';
import { sayLines } from '../../../handHistory/told/reader/sayLines';
import type { AskedSubject, CoachQuestion } from './coachQuestion';
import { QUESTION_GRAMMAR } from './questionGrammar';
import { questionsSaid } from './questionsSaid';
import { type SaidQuestion, saidQuestions } from './saidQuestions';
import { signsInTalk } from './signsInTalk';
import { trainedNetwork } from './trained';

const WAYS = 6;

/** A message, and the last question in it. */
export type AskedBefore = { text: string; last: CoachQuestion | null };

/** What a message may mean. */
export type Meaning = {
  said: SaidQuestion[];
  questions: CoachQuestion[];
  /** That this is meant in every detail. */
  chance: number;
  /** That it is about this or something that is answered nearly alike. */
  kinChance: number;
};

/** Whoever asks for one of them is helped by the answer to another: "Should I raise?" and "What's a raise worth?" */
const KIN: readonly AskedSubject[][] = [
  ['choice', 'comparison', 'options', 'callWorth', 'frequency'],
  ['opponentRange', 'replyHands', 'reply'],
  ['rangeAdvantage', 'rangeDuel'],
  ['verdict', 'mistakes'],
  ['equity', 'standing'],
  ['preflopRange', 'bettingRange'],
];
const kinOfSubject = (subject: AskedSubject) => KIN.findIndex(some => some.includes(subject)) + 1 || subject;
const OF_OWN_PLAY: readonly AskedSubject[] = ['choice', 'comparison', 'sizing'];

export function kinOf({ subject, size, card, isPast, isAboutOpponent, preflop }: CoachQuestion): string | number {
  // "Which hands does the BTN 3-bet?", "What does he bluff with?"
  const isOfHis = isAboutOpponent || Boolean(preflop?.seat);
  const isOfHisPlay = subject === 'bluffs' || subject === 'standing';
  if ((subject === 'preflopRange' && isOfHis) || (isOfHisPlay && isAboutOpponent)) return kinOfSubject('replyHands');
  if (!OF_OWN_PLAY.includes(subject)) return kinOfSubject(subject);
  // How to play after another card is told by what that card changes.
  if (card !== null) return 'nextCards';
  // "Should I have called?", "Would a call have been better?"
  if (isPast) return kinOfSubject('verdict');
  // Who names a size is told of all.
  return size === null ? kinOfSubject(subject) : 'sizing';
}

type Kin = ReadonlySet<string | number>;
/** "Should I fold? And why?" asks for what "Should I fold?" asks for. */
const isAkin = (one: Kin, other: Kin) =>
  one.size > 0 && other.size > 0
    ? [...one].every(kin => other.has(kin)) || [...other].every(kin => one.has(kin))
    : one.size === other.size;

const tenths = (chance: number) => Math.round(10 * chance);

/** What the model may read in a text behind another: the likeliest first, and of each kin the likeliest alone. */
export function readMeanings(text: string, before: AskedBefore | null = null): Meaning[] {
  const signs = signsInTalk(text, before?.text ?? null);
  const lines = sayLines(trainedNetwork(), QUESTION_GRAMMAR, signs, WAYS);
  // What isn't among the likeliest is spread over a thousand lines, and says nothing.
  const all = sum(lines.map(({ logChance }) => Math.exp(logChance)));
  const ways = lines.map(({ codes, logChance }) => {
    const said = saidQuestions(codes, signs);
    const questions = questionsSaid(said, text, before?.last ?? null);
    return {
      said,
      questions,
      chance: Math.exp(logChance) / all,
      // "And with AK?" may be said in two ways, and mean one thing.
      meant: JSON.stringify(questions),
      kin: new Set(questions.map(kinOf)),
    };
  });
  const chanceOf = (isMeant: (way: (typeof ways)[number]) => boolean) =>
    sum(ways.filter(isMeant).map(({ chance }) => chance));
  return (
    ways
      .map(way => ({
        ...way,
        chance: chanceOf(({ meant }) => meant === way.meant),
        kinChance: chanceOf(({ kin }) => isAkin(kin, way.kin)),
      }))
      // Who asks one thing is not told two, unless he may mean either.
      .toSorted((a, b) => tenths(b.kinChance) - tenths(a.kinChance) || b.chance - a.chance)
      .filter(({ kin }, place, sorted) => sorted.findIndex(other => isAkin(other.kin, kin)) === place)
  );
}
