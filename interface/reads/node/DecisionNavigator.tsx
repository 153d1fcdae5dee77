import { CornerUpLeft } from 'lucide-react';
import { Button } from '../../pieces';
import { navigatorView } from './navigator.view';

type DecisionNavigatorProps = Parameters<typeof navigatorView>[0] & {
  /** Null where the hand has no decision of the player's in a solve. */
  onBack: (() => void) | null;
};

/** Where the shown node lies beside the player's decision, and the way back to it. */
export function DecisionNavigator({ onBack, ...place }: DecisionNavigatorProps) {
  const { title, detail } = navigatorView(place);
  return (
    <div className="flex min-h-9 items-center gap-2">
      <p className="type-small min-w-0 flex-1 truncate text-text-2" title={`${title} · ${detail}`}>
        <b className="font-semibold text-text">{title}</b> · {detail}
      </p>
      {!place.isDecision && onBack && (
        <Button look="quiet" icon={CornerUpLeft} onClick={onBack} className="-mr-2 h-8! shrink-0 px-2!">
          Back to your decision
        </Button>
      )}
    </div>
  );
}
