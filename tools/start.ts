import { ensureBrowser } from './browser';
import { build } from './build';
import { run } from './run';

const browser = await ensureBrowser();
await build();
process.exitCode = await run(['build/desktop/main.js', ...process.argv.slice(2)], {
  OSTELVAN_BROWSER: browser,
});
