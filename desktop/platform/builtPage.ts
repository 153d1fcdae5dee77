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

// Names and texts from outside never run as a script, whatever a screen does with them.
const SECURITY = "script-src 'self' 'unsafe-eval'; object-src 'none'; base-uri 'self'";

const FOLDER = join(import.meta.dirname, '..', 'interface');

/** The page as it was built. A path without an ending is one of its screens, which the page itself tells apart. */
export const builtPage: PageSource = async () => ({
  async serve(request, response) {
    const path = decodeURIComponent(new URL(request.url!, ORIGIN).pathname);
    const file = extname(path) ? normalize(join(FOLDER, path)) : join(FOLDER, 'index.html');
    const body = file.startsWith(FOLDER + sep) ? await readFile(file).catch(() => null) : null;
    if (!body) {
      console.warn(`[Window] The page has no file "${path}"`);
      return response.writeHead(404).end();
    }
    // The name of an asset changes with its content.
    const caching = path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-store';
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    const headers = { 'content-type': type, 'cache-control': caching, 'content-security-policy': SECURITY };
    return response.writeHead(200, headers).end(body);
  },
  readScript: () => readFile(join(import.meta.dirname, 'pageScript.js'), 'utf8'),
});
