import { type StdioOptions, spawn } from 'node:child_process';

const SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP'] as const;

/**
 * Runs a Node.js program in this terminal and answers its exit code. A signal to us is passed on, and then we wait for the
 * program: it may have a shutdown of its own to finish.
 */
export function run(args: string[], env: NodeJS.ProcessEnv = {}, stdio: StdioOptions = 'inherit'): Promise<number> {
  return new Promise((resolve, reject) => {
    const child = spawn(process.execPath, args, { stdio, env: { ...process.env, ...env } });
    const passOn = (signal: NodeJS.Signals) => {
      // On Windows that would end it at once. There the terminal tells it by itself, and we only have to stay: it ends with us.
      if (process.platform !== 'win32') child.kill(signal);
    };
    for (const signal of SIGNALS) process.on(signal, passOn);
    child.on('error', reject);
    child.on('exit', code => {
      for (const signal of SIGNALS) process.off(signal, passOn);
      resolve(code ?? 1);
    });
  });
}

/** The same for a TypeScript program of this checkout. */
export const runScript = (file: string, env?: NodeJS.ProcessEnv) => run(['--import', 'tsx', file], env);

/** The same for the command of an installed package. */
export const runTool = (file: string, args: string[] = [], env?: NodeJS.ProcessEnv) =>
  run([`node_modules/${file}`, ...args], env);
