import { chmodSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** Writes a program into a folder. With the folder first on PATH, the application finds it before the system's own. */
export function placeProgram(folder: string, name: string, script: string) {
  const file = join(folder, name);
  writeFileSync(file, `#!/bin/sh\n${script}\n`);
  chmodSync(file, 0o755);
  return file;
}
