const CARD = '(?:10|[2-9tjqka])';
const FLOP = `(${CARD}{3}|${CARD}[ -]${CARD}[ -]${CARD})(?:r|tt)?`;
/** "The flop comes 8 6 3", "On K72 rainbow", "On an AK4 board" */
const NAMED = new RegExp(
  `\\bflops?,?(?: (?:is|was|comes?|came|being|of|like|says?))* ${FLOP}\\b|\\bon (?:an? |the )?${FLOP}(?= (?:flop|board|rainbow|two[- ]tone)|\\W*$|,| (?:would|do|did|should|can|could|is|with|where|i)\\b)|(?<![2-9tjqk][ -])\\b${FLOP} (?:flop|board|rainbow|two[- ]tone)\\b`,
  'gi',
);

/** The ranks of a flop that a question speaks of, the last one that it names: "K72". Null where it names none. */
export function flopNamed(text: string): string | null {
  const [found] = [...text.matchAll(NAMED)].slice(-1);
  const named = found?.slice(1).find(one => one !== undefined);
  return named ? named.replace(/[ -]/g, '').replace(/10/g, 'T').toUpperCase() : null;
}
