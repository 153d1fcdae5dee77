import { spawn } from 'node:child_process';
import { type FileDialog, fileDialogs, type PickRequest } from './fileDialogs';

let isOpen = false;

/** Lets the player choose a folder, or files, in a dialog of the system. Answers real paths, none when he cancels. */
export async function pickPaths(request: PickRequest, platform = process.platform): Promise<string[]> {
  if (isOpen) return []; // a second click on the button
  isOpen = true;
  try {
    const dialogs = fileDialogs(request, platform);
    for (const dialog of dialogs) {
      const paths = await ask(dialog);
      if (paths) return paths;
    }
    const programs = dialogs.map(({ program }) => `"${program}"`).join(' or ');
    throw new Error(`Choosing files needs the program ${programs}. Please install it.`);
  } finally {
    isOpen = false;
  }
}

/** Answers null when the program is missing. */
function ask({ program, args, env, betweenPaths, hasFailed }: FileDialog): Promise<string[] | null> {
  return new Promise((resolve, reject) => {
    const dialog = spawn(program, args, { stdio: ['ignore', 'pipe', 'pipe'], env: { ...process.env, ...env } });
    const close = () => dialog.kill();
    process.once('exit', close); // an open dialog would stay behind
    let paths = '';
    let complaints = '';
    dialog.stdout.setEncoding('utf8').on('data', text => (paths += text));
    dialog.stderr.on('data', text => (complaints += text));
    dialog.on('error', () => resolve(null));
    dialog.on('close', code => {
      process.off('exit', close);
      if (hasFailed(code, complaints)) reject(new Error(complaints.trim()));
      else resolve(paths.replace(/\n$/, '').split(betweenPaths).filter(Boolean).map(withoutLastSlash));
    });
  });
}

/** Some dialogs end the path of a folder with a slash. */
const withoutLastSlash = (path: string) => path.replace(/(?<=.)\/$/, '');
