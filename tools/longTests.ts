import { runTool } from './run';

process.exitCode = await runTool('vitest/vitest.mjs', ['run', '--project', 'long', ...process.argv.slice(2)]);
