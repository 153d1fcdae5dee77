import { groupBy } from '../../insights/findings/groupBy';
import { HAND_GROUP_WORDS } from '../../poker/handClassWords';
import { exampleClasses } from '../../study/blockerImpact';
import { copyText } from '../copy/copy';

/** "sets, top pair and overpairs" */
export const joinList = (names: readonly string[]) =>
  names.length < 2 ? (names[0] ?? '') : `${names.slice(0, -1).join(', ')} and ${names.at(-1)}`;

const MAX_EXAMPLES = 3;

/**
 * Some hands of a part of a range such as "call:pair": "Ax, QQ and the pairs". Where several have the same high card it stands
 * for them.
 */
export function exampleList(combos: readonly string[], region: string): string {
  const classes = exampleClasses(combos, combos.length);
  const byRank = groupBy(classes, ([high, low]) => (high === low ? high! + low : high!));
  const items = [...byRank].map(([rank, some]) => (some.length > 1 ? `${rank}x` : some[0]!));
  const group = HAND_GROUP_WORDS.get(region.split(':').at(-1)!);
  const [first, second, third] = group ? [...items.slice(0, 2), `the ${group}`] : items.slice(0, MAX_EXAMPLES);
  if (third) return copyText('list.join.three', { first, second, third });
  if (second) return copyText('list.join.two', { first, second });
  return first ? copyText('list.join.one', { first }) : '';
}
