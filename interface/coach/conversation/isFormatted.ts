const MARKS = [/##/, /\*\*/, /\*[^*\n]+\*/, /^\s*[-*] /m, /^\|.*\|$/m];

/** Whether a reply of the coach is markdown, or plain text. */
export const isFormatted = (text: string) => MARKS.some(mark => mark.test(text));
