import type { PoolRead, TablePlace } from '../../insights/pool/poolRead';

/**
 * How the steps of a line are drawn and named. Each is what one player does on a street: "x", "b", "c", "r", "xc", "xr", "bc"
 * (bets and calls a raise) or "br".
 */
export type LineStep = { token: string; verb: string; intensity: number; isReversal: boolean };

const STEPS: Record<string, Omit<LineStep, 'token'>> = {
  x: { verb: 'check', intensity: 0.12, isReversal: false },
  xc: { verb: 'check-call', intensity: 0.28, isReversal: false },
  c: { verb: 'call', intensity: 0.32, isReversal: false },
  bc: { verb: 'bet-call', intensity: 0.6, isReversal: false },
  b: { verb: 'bet', intensity: 0.85, isReversal: false },
  r: { verb: 'raise', intensity: 1, isReversal: true },
  xr: { verb: 'check-raise', intensity: 1, isReversal: true },
  br: { verb: 'bet-3bet', intensity: 1, isReversal: true },
};

export const lineStepsOf = (line: string): LineStep[] =>
  line.split('>').flatMap(token => (STEPS[token] ? [{ token, ...STEPS[token] }] : []));

export const STREETS = ['Flop', 'Turn', 'River'];

const SIZE_GLYPHS = new Map([
  ['33', '⅓'],
  ['50', '½'],
  ['66', '⅔'],
  ['75', '¾'],
  ['100', 'pot'],
  ['overbet', 'overbet'],
]);

/** "check back" is "Check Back", "c-bet" is "C-bet". */
export const titleCaseWords = (text: string) => text.replace(/(^|\s)[a-z]/g, letter => letter.toUpperCase());

type Line = { line: string; sizeToken?: string; facing: string };
type Seats = {
  heroPositionRelative: TablePlace;
  heroPosition: string;
  villainPosition: string;
  potType: PoolRead['potType'];
};

/** What the player of a line does on each street: "Check Back", "Bet ¾". */
export function streetActions({ line, sizeToken, facing }: Line, seats: Seats): string[] {
  const steps = lineStepsOf(line);
  return steps.map(({ token, verb }, place) => {
    const isLast = place === steps.length - 1;
    const isIp = seats.heroPositionRelative === 'ip';
    if (token === 'x' && isIp) return 'Check Back';
    // In a raised pot he called a c-bet, and only the last bet was a lead.
    if (token === 'c' && seats.potType === 'limped' && /donk|lead/.test(facing))
      return `Call ${seats.villainPosition} Lead`;
    const words = token === 'r' && !isIp ? 'check-raise' : verb;
    const size = isLast && /^(b|r|br|xr)$/.test(token) ? SIZE_GLYPHS.get(sizeToken ?? '') : undefined;
    if (words === 'bet' && size === 'overbet') return 'Overbet';
    return titleCaseWords(size ? `${words} ${size}` : words);
  });
}

type SeatAction = { isHero: boolean; words: string };

const hero = (words: string): SeatAction => ({ isHero: true, words });
const villain = (words: string): SeatAction => ({ isHero: false, words });

/** Both players' actions on a street, of which the line tells one. Who acts first checks before the other bets. */
const SEQUENCES: Record<string, (isHeroFirst: boolean) => SeatAction[]> = {
  x: isHeroFirst => (isHeroFirst ? [hero('check'), villain('check')] : [villain('check'), hero('check')]),
  b: isHeroFirst => (isHeroFirst ? [hero('bet')] : [villain('check'), hero('bet')]),
  xc: () => [hero('check'), villain('bet'), hero('call')],
  xr: () => [hero('check'), villain('bet'), hero('raise')],
  c: () => [villain('bet'), hero('call')],
  r: isHeroFirst => [...(isHeroFirst ? [hero('check')] : []), villain('bet'), hero('raise')],
  bc: isHeroFirst => [...SEQUENCES.b!(isHeroFirst), villain('raise'), hero('call')],
  br: isHeroFirst => [...SEQUENCES.b!(isHeroFirst), villain('raise'), hero('3-bet')],
};

/** Who did what on each street of a line. A bet on an earlier street was called. */
export function streetSequences({ line, sizeToken }: Pick<Line, 'line' | 'sizeToken'>, isHeroFirst: boolean) {
  const steps = lineStepsOf(line);
  return steps.map(({ token }, place) => {
    const actions = SEQUENCES[token]!(isHeroFirst);
    const last = actions.at(-1)!;
    if (!last.isHero || !/bet|raise/.test(last.words)) return actions;
    if (place < steps.length - 1) return [...actions, villain('call')];
    const size = SIZE_GLYPHS.get(sizeToken ?? '');
    return size ? [...actions.slice(0, -1), hero(`${last.words} ${size}`)] : actions;
  });
}
