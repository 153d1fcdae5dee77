/*
 * Turns a stored mistake, whose fields may be missing or of another type, into texts that can be
 * shown or null.
 */
import { roundTo } from '../../../figures/rounding';
import type { DecisionMistake } from '../../../study/decisionSnapshot';

export function mistakeView({
  severity,
  street,
  played,
  best,
  recommendation,
  text,
  description,
  evLoss,
}: DecisionMistake) {
  const better = best || recommendation || null;
  // A missing loss becomes NaN and null becomes 0. Neither passes the check below, so no loss is
  // shown.
  const lossBb = Number(evLoss);
  const isCompared = Boolean(played && better);
  return {
    kind: mistakeKind(severity),
    street: typeof street === 'string' ? street : null,
    loss: Number.isFinite(lossBb) && lossBb > 0 ? `\u2212${roundTo(lossBb, 2).toFixed(2)} BB` : null,
    played: isCompared ? played : null,
    best: better,
    /** Only where the two actions don't say it all. */
    sentence: isCompared ? null : text || description || 'Mistake detected in play',
  };
}

export const mistakeKind = (severity: string | undefined) => (severity === 'Inaccuracy' ? 'Inaccuracy' : 'Mistake');
