/*
 * Checks how a solver tag is split, explained, titled and sorted into key concepts. Most cases are
 * tables of tags with what should come out. One test instead searches the source text of the
 * modules that write tags, and fails when a shown tag from there gets only the fallback title.
 */
import { expect, test } from 'vitest';
import { describeSolverTag } from './describeSolverTag';
import { keyConcepts } from './keyConcepts';
import { describePreflopTag } from './preflopTags';
import { explanationIndex, lookupSolverTag, normalizeSolverTag } from './solverTagInfo';

// The first row gets its brackets before any shape is tried. LOW is not a word that the SPR shape
// knows, so that tag keeps its number and yields no values. The ratio may hold a colon because it
// runs up to the underscore.
test.each([
  ['ACTION:FOLD:45%', '[ACTION:FOLD]', { frequency: '45%' }],
  ['[SPR:SHALLOW:<2]', '[SPR:SHALLOW]', { sprValue: '<2' }],
  ['[SPR:LOW:3.4]', '[SPR:LOW:3.4]', {}],
  ['[BETSIZE:MEDIUM:50%]', '[BETSIZE]', { size: 'MEDIUM', percent: '50%' }],
  ['[POTODDS:RATIO:2.5:1_NEED:28%]', '[POTODDS:RATIO]', { ratio: '2.5:1', requiredEquity: '28%' }],
  ['[HAND:ARCHETYPE:Top Pair]', '[HAND:ARCHETYPE]', { archetype: 'Top Pair' }],
])('the value of %s', (tag, normalizedTag, dynamic) => {
  expect(normalizeSolverTag(tag)).toMatchObject({ normalizedTag, dynamic });
});

test('a seed chooses the wording, by the tag as it came', () => {
  // From seed 0 the hash goes 97, 3105, 96354, and 96354 divided by 5 leaves 4.
  expect(explanationIndex('abc', 5, 0)).toBe(4);
  expect(explanationIndex('[ACTION:CHECK:TRAP]', 5, 0)).toBe(1);
  // Without texts there is no remainder to take, so the place is 0 and the lookup falls back to an
  // empty explanation.
  expect(explanationIndex('abc', 0, 7)).toBe(0);
  // Both find the same texts.
  const [bracketed, bare] = ['[ACTION:CHECK:TRAP]', 'ACTION:CHECK:TRAP'].map(
    tag => lookupSolverTag(tag, 0).explanation,
  );
  // The brackets are part of the hashed text, so two spellings that find the same list can land on
  // different wordings. Reordering the texts in the data can break these expectations.
  expect(bracketed).toMatch(/^We hold a very strong hand/);
  expect(bare).toMatch(/strong|monster|Slow-playing|check/);
  expect(bare).not.toBe(bracketed);
  // The part FEATURES:BLOCKER_RELEVANT is enough to reach the texts of the HAND tag, whatever
  // stands before it.
  expect(lookupSolverTag('[X:FEATURES:BLOCKER_RELEVANT]', 0).explanation).not.toBe('');
  expect(lookupSolverTag('[REASONING:HAND:STRENGTH:RANGE_UPPER_MID]', 0).explanation).toBe('');
});

