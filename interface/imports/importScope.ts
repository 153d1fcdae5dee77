/*
 * Defines the scopes an import can have, the texts that offer them, and the question that asks for
 * one. `chooseImportScope` asks it, and the dialog that draws `importScope` gives the answer.
 */
import { FileText, FolderOpen, type LucideIcon, RefreshCw, Spade } from 'lucide-react';
import { createQuestion } from '../questions/question';

export type ImportScope = 'hand' | 'session' | 'history' | 'auto';

/**
 * The order here is the order of the rows. `value` also serves as their key, so it must be unique.
 * A scope added to the type but not here compiles, yet is never offered.
 */
export const IMPORT_SCOPE_OPTIONS: {
  value: ImportScope;
  icon: LucideIcon;
  label: string;
  hint: string;
  youGet: string;
}[] = [
  {
    value: 'hand',
    icon: Spade,
    label: 'One hand',
    hint: 'Paste, type or screenshot a single hand',
    youGet: 'a full solver breakdown of that one spot, street by street.',
  },
  {
    value: 'session',
    icon: FileText,
    label: 'A session',
    hint: 'Upload one hand history file from a session you played',
    youGet: 'every decision graded, the story of your session and who you played against.',
  },
  {
    value: 'history',
    icon: FolderOpen,
    label: 'Your whole hand history',
    hint: 'Import a folder with all your past hands',
    youGet: 'your biggest leaks, your real ranges in every spot, and a training plan built on them.',
  },
  {
    value: 'auto',
    icon: RefreshCw,
    label: 'Auto import',
    hint: "Ostelvan watches your poker site's hand history folder",
    youGet: 'new sessions show up by themselves after you play. Nothing to upload.',
  },
];

/**
 * One object for the whole app, so that asker and dialog meet in it.
 */
export const importScope = createQuestion<null, ImportScope | null>(null);

/** Asks how much to import. Null when the user cancels. */
export const chooseImportScope = () => importScope.ask(null);
