import { join } from 'node:path';
import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';

export default defineConfig({
  root: join(import.meta.dirname, 'interface'),
  plugins: [react(), tailwindcss()],
  // The page comes from this computer, where a large file costs nothing.
  build: { chunkSizeWarningLimit: 5000, outDir: '../build/interface', emptyOutDir: true },
});
