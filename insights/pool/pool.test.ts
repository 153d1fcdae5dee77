/*
 * Tests the pool reads from stored rows to finished sentences, mostly against the real data files,
 * so many expected figures and texts change with that data. Two paths lead to a read: rows of
 * POOL_HOTSPOTS go through buildPoolRead or, with an opponent's counts, buildVillainReads, while
 * rows of POOL_TEXTURE_TENDENCIES go through buildPressureLineRead. The later tests take finished
 * reads, or short codes for boards and lines, and check the words, weights and sizes made of them.
 * The reads in poolReads are built once and shared, so a test that needs other values copies one
 * instead of changing it.
 */
import { describe, expect, test } from 'vitest';
import { spotRow } from '../../testing/spotRows';
import type { PlayerArchetype } from '../opponents/archetype';
import { counterplaysAgainst } from '../opponents/counterplay';
import { EMPTY_CONTEXT, type LineRow, type SpotRow } from '../patternsContext';
import { boardFromArchetype, describeBoardArchetype, expandShapeCodes } from './boardArchetypes';
import { nextStreetCard } from './exampleSpots';
import { indexSpotsByFacing } from './foldSamples';
import { POOL_HOTSPOTS } from './hotspots';
import { bulletsOf, highlightedRuns, lineExplanationFor, stripHighlights } from './lineExplanations';
import type { PoolRead } from './poolRead';
import { buildPressureLineRead, lineVerbs, pressureLines } from './pressureReads';
import { POOL_TEXTURE_TENDENCIES } from './pressureRows';
import { advisedSize, lineWeight, rankAttackableLines, readAdvice } from './readAdvice';
import { heroRoleLabel } from './readWords';
import { groupShowdownTells, tellsOn } from './showdownTells';
import { TEXTURE_ZONES } from './textureZones';
import { buildPoolRead, buildVillainReads } from './villainReads';

/**
 * No showdowns are known here, so the reads rest on fold counts alone.
 */
const NONE_SHOWN = EMPTY_CONTEXT.showdownByLine;
/**
 * The empty object stands where an opponent's samples would go, so these reads describe the pool
 * itself. The index is handed on with the row it belongs to.
 */
const poolReads = POOL_HOTSPOTS.map((row, index) => buildPoolRead(row, index, {}, NONE_SHOWN));

/** What somebody did at the end of a line. Spots: 20 c-bets, 23 faces a c-bet, 28 may lead, 82 faces a river bet. */
const line = (linePrefix: string, termSpotTypeId: number, folds: number, calls: number) =>
  ({ linePrefix, termSpotTypeId, foldCount: folds, callCount: calls, betRaiseCount: 0 }) as LineRow;

