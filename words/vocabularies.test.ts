/*
 * Compares the words in the data files with the lists that the code knows. The lists come from the
 * code's own tables where there are some, and are otherwise written out and held to a type.
 * wordsOf flattens a file into pairs of name and word, and the first test looks each pair up in
 * the vocabulary of that file. The last test stands apart: it holds two pattern files against each
 * other.
 */
import { expect, test } from 'vitest';
import positionIds from '../classification/data/positionIds.json';
import spotTypes from '../classification/data/spotTypes.json';
import type { SpotStreet } from '../classification/spotIds';
import type { ArchetypeRead, ArchetypeReadSet } from '../insights/archetypes/archetypeReads';
import type { ArchetypePack } from '../insights/archetypes/archetypeTables';
import { NARRATIVE_BUILDERS } from '../insights/findings/composeInsight';
import heroPatternRules from '../insights/hero/data/heroPatternRules.json';
import { ARCHETYPE_DESCRIPTIONS } from '../insights/opponents/archetype';
import { COUNTERPLAYS } from '../insights/opponents/counterplay';
import { HINT_DEEDS } from '../insights/opponents/hints';
import { STAT_DISPLAY_RANGES, type StatThresholdInsights } from '../insights/opponents/statThresholds';
import correlationPatterns from '../insights/patterns/data/correlationPatterns.json';
import type { PatternCategory } from '../insights/patterns/patternRule';
import { BOARD_SHAPE_LABELS } from '../insights/pool/boardArchetypes';
import type { Facing, PoolHotspot, PostflopStreet, PotType } from '../insights/pool/hotspots';
import { type FlopTexture, SIZE_TOKENS, type TablePlace } from '../insights/pool/poolRead';
import type { PressureRow, TextureDimension } from '../insights/pool/pressureRows';
import { HIGH_CARDS, RUNOUT_LABELS } from '../insights/pool/readWords';
import {
  COMPOSITION_BUCKETS,
  type ShowdownTell,
  TELL_METRICS,
  type TellDimension,
} from '../insights/pool/showdownTells';
import { DECISION_SPOTS, type DecisionSpot } from '../insights/spots/decisionSpots';
import { AVATAR_STYLE_RENDERERS } from '../interface/avatars/avatarStyles';
import potTypeChips from '../interface/table/history/data/potTypeChips.json';
import type { RangePreset } from '../poker/rangePresets';
import type { PotProfile } from '../solver/street';

const ARCHETYPES = Object.keys(ARCHETYPE_DESCRIPTIONS);
const FAMILIES = [...NARRATIVE_BUILDERS.keys()];
/**
 * As text, because wordsOf turns numbers into text too and record keys are text anyway.
 */
const SPOT_IDS = spotTypes.map(({ id }) => String(id));
const STATS = [...Object.values(STAT_DISPLAY_RANGES).map(({ stat }) => stat), 'pfr_share'];
/**
 * With satisfies the compiler rejects a word that the type doesn't have, here and in the lists
 * below. It doesn't notice when the type has gained a word: that one must be added by hand, or the
 * first data file that uses it fails.
 */
const STREETS = ['PREFLOP', 'FLOP', 'TURN', 'RIVER'] satisfies SpotStreet[];
/**
 * A hint may name its place by a spot label, a street, a deed, a seat or a pot type, so one list
 * holds them all.
 */
const HINT_PLACES = [
  ...spotTypes.map(({ label }) => label),
  ...STREETS,
  ...HINT_DEEDS,
  ...['CO', 'BTN', 'SB', 'IP'],
  ...(['srp', '3bp', '4bp'] satisfies PotProfile[]),
];
const CARD_TYPES = ['attack', 'get_paid'] satisfies PoolHotspot['card_type'][];
const DIMENSIONS = ['runout', 'board', 'suit', 'paired', 'archetype', 'arch_runout'] satisfies TextureDimension[];
/**
 * Shared by the files that describe a line. A file that means something else by one of these names
 * sets it after the spread, as the showdown tells do with facing.
 */
const LINE = {
  pot_type: ['SRP', '3BP', '4BP', 'limped'] satisfies PotType[],
  street: ['flop', 'turn', 'river'] satisfies PostflopStreet[],
  facing: ['vs_cbet', 'vs_barrel_turn', 'vs_barrel_river', 'vs_donk', 'vs_checkraise'] satisfies Facing[],
};
const BOARDS = [
  ...(['rainbow', 'two_tone', 'monotone', 'paired'] satisfies FlopTexture[]),
  ...[HIGH_CARDS, BOARD_SHAPE_LABELS, RUNOUT_LABELS].flatMap(words => [...words.keys()]),
];
/**
 * Slices can also be named after positions, which the boards alone don't cover.
 */
