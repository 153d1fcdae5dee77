import { isOwnDeed } from '../../study/coach/question/handInWords';
import { readMeanings } from '../../study/coach/question/meanings';
import { type SaidQuestion, saidQuestions } from '../../study/coach/question/saidQuestions';
import { codesOf, exampleOf, readMessages } from './meanings';

/**
 * How well the program reads messages that it hasn't learned from: `measure.ts FILE...`. Names those that it misreads. Beside a hand it
 * counts, too, how often the decision that is meant seems the likeliest.
 */
const NOTHING_READ = { said: [], questions: [], toldChance: 0 };
const LIMITS = [0, 0.2, 0.3, 0.4, 0.5, 0.6, 0.7, 0.8];
const isDecisionHeard: boolean[] = [];
const rows = process.argv.slice(2).flatMap(file =>
  readMessages(file).flatMap(({ line, before, hand }) => {
    const { signs, said, isUntaught, decision } = exampleOf(line, before, hand);
    const meant = saidQuestions(codesOf(said), signs);
    const [{ said: questions, questions: read, toldChance: chance } = NOTHING_READ] = readMeanings(
      line.split(' ~ ')[0]!,
      before,
      hand ? { words: hand, cards: '', isAskable: () => true } : null,
    );
    const chances = read[0]?.chancesAt;
    if (decision !== null && chances) {
      const place = signs.slice(0, decision).filter(isOwnDeed).length;
      isDecisionHeard.push(chances.indexOf(Math.max(...chances)) === place);
    }
    if (isUntaught) return [];
    const subjects = (all: SaidQuestion[]) => all.map(({ subject }) => subject).join();
    const isSubject = subjects(questions) === subjects(meant);
    const isWhole = JSON.stringify(questions) === JSON.stringify(meant);
    if (!isWhole) {
      const told = before ? `(${before.text}) ${line}` : line;
      console.log(`${isSubject ? ' ' : '!'} ${chance.toFixed(2)} ${told} ~ ${inWords(questions)}`);
    }
    return { chance, isSubject, isWhole };
  }),
);
if (isDecisionHeard.length > 0) {
  const right = isDecisionHeard.filter(Boolean).length;
  console.log(`the decision is heard in ${right} of ${isDecisionHeard.length} messages`);
}
const share = (some: unknown[]) => `${((some.length / rows.length) * 100).toFixed(1)}%`;
for (const limit of LIMITS) {
  const sure = rows.filter(({ chance }) => chance >= limit);
  console.log(
    `from ${limit}: ${share(sure)} read, ${share(sure.filter(({ isWhole }) => isWhole))} wholly right, ${share(sure.filter(({ isSubject }) => !isSubject))} with another subject`,
  );
}

function inWords(questions: readonly SaidQuestion[]): string {
  return questions
    .map(({ subject, given, ...rest }) => {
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
