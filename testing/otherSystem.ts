import { onTestFinished } from 'vitest';

/** Until the test has ended, this computer seems to run another system. */
export function runOn(system: NodeJS.Platform) {
  const { platform } = process;
  Object.defineProperty(process, 'platform', { value: system });
  onTestFinished(() => void Object.defineProperty(process, 'platform', { value: platform }));
}
