import { join } from 'node:path';
import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';

export default defineConfig({
  root: join(import.meta.dirname, 'interface'),
  plugins: [react(), tailwindcss()],
  build: { outDir: '../build/interface', emptyOutDir: true },
});
