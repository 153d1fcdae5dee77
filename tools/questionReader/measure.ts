/*
 * Compares what the trained network hears in a message with the meaning written behind it. Both
 * sides pass through `saidQuestions` with the same signs, so they can be compared as they are.
 * While the rows are gathered, `isDecisionHeard` is filled on the side, and the shares are printed
 * at the end.
 */
import { sayLines } from '../../reading/sayLines';
import { isOwnDeed } from '../../study/coach/question/handInWords';
import { matterOf } from '../../study/coach/question/matters';
import { QUESTION_GRAMMAR } from '../../study/coach/question/questionGrammar';
import { chancesAt } from '../../study/coach/question/readMessage';
import { type SaidQuestion, saidQuestions } from '../../study/coach/question/saidQuestions';
import { trainedNetwork } from '../../study/coach/question/trained';
import { codesOf, exampleOf, readMessages } from './meanings';

/**
 * How well the program reads messages that it hasn't learned from: `measure.ts FILE...`. Names those that it misreads, with "!" where it
 * hears another matter. Beside a hand it counts, too, how often the decision that is meant seems the likeliest.
 */
const isDecisionHeard: boolean[] = [];
const rows = process.argv.slice(2).flatMap(file =>
  readMessages(file).flatMap(({ line, before, hand }) => {
    const { signs, said, isUntaught, decision } = exampleOf(line, before, hand);
    const meant = saidQuestions(codesOf(said), signs);
    const [way] = sayLines(trainedNetwork(), QUESTION_GRAMMAR, signs, 1);
    // If the network finds no way to say it, nothing is heard, and the message counts as misread
    // unless it is untaught.
    const heard = way ? saidQuestions(way.codes, signs) : [];
    if (decision !== null && way) {
      const chances = chancesAt(signs, way.pointBehind());
      // `decision` is a place among all signs, but `chances` is compared by the player's own deeds
      // alone. With own deeds at signs 2, 5 and 9, decision 5 has place 1.
      const place = signs.slice(0, decision).filter(isOwnDeed).length;
      isDecisionHeard.push(chances.indexOf(Math.max(...chances)) === place);
    }
    // Stands behind the count above: an untaught message still counts for its decision, but not
    // for its meaning.
    if (isUntaught) return [];
    const mattersOf = (all: SaidQuestion[]) => all.map(one => matterOf(one, undefined)).join();
    const isMatter = mattersOf(heard) === mattersOf(meant);
    // Stricter than the matter: every detail has to agree, and so does the order of the questions.
    const isWhole = JSON.stringify(heard) === JSON.stringify(meant);
    if (!isWhole) {
      const told = before ? `(${before.text}) ${line}` : line;
      console.log(`${isMatter ? ' ' : '!'} ${told} ~ ${inWords(heard)}`);
    }
    return { isMatter, isWhole };
  }),
);
const shareOf = (some: boolean[]) => `${((some.filter(Boolean).length / some.length) * 100).toFixed(1)}%`;
console.log(`of ${rows.length} messages ${shareOf(rows.map(({ isWhole }) => isWhole))} are read wholly right`);
console.log(`${shareOf(rows.map(({ isMatter }) => isMatter))} are of the matter that is heard`);
// Without such messages the share would be 0 / 0 and print as NaN%.
if (isDecisionHeard.length > 0) console.log(`the decision that is meant is heard in ${shareOf(isDecisionHeard)}`);

function inWords(questions: readonly SaidQuestion[]): string {
  return questions
    .map(({ subject, given, ...rest }) => {
      // What is false or an empty list goes unsaid, what is true is said by its name alone, and
      // the rest as name:value.
      const details = Object.entries(rest).flatMap(([name, value]) =>
        value === false || (Array.isArray(value) && value.length === 0)
          ? []
          : value === true
            ? name
            : `${name}:${value}`,
      );
      const plays = given.map(({ isTold, who, deed, ...more }) =>
        `${isTold ? 'told' : 'if'} ${who} ${deed} ${Object.values(more).filter(Boolean).join(' ')}`.trim(),
      );
      return [subject, ...details, ...plays].join(' ');
    })
    .join(' + ');
}
