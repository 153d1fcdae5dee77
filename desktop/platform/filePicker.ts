import { spawn } from 'node:child_process';
import { BETWEEN_PATHS, fileDialog, type PickRequest } from './fileDialogs';

let isOpen = false;

/** Lets the player choose a folder, or files, in a dialog of the system. Answers real paths, none when he cancels. */
export async function pickPaths(request: PickRequest, platform = process.platform): Promise<string[]> {
  if (isOpen) return []; // a second click on the button
  isOpen = true;
  try {
    return await ask(request, platform);
  } finally {
    isOpen = false;
  }
}

function ask(request: PickRequest, platform: NodeJS.Platform): Promise<string[]> {
  const { program, args, env, hasFailed } = fileDialog(request, platform);
  return new Promise((resolve, reject) => {
    const dialog = spawn(program, args, { stdio: ['ignore', 'pipe', 'pipe'], env: { ...process.env, ...env } });
    const close = () => dialog.kill();
    process.once('exit', close); // an open dialog would stay behind
    let paths = '';
    let complaints = '';
    dialog.stdout.setEncoding('utf8').on('data', text => (paths += text));
    dialog.stderr.on('data', text => (complaints += text));
    dialog.on('error', () => reject(new Error(`Choosing files needs the program "${program}". Please install it.`)));
    dialog.on('close', code => {
      process.off('exit', close);
      if (hasFailed(code, complaints)) reject(new Error(complaints.trim()));
      else resolve(paths.replace(/\n$/, '').split(BETWEEN_PATHS).filter(Boolean).map(withoutLastSlash));
    });
  });
}

/** Some dialogs end a folder with it. */
const withoutLastSlash = (path: string) => path.replace(/(?<=.)\/$/, '');
