import { capitalized } from '../words/forms';
import type { ComboClass } from './comboClass';
import handClassWords from './data/handClassWords.json';
import type { DrawClass } from './drawAnalysis';
import type { MadeClass } from './handAnalysis';
import type { HandCategory } from './solvedHand';

/**
 * Words for the hand classes that `classifyCombo` and the solver write: "top_pair", or "board_pair+flush_draw" for several
 * parts, the made hand first. Each table has only the classes that its screens name.
 */
export const HAND_CLASS_PHRASES = column('HAND_CLASS_PHRASES');
export const HAND_CLASS_SHORT_PHRASES = column('HAND_CLASS_SHORT_PHRASES');
export const HAND_CLASS_TITLES = column('HAND_CLASS_TITLES');
export const VILLAIN_CLASS_PHRASES = column('VILLAIN_CLASS_PHRASES');

export const TIER_WORDS: Record<ComboClass['tier'], string> = {
  pair: 'pairs',
  strong: 'strong hands',
  draw: 'draws',
  air: 'air',
};
export const RANGE_SLICE_WORDS: ReadonlyMap<string, string> = new Map(Object.entries(TIER_WORDS));
const HAND_GROUP_WORDS: ReadonlyMap<string, string> = new Map([
  ...RANGE_SLICE_WORDS,
  ['call', 'calling hands'],
  ['raise', 'raising hands'],
]);

export const SHOWDOWN_OUTCOME_WORDS = { beat: 'you beat', even: 'same hand, splits', lose: 'beats you' };

/** The classes that have words. Those at the end only the solver writes, or did so in older records. */
type WordedClass =
  | MadeClass
  | HandCategory
  | DrawClass
  | ComboClass['tier']
  | 'no_pair'
  | 'hole_pair'
  | 'middle_pair'
  | 'pocket_pair_above_board'
  | 'pocket_pair_below_board'
  | 'pocket_pair_on_paired_board'
  | 'paired_board_plus_hole_pair'
  | 'top_two_pair'
  | 'high_card_higher'
  | 'flush_draw'
  | 'combo_draw';

const HAND_CLASS_LABELS: ReadonlyMap<string, string> = new Map<WordedClass, string>([
  ['board_pair', 'Air'],
  ['no_pair', 'Air'],
  ['board_trips', 'Air'],
  ['board_two_pair', 'Air'],
  ['high_card', 'Overcards'],
  ['high_card_higher', 'Overcards'],
  ['pocket_pair_above_board', 'Overpair'],
  ['pocket_pair_below_board', 'Underpair'],
  ['pocket_pair_between_board_ranks', 'Middling pocket pair'],
  ['two_board_ranks_paired', 'Two pair'],
  ['top_two_pair', 'Top two pair'],
  ['hole_pair', 'Pair'],
  ['pocket_pair_on_paired_board', 'Pocket pair'],
  ['paired_board_plus_hole_pair', 'Pair'],
]);

/** For sentences: "top pair", "sets". */
export const handClassPhrase = (key: string | null | undefined): string =>
  HAND_CLASS_PHRASES.get(key ?? '') ?? HAND_GROUP_WORDS.get(key ?? '') ?? withBlanks(key ?? '');

/** For lists and legends: "Top pair + flush draw". */
export function handClassLabel(key: string): string {
  const label = HAND_CLASS_LABELS.get(key);
  if (label !== undefined) return label;

  const [made = '', ...draws] = key.split('+');
  const madeLabel = HAND_CLASS_LABELS.get(made);
  if (madeLabel !== undefined) return [madeLabel, ...draws.map(draw => handClassLabel(draw).toLowerCase())].join(' + ');

  return capitalized(withoutPairedBoard(key).split('+').map(handClassPhrase).join(' + '));
}

/** The made hand alone, without the words for a paired board. */
export const baseHandClass = (key: string) => withoutPairedBoard(key).split('+')[0]!;

/** A part of an opponent's range in words: "call:strong" is "the strong hands that would call". */
export function describeRangeSlice(sliceKey: string): string {
  const key = sliceKey.trim();
  if (key === '') return 'his continuing range';
  const [, verb, group] = /^(call|raise|bet|fold|check):(\w+)$/i.exec(key) ?? [];
  return verb && group ? `the ${sliceWords(group)} that would ${verb.toLowerCase()}` : `his ${sliceWords(key)}`;
}

const sliceWords = (key: string) => RANGE_SLICE_WORDS.get(key.toLowerCase()) ?? key.replace(/[_:]/g, ' ');

const withBlanks = (key: string) => key.replaceAll('_', ' ');

const withoutPairedBoard = (key: string) =>
  key
    .replace(/^board_pair\+/, '')
    .replaceAll('_on_paired_board', '')
    .replace(/^paired_board_plus_/, '');

type Words = Partial<
  Record<'HAND_CLASS_PHRASES' | 'HAND_CLASS_SHORT_PHRASES' | 'HAND_CLASS_TITLES' | 'VILLAIN_CLASS_PHRASES', string>
>;

function column(table: keyof Words): ReadonlyMap<string, string> {
  const rows: [WordedClass, Words][] = Object.entries(handClassWords) as [keyof typeof handClassWords, Words][];
  return new Map(rows.flatMap(([key, words]) => (words[table] ? [[key, words[table]]] : [])));
}
