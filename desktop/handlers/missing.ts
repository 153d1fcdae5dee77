/** Makes a handler for what a missing service would have done: it answers that nothing is there. */
export const answering =
  <Value>(value: Value) =>
  async () =>
    value;

export const none = answering([]);
export const nothing = answering(null);
