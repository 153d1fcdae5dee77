import { defineConfig } from 'vitest/config';

/** For a test or a hook, on the busiest machine. It only stops what hangs: how quick things are is for the benchmarks to say. */
const HANGS_AFTER_MS = 120_000;
const shared = {
  exclude: ['node_modules/**', 'build/**'],
  setupFiles: ['testing/patience.ts'],
  testTimeout: HANGS_AFTER_MS,
  hookTimeout: HANGS_AFTER_MS,
};

/**
 * They have hands solved, which takes every core. Beside them other applications would start too slowly. On a machine
 * that others use, a solve has to wait for them: it runs at the lowest priority.
 */
const SOLVING = [
  'analyze',
  'coach',
  'decisions',
  'drillReport',
  'fullHands',
  'night',
  'patterns',
  'study',
  'trainingPlan',
  'widgets',
].map(name => `testing/window/${name}.window.ts`);

export default defineConfig({
  test: {
    projects: [
      { test: { ...shared, name: 'unit', include: ['**/*.test.{ts,tsx}'] } },
      {
        test: {
          ...shared,
          name: 'window',
          include: ['testing/window/**/*.window.ts'],
          exclude: [...shared.exclude, ...SOLVING],
        },
      },
      {
        test: {
          ...shared,
          name: 'solving',
          include: SOLVING,
          maxWorkers: 2,
          sequence: { groupOrder: 1 },
          testTimeout: 300_000,
          hookTimeout: 300_000,
          env: { OSTELVAN_TEST_HANGS_AFTER_MS: '240000' },
        },
      },
      { test: { ...shared, name: 'long', include: ['**/*.long.ts'], testTimeout: 1_800_000 } },
    ],
  },
});
