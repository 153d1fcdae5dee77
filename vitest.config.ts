import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'unit',
          include: ['**/*.test.{ts,tsx}'],
          exclude: ['node_modules/**', 'build/**'],
        },
      },
      {
        test: {
          name: 'window',
          include: ['testing/window/**/*.window.ts'],
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
      {
        test: {
          name: 'long',
          include: ['**/*.long.ts'],
          exclude: ['node_modules/**', 'build/**'],
          testTimeout: 1_800_000,
        },
      },
    ],
  },
});
