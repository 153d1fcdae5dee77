import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import asc from 'assemblyscript/asc';

const root = join(import.meta.dirname, '..');

/** Compiles the loops of the solver. Everybody else finds them ready in `kernelBytes.ts`. */
export async function compileKernel(): Promise<Uint8Array> {
  let compiled: Uint8Array | null = null;
  const { error, stderr } = await asc.main(
    [
      'solver/kernel.assembly.ts',
      ...['--baseDir', root, '--outFile', 'kernel.wasm', '--runtime', 'stub', '-O3', '--noAssert'],
      ...[
        '--enable',
        'simd,threads',
        '--importMemory',
        '--sharedMemory',
        '--initialMemory',
        '1',
        '--maximumMemory',
        '65536',
      ],
    ],
    {
      writeFile(_name, contents) {
        compiled = contents as Uint8Array;
      },
    },
  );
  if (error || !compiled) throw new Error(`The kernel does not compile: ${stderr}`);
  return compiled;
}

if (process.argv[1] === import.meta.filename) {
  const kernel = Buffer.from(await compileKernel()).toString('base64');
  const text = `/** kernel.assembly.ts, compiled by tools/makeKernel.ts. */\nexport const KERNEL =\n  '${kernel}';\n`;
  writeFileSync(join(root, 'solver/kernelBytes.ts'), text);
}
