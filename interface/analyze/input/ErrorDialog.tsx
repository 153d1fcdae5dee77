/*
 * Draws the failure of the shown hand as a dialog. It has no state of its own: the phase opens it,
 * and returnToInput closes it by moving the flow on.
 */
import { Button, Dialog } from '../../pieces';
import { AnalysisErrorIllustration, classifyAnalysisError } from '../../study';
import { useShownHand } from '../flow/handFlow';
import { returnToInput } from '../flow/tellHand';

/** Says why there is no analysis. Every way out leads back to what the player wrote. */
export function ErrorDialog() {
  const phase = useShownHand(hand => hand.phase);
  const error = useShownHand(hand => hand.error);
  // Runs on every render, also while the dialog is closed and `error` is null.
  const { type, title, message, buttonText } = classifyAnalysisError(phase, error);
  return (
    <Dialog
      isOpen={phase === 'error' || phase === 'not_a_hand'}
      onClose={returnToInput}
      title={title}
      lead={message}
      actions={
        <Button look="main" onClick={returnToInput} data-first>
          {buttonText}
        </Button>
      }
    >
      <div className="mx-auto h-[90px] w-[140px]">
        <AnalysisErrorIllustration type={type} />
      </div>
    </Dialog>
  );
}
