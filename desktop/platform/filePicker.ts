import { spawn } from 'node:child_process';
import { join } from 'node:path';
import type { FileFilter } from '../../bridge/requests';

export type PickRequest = { title: string; isFolder: boolean; startFolder?: string; filters?: FileFilter[] };
export type PickPaths = (request: PickRequest) => Promise<string[]>;

/** May stand in file names as little as anything can. */
const BETWEEN_PATHS = '\x1f';

let isOpen = false;

/** Lets the player choose a folder, or files, in a dialog of the system. Answers real paths, none when he cancels. */
export const pickPaths: PickPaths = async request => {
  if (isOpen) return []; // a second click on the button
  isOpen = true;
  try {
    return await askZenity(request);
  } finally {
    isOpen = false;
  }
};

function askZenity({ title, isFolder, startFolder, filters = [] }: PickRequest): Promise<string[]> {
  const args = [
    '--file-selection',
    '--modal',
    `--title=${title}`,
    ...(isFolder ? ['--directory'] : ['--multiple', `--separator=${BETWEEN_PATHS}`]),
    ...(startFolder ? [`--filename=${join(startFolder, '/')}`] : []),
    ...filters.map(({ name, extensions }) => `--file-filter=${name} | ${extensions.flatMap(patterns).join(' ')}`),
  ];
  return new Promise((resolve, reject) => {
    const zenity = spawn('zenity', args, { stdio: ['ignore', 'pipe', 'pipe'] });
    const close = () => zenity.kill();
    process.once('exit', close); // an open dialog would stay behind
    let paths = '';
    let complaints = '';
    zenity.stdout.setEncoding('utf8').on('data', text => (paths += text));
    zenity.stderr.on('data', text => (complaints += text));
    zenity.on('error', () => reject(new Error('Choosing files needs the program "zenity". Please install it.')));
    zenity.on('close', code => {
      process.off('exit', close);
      // Cancelling gives the same code as having no screen to show the dialog on.
      if (code !== 0 && /cannot open display/i.test(complaints)) reject(new Error(complaints.trim()));
      else resolve(code === 0 ? paths.replace(/\n$/, '').split(BETWEEN_PATHS) : []);
    });
  });
}

/** The dialog tells capitals apart, and players' files end in both. */
const patterns = (extension: string) =>
  extension === '*' ? ['*'] : [`*.${extension.toLowerCase()}`, `*.${extension.toUpperCase()}`];
