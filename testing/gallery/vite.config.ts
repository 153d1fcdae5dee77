import { join } from 'node:path';
import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';

/** Every piece of the page in all its states: `npx vite --config testing/gallery/vite.config.ts`. The table is at `/table.html`, the field manual at `/manual.html`. */
export default defineConfig({
  root: import.meta.dirname,
  publicDir: join(import.meta.dirname, '../../interface/public'),
  cacheDir: join(import.meta.dirname, '../../node_modules/.vite-gallery'),
  plugins: [react(), tailwindcss()],
});
