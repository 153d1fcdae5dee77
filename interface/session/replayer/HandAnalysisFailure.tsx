/*
 * Opens a dialog when an analysis error arrives, with text and picture chosen by
 * classifyAnalysisError. Closing it changes local state alone and leaves the error as it is.
 */
import { useEffect, useState } from 'react';
import { Button } from '../../pieces/Button';
import { Dialog } from '../../pieces/Dialog';
import { AnalysisErrorIllustration, classifyAnalysisError } from '../../study';

/** Says once for each failure why the hand could not be analysed. */
export function HandAnalysisFailure({ error }: { error: string | null }) {
  const [isOpen, setOpen] = useState(false);
  // Runs when the error changes, so a closed dialog stays closed through other renders. The same
  // text opens it again only after a null in between.
  useEffect(() => setOpen(error !== null), [error]);
  const { type, title, message, buttonText } = classifyAnalysisError(null, error);
  const close = () => setOpen(false);
  return (
    <Dialog isOpen={isOpen} onClose={close} title={title} lead={message}>
      <div className="mx-auto h-24 w-36">
        <AnalysisErrorIllustration type={type} />
      </div>
      <Button look="main" onClick={close} className="mt-4 w-full" data-first>
        {buttonText}
      </Button>
    </Dialog>
  );
}
