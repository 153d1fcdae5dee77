import { formatPct as pct } from '../../poker/numberFormats';
import { type CopyPart, copyParts, copyText } from '../copy/copy';
import type { ReadDecision } from '../readDecision';

/** The figures themselves, for a decision that no story fits. Empty where he can't hold anything. */
export function plainLead(decision: ReadDecision): CopyPart[] {
  const { RANGE: range, PRICE: price } = decision.facts;
  const { truths } = decision;
  if (!range) return [];
  if (decision.played.play === 'raise' && isRaisingBehind(decision)) return copyParts('legacy.raise.value');
  const equity = pct(truths.equity);
  if (price) return copyParts('plain.lead.faced', { equity, required: pct(price.required_equity) });
  if (truths.behind > 0.995 && truths.equity < 0.005) return copyParts('plain.lead.beaten');
  const againstBet = truths.bet && truths.bet.continues.share > 0.02 ? truths.bet.continues.equity : null;
  const betClause = againstBet === null ? '' : copyText('plain.clause.bet', { againstBet: pct(againstBet) });
  return copyParts('plain.lead.open', { equity, betClause });
}

/** Enough folds, and when called the hand still gets there often enough. */
const isRaisingBehind = ({ truths: { bet, behind }, comingStreet }: ReadDecision) =>
  bet !== null && comingStreet !== null && behind >= 0.4 && bet.folds.share >= 0.2 && bet.continues.equity >= 0.2;
