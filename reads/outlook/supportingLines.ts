import { formatPct as pct } from '../../poker/numberFormats';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { type CopyPart, copyParts } from '../copy/copy';
import type { ReadDecision } from '../decision/readDecision';
import { actionVerb, visibleDifference } from './contrast';
import { showdownOf } from './showdown';

/** A fact in a line, where it has no panel of its own. */
export type SupportingLine = { key: 'price' | 'sibling'; label: string; parts: CopyPart[] };

export const buildSupportingLines = (decision: ReadDecision, hasSuitTwin: boolean): SupportingLine[] =>
  [priceLine(decision), hasSuitTwin ? null : siblingLine(decision)].filter(line => line !== null);

function priceLine({ facts: { PRICE: price, SHOWDOWN_PRICE: fact } }: ReadDecision): SupportingLine | null {
  if (!price) return null;
  const showdown = showdownOf(fact);
  return {
    key: 'price',
    label: 'price',
    parts: copyParts('outlook.supporting_price', {
      reqEq: pct(price.required_equity),
      haveVerb: showdown ? 'you beat' : 'you have',
      have: pct(showdown ? showdown.ahead : price.equity_vs_live_range),
      chopClause: showdown && showdown.tie > 0.05 ? ' + chops' : '',
    }),
  };
}

/** The hand most like the player's that plays another way. Only what is alike but for one thing proves something. */
function siblingLine({ facts: { CONTRAST: contrast }, isFacing, isApprox }: ReadDecision): SupportingLine | null {
  if (!contrast || isApprox || !(contrast.same_rank_variant || contrast.difference_kind === 'draw_routes')) return null;
  const [own, other] = [contrast.hero_top, contrast.partner_top].map(([code]) => actionVerb(code, isFacing));
  if (own === other) return null;
  return {
    key: 'sibling',
    label: 'the closest flip',
    parts: copyParts('outlook.supporting_sibling', {
      partner: contrast.partner,
      partnerV: `${other}s`,
      heroClause: `${own}s`,
      because: becauseOf(contrast),
    }),
  };
}

function becauseOf(contrast: StepFacts['CONTRAST']): string {
  const difference = visibleDifference(contrast);
  if (!difference) return '';
  const { hero, partner, isDraw } = difference;
  return isDraw
    ? ` The draws make the difference: ${partner} against your ${hero}.`
    : ` It has ${partner}, you have ${hero}.`;
}