const SLICES = [...BOARDS, 'unpaired', ...Object.keys(positionIds)];
/** No screen shows these. */
const WETNESS = ['dry_rainbow', 'connected_rainbow', 'twotone', 'twotone_connected', 'paired_dry', 'paired_twotone'];
const PATTERN_CATEGORIES = [
  'initiative_chain',
  'defensive_chain',
  'preflop_disconnect',
  'checkraise_context',
  'position_split',
  'showdown_reinforced',
  'initiative_seizure',
  'topology_context',
] satisfies PatternCategory[];

/**
 * For each data file, the words that may stand under a name: as a text, in a list or as the keys of a record. '' is the file itself.
 * The compiler doesn't know the words of a data file, and a misspelt one would switch something off in silence.
 */
const VOCABULARIES: Record<string, Record<string, readonly string[]>> = {
  'classification/data/spotTypes': { street: STREETS },
  'insights/archetypes/data/archetypeLines': { ...LINE, archetype: ARCHETYPES },
  'insights/archetypes/data/archetypePacks': {
    confidence: ['high', 'medium', 'low'] satisfies ArchetypePack['confidence'][],
    composition: COMPOSITION_BUCKETS.map(({ key }) => key),
  },
  'insights/archetypes/data/archetypeReads': {
    '': ARCHETYPES,
    nature: ['disciplined', 'sticky'] satisfies ArchetypeReadSet['nature'][],
    kind: ['attack', 'stick'] satisfies ArchetypeRead['kind'][],
    street: LINE.street,
    conf: ['med', 'low'] satisfies ArchetypeRead['conf'][],
  },
  'insights/findings/data/insightHeadlines': { family: FAMILIES },
  'insights/findings/data/lineSpotLabels': { '': SPOT_IDS },
  'insights/findings/data/spotPhrases': { '': SPOT_IDS },
  'insights/hero/data/spotTypeShortNames': { '': SPOT_IDS },
  'insights/hero/data/spotVerbs': { '': SPOT_IDS },
  'insights/opponents/data/exploitSentences': { family: FAMILIES, id: SPOT_IDS, advises: COUNTERPLAYS },
  'insights/opponents/data/lineStepNames': { '': SPOT_IDS },
  'insights/opponents/data/statThresholds': {
    list: ['preflop', 'postflop', 'exploitable'] satisfies (keyof StatThresholdInsights)[],
    of: ['total', 'postflop'],
    badge: Object.keys(STAT_DISPLAY_RANGES),
    at: HINT_PLACES,
    advises: COUNTERPLAYS,
    above: STATS,
    below: STATS,
    within: STATS,
  },
  'insights/patterns/data/correlationPatterns': {
    category: PATTERN_CATEGORIES,
    badgeCategory: PATTERN_CATEGORIES,
    spotTypeId: SPOT_IDS,
    at: HINT_PLACES,
    amplifierKeys: ['seat_context', 'pot_context', 'board_context', 'size_context', 'stack_context'],
    suppressFamilies: FAMILIES,
    suppressKeys: [
      ...correlationPatterns.map(({ id }) => `correlation-${id}`),
      ...FAMILIES.flatMap(family => SPOT_IDS.map(id => `${family}-${id}`)),
      'showdown-weak',
      'showdown-strong',
    ],
  },
  'insights/patterns/data/correlationSpotLabels': { '': SPOT_IDS },
  'insights/pool/data/hotspots': {
    ...LINE,
    card_type: CARD_TYPES,
    size: SIZE_TOKENS,
    scopes: ['runout', 'board', 'suit', 'paired', 'matchup', 'wetness'],
    val: [...SLICES, ...WETNESS],
  },
  'insights/pool/data/lineExplanations/': { exploit: ARCHETYPES },
  'insights/pool/data/pressureRows': {
    ...LINE,
    role: ['the raiser', 'the caller', 'the defender'] satisfies PressureRow['role'][],
    pos: ['ip', 'oop'] satisfies TablePlace[],
    card_type: CARD_TYPES,
    lead_size: SIZE_TOKENS,
    size: SIZE_TOKENS,
    dim: DIMENSIONS,
    texture_breakdowns: DIMENSIONS,
    value: BOARDS,
  },
  'insights/pool/data/showdownTells': {
    ...LINE,
    facing: ['pfr', 'caller'] satisfies ShowdownTell['facing'][],
    hero_role: ['pfr', 'caller', 'limped'] satisfies ShowdownTell['hero_role'][],
    tell_type: Object.keys(TELL_METRICS),
    composition: COMPOSITION_BUCKETS.map(({ key }) => key),
    scopes: [...DIMENSIONS, 'matchup'] satisfies TellDimension[],
    val: SLICES,
  },
  'insights/sessions/night/data/storyTexts': {
    icon: ['arc-up', 'arc-down', 'arc-flat'],
    positionWords: Object.keys(positionIds),
    potTypeWords: Object.keys(potTypeChips),
  },
  'insights/spots/data/decisionSpots': {
    group: ['preflop', 'postflop'] satisfies DecisionSpot['group'][],
    analyticsKind: ['preflop', 'aggressor', 'defender_action'] satisfies DecisionSpot['analyticsKind'][],
  },
  'interface/dossiers/profile/archetypeExploitTips': {
    '': ARCHETYPES,
    claims: Object.values(STAT_DISPLAY_RANGES).map(({ label }) => label),
  },
  'interface/opponents/dossierSpotLabels': { '': SPOT_IDS },
  'interface/patterns/data/potTypes': { tone: ['hot', 'neutral'] },
  'interface/spots/spotBenchmarkBands': { '': DECISION_SPOTS.map(({ slug }) => slug) },
  'interface/table/appearance/data/avatarStyles': { id: Object.keys(AVATAR_STYLE_RENDERERS) },
  'interface/table/appearance/data/tableThemes': { pot: ['light', 'dark'] },
  'poker/data/rangePresets': { action: ['raise', '3bet', '4bet', 'call'] satisfies RangePreset['action'][] },
};