// An unknown preflop family falls through to the general titles. There the tag is cut at its first
// colon, and "UNKNOWNFAM:X" becomes "Unknownfam:x", since only a letter at the start or after a
// space is raised. "FREQ:abc" ends the same way, having no two numbers to fill a title.
test.each([
  ['[PREFLOP:SCENARIO:RFI]', 'RFI', 'First in — unopened pot, hero decides to open.'],
  ['[PREFLOP:HAND:SUITED_KING]', 'Suited King', 'Hand category'],
  ['[PREFLOP:UNKNOWNFAM:X]', 'Unknownfam:x', 'Strategic information'],
  ['[ACTION:RAISE:VALUE_POLARIZED]', 'Value Raise', ''],
  ['[ACTION:BET:VALUE_INDUCE]', 'Small Value Bet', 'Keeping the price low so that weaker hands call'],
  ['[REASONING:HAND:STRENGTH:RANGE_UPPER_MID]', 'Upper-Mid Range', 'Above average hand in your range'],
  ['[REASONING:HAND:STRENGTH:RANGE_BOTTOM]', 'Range Bottom', 'Hand in the lowest percentile - pure air'],
  ['[REASONING:RANGE:COMPOSITION:DRAW_HEAVY:35%]', '35% Draw Heavy Range', ''],
  ['[REASONING:RANGE:COMPOSITION:AIR_HEAVY:35%]', 'Air Heavy Range', 'Range composition analysis'],
  ['[BLOCKER:VALUE:AhKd:GOOD_BLUFFCATCH]', 'Blocks Value Hands', 'Opponent has fewer of the hands that beat ours'],
  ['[BLOCKER:VALUE:AhKd:TURN_TO_BLUFF]', 'Blocks Value Hands', 'Reduces opponent calling range - good for bluffing'],
  ['[UNBLOCKER:NUT_FLUSHDRAWS_HEARTS]', 'Unblocks Flushes', 'Opponent can hold every card of the suit'],
  ['[POTODDS:EXCELLENT]', 'Excellent Pot Odds', 'Very low price to call'],
  ['[MIX:FREQ:60/40]', 'Mixed Strategy', '60%/40% frequency split for balance'],
  ['[MIX:FREQ:abc]', 'Freq:abc', 'Strategic information'],
  ['OOP', 'Out of Position', 'Acting first requires more caution'],
  ['IP', 'In Position', ''],
  ['FOO_BAR', 'Foo Bar', 'Strategic information'],
])('%s is told as "%s"', (tag, text, subtext) => {
  // The values are split off first, because a title rule can require one of them. The colour is
  // not compared.
  expect(describeSolverTag(tag, normalizeSolverTag(tag).dynamic)).toMatchObject({ text, subtext });
});

/**
 * Loaded as raw text and not as modules, because the tags are searched for in the code itself.
 */
const sources = import.meta.glob('../../readWorker/tags/*Tags.ts', { eager: true, query: '?raw', import: 'default' });
/** What stands in a tag for a word. Anything else may be a figure. */
const WORDS_IN_TAGS: Record<string, string[]> = {
  'potOdds.potOddsCategory': ['EXCELLENT', 'GOOD', 'FAIR', 'POOR'],
  'played.play.toUpperCase()': ['BET', 'RAISE', 'CHECK', 'CALL'],
  'wetness.toUpperCase()': ['WET', 'SEMI_WET', 'DRY'],
  'kind.toUpperCase()': ['VALUE', 'DRAW', 'MARGINAL', 'AIR'],
  "kinds.join('_')": ['BET_CHECK'],
  place: ['RANGE_TOP', 'RANGE_UPPER_MID', 'RANGE_MID', 'RANGE_LOWER_MID', 'RANGE_BOTTOM'],
};
/**
 * Fills the first slot and calls itself until none is left, so slots multiply: one for a kind and
 * one for a place give 4 × 5 = 20 tags. An expression that the table doesn't list becomes the
 * figure 5.
 */
const written = (tag: string): string[] => {
  const [slot, word] = /\$\{([^}]*)\}/.exec(tag) ?? [];
  return slot ? (WORDS_IN_TAGS[word!] ?? ['5']).flatMap(value => written(tag.replace(slot, value))) : [tag];
};

