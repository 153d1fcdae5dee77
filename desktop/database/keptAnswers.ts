import type { Connection } from './connection';

/** Keeps the answers of slow reads until anything in the database changes, through whichever connection. */
export function createKeptAnswers<Answer>(db: Connection) {
  const readState = db.prepare<[], { state: string }>(
    "SELECT data_version || ' ' || TOTAL_CHANGES() AS state FROM pragma_data_version",
  );
  const answers = new Map<string, Answer>();
  let keptState = '';

  return (question: string, read: () => Answer): Answer => {
    const { state } = readState.get()!;
    if (state !== keptState) answers.clear();
    keptState = state;
    const answer = answers.get(question) ?? read();
    answers.set(question, answer);
    return answer;
  };
}
