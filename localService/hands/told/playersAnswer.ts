/** What the player answered to a question. The page puts it behind the text. */
const ANSWER = /^(.*)\n\nAdditional info:(.*)$/is;
const YES =
  /^(?:(?:y|yes|yep|yeah|yup|ok|okay|sure|correct|right|exactly|you did|that(?:'s| is|s) (?:right|correct|it))\b[\s,.!]*)+$/i;
const NO = /^(?:no|nope|nah|wrong|not quite|that(?:'s| is|s) wrong)\b(?:[\s,.!]|wrong)*$/i;

/** How a player answered the question whether his text was read right. "words" tell more of the hand. */
export function readAnswer(description: string): { text: string; answer: 'yes' | 'no' | 'words' | null } {
  const [, text, said] = ANSWER.exec(description) ?? [];
  if (text === undefined) return { text: description, answer: null };
  const words = said!.trim().replaceAll('’', "'");
  if (YES.test(words)) return { text, answer: 'yes' };
  return { text: description, answer: NO.test(words) ? 'no' : 'words' };
}
