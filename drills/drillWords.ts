import { roundTo } from '../figures/rounding';
import { capitalized } from '../words/forms';

const bbText = (bb: number) => `${bb.toFixed(1)}bb`;

/** "Raise 7.0bb", "Check", "All-in" */
export function actionSizeLabel(action: string, sizeBB: number | null): string {
  const type = action.toLowerCase();
  const hasSize = ['bet', 'raise', 'call'].includes(type) && sizeBB !== null && Number.isFinite(sizeBB);
  if (type === 'allin') return 'All-in';
  return hasSize ? `${capitalized(type)} ${bbText(sizeBB)}` : capitalized(action);
}

/** "Won" and "12.3bb". Null for no result. */
export function resultVerbOf(bb: number | null | undefined): { verb: string; amount?: string } | null {
  if (!Number.isFinite(bb)) return null;
  const amount = roundTo(Math.abs(bb!), 1);
  return amount === 0 ? { verb: 'Even' } : { verb: bb! > 0 ? 'Won' : 'Lost', amount: bbText(amount) };
}
