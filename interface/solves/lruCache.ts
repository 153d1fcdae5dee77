/** Remembers so many answers and forgets the one that was asked for least recently. */
export function createLruCache<Value>(capacity: number) {
  const entries = new Map<string, Value>();
  return {
    get(key: string): Value | null {
      const value = entries.get(key);
      if (value === undefined) return null;
      entries.delete(key);
      entries.set(key, value);
      return value;
    },
    set(key: string, value: Value) {
      entries.delete(key);
      entries.set(key, value);
      if (entries.size > capacity) entries.delete(entries.keys().next().value!);
    },
  };
}
