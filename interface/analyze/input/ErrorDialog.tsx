import { Button, Dialog } from '../../pieces';
import { useShownHand } from '../flow/handFlow';
import { returnToInput } from '../flow/tellHand';

/** Says why there is no analysis. Every way out leads back to what the player wrote. */
export function ErrorDialog() {
  const phase = useShownHand(hand => hand.phase);
  const error = useShownHand(hand => hand.error);
  return (
    <Dialog
      isOpen={phase === 'error' || phase === 'not_a_hand'}
      onClose={returnToInput}
      title="Something went wrong"
      lead={error ?? undefined}
      actions={
        <Button look="main" onClick={returnToInput} data-first>
          Try Again
        </Button>
      }
    />
  );
}
