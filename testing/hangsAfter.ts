/** A wait ends when its condition holds, on a busy machine seconds later than here. The limit only stops what hangs. */
export const HANGS_AFTER_MS = Number(process.env.OSTELVAN_TEST_HANGS_AFTER_MS ?? 60_000);
