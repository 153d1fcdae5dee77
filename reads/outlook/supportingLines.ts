import { formatPct as pct } from '../../poker/numberFormats';
import { type CopyPart, copyParts } from '../copy/copy';
import type { ReadDecision } from '../readDecision';
import { showdownOf } from './showdown';

/** A fact in a line, where it has no panel of its own. */
export type SupportingLine = { key: 'price'; label: string; parts: CopyPart[] };

export function buildSupportingLines({
  facts: { PRICE: price, SHOWDOWN_PRICE: fact },
}: ReadDecision): SupportingLine[] {
  if (!price) return [];
  const showdown = showdownOf(fact);
  return [
    {
      key: 'price',
      label: 'price',
      parts: copyParts('outlook.supporting_price', {
        reqEq: pct(price.required_equity),
        haveVerb: showdown ? 'you beat' : 'you have',
        have: pct(showdown ? showdown.ahead : price.equity_vs_live_range),
        chopClause: showdown && showdown.tie > 0.05 ? ' + chops' : '',
      }),
    },
  ];
}