/**
 * A vocabulary for a file outside these four folders would find no words, and its test would fail
 * on the missing names.
 */
const files = import.meta.glob('../{classification,insights,interface,poker}/**/*.json', {
  eager: true,
  import: 'default',
});

// One test for each vocabulary, so that a failure names the file.
test.each(Object.entries(VOCABULARIES))('%s has only known words', (file, vocabulary) => {
  // The key is only the beginning of a path. This lets "lineExplanations/" cover a whole folder,
  // but a file whose name merely starts the same way is held to the same words.
  const words = Object.entries(files).flatMap(([path, data]) => (path.startsWith(`../${file}`) ? wordsOf(data) : []));
  // Only false counts as unknown. A name without a vocabulary gives undefined and is passed over,
  // so free texts such as labels need no entry.
  const unknown = words.filter(([name, word]) => vocabulary[name]?.includes(word) === false);
  expect(unknown).toEqual([]);
  const names = new Set(words.map(([name]) => name));
  // Each name of the vocabulary must also occur in the data. Otherwise a renamed field would leave
  // its list without anything to check, and the test would still pass.
  expect([...names]).toEqual(expect.arrayContaining(Object.keys(vocabulary)));
});

/** Each word or number with the name that it stands under. "A/HHM@brick" and "BTNvBB" are several words. */
function wordsOf(data: unknown, name = ''): [name: string, word: string][] {
  // Spot ids stand as numbers in some files and as keys in others. As text both can be compared
  // with the same list.
  if (typeof data === 'number') return [[name, String(data)]];
  // A "v" separates only between a capital or digit and a capital. "BTNvBB" gives BTN and BB,
  // while "vs_cbet" stays whole.
  if (typeof data === 'string') return data.split(/[/@]|(?<=[A-Z\d])v(?=[A-Z])/).map(word => [name, word]);
  // The items of a list keep the name of the list, and a list at the top has the empty name.
  if (Array.isArray(data)) return data.flatMap(each => wordsOf(each, name));
  // A key is itself a word under the name of its record, and then the name for what it holds. {
  // street: 'FLOP' } at the top gives street under '' and FLOP under street. Booleans and null
  // have no entries and give no words.
  return Object.entries(data ?? {}).flatMap(([key, value]) => [[name, key], ...wordsOf(value, key)]);
}

test('the patterns of the hero are those of his opponents, in other words', () => {
  // Keeps what decides when a pattern fires and what it puts aside, and leaves the texts out. Of
  // the suppressed keys only those of other correlations are compared, so the two files may differ
  // in the rest. A pattern without any suppressKeys gives undefined, which isn't equal to the
  // empty list of one whose keys were all filtered out.
  const logicOf = ({
    id,
    category,
    spots,
    ...rule
  }: (typeof correlationPatterns | typeof heroPatternRules)[number]) => ({
    id,
    category,
    spots,
    minRequiredSpots: rule.minRequiredSpots,
    badgeCategory: rule.badgeCategory,
    amplifierKeys: rule.amplifierKeys,
    suppressed: rule.suppressKeys?.filter(key => key.startsWith('correlation-')),
  });
  // The lists are compared item by item, so both files must keep their patterns in the same order.
  // A pattern added to one has to be added to the other at the same place.
  expect(heroPatternRules.map(logicOf)).toEqual(correlationPatterns.map(logicOf));
});
