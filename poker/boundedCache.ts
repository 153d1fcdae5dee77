/** Stores an answer under its key and forgets the one that was stored first when there are more than `limit`. */
export function storeWithin<Answer>(limit: number, answers: Map<string, Answer>, key: string, answer: Answer): Answer {
  answers.set(key, answer);
  if (answers.size > limit) answers.delete(answers.keys().next().value!);
  return answer;
}
