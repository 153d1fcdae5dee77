import { readMeanings } from '../../study/coach/question/meanings';
import { type SaidQuestion, saidQuestions } from '../../study/coach/question/saidQuestions';
import { codesOf, exampleOf, readMessages } from './meanings';

/** How well the program reads messages that it hasn't learned from: `measure.ts FILE...`. Names those that it misreads. */
const LIMITS = [0, 0.2, 0.3, 0.4, 0.5, 0.6, 0.7, 0.8];
const rows = process.argv.slice(2).flatMap(file =>
  readMessages(file).map(({ line, before }) => {
    const { signs, said } = exampleOf(line, before);
    const meant = saidQuestions(codesOf(said), signs);
    const [{ said: questions, toldChance: chance } = { said: [], toldChance: 0 }] = readMeanings(
      line.split(' ~ ')[0]!,
      before,
    );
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
