import { join } from 'node:path';
import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';
import type { GalleryService } from './service';

/** Every piece of the page in all its states: `npx vite --config testing/gallery/vite.config.ts`. */
export default defineConfig({
  root: import.meta.dirname,
  publicDir: join(import.meta.dirname, '../../interface/public'),
  cacheDir: join(import.meta.dirname, '../../node_modules/.vite-gallery'),
  plugins: [react(), tailwindcss(), solving()],
});

/** Starts the service that solves hands when a scene first asks for one. */
function solving(): Plugin {
  let service: Promise<GalleryService> | null = null;
  return {
    name: 'solving',
    configureServer({ middlewares, ssrLoadModule }) {
      for (const address of ['/solved.json', '/service'] as const) {
        middlewares.use(address, (request, response, next) => {
          service ??= ssrLoadModule('/service.ts').then(({ startService }) => startService());
          service.then(answers => answers[address](request, response)).catch(next);
        });
      }
    },
    async closeBundle() {
      const ending = service;
      service = null; // this is called for the page and for the server
      await (await ending)?.close();
    },
  };
}
