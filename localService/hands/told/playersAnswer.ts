/** What the player answered to a question. The page puts it behind the text. */
const ANSWER = /^(.*)\n\nAdditional info:(.*)$/is;
const YES =
  /^(?:(?:y|yes|yep|yeah|yup|ok|okay|sure|correct|right|exactly|you did|that(?:'s| is|s) (?:right|correct|it))\b[\s,.!]*)+$/i;
const NO = /^(?:no|nope|nah|wrong|not quite|that(?:'s| is|s) wrong)\b(?:[\s,.!]|wrong)*$/i;

type Answered = { /** The text that was asked about. */ before: string; answer: 'yes' | 'no' | 'words' | null };

/** What a player answered to the last question, if he was asked any. Words tell more of the hand. */
export function readAnswer(description: string): Answered {
  const [, before, said] = ANSWER.exec(description) ?? [];
  if (before === undefined) return { before: description, answer: null };
  const words = said!.trim().replaceAll('’', "'");
  return { before, answer: YES.test(words) ? 'yes' : NO.test(words) ? 'no' : 'words' };
}
