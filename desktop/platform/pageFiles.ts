import { readFile } from 'node:fs/promises';
import { extname, join, normalize, sep } from 'node:path';
import { ORIGIN } from './address';
import type { PageSource } from './server';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.mp3': 'audio/mpeg',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.webp': 'image/webp',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};

/** The page as it was built. A path without an ending is one of its screens, which the page itself tells apart. */
export function builtPage(folder: string): PageSource {
  return {
    async serve(request, response) {
      const path = decodeURIComponent(new URL(request.url!, ORIGIN).pathname);
      const file = extname(path) ? normalize(join(folder, path)) : join(folder, 'index.html');
      const body = file.startsWith(folder + sep) ? await readFile(file).catch(() => null) : null;
      if (!body) return response.writeHead(404).end();
      // The names of assets change with their content.
      const caching = path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-store';
      response.writeHead(200, {
        'content-type': TYPES[extname(file)] ?? 'application/octet-stream',
        'cache-control': caching,
      });
      return response.end(body);
    },
    readScript: () => readFile(join(import.meta.dirname, 'pageScript.js'), 'utf8'),
  };
}
