/*
 * Serves the interface from its sources through Vite, and bundles the page script in memory with
 * esbuild at each call. Both tools are imported inside the functions, so loading this module needs
 * neither.
 */
import { join } from 'node:path';
import type { PageSource } from './server';

/** The page as it is being written: every change shows at once. */
export const developmentPage: PageSource = async server => {
  const { createServer } = await import('vite');
  // In middleware mode Vite opens no server of its own, and its hot reload shares the one handed
  // in.
  const vite = await createServer({
    configFile: join(import.meta.dirname, '..', '..', 'vite.config.ts'),
    server: { middlewareMode: true, hmr: { server } },
  });
  return { serve: vite.middlewares, readScript: bundlePageScript };
};

export async function bundlePageScript(): Promise<string> {
  const { build } = await import('esbuild');
  const entryPoints = [join(import.meta.dirname, 'pageScript.ts')];
  const { outputFiles } = await build({ entryPoints, bundle: true, format: 'iife', write: false });
  return outputFiles[0]!.text;
}