test('every tag that the reader writes has a title where it is shown', () => {
  // A slot is matched whole up to its closing brace, so a bracket inside it doesn't end the tag
  // early.
  const tags = Object.values(sources)
    .flatMap(source => String(source).match(/\[[A-Z]+:(?:\$\{[^}]*\}|[^\]$'`])+\]/g) ?? [])
    .flatMap(written);
  // If the search found nothing, the list of untold tags would be empty and the test would pass
  // without checking a thing.
  expect(tags.length).toBeGreaterThan(100);
  const { primary, rest } = keyConcepts(tags, 0);
  // This subtext is the fallback when no title rule holds. Hidden tags are in neither list and
  // need no title.
  const untold = [...primary, ...rest].filter(
    ({ tag, info }) => describeSolverTag(tag, info.dynamic).subtext === 'Strategic information',
  );
  expect(untold.map(({ tag }) => tag)).toEqual([]);
});

// Family and value must be in capitals and the bracket must come last, so a small letter or a
// trailing space is enough to fail. The number fails for not being a string.
test('a preflop tag that is written otherwise has no description of its own', () => {
  for (const tag of ['[PREFLOP:Scenario:RFI]', '[PREFLOP:SCENARIO:RFI] ', 7])
    expect(describePreflopTag(tag)).toBeNull();
});

/**
 * By weight these are reasoning 5, range 4, position 3, hand 2 and action 1. The board tag fits no
 * group.
 */
const [R1, R2, RANGE, STRATEGY, A1, A2, BOARD, HAND] = [
  '[REASONING:HAND:STRENGTH:RANGE_TOP]',
  '[REASONING:PROTECT_WEAK_RANGE]',
  '[RANGE:ADVANTAGE:HERO_STRONG]',
  '[POSITION:IP]',
  '[ACTION:BET:VALUE_STRONG]',
  '[ACTION:CHECK:TRAP]',
  '[BOARD:WETNESS:DRY]',
  '[HAND:TYPE:AIR]',
] as const;

// Each row holds a name, the tags given, the primary ones and the rest. In the third, R2 weighs
// 4.9 and is passed over because R1 has taken its group; RANGE and STRATEGY follow, and A1 fills
// the fourth place. The rest keeps the order of the input.
test.each<[string, string[], string[], string[]]>([
  ['four are all primary', [BOARD, '[MIX:FREQ:60/40]', RANGE, HAND], [BOARD, '[MIX:FREQ:60/40]', RANGE, HAND], []],
  ['of more, those of groups that matter', [A1, HAND, BOARD, RANGE, STRATEGY], [RANGE, STRATEGY, HAND, A1], [BOARD]],
  [
    'three groups come before a second tag of one',
    [R1, R2, RANGE, STRATEGY, A1, A2],
    [R1, RANGE, STRATEGY, A1],
    [R2, A2],
  ],
  ['figures are left out, and every tag comes once', ['[SPR:DEEP:8.5]', '[BETSIZE:MEDIUM:50%]', A1, A1], [A1], []],
  [
    'what belongs to no group is never primary',
    [BOARD, '[MIX:FREQ:60/40]', '[BOARD:TEXTURE:PAIRED]', '[MIX:REASON:GTO_BALANCE]', '[POTODDS:GOOD]'],
    [],
    [BOARD, '[MIX:FREQ:60/40]', '[BOARD:TEXTURE:PAIRED]', '[MIX:REASON:GTO_BALANCE]', '[POTODDS:GOOD]'],
  ],
  [
    'a tag of two groups comes once',
    ['[REASONING:HAND:TYPE:X]', BOARD, '[MIX:FREQ:60/40]', '[POTODDS:GOOD]', '[BOARD:TEXTURE:PAIRED]'],
    ['[REASONING:HAND:TYPE:X]'],
    [BOARD, '[MIX:FREQ:60/40]', '[POTODDS:GOOD]', '[BOARD:TEXTURE:PAIRED]'],
  ],
  [
    'before the flop the scenario comes first',
    ['[PREFLOP:MIX:PURE]', '[PREFLOP:STACK:DEEP]', '[PREFLOP:SCENARIO:RFI]', STRATEGY, HAND],
    ['[PREFLOP:SCENARIO:RFI]', STRATEGY, HAND],
    ['[PREFLOP:MIX:PURE]', '[PREFLOP:STACK:DEEP]'],
  ],
])('key concepts: %s', (_name, tags, primary, rest) => {
  // The seed touches only the explanations, never which tags are chosen.
  const concepts = keyConcepts(tags, 0);
  expect([concepts.primary, concepts.rest].map(list => list.map(({ tag }) => tag))).toEqual([primary, rest]);
});
