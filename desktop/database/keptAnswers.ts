import type { Connection } from './connection';

/** A text that is another one after every change of the database, through whichever connection. */
export function prepareDatabaseState(db: Connection) {
  const read = db.prepare<[], { state: string }>(
    "SELECT data_version || ' ' || TOTAL_CHANGES() AS state FROM pragma_data_version",
  );
  return () => read.get()!.state;
}

/** Keeps the answers of slow reads until anything in the database changes. */
export function createKeptAnswers<Answer>(db: Connection) {
  const readState = prepareDatabaseState(db);
  const answers = new Map<string, Answer>();
  let keptState = '';

  return (question: string, read: () => Answer): Answer => {
    const state = readState();
    if (state !== keptState) answers.clear();
    keptState = state;
    const answer = answers.get(question) ?? read();
    answers.set(question, answer);
    return answer;
  };
}
