/*
 * Gives vi.waitFor the long common limit unless a call sets its own.
 */
import { vi } from 'vitest';
import { HANGS_AFTER_MS } from './hangsAfter';

const { waitFor } = vi;
vi.waitFor = (condition, options) =>
  waitFor(condition, typeof options === 'number' ? options : { timeout: HANGS_AFTER_MS, ...options });
