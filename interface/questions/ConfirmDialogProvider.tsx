/*
 * Connects the shared `confirmation` question to a visible dialog. The provider follows the
 * question's state and turns the two buttons, or closing the dialog, into true or false.
 * `ConfirmDialog` itself knows nothing of that state and can be drawn with plain props.
 */
import { useEffect } from 'react';
import { Button, Dialog, Emblem } from '../pieces';
import { type ConfirmOptions, confirmation } from './confirmDialog';

/** Draws what `confirmDialog` asks. Mounted once, at the root. */
export function ConfirmDialogProvider() {
  const { isOpen, options, request } = confirmation.useState();
  // `host` returns its own clean-up, which the effect runs on unmount: a question still open is
  // then answered with false, so its caller doesn't wait forever.
  useEffect(confirmation.host, []);
  // Null just until the first question. Later the options outlast the answer, so the text stays in
  // place while the dialog closes.
  if (!options) return null;
  const { message, ...others } = options;
  // `request` grows by one with each question, so as a key it gives each question a fresh dialog,
  // even when one replaces another that is still open.
  return (
    <ConfirmDialog
      key={request}
      open={isOpen}
      onConfirm={() => confirmation.answer(true)}
      onCancel={() => confirmation.answer(false)}
      {...others}
    >
      {message}
    </ConfirmDialog>
  );
}

type ConfirmDialogProps = Omit<ConfirmOptions, 'message'> & {
  open: boolean;
  onConfirm: () => void;
  onCancel: () => void;
  children: ConfirmOptions['message'];
};

export function ConfirmDialog({
  open,
  onConfirm,
  onCancel,
  title,
  children,
  subject,
  confirmLabel = 'Continue',
  cancelLabel = 'Cancel',
  variant = 'default',
}: ConfirmDialogProps) {
  return (
    <Dialog
      isOpen={open}
      onClose={onCancel}
      icon={<Emblem />}
      title={title}
      className="max-w-[440px]"
      actions={
        <>
          <Button onClick={onCancel}>{cancelLabel}</Button>
          <Button look={variant === 'danger' ? 'delete' : 'main'} onClick={onConfirm} data-first>
            {confirmLabel}
          </Button>
        </>
      }
    >
      {subject && (
        <p className="mb-3 flex items-baseline gap-3 rounded-control border border-line bg-card px-3 py-2">
          <span className="line-clamp-2 min-w-0 flex-1 font-medium [overflow-wrap:anywhere]">{subject.name}</span>
          <span className="type-small shrink-0 text-text-2">{subject.size}</span>
        </p>
      )}
      <div className="type-body text-text-2">{children}</div>
    </Dialog>
  );
}
