/*
 * Asks whether to import a folder or single files, and gives the answer to the shared
 * `importSource` question. The provider connects that question to the dialog: its state opens the
 * dialog, and `importSource.answer` receives 'folder', 'files' or null. The dialog keeps no state
 * of its own, so it stays open until `open` turns false.
 */
import { Files, FolderOpen } from 'lucide-react';
import { useEffect } from 'react';
import { Button } from '../pieces/Button';
import { Dialog } from '../pieces/Dialog';
import { Emblem } from '../pieces/Emblem';
import { KeyCaps } from '../pieces/KeyCaps';
import { ChoiceRow } from '../questions/ChoiceRow';
import { type ImportSource, importSource } from './importSource';

/** Draws what `chooseImportSource` asks. Mounted once, at the root. */
export function ImportSourceDialogProvider() {
  const { isOpen, request } = importSource.useState();
  // Runs once on mount; a function that `host` returns would be called on unmount.
  useEffect(importSource.host, []);
  // Keyed by `request`, so that another question starts with a newly mounted dialog.
  return <ImportSourceDialog key={request} open={isOpen} onResolve={importSource.answer} />;
}

type ImportSourceDialogProps = { open: boolean; onResolve: (source: ImportSource | null) => void };

export function ImportSourceDialog({ open, onResolve }: ImportSourceDialogProps) {
  // Shared by the dialog's own closing and the Cancel button, so both ways out give the same null.
  const cancel = () => onResolve(null);
  return (
    <Dialog
      isOpen={open}
      onClose={cancel}
      closeLabel="Cancel import"
      icon={<Emblem />}
      eyebrow="Import"
      title="Add hand histories"
      lead="Choose how you want to select what to bring in."
      className="max-w-[400px]"
      actions={
        <div className="type-small flex w-full items-center justify-between text-text-2">
          <span className="flex items-center gap-1.5">
            Press <KeyCaps keys={['Escape']} /> to cancel
          </span>
          <Button onClick={cancel}>Cancel</Button>
        </div>
      }
    >
      <div className="space-y-2">
        <ChoiceRow
          icon={FolderOpen}
          label="Import a folder"
          hint="Scan a folder and pull in every hand history inside"
          data-first
          onClick={() => onResolve('folder')}
        />
        <ChoiceRow
          icon={Files}
          label="Import files"
          hint="Pick one or more hand history files yourself"
          onClick={() => onResolve('files')}
        />
      </div>
    </Dialog>
  );
}
