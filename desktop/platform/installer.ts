import { spawn } from 'node:child_process';

/** Starts an installer that goes on when we have ended. Answers once it runs. */
export function startInstaller(file: string, args: string[]): Promise<void> {
  const installer = spawn(file, args, { detached: true, stdio: 'ignore' });
  return new Promise((resolve, reject) => {
    installer.once('error', reject);
    installer.once('spawn', () => {
      installer.unref();
      resolve();
    });
  });
}

/** By which this program was started. */
export const ownCommand = () => [process.execPath, ...process.execArgv, ...process.argv.slice(1)];
