/**
 * `next`, in which everything that is as it was is the same object again: nothing is drawn anew for it. Looks at the whole
 * and at each of its parts.
 */
export function keepEqual<Value>(known: unknown, next: Value): Value;
export function keepEqual(known: unknown, next: unknown) {
  if (isEqual(known, next)) return known;
  if (!isPlain(known) || !isPlain(next)) return next;
  for (const part in next) if (isEqual(known[part], next[part])) next[part] = known[part];
  return next;
}

/** Ends at the first difference, which in a list of sessions is mostly the newest one. */
function isEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (!isPlain(a) || !isPlain(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every(key => isEqual(a[key], b[key]));
}

/** Lists and records. Of a Map or a Date the keys say nothing. */
const isPlain = (value: unknown): value is Record<string, unknown> =>
  Array.isArray(value) || (value instanceof Object && Object.getPrototypeOf(value) === Object.prototype);
