// Every npm command starts here: `node tools/command.mjs start` installs this checkout's packages when they are missing
// and then runs tools/start.ts. Until that is done it needs Node.js alone.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';

const root = new URL('..', import.meta.url);
const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Ostelvan needs Node.js 20.19 or newer; this is ${process.versions.node}.`);
  process.exit(1);
}

// npm leaves no trace of which lock file it has installed, so we keep one.
const stamp = new URL('node_modules/.ostelvan-installed', root);
const wanted = createHash('sha256')
  .update(readFileSync(new URL('package-lock.json', root)))
  .update(process.versions.modules) // native modules are built for one version of Node.js
  .digest('hex');

if (!existsSync(stamp) || readFileSync(stamp, 'utf8') !== wanted) {
  console.log('Installing packages (the first time takes a minute or two) ...');
  // Through the shell, since npm is no program on Windows.
  const { status } = spawnSync('npm ci --no-audit --no-fund', { cwd: root, stdio: 'inherit', shell: true });
  if (status !== 0) {
    // Windows lets nobody replace a package that is in use.
    if (process.platform === 'win32') console.error('If Ostelvan is open, close it and try again.');
    process.exit(status ?? 1);
  }
  writeFileSync(stamp, wanted);
}

const [command] = process.argv.splice(2, 1);
const { register } = await import('tsx/esm/api');
register();
await import(`./${command}.ts`);
