/** Handlers for what a missing service would have done: an empty answer, or an error where an answer would be a lie. */
export const answering =
  <Value>(value: Value) =>
  async () =>
    value;

export const failing = (reason: string) => async (): Promise<never> => {
  throw new Error(reason);
};
