import { spawn } from 'node:child_process';
import { powerShell } from './powerShell';

/** Starts an installer that goes on when we have ended. Answers once it runs. */
export function startInstaller(file: string, args: string[]): Promise<void> {
  return process.platform === 'win32' ? startOnWindows(file, args) : startAlone(file, args);
}

function startAlone(file: string, args: string[]): Promise<void> {
  const installer = spawn(file, args, { detached: true, stdio: 'ignore' });
  return new Promise((resolve, reject) => {
    installer.once('error', reject);
    installer.once('spawn', () => {
      installer.unref();
      resolve();
    });
  });
}

/** An installer may need the rights of an administrator. Only the shell asks the player for them. */
function startOnWindows(file: string, args: string[]): Promise<void> {
  const script = 'Start-Process -FilePath $wanted.file -ArgumentList $wanted.args';
  const shell = powerShell(script, { file, args: args.map(quoted).join(' ') });
  const starter = spawn(shell.program, shell.args, {
    env: { ...process.env, ...shell.env },
    stdio: 'ignore',
    windowsHide: true,
  });
  return new Promise((resolve, reject) => {
    starter.once('error', reject);
    starter.once('exit', code => (code === 0 ? resolve() : reject(new Error('The installer was not started'))));
  });
}

/** So a program takes it for one argument: there a backslash counts only before a quotation mark. */
const quoted = (argument: string) => `"${argument.replace(/(\\*)(?="|$)/g, '$1$1').replaceAll('"', '\\"')}"`;

/** By which this program was started. */
export const ownCommand = () => [process.execPath, ...process.execArgv, ...process.argv.slice(1)];
