/** For a step that the rest can do without: logs why it failed, and goes on with `instead`. Give it to a promise's `catch`. */
export const goOnWith =
  <Value>(instead: Value, failure: string) =>
  (error: unknown): Value => {
    console.warn(`${failure} (non-fatal):`, error);
    return instead;
  };
