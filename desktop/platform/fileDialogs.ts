import { homedir } from 'node:os';
import { join } from 'node:path';
import type { FileFilter } from '../../bridge/requests';
import { windowsDialog } from './windowsDialog';

export type PickRequest = {
  title: string;
  isFolder: boolean;
  /** Beside files. Only a Mac has a dialog for both. */
  takesFolders?: boolean;
  startFolder?: string;
  filters?: FileFilter[];
};

/** A program of the system that shows a file dialog and writes the chosen paths. */
export type FileDialog = {
  program: string;
  args: string[];
  env?: NodeJS.ProcessEnv;
  betweenPaths: string;
  /** Whether it failed, and the player did not just cancel. */
  hasFailed: (code: number | null, complaints: string) => boolean;
};

/** May stand in file names as little as anything can. */
const SEPARATOR = '\x1f';

/**
 * The dialogs of the system, the best first. Not every desktop has each of them. What the player sees never becomes part of a
 * script's text: it goes beside it.
 */
export function fileDialogs(request: PickRequest, platform: NodeJS.Platform): FileDialog[] {
  if (platform === 'win32') return [windowsDialog(request)];
  if (platform === 'darwin') return [macDialog(request)];
  const dialogs = [gnomeDialog(request), kdeDialog(request)];
  return process.env.XDG_CURRENT_DESKTOP?.includes('KDE') ? dialogs.reverse() : dialogs;
}

function gnomeDialog({ title, isFolder, startFolder, filters = [] }: PickRequest): FileDialog {
  return {
    program: 'zenity',
    betweenPaths: SEPARATOR,
    args: [
      '--file-selection',
      '--modal',
      `--title=${title}`,
      ...(isFolder ? ['--directory'] : ['--multiple', `--separator=${SEPARATOR}`]),
      ...(startFolder ? [`--filename=${join(startFolder, '/')}`] : []),
      ...filters.map(({ name, extensions }) => `--file-filter=${name} | ${extensions.flatMap(bothCases).join(' ')}`),
    ],
    // Cancelling gives the same code as having no screen to show the dialog on.
    hasFailed: (code, complaints) => code !== 0 && /cannot open display/i.test(complaints),
  };
}

function kdeDialog({ title, isFolder, startFolder = homedir(), filters = [] }: PickRequest): FileDialog {
  const shownFilters = filters.map(({ name, extensions }) => `${name} (${extensions.flatMap(bothCases).join(' ')})`);
  return {
    program: 'kdialog',
    betweenPaths: '\n',
    args: [
      `--title=${title}`,
      ...(isFolder
        ? ['--getexistingdirectory', startFolder]
        : ['--multiple', '--separate-output', '--getopenfilename', startFolder, shownFilters.join('|')]),
    ],
    hasFailed: code => code !== 0 && code !== 1,
  };
}

/** The dialogs tell capitals apart, and players' files end in both. */
const bothCases = (extension: string) =>
  extension === '*' ? ['*'] : [`*.${extension.toLowerCase()}`, `*.${extension.toUpperCase()}`];

/** The Mac's dialogs get no filters: they know kinds of files rather than the ends of their names. */
function macDialog({ title, isFolder, takesFolders, startFolder = '' }: PickRequest): FileDialog {
  return {
    program: 'osascript',
    betweenPaths: SEPARATOR,
    args: takesFolders
      ? ['-l', 'JavaScript', '-e', MAC_SCRIPT_FOR_BOTH, title]
      : ['-e', MAC_SCRIPT, title, isFolder ? 'folder' : 'files', startFolder],
    hasFailed: code => code !== 0,
  };
}

const MAC_SCRIPT = `
on run argv
  set {wantedTitle, wantedKind, startPath} to argv
  activate
  try
    if wantedKind is "files" then
      set chosenItems to choose file with prompt wantedTitle with multiple selections allowed
    else if startPath is "" then
      set chosenItems to {choose folder with prompt wantedTitle with invisibles}
    else
      set chosenItems to {choose folder with prompt wantedTitle default location (POSIX file startPath) with invisibles}
    end if
  on error number -128
    return ""
  end try
  set chosenPaths to {}
  repeat with chosenItem in chosenItems
    set end of chosenPaths to POSIX path of chosenItem
  end repeat
  set AppleScript's text item delimiters to character id 31
  return chosenPaths as text
end run
`;

const MAC_SCRIPT_FOR_BOTH = `
ObjC.import('AppKit');
function run([title]) {
  const application = $.NSApplication.sharedApplication;
  application.setActivationPolicy($.NSApplicationActivationPolicyAccessory);
  application.activateIgnoringOtherApps(true);
  const panel = $.NSOpenPanel.openPanel;
  panel.message = $(title);
  panel.prompt = $('Import');
  panel.canChooseDirectories = true;
  panel.allowsMultipleSelection = true;
  const isChosen = Number(panel.runModal) === 1;
  return isChosen ? ObjC.deepUnwrap(panel.URLs.valueForKey('path')).join('\\x1f') : '';
}
`;
