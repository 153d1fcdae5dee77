/** The answer stored under a key, or else a new one. Beyond `limit` answers the one that was stored first is forgotten. */
export function remember<Answer, Key = string>(
  answers: Map<Key, Answer>,
  limit: number,
  key: Key,
  findAnswer: () => Answer,
): Answer {
  const known = answers.get(key);
  if (known !== undefined) return known;
  const answer = findAnswer();
  answers.set(key, answer);
  if (answers.size > limit) answers.delete(answers.keys().next().value!);
  return answer;
}
