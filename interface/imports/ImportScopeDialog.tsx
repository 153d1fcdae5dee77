/*
 * Shows the question of how much to import and hands the chosen scope back to whoever asked. The
 * provider reads the shared `importScope` question, opens the dialog while it is open and passes
 * `importScope.answer` down as `onResolve`. A click on a row resolves with its value, closing
 * resolves with null.
 */
import { useEffect } from 'react';
import { useHasScreen } from '../kit/screens';
import { Dialog } from '../pieces/Dialog';
import { Emblem } from '../pieces/Emblem';
import { KeyCaps } from '../pieces/KeyCaps';
import { ChoiceRow } from '../questions/ChoiceRow';
import { IMPORT_SCOPE_OPTIONS, type ImportScope, importScope } from './importScope';

/** Draws what `chooseImportScope` asks. Mounted once, at the root. */
export function ImportScopeDialogProvider() {
  const { isOpen, request } = importScope.useState();
  useEffect(importScope.host, []);
  // A new `request` changes the key, so React mounts a fresh dialog and no state of the previous
  // one carries over.
  return <ImportScopeDialog key={request} open={isOpen} onResolve={importScope.answer} />;
}

/**
 * Kept outside the component so that every render passes the same object.
 */
const ENTRANCE = { scale: 0.96, y: 10, stiffness: 420, damping: 32 };

/**
 * Null stands for cancelling and is no scope, so the two can't be mixed up.
 */
type ImportScopeDialogProps = { open: boolean; onResolve: (scope: ImportScope | null) => void };

export function ImportScopeDialog({ open, onResolve }: ImportScopeDialogProps) {
  const hasScreen = useHasScreen();
  // 'hand' is offered only where the app has the '/analyze' screen. Without it three rows remain,
  // and 'session' moves to index 0 and gets `data-first`.
  const choices = IMPORT_SCOPE_OPTIONS.filter(({ value }) => value !== 'hand' || hasScreen('/analyze'));
  return (
    <Dialog
      isOpen={open}
      onClose={() => onResolve(null)}
      closeLabel="Cancel import"
      icon={<Emblem label="Ostelvan" />}
      eyebrow="Import hands"
      title="What would you like to bring in?"
      lead="Pick how much of your game you want Ostelvan to look at. You can add more any time."
      className="max-w-[520px]"
      entrance={ENTRANCE}
      actions={
        <div className="type-small flex w-full items-center justify-between gap-4 text-text-2">
          <span>PokerStars · GGPoker · 888 · partypoker · Ignition · ACR</span>
          <span className="flex shrink-0 items-center gap-1.5">
            <KeyCaps keys={['Escape']} /> to close
          </span>
        </div>
      }
    >
      <div className="space-y-2">
        {choices.map(({ value, icon, label, hint, youGet }, index) => (
          <ChoiceRow
            key={value}
            icon={icon}
            label={label}
            hint={hint}
            data-first={index === 0 || undefined}
            onClick={() => onResolve(value)}
          >
            <span className="mt-1 block text-text-2">
              <span className="font-medium text-text">You get:</span> {youGet}
            </span>
          </ChoiceRow>
        ))}
      </div>
    </Dialog>
  );
}
