import { ensureBrowser } from './browser';
import { build } from './build';
import { run } from './run';

const browser = await ensureBrowser();
await build();
process.exitCode = await run(process.execPath, ['build/desktop/main.js', ...process.argv.slice(2)], {
  OSTELVAN_BROWSER: browser,
});
