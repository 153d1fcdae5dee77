import { afterAll, describe, expect, test } from 'vitest';
import { type Cliff, cliffsAlong, cliffsBetweenHands } from '../../testing/cliffs/preflopCliffs';
import { fewestPlayers, playedWords } from '../../testing/cliffs/preflopSpot';

/** The raise is that of "rX" in most games. Its size changes along one of the roads, but for an all-in. */
type Lines = { raiseBb: number; isAllIn?: true; lines: [players: number, hero: string, played: string][] };

/** `npm run test:long -- cliffs -t "an open:"` walks those lines alone, and `-t "BTN opens, BB"` one of them. */
const LINES: Record<string, Lines> = {
  'nobody is in': {
    raiseBb: 1,
    lines: [
      [6, 'UTG', ''],
      [6, 'CO', ''],
      [6, 'BTN', ''],
      [6, 'SB', ''],
      [9, 'UTG', ''],
      [2, 'SB', ''],
    ],
  },
  'an open': {
    raiseBb: 2.5,
    lines: [
      [6, 'BB', 'UTG rX'],
      [6, 'BB', 'BTN rX'],
      [6, 'BB', 'SB rX'],
      [6, 'SB', 'BTN rX'],
      [6, 'BTN', 'CO rX'],
      [9, 'BTN', 'UTG rX'],
      [2, 'BB', 'SB rX'],
    ],
  },
  'a limp': {
    raiseBb: 1,
    lines: [
      [6, 'BTN', 'UTG c'],
      [6, 'SB', 'CO c'],
      [6, 'BB', 'UTG c'],
      [6, 'BB', 'SB c'],
      [2, 'BB', 'SB c'],
    ],
  },
  'an open and a call': {
    raiseBb: 2.5,
    lines: [
      [6, 'BTN', 'UTG rX, CO c'],
      [6, 'BB', 'CO rX, BTN c'],
      [9, 'SB', 'UTG rX, CO c'],
    ],
  },
  'a limp and a raise': {
    raiseBb: 4.5,
    lines: [
      [6, 'BTN', 'UTG c, CO rX'],
      [6, 'BB', 'UTG c, BTN rX'],
      [6, 'UTG', 'UTG c, CO rX'],
      [2, 'SB', 'SB c, BB rX'],
    ],
  },
  'a 3-bet': {
    raiseBb: 8,
    lines: [
      [6, 'UTG', 'UTG r2.5, BTN rX'],
      [6, 'BTN', 'BTN r2.5, BB rX'],
      [6, 'BB', 'CO r2.5, BTN rX'],
      [9, 'CO', 'CO r2.5, BTN rX'],
      [2, 'SB', 'SB r2.5, BB rX'],
    ],
  },
  'a squeeze': {
    raiseBb: 12,
    lines: [
      [6, 'CO', 'CO r2.5, BTN c, BB rX'],
      [6, 'BTN', 'CO r2.5, BTN c, BB rX'],
    ],
  },
  'an all-in': {
    raiseBb: 1000,
    isAllIn: true,
    lines: [
      [6, 'BB', 'BTN rX'],
      [6, 'BB', 'SB rX'],
      [9, 'BTN', 'UTG rX'],
      [6, 'CO', 'CO r2.5, BTN rX'],
      [6, 'BB', 'CO r2.5, BTN rX'],
      [2, 'BB', 'SB rX'],
    ],
  },
};

const found: Cliff[] = [];
afterAll(() => {
  const open = found.filter(({ lostBb }) => lostBb === null).toSorted((a, b) => b.potBb - a.potBb);
  const isOpen = 'Nobody knows what these cost, but a play comes back, or the worse hand or price is called:';
  console.log([...wordsOf(found), isOpen, ...open.slice(0, MOST_PRINTED).map(({ words }) => words)].join('\n'));
});

const MOST_PRINTED = 50;
/** Of those that cost too much, the worst first. */
const wordsOf = (cliffs: Cliff[]) =>
  cliffs
    .filter(({ lostBb }) => lostBb !== null)
    .toSorted((a, b) => b.lostBb! - a.lostBb!)
    .slice(0, MOST_PRINTED)
    .map(({ words }) => words);

describe.each(Object.entries(LINES))('%s:', (_name, { raiseBb, isAllIn = false, lines }) => {
  const cases = lines.map(([players, hero, played]) => {
    const spot = { players, hero, played, raiseBb, stackBb: 100, anteBb: 0 };
    return [`${players} players, ${playedWords(spot, isAllIn)}, ${hero}`, spot] as const;
  });
  test.each(cases)('%s', (_line, spot) => {
    const hasSize = spot.played.includes('X') && !isAllIn;
    const cliffs = [
      ...(hasSize ? [15, 25, 40, 100] : []).flatMap(stackBb => {
        const toBb = Math.min(stackBb, Math.max(25, 4 * raiseBb));
        return cliffsAlong({ ...spot, stackBb }, { along: 'raiseBb', from: 0.8 * raiseBb, to: toBb });
      }),
      ...(hasSize ? [raiseBb, 2 * raiseBb] : [raiseBb]).flatMap(toBb =>
        cliffsAlong({ ...spot, raiseBb: toBb }, { along: 'stackBb', from: 6, to: 400 }),
      ),
      ...[15, 40, 100].flatMap(stackBb => [
        ...cliffsAlong({ ...spot, stackBb }, { along: 'anteBb', from: 0, to: 1.5 }),
        ...cliffsBetweenHands({ ...spot, stackBb }),
      ]),
      ...(spot.players === 6 ? [15, 100] : []).flatMap(stackBb =>
        cliffsAlong({ ...spot, stackBb }, { along: 'players', from: fewestPlayers(spot), to: 9 }),
      ),
    ];
    found.push(...cliffs);
    expect(wordsOf(cliffs)).toEqual([]);
  });
});
