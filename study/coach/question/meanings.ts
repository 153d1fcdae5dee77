import { sum } from '../../../figures/sums';
import { sayLines } from '../../../reading/sayLines';
import type { Sign } from '../../../reading/signs';
import { withCardTalkedOf } from './cardsTalkedOf';
import type { CoachQuestion } from './coachQuestion';
import { withoutSharesTold } from './figuresTold';
import { isOwnDeed } from './handInWords';
import { withHandTyped } from './handsNamed';
import { QUESTION_GRAMMAR } from './questionGrammar';
import { questionsSaid } from './questionsSaid';
import { type SaidQuestion, saidQuestions } from './saidQuestions';
import { type AskedBefore, signsInTalk } from './signsInTalk';
import { isToldBy } from './told';
import { trainedNetwork } from './trained';
import { withStreetSaid } from './worded';

const WAYS = 6;

/** The hand that a message stands beside. */
export type HandBeside = {
  words: string;
  /** The player's own ones, "KhQh" */
  cards: string;
  /** Whether it may be asked there at all. */
  isAskable: (question: CoachQuestion) => boolean;
};

/** What a message may mean. */
export type Meaning = {
  said: SaidQuestion[];
  questions: CoachQuestion[];
  /** That this is meant in every detail. */
  chance: number;
  /** That the answer to it tells what is wanted, whatever was meant. */
  toldChance: number;
};

const tenths = (chance: number) => Math.round(10 * chance);

/** What is so much less likely than the likeliest comes behind it. */
const HARDLY_MEANT = 0.25;

/** What can't be asked beside the hand is so much less likely. */
const IMPOSSIBLE = 0.02;

/** What the model may read in a text behind another, the likeliest first. What the answer to one of them tells isn't another one. */
export function readMeanings(
  text: string,
  before: AskedBefore | null = null,
  hand: HandBeside | null = null,
): Meaning[] {
  const signs = signsInTalk(text, before, hand?.words);
  const lines = sayLines(trainedNetwork(), QUESTION_GRAMMAR, signs, WAYS);
  const about = before?.about ?? null;
  const ways = lines.map(({ codes, logChance, pointBehind }) => {
    const heard = saidQuestions(codes, signs);
    const read = withStreetSaid(hand ? withHandTyped(heard, text, hand.cards) : heard, text, about);
    const said = read.map(one => withoutSharesTold(withCardTalkedOf(one, text, about), before?.told ?? []));
    const questions = questionsSaid(said, text, about);
    return {
      said,
      questions,
      chance: Math.exp(logChance) * (!hand || questions.every(hand.isAskable) ? 1 : IMPOSSIBLE),
      // "And with AK?" may be said in two ways, and mean one thing.
      meant: JSON.stringify(questions),
      pointBehind,
    };
  });
  // What isn't among the likeliest is spread over a thousand lines, and says nothing.
  const all = sum(ways.map(({ chance }) => chance));
  const chanceOf = (isMeant: (way: (typeof ways)[number]) => boolean) =>
    sum(ways.filter(isMeant).map(({ chance }) => chance)) / all;
  const weighed = ways.map(way => ({
    ...way,
    chance: chanceOf(({ meant }) => meant === way.meant),
    toldChance: chanceOf(({ questions }) => isToldBy(way.questions, questions)),
  }));
  // An answer may tell much, and yet be to what hardly anybody asks so.
  const least = Math.max(...weighed.map(({ chance }) => chance)) * HARDLY_MEANT;
  return (
    weighed
      // Who asks one thing is not told two, unless he may mean either.
      .toSorted(
        (a, b) =>
          Number(b.chance >= least) - Number(a.chance >= least) ||
          tenths(b.toldChance) - tenths(a.toldChance) ||
          b.chance - a.chance,
      )
      .filter(
        ({ questions }, place, sorted) => sorted.findIndex(other => isToldBy(other.questions, questions)) === place,
      )
      .map(({ questions, pointBehind, ...way }) => {
        const chancesAt = hand && chancesAtDecisions(signs, pointBehind());
        return { ...way, questions: questions.map(question => ({ ...question, chancesAt })) };
      })
  );
}

/** Behind the meaning, the model points at the decision of the hand that it is about. */
function chancesAtDecisions(signs: readonly Sign[], pointed: Float32Array): number[] | null {
  // It hears no more than so much, and the hand stands last.
  if (signs.length > pointed.length) return null;
  const chances = signs.flatMap((sign, at) => (isOwnDeed(sign) ? Math.exp(pointed[at]!) : []));
  const all = sum(chances);
  return chances.map(chance => chance / all);
}
