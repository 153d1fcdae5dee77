import { groupBy } from '../../figures/groupBy';
import { exampleClasses } from '../../study/blockerImpact';
import { copyText } from '../copy/copy';

/** "sets, top pair and overpairs" */
export const joinList = (names: readonly string[]) =>
  names.length < 2 ? (names[0] ?? '') : `${names.slice(0, -1).join(', ')} and ${names.at(-1)}`;

const MAX_EXAMPLES = 3;

/** Some hands of a range: "Kx, QQ and JTs". "Kx" stands for AK, KJ and all others that share a card, "T9" for T9s and T9o. */
export function exampleList(combos: readonly string[]): string {
  const classes = exampleClasses(combos, combos.length);
  const withRank = (rank: string) => classes.filter(([high, low]) => high !== low && (high === rank || low === rank));
  const sharedRank = ([high, low]: string) => (withRank(low!).length > withRank(high!).length ? low! : high!);
  const byRank = groupBy(classes, one => (one[0] === one[1] ? one : sharedRank(one)));
  const items = [...byRank].map(([rank, some]) => {
    if (some.length === 1) return some[0]!;
    const ranks = some[0]!.slice(0, 2);
    return some.every(one => one.startsWith(ranks)) ? ranks : `${rank}x`;
  });
  const [first, second, third] = items.slice(0, MAX_EXAMPLES);
  if (third) return copyText('list.join.three', { first, second, third });
  if (second) return copyText('list.join.two', { first, second });
  return first ? copyText('list.join.one', { first }) : '';
}
