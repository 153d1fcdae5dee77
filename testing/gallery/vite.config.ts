import { join } from 'node:path';
import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig, type ViteDevServer } from 'vite';

/**
 * Every piece of the page in all its states: `npx vite --config testing/gallery/vite.config.ts`. The table is at
 * `/table.html`, what explains a decision at `/widgets.html`, how a night went at `/insights.html`, the field manual at
 * `/manual.html`.
 */
export default defineConfig({
  root: import.meta.dirname,
  publicDir: join(import.meta.dirname, '../../interface/public'),
  cacheDir: join(import.meta.dirname, '../../node_modules/.vite-gallery'),
  plugins: [react(), tailwindcss(), { name: 'solved-decision', configureServer: serveSolvedDecision }],
});

/** Solves the hand of the widgets when their page first asks for it. */
function serveSolvedDecision({ middlewares, ssrLoadModule }: ViteDevServer) {
  let hand: Promise<unknown> | null = null;
  const solve = async () => (await ssrLoadModule('/solvedDecision.ts')).solvedDecision();
  middlewares.use('/solved.json', async (_request, response, next) => {
    try {
      hand ??= solve();
      response.setHeader('content-type', 'application/json').end(JSON.stringify(await hand));
    } catch (error) {
      hand = null;
      next(error);
    }
  });
}
