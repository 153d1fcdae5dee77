import { KERNEL } from './kernelBytes';

/** The loops of kernel.assembly.ts. They take addresses and counts. */
type Kernel = Record<'multiply' | 'round' | 'weigh' | 'attend', (...numbers: number[]) => void>;

export const startKernel = (memory: WebAssembly.Memory) =>
  new WebAssembly.Instance(
    new WebAssembly.Module(Uint8Array.from(atob(KERNEL), character => character.charCodeAt(0))),
    { env: { memory } },
  ).exports as Kernel;
