import { spawn } from 'node:child_process';

/**
 * Runs a program in this terminal and answers its exit code. A signal to us is passed on, and then we wait for the program:
 * it may have a shutdown of its own to finish.
 */
export function run(command: string, args: string[], env: NodeJS.ProcessEnv = {}): Promise<number> {
  return new Promise((resolve, reject) => {
    const child = spawn(command, args, { stdio: 'inherit', env: { ...process.env, ...env } });
    const passOn = (signal: NodeJS.Signals) => child.kill(signal);
    process.on('SIGINT', passOn);
    process.on('SIGTERM', passOn);
    child.on('error', reject);
    child.on('exit', (code, signal) => {
      process.off('SIGINT', passOn);
      process.off('SIGTERM', passOn);
      resolve(code ?? (signal ? 1 : 0));
    });
  });
}

/** The same for a TypeScript program of this checkout. */
export const runScript = (file: string, args: string[] = [], env?: NodeJS.ProcessEnv) =>
  run(process.execPath, ['--import', 'tsx', file, ...args], env);
