/** "Raiesd", "chek", "opnes" as they were meant: a slip would hide what somebody did. */
export const withoutTypos = (text: string) => text.replace(/(?<![\p{L}\d])[a-z]{3,9}(?![\p{L}\d])/giu, mended);

/** What players do and where, in the forms in which they tell it. */
const WORDS =
  'open opens opened raise raises raised call calls called fold folds folded check checks checked limp limps limped shove shoves shoved button cutoff flop turn river'.split(
    ' ',
  );
/** Words of their own that look like one. */
const OTHER_WORDS = new Set(['rise', 'rises', 'lips', 'shoe', 'shoes']);

function mended(word: string): string {
  const typed = word.toLowerCase();
  if (WORDS.includes(typed) || OTHER_WORDS.has(typed)) return word;
  return WORDS.find(meant => isSlip(typed, meant)) ?? word;
}

/** Two letters changed places, or one is missing or too many. The first is never wrong. */
function isSlip(typed: string, meant: string): boolean {
  if (typed[0] !== meant[0] || Math.abs(typed.length - meant.length) > 1) return false;
  const at = [...meant].findIndex((letter, i) => letter !== typed[i]);
  if (typed.length === meant.length) {
    return typed[at] === meant[at + 1] && typed[at + 1] === meant[at] && typed.slice(at + 2) === meant.slice(at + 2);
  }
  if (typed.length < meant.length) return typed.slice(at) === meant.slice(at + 1);
  // "Raiser" and "caller" are somebody.
  return at >= 0 && typed.slice(at + 1) === meant.slice(at);
}
