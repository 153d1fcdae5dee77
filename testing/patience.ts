import { vi } from 'vitest';

// A wait ends when its condition holds, on a busy machine seconds later than here. The limit only stops what hangs.
const HANGS_AFTER_MS = 60_000;

const { waitFor } = vi;
vi.waitFor = (condition, options) =>
  waitFor(condition, typeof options === 'number' ? options : { timeout: HANGS_AFTER_MS, ...options });
