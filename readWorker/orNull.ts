/** For what a read can do without: when it can't be worked out, the rest still stands. */
export function orNull<Answer>(work: () => Answer): Answer | null {
  try {
    return work();
  } catch {
    return null;
  }
}
