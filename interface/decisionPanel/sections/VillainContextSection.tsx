/*
 * Shows the advice against one opponent in a CollapsibleCard. The same exploitAdvice serves as the
 * preview while the card is closed and as the first paragraph when it is open, with the
 * adjustments below it if there are any.
 */
import { Crosshair } from 'lucide-react';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { CollapsibleCard } from './CollapsibleCard';

type VillainContextSectionProps = {
  villainContext: NonNullable<DecisionSnapshot['villainContext']>;
  animationOrder?: number;
  defaultOpen?: boolean;
};

/** What this opponent does wrong. */
export const VillainContextSection = ({ villainContext, ...card }: VillainContextSectionProps) => (
  <CollapsibleCard
    icon={Crosshair}
    label="vs Villain"
    accent="text-accent/70"
    preview={villainContext.exploitAdvice}
    {...card}
  >
    <p className="type-small">{villainContext.exploitAdvice}</p>
    {villainContext.adjustments && (
      <p className="text-[12px] text-text-2 leading-[18px]">{villainContext.adjustments}</p>
    )}
  </CollapsibleCard>
);
