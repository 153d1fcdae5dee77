import { groupBy } from '../../insights/findings/groupBy';
import { exampleClasses } from '../../study/blockerImpact';
import { copyText } from '../copy/copy';

/** "sets, top pair and overpairs" */
export const joinList = (names: readonly string[]) =>
  names.length < 2 ? (names[0] ?? '') : `${names.slice(0, -1).join(', ')} and ${names.at(-1)}`;

const MAX_EXAMPLES = 3;

/** Some hands of a range: "Ax, QQ and JTs". Where several have the same high card it stands for them, and "T9" for T9s and T9o. */
export function exampleList(combos: readonly string[]): string {
  const classes = exampleClasses(combos, combos.length);
  const byRank = groupBy(classes, ([high, low]) => (high === low ? high! + low : high!));
  const items = [...byRank].map(([rank, some]) => {
    if (some.length === 1) return some[0]!;
    const [, low] = some[0]!;
    return some.every(one => one[1] === low) ? rank + low : `${rank}x`;
  });
  const [first, second, third] = items.slice(0, MAX_EXAMPLES);
  if (third) return copyText('list.join.three', { first, second, third });
  if (second) return copyText('list.join.two', { first, second });
  return first ? copyText('list.join.one', { first }) : '';
}