describe('an opponent against the pool', () => {
  // Only what a test passes differs from the empty context. With no spots given, the sample of a
  // line has no broader sample of the same opponent beside it, just the pool's rate.
  const readsOf = (lines: LineRow[], spots: SpotRow[] = [], archetype: PlayerArchetype | null = null) =>
    buildVillainReads(
      { ...EMPTY_CONTEXT, spots, lineData: { lines, lineBoardCross: [] } },
      counterplaysAgainst(archetype),
      99,
    );
  // The start of the id is enough, since more fields follow it. The raiser checked flop and turn
  // in this row, and it is the one that the line "3:3>28:2>58:2" ending in spot 82 falls on.
  const riverStab = (reads: PoolRead[]) => reads.find(({ id }) => id.startsWith('SRP|PFR>xx>xx|river|vs_barrel'));
  // Gives undefined when the row is not among the reads, which is how the tests below say that
  // nothing should be advised.
  const typeOf = (reads: PoolRead[]) => riverStab(reads)?.type;

  // Rates are drawn towards the pool's 0.6894 with the weight of 60 answers. So 30 of 40 becomes
  // (30 + 41.4) / 100 = 71%, above the pool. 30 of 80 becomes 51%, below the pool but above the
  // 33% a bluff needs, and 5 of 200 becomes 18%, below both.
  test.each([
    ['like the pool', 30, 10, 'attack', 'this exact line · 40'],
    ['less, but more than a bluff needs', 30, 50, 'restraint', 'this exact line · 80'],
    ['hardly ever', 5, 195, 'value', 'this exact line · 200'],
  ])('who folds %s on a line', (_name, folds, calls, type, grainLabel) => {
    // Spots 28 and 58 come with an action that is no bet, so betsBefore finds none on either
    // street and the sample gets the key "river|vs_barrel_river|xx>xx". The label shows the
    // answers really counted, without the 60 of the pool.
    expect(riverStab(readsOf([line('3:3>28:2>58:2', 82, folds, calls)]))).toMatchObject({ type, grainLabel });
  });

  // The percentages are the drawn ones, not the raw 26% and 2.5%: (52 + 41.4) / 260 is 36% and (5
  // + 41.4) / 260 is 18%. The first is still above the 33% needed, so the text may not claim that
  // he folds too little for a bluff.
  test.each([
    [52, 'about 36%, hardly more than the 33% you need.'],
    [5, 'about 18%, calling wider than he should. Bluffing just pays him off.'],
  ])('who folds %d of 200 times is no target of bluffs, for a reason that is true', (folds, reason) => {
    const read = riverStab(readsOf([line('3:3>28:2>58:2', 82, folds, 200 - folds)]))!;
    expect(read.adjustment).toContain('Stop bluffing');
    expect(read.read).toContain(reason);
  });

  // A bluff needs a third of them here, and the pool folds two thirds.
  test.each<[PlayerArchetype, folds: number, ReturnType<typeof typeOf>]>([
    ['Nit', 6, 'restraint'],
    ['Fish', 6, undefined],
    ['Fish', 8, 'restraint'],
    ['Calling Station', 20, 'attack'],
    ['Calling Station', 0, undefined],
  ])('against a %s who folded %d of 20 times', (archetype, folds, type) => {
    // A Nit and a Fish with the same 6 folds of 20 get different results, so the archetype matters
    // beside the counts. The counts can still overrule it: a Calling Station who folded each time
    // is attacked.
    expect(typeOf(readsOf([line('3:3>28:2>58:2', 82, folds, 20 - folds)], [], archetype))).toBe(type);
  });

  // The pull works in two steps. His 500 answers to river bets are drawn towards the pool first,
  // (100 + 41.4) / 560 = 25%, and his 20 on the line are then drawn towards that, (20 + 15.1) / 80
  // = 44%.
  test('twenty answers on the line count more than many elsewhere, and are drawn towards those', () => {
    const spots = [spotRow(82, { FOLD: 100, CALL: 400 })];
    const read = riverStab(readsOf([line('3:3>28:2>58:2', 82, 20, 0)], spots))!;
    const facing = (100 + 0.6894 * 60) / 560;
    expect(read.rate).toBeCloseTo((20 + facing * 60) / 80);
    // One answer fewer and the line no longer counts as a sample of its own: the label falls back
    // to his answers to river bets as a whole.
    expect(riverStab(readsOf([line('3:3>28:2>58:2', 82, 19, 0)], spots))!.grainLabel).toBe('folds to river bets · 500');
  });

  test('a bet of the raiser outranks a lead, and a street without a bet was checked', () => {
    // In the first line the flop has a lead at spot 28 and then a c-bet faced at spot 23. The
    // c-bet wins, so the flop counts as "cbet". The second line has nothing on the flop, which
    // betsBefore fills in as "xx".
    const reads = readsOf([line('3:3>28:4>23:3', 56, 30, 10), line('3:3', 57, 0, 25)]);
    const exact = reads.filter(({ grainLabel }) => grainLabel.startsWith('this exact line'));
    // hotspotLineKey leaves out the pot type, so rows that differ only in it share one sample.
    // That is how 25 answers can appear twice. The 40 answers of the first line must not turn up
    // under "PFR>xx" or "PFR>lead".
    expect(exact.map(({ id, villainN }) => [id.split('|')[1], villainN])).toEqual([
      ['PFR>xx', 25],
      ['PFR>xx', 25],
    ]);
  });

  test('an all-in is a raise, and the chance to check-raise says nothing about check-raises', () => {
    const samples = indexSpotsByFacing([
      spotRow(82, { FOLD: 50, CALL: 20, JAM: 30 }),
      spotRow(24, { FOLD: 60, CALL: 40 }), // Check-Raise Opportunity (HU)
    ]);
    // Comparing the whole map also proves that the second spot left no entry. The jam counts as an
    // answer, so 50 folds of 50 + 20 + 30 give 0.5.
    expect([...samples]).toEqual([['river|vs_barrel_river', { fold: 0.5, n: 100 }]]);
  });

  test('where the pool folds too little, only who folds more than a bluff needs is attacked', () => {
    const index = POOL_HOTSPOTS.findIndex(({ card_type }) => card_type === 'get_paid');
    // With 1000 answers the pull of the pool is too weak to decide the case: 0.45 can rise to at
    // most (450 + 60) / 1060 = 48%, still under the 58% needed, and 0.9 stays above 84%.
    const read = (fold: number) => buildPoolRead(POOL_HOTSPOTS[index]!, index, { line: { fold, n: 1000 } }, NONE_SHOWN);
    expect([read(0.9), read(0.45), read(0.1)].map(({ type }) => type)).toEqual(['attack', 'value', 'value']);
    expect(read(0.45).read).toContain('The pool only folds');
    expect(read(0.9).read).toContain('past the 58% you need');
  });
});

