/*
 * Checks the phrases of single tags, and then the annotations built from several tags at one
 * written node. The node has one class of sets that checks and one of top pairs that mostly bets,
 * and its figures decide which tags survive and which hands light up. The helper below tells of
 * the whole range without a tag block unless a test passes a hand or a block.
 */
import { expect, test } from 'vitest';
import type { NodeRead } from '../../readWorker/ranges/nodeRead';
import type { SolverTag } from '../../readWorker/tags/solverTag';
import type { TagBlock } from '../../readWorker/tags/tagBlock';
import { createRandom } from '../../testing/hands/random';
import { writeNodeRead } from '../../testing/writtenNodeRead';
import { buildNodeAnnotations } from './nodeAnnotations';
import { solverTagPhrase } from './tagPhrase';

// Null means that the tag has no phrase, and buildNodeAnnotations then leaves it out.
test.each<[SolverTag, string | null]>([
  ['[RANGE:ADVANTAGE:HERO_STRONG]', 'BTN has the range edge'],
  ['[RANGE:ADVANTAGE:VILLAIN_SLIGHT]', 'small edge to BB'],
  ['[ACTION:CHECK:WEAK]', null],
  ['[ACTION:BET:STANDARD]', null],
  ['[ACTION:FOLD:85%]', null],
  ['[ACTION:BET:VALUE_PROTECT]', 'bet: value protect'],
  ['[EXACT:AIR_BLUFFS:0.42]', 'bluffs with 42% of the air'],
  ['[EXACT:BET_BY:set,top_pair+gutshot:0.61]', 'the bets are mostly sets and top pair with gutshot'],
  ['[REASONING:RANGE:COMPOSITION:DRAW_HEAVY:31%]', 'draw heavy range'],
  ['[REASONING:RANGE:STRATEGY:LEVERAGE_NUTS]', 'press the edge'],
  ['[SPR:MEDIUM:3.4]', 'medium stacks'],
  ['[SPR:STRATEGY:MULTI_STREET_PLAY]', 'room for three streets'],
  ['[HAND:TYPE:DRAW]', null],
])('%s reads "%s"', (tag, phrase) => {
  expect(solverTagPhrase(tag, 'BTN', 'BB')).toBe(phrase);
});

const random = createRandom(3);
/**
 * The fields given here replace those of the written read. The others stay as written, and the
 * texts expected below say "bet" rather than "raise", which needs a read without a price.
 */
const read: NodeRead = {
  ...writeNodeRead(random),
  actor: 'ip',
  spr: null,
  policy: {
    mix: [
      { label: 'X', freq: 0.7, ev: 20, combos: 9 },
      { label: 'B 36', freq: 0.3, ev: 31, combos: 4 },
    ],
    checkShare: 0.7,
  },
  fineComp: {
    hero: [
      { desc: 'set', tier: 'strong', share: 0.05, combos: ['8h8c'], act: { X: 1, 'B 36': 0 }, ev: null },
      { desc: 'top_pair', tier: 'pair', share: 0.95, combos: ['AhKh'], act: { X: 0.3, 'B 36': 0.7 }, ev: null },
    ],
    villain: [],
  },
  checkRaise: null,
};
const NODE = { block: null, nodeRead: read, seat: 'BTN', villainSeat: 'BB', combo: null };
const annotate = (tags: SolverTag[], combo: string | null = null, block: TagBlock | null = null) =>
  buildNodeAnnotations({ ...NODE, tags, block, combo });

test('a range and a hand each hear what is theirs, the weightiest first', () => {
  const tags: SolverTag[] = [
    '[SPR:MEDIUM:3.4]',
    '[EXACT:TRAPS_TOP:0.00:0.70]',
    '[MIX:REASON:EV_INDIFFERENT]',
    '[POTODDS:GOOD]',
    '[RANGE:HERO:POLARIZED]',
    '[BOARD:WETNESS:WET]',
  ];
  // "[RANGE:HERO:POLARIZED]" is missing since strong hands make up 0.05 of the range, below the
  // 0.12 it takes. The last two both have priority 8 and keep the order of their tags.
  expect(annotate(tags).map(({ label }) => label)).toEqual([
    'a good price',
    'traps with the top',
    'medium stacks',
    'a wet board',
  ]);
  // For a hand the traps go as well, because they speak of what the range does.
  expect(annotate(tags, 'AhKh').map(({ label }) => label)).toEqual(['a good price', 'medium stacks', 'a wet board']);
});

test('on the turn stacks are deep enough for two streets', () => {
  const tags: SolverTag[] = ['[SPR:STRATEGY:MULTI_STREET_PLAY]', '[SPR:STRATEGY:BUILD_POT]'];
  // Label and text are joined, since the number of streets is put right in both: the first tag has
  // it in its label, the second in its text.
  const onBoard = (board: NodeRead['board']) =>
    buildNodeAnnotations({ ...NODE, tags, nodeRead: { ...read, board } }).map(({ label, text }) => `${label}. ${text}`);
  expect(onBoard(['8s', '8h', '3d']).join()).toMatch(/room for three streets.*Three streets fit/);
  expect(onBoard(['8s', '8h', '3d', '2c']).join()).toMatch(/room for two streets.*Two streets fit/);
});

test('behind a reason of a hand stands what the hand does', () => {
  const topActions = [{ action: 'B 36', freq: 0.9 }];
  // The cast is enough because the policy text reads nothing else of the block for a tag that does
  // not speak of composition.
  const block = { comboStrategy: { topActions } } as unknown as TagBlock;
  expect(annotate(['[ACTION:BET:VALUE_STRONG]'], 'AhKh', block)[0]!.text).toBe('Bet 3.6bb 90%.');
});

test('a tag lights its own hands, tells them in words, and compares no earnings of a range', () => {
  const [trap] = annotate(['[EXACT:TRAPS_TOP:0.00:0.70]']);
  // The sets bet 0% and so count as trapping, while the top pairs are of another tier.
  expect(trap).toMatchObject({
    text: expect.stringContaining('bet 0% of the time while the weaker pairs bet 70%'),
    refs: { actor: 'ip', combos: ['8h8c'] },
    lit: [{ who: 'BTN', count: 1, what: "BTN's strong hands that mostly check", detail: 'Almost all sets.' }],
  });
  // The stack tag has priority 10 and the policy tag 9, so reversing puts the policy first.
  const [policy, stack] = annotate(['[REASONING:PROTECT_WEAK_RANGE]', '[SPR:STRATEGY:COMMITTED]']).toReversed();
  expect([policy!.text, stack!.text].sort()).toEqual([
    'Check 70%, bet 3.6bb 30%.',
    'Stack depth at this node. Any bet now commits the rest.',
  ]);
  // This read has no check-raise data, so there are no hands to point at and nothing is lit.
  expect(annotate(['[EXACT:CHECK_RAISE:0.20]'])[0]).toMatchObject({ refs: null, lit: [] });
});
