/*
 * Compiles a kernel from AssemblyScript to WebAssembly in memory. Run as a program, it does so for
 * each folder in `KERNELS` and writes the bytes as base64 into that folder's `kernelBytes.ts`; an
 * import only gets `compileKernel`.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import asc from 'assemblyscript/asc';

const root = join(import.meta.dirname, '..');

/**
 * Shared memory must state its maximum. Both numbers count pages of 64 KiB, so it may grow from 64
 * KiB to 4 GiB.
 */
const SHARED = [
  '--enable',
  'simd,threads',
  '--importMemory',
  '--sharedMemory',
  '--initialMemory',
  '1',
  '--maximumMemory',
  '65536',
];
const KERNELS = {
  solver: SHARED,
  reading: ['--enable', 'simd', '--importMemory'],
};

/** Compiles the loops of the solver, or of the network that reads texts. Everybody else finds them ready in `kernelBytes.ts`. */
export async function compileKernel(folder: keyof typeof KERNELS = 'solver'): Promise<Uint8Array> {
  let compiled: Uint8Array | null = null;
  const { error, stderr } = await asc.main(
    [
      `${folder}/kernel.assembly.ts`,
      ...['--baseDir', root, '--outFile', 'kernel.wasm', '--runtime', 'stub', '-O3', '--noAssert'],
      ...KERNELS[folder],
    ],
    {
      // Catches the output, so that no `kernel.wasm` reaches the disk.
      writeFile(_name, contents) {
        compiled = contents as Uint8Array;
      },
    },
  );
  if (error || !compiled) throw new Error(`The kernel does not compile: ${stderr}`);
  return compiled;
}

if (process.argv[1] === import.meta.filename) {
  for (const folder of Object.keys(KERNELS) as (keyof typeof KERNELS)[]) {
    const kernel = Buffer.from(await compileKernel(folder)).toString('base64');
    const text = `/** kernel.assembly.ts, compiled by tools/makeKernel.ts. */\nexport const KERNEL =\n  '${kernel}';\n`;
    writeFileSync(join(root, folder, 'kernelBytes.ts'), text);
  }
}