describe('a read tells one hand', () => {
  // The same token reads differently by seat. After "cbet" the caller has "xc", as in "PFR>cbet"
  // with "vs_donk", which gives "xc>b". After "lead" the raiser has "c", but the one who led has
  // "b".
  test.each([
    ['SRP|PFR>xx>xx|river|vs_barrel_river', 'x>x>b', 'As Preflop Raiser · IP', 'BTN BB'],
    ['3BP|PFR>xx>xx|river|vs_barrel_river', 'x>x>b', 'As 3-Bettor · IP', 'BTN CO'],
    ['3BP|PFR>cbet|turn|vs_donk', 'xc>b', 'As 3-Bet Caller · OOP', 'CO BTN'],
    ['SRP|PFR>lead>lead|river|vs_barrel_river', 'c>c>b', 'As Preflop Raiser · IP', 'BTN BB'],
    ['3BP|PFR>lead|turn|vs_checkraise', 'b>xr', 'As 3-Bet Caller · OOP', 'CO BTN'],
    ['limped|noPFR>xx|turn|vs_donk', 'x>b', 'As Limper · OOP', 'BB BTN'],
    ['limped|noPFR>lead>xx|river|vs_donk', 'b>x>b', 'As Limper · OOP', 'BB BTN'],
  ])('%s', (id, playerLine, role, seats) => {
    // The closing bar makes the last field match in full. The first row that fits is taken,
    // whatever its remaining fields.
    const read = poolReads.find(each => each.id.startsWith(`${id}|`))!;
    const { heroPosition, villainPosition } = read.exampleSpot;
    expect([read.playerLine, heroRoleLabel(read), `${heroPosition} ${villainPosition}`]).toEqual([
      playerLine,
      role,
      seats,
    ]);
  });

  test('a street on which a bet was called is never told as checked', () => {
    for (const { playerLine, situation } of poolReads) {
      if (/flop and turn (both )?check through/.test(situation)) expect(playerLine).toMatch(/^x>x>/);
      // The pattern wants an "x" directly before ">", so "xc>", a check followed by a call, does
      // not pass as a street checked through.
      if (/checks? through|check the \w+ back/.test(situation)) expect(playerLine).toMatch(/(^|>)x>/);
    }
  });

  // The raiser is out of position here, unlike in the single-raised rows above, so the example
  // must move him from BTN against BB to CO against BTN.
  test('the row says who raised, wherever he sits', () => {
    const index = POOL_TEXTURE_TENDENCIES.findIndex(
      ({ player_line, role, pos, pot_type }) =>
        player_line === 'x>x>b' && role === 'the raiser' && pos === 'oop' && pot_type === 'SRP',
    );
    const read = buildPressureLineRead(POOL_TEXTURE_TENDENCIES[index]!, index);
    expect(heroRoleLabel(read)).toBe('As Preflop Raiser · OOP');
    expect(read.exampleSpot).toMatchObject({ heroPosition: 'CO', villainPosition: 'BTN' });
  });

  test('each line of the pool has its explanation and a possible board that fits its headline', () => {
    const lines = pressureLines();
    expect(lines).toHaveLength(149);
    for (const { row, read } of lines) {
      const { board } = read.exampleSpot;
      const [flop, last] = [board.slice(0, 3), board.at(-1)!];
      expect(lineExplanationFor(read), read.id).not.toBeNull();
      // A set drops repeated cards, so this checks both that no card appears twice and that the
      // board is as long as its street requires.
      expect(new Set(board).size, read.id).toBe({ flop: 3, turn: 4, river: 5 }[row.street]);
      const suits = new Set(flop.map(card => card[1])).size;
      // A paired flop is expected in three suits, and a read without a texture is held to the
      // rainbow rule.
      const expected = { rainbow: 3, two_tone: 2, monotone: 1, paired: 3 }[read.board.texture ?? 'rainbow'];
      expect(suits, read.id).toBe(expected);
      // The last card is left out, so that it is compared only with the cards before it. An
      // overcard must beat them all, and a card of equal rank is not enough.
      const ranksBefore = board.slice(0, -1).map(([rank]) => '23456789TJQKA'.indexOf(rank!));
      const isOver = '23456789TJQKA'.indexOf(last[0]!) > Math.max(...ranksBefore);
      if (row.salient_texture?.value === 'overcard') expect(isOver, read.id).toBe(true);
      if (row.salient_texture?.value === 'flush_completing') {
        expect(board.filter(card => card[1] === last[1]).length, read.id).toBeGreaterThan(2);
      }
    }
  });

  test('the first rows read as they always did', () => {
    // These are the first two rows of the data file, so reordering it breaks this test even when
    // the code is unchanged.
    const [paired, high] = POOL_TEXTURE_TENDENCIES.slice(0, 2).map(buildPressureLineRead);
    expect(paired).toMatchObject({
      short: 'stab small',
      pattern: 'The caller, in position',
      board: { high: 'A', texture: 'paired' },
      breakeven: 0.248,
      situation: 'Bet small on a paired flop. The pool folds 67%. Especially on 3 broadway boards.',
      exampleSpot: { board: ['As', 'Ah', 'Qd'] },
    });
    expect(high!.situation).toBe('Lead small on the flop. The pool folds 66%. Especially on 2 broadway, 1 mid boards.');
    expect(high!.exampleSpot.board).toEqual(['As', 'Kh', '9d']);
  });
});

