import { keyOf } from './leakPattern';

const VARIED = 'varied';

/** "varied" is no street that a pattern could share with others. */
const streetOf = (item: { street?: string | null } | null | undefined) => (item?.street ? keyOf(item.street) : VARIED);

/**
 * The first items, in their order, unless a third one with the same key would follow: then one comes first whose key was not
 * there yet. A count that is no number means all.
 */
export function variedOrder<Item extends { street?: string | null } | null>(
  items: readonly Item[] | null | undefined,
  count = 6,
  keyOfItem: (item: Item) => string = streetOf,
): Item[] {
  const left = Array.isArray(items) ? [...(items as Item[])] : [];
  const most = Number.isFinite(count) ? count : left.length;
  const ordered: Item[] = [];
  const seen = new Set<string>();
  let run = { key: '', length: 0 };
  while (ordered.length < most && left.length > 0) {
    const isThird = run.length >= 2 && keyOfItem(left[0]!) === run.key;
    const other = isThird ? left.findIndex(item => keyOfItem(item) !== VARIED && !seen.has(keyOfItem(item))) : -1;
    const [item] = left.splice(Math.max(0, other), 1) as [Item];
    const key = keyOfItem(item);
    ordered.push(item);
    if (key !== VARIED) seen.add(key);
    run = { key, length: key === run.key ? run.length + 1 : 1 };
  }
  return ordered;
}
