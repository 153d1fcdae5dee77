import type { Server } from 'node:http';
import { join } from 'node:path';
import type { PageSource } from './server';

const root = join(import.meta.dirname, '..', '..');

/** The page as it is being written: every change shows at once. */
export async function developmentPage(server: Server): Promise<PageSource> {
  const [vite, esbuild] = await Promise.all([import('vite'), import('esbuild')]);
  const page = await vite.createServer({
    configFile: join(root, 'vite.config.ts'),
    server: { middlewareMode: true, hmr: { server } },
  });
  return {
    serve: (request, response) => page.middlewares(request, response),
    async readScript() {
      const { outputFiles } = await esbuild.build({
        entryPoints: [join(import.meta.dirname, 'pageScript.ts')],
        bundle: true,
        format: 'iife',
        write: false,
      });
      return outputFiles[0]!.text;
    },
  };
}