// Cards keep the order of the class, not of their ranks, so "L/LHH" starts with the 5. In "hhh"
// the two tens cannot both be hearts, so the second takes another suit. An empty class still gives
// a playable flop.
test.each([
  ['K/HML', 'shd', 'Ks 9h 5d'],
  ['A/HHM', 'shd', 'As Kh 9d'],
  ['A/HHM', 'shh', 'As 8h 3h'],
  ['B/HHH', 'shd', 'Js Th Td'],
  ['B/HHH', 'hhh', 'Jh Th Ts'],
  ['L/LHH', 'shd', '5s Ah Kd'],
  ['', 'shh', 'As 8h 3h'],
])('a flop of the class %s in %s', (archetype, suits, flop) => {
  expect(boardFromArchetype(archetype, [...suits]).join(' ')).toBe(flop);
});

// Codes are recognised by their capitals, so "hhm" stays as it is. A code without a high card in
// front keeps itself as the label, and an empty one gives an empty text.
test('codes of flops become words, and only codes', () => {
  expect(expandShapeCodes('A-high HHM and a-high hhm')).toBe('A-high, 2 broadway 1 mid and a-high hhm');
  expect(['A/HLL', 'HML', ''].map(describeBoardArchetype)).toEqual([
    'A-high, 1 broadway 2 low',
    'HML, broadway-mid-low',
    '',
  ]);
});

// The flop holds two hearts, so a heart completes the flush. The overcard, straight card and brick
// are therefore diamonds, which keeps each of them to the one change it is named for.
test.each([
  ['flush_completing', 'Ah'],
  ['board_pairing', 'Kh'],
  ['overcard', 'Ad'],
  ['straight_completing', 'Jd'],
  ['brick', '2d'],
])('the next card on K♠ Q♥ 5♥: %s', (runout, card) => {
  expect(nextStreetCard(['Ks', 'Qh', '5h'], runout)).toBe(card);
});

// A lone "b" by the caller is a lead out of position and a stab in position. After a checked
// street it is a stab even out of position.
test.each([
  ['b>bc', 'the raiser', 'ip', 'c-bet barrel'],
  ['xc>x>b', 'the caller', 'oop', 'check-call check stab'],
  ['b', 'the caller', 'oop', 'lead'],
  ['b', 'the caller', 'ip', 'stab'],
] as const)('%s by %s %s', (player_line, role, pos, verbs) => {
  expect(lineVerbs({ player_line, role, pos }).join(' ')).toBe(verbs);
});

