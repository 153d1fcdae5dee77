/** The size of a bet or raise, as somebody tells it. */
export type AskedSize = { potShare: number } | { bb: number } | { than: 'larger' | 'smaller' };

const NUMBER = '(\\d+(?:\\.\\d+)?|\\.\\d+)';
const NUMBER_WORDS: Record<string, string> = { one: '1', two: '2', three: '3', four: '4', twice: '2x', double: '2x' };

const SIZES: [said: RegExp, size: (match: RegExpExecArray) => AskedSize][] = [
  [new RegExp(`${NUMBER} ?(?:%|percent|pct)`), ([, percent]) => ({ potShare: Number(percent) / 100 })],
  [/(\d) ?\/ ?(\d)/, ([, over, under]) => ({ potShare: Number(over) / Number(under) })],
  [/(\d)[- ]?thirds?\b/, ([, thirds]) => ({ potShare: Number(thirds) / 3 })],
  [
    /(\d)[- ]?quarters?\b|(\d)[- ]fourths?\b/,
    ([, quarters, fourths]) => ({ potShare: Number(quarters ?? fourths) / 4 }),
  ],
  [new RegExp(`${NUMBER} ?(?:x|times)? ?(?:the )?(?:full )?pot`), ([, times]) => ({ potShare: Number(times) })],
  [new RegExp(`${NUMBER} ?(?:bbs?|bigs?|blinds|big blinds|x|times)?(?![\\d%])`), ([, bb]) => ({ bb: Number(bb) })],
  [/third/, () => ({ potShare: 1 / 3 })],
  [/quarter/, () => ({ potShare: 0.25 })],
  [/half/, () => ({ potShare: 0.5 })],
  [/over-?bet|more than (?:the )?pot/, () => ({ potShare: 1.5 })],
  [/\bpot/, () => ({ potShare: 1 })],
  [/small|less|little|tiny|lower|low\b|min|cheap|light/, () => ({ than: 'smaller' })],
  [/big|larg|more|much|huge|high|massive|giant|heavy|fat/, () => ({ than: 'larger' })],
];

export function sizeIn(said: string): AskedSize | null {
  const text = said.toLowerCase().replace(/\b[a-z]+\b/g, word => NUMBER_WORDS[word] ?? word);
  for (const [known, size] of SIZES) {
    const match = known.exec(text);
    if (match) return size(match);
  }
  return null;
}
