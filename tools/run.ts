import { spawn } from 'node:child_process';

/**
 * Runs a Node.js program in this terminal and answers its exit code. A signal to us is passed on, and then we wait for the
 * program: it may have a shutdown of its own to finish.
 */
export function run(args: string[], env: NodeJS.ProcessEnv = {}): Promise<number> {
  return new Promise((resolve, reject) => {
    const child = spawn(process.execPath, args, { stdio: 'inherit', env: { ...process.env, ...env } });
    const passOn = (signal: NodeJS.Signals) => child.kill(signal);
    process.on('SIGINT', passOn);
    process.on('SIGTERM', passOn);
    child.on('error', reject);
    child.on('exit', code => {
      process.off('SIGINT', passOn);
      process.off('SIGTERM', passOn);
      resolve(code ?? 1);
    });
  });
}

/** The same for a TypeScript program of this checkout. */
export const runScript = (file: string, env?: NodeJS.ProcessEnv) => run(['--import', 'tsx', file], env);

/** The same for the command of an installed package. */
export const runTool = (file: string, args: string[] = [], env?: NodeJS.ProcessEnv) =>
  run([`node_modules/${file}`, ...args], env);