describe('what to do', () => {
  // Copies the first pool read with some fields replaced. The board is emptied so that its texture
  // adds no words to the advice. Fields not replaced, such as the street, still come from that
  // first row.
  const read = (changes: Partial<PoolRead>) => ({ ...poolReads[0]!, board: { high: null, texture: null }, ...changes });

  // The first case is both a check-raise and an overbet and weighs 1.8, not 1.6, so the
  // check-raise is decided first.
  test.each<[string, Partial<PoolRead>, number]>([
    ['a check-raise, whatever its size', { playerLine: 'x>xr', sizeToken: 'overbet' }, 1.8],
    ['an overbet', { sizeToken: 'overbet' }, 1.6],
    ['a lead in a limped pot', { short: 'lead small', potType: 'limped', playerLine: 'b' }, 0.35],
    ['two barrels', { playerLine: 'b>x>b' }, 1.2],
    ['a delayed stab', { playerLine: 'x>b' }, 0.45],
    ['a c-bet', { playerLine: 'b' }, 0.85],
  ])('%s weighs', (_name, changes, weight) => {
    expect(lineWeight(read(changes))).toBe(weight);
  });

  test('the size that wins most is advised, against an opponent beside the usual one', () => {
    // Fold rates by size, in the order of SizeToken from "33" to "overbet". As a pure bluff, ¾ pot
    // wins 0.58 - 0.42 × 0.75 = 0.27 pots, against 0.24 for a full pot and 0.18 for half, so the
    // highest fold rate does not decide alone.
    const size = [0, 0.45, 0.58, 0.62, 0.7];
    const advice = (changes: Partial<PoolRead>) => readAdvice(read({ sizeToken: '50', ...changes }));
    expect(advice({ size, street: 'turn', playerLine: 'x>b' })).toBe(
      'Bet ¾ pot on the turn, it folds out 58% on average.',
    );
    expect(advisedSize(read({ size: [0.55, 0.62, 0.7, 0.72, 0.78] })).index).toBe(2);
    const own = {
      hasVillain: true,
      rate: 0.45,
      ownSize: size,
      board: { high: 'A_or_K_high', texture: 'two_tone' },
    } as const satisfies Partial<PoolRead>;
    // "river" is not set here but comes from the first pool row. The 45% is his rate at the size
    // of the row, "50", and the 58% comes from his own sizes.
    expect(advice(own)).toBe(
      'Size up — bet ¾ pot on the river: it folds out 58% vs 45% at ½ pot (esp. on A/K-high two-tone boards).',
    );
    expect(advice({ ...own, playerLine: 'x>x>xr' })).toMatch(/^Check-raise ¾ pot/);
    // The pool's sizes say nothing about him.
    expect(advice({ ...own, ownSize: undefined, size })).toMatch(/^Bet ½ pot on the river, it folds out 45%/);
  });

  test('limped pots come last, however much there is to win', () => {
    // The limped read is given first and with the higher fold rate, so neither input order nor
    // rate could put it last.
    const ranked = rankAttackableLines([read({ id: 'limped', potType: 'limped', pool: 0.99 }), read({ id: 'raised' })]);
    expect(ranked.map(({ id }) => id)).toEqual(['raised', 'limped']);
  });
});

test('what is said of a kind of flop names lines that exist, each once and in order', () => {
  expect(TEXTURE_ZONES).toHaveLength(12);
  const lines = POOL_TEXTURE_TENDENCIES.map(row => [row.pot_type, row.player_line, row.street, row.facing].join('|'));
  for (const { summary } of TEXTURE_ZONES) {
    // Joining the labels with ".*" makes the match depend on their order: each must follow the one
    // before it in the summary.
    const named = new RegExp(summary.highlights.map(({ label }) => label).join('.*'));
    expect(summary.text).toMatch(named);
    for (const { ref } of summary.highlights) expect(lines).toContain(ref);
  }
});

test('a text falls into its points, and what is marked stands out', () => {
  // Once one line has a bullet, lines without one are dropped. Sentences count as points only when
  // there is no bullet at all.
  expect(bulletsOf('- one\nnot this\n* two ')).toEqual(['one', 'two']);
  expect(bulletsOf('One. Two! Three')).toEqual(['One.', 'Two!', 'Three']);
  // Marks count only in pairs, so the single "==" stays in the text.
  expect(highlightedRuns('so ==bet== now == then').map(({ text }) => text)).toEqual(['so ', 'bet', ' now == then']);
  expect(stripHighlights('so ==bet== now')).toBe('so bet now');
});

test('what a line turns up with on some boards only has the figures of these', () => {
  const [whole] = groupShowdownTells(tellsOn(null));
  expect(whole).toMatchObject({ tell_type: 'give_up', n_sd: 317489, exampleSpot: null });
  expect(whole!.line_story).toBe(
    'Check the flop, check the turn, then check the river. Especially on broadway boards.',
  );
  // The scope changes more than the count: the leading tell becomes "mixed" instead of "give_up",
  // and the closing sentence names the chosen boards instead of the broadway ones.
  const [low] = groupShowdownTells(tellsOn({ dim: 'board', val: 'low_high' }));
  expect(low).toMatchObject({ tell_type: 'mixed', n_sd: 2364, scopeLabel: 'low' });
  expect(low!.line_story).toMatch(/the river\. Especially on low boards\.$/);
});
