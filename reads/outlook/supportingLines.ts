/*
 * Gathers the short lines that stand beside the main reading: the price the player needs against
 * what he has, and the most similar hand that plays another way. Each builder returns null where
 * its fact is missing or proves too little, and the list keeps what remains, price first.
 */
import { formatPct as pct } from '../../poker/numberFormats';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { type CopyPart, copyParts } from '../copy/copy';
import type { ReadDecision } from '../readDecision';
import { actionVerb, visibleDifference } from './contrast';
import { showdownOf } from './showdown';

/** A fact in a line, where it has no panel of its own. */
export type SupportingLine = { key: 'price' | 'sibling'; label: string; parts: CopyPart[] };

/**
 * A suit twin takes the place of the sibling line, which is then not built at all.
 */
export const buildSupportingLines = (decision: ReadDecision, hasSuitTwin: boolean): SupportingLine[] =>
  [priceLine(decision), hasSuitTwin ? null : siblingLine(decision)].filter(line => line !== null);

/**
 * With a showdown the number is the share of betting hands that the player beats, without ties;
 * these get a clause of their own above 0.05. Otherwise it is his equity against the live range.
 */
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
  if (!contrast || isApprox || !(contrast.controlled_match || contrast.difference_kind === 'draw_routes')) return null;
  // The verbs are compared, not the raw actions, since a line with the same verb on both sides
  // would show no contrast.
  const [own, other] = [actionVerb(contrast.hero_top, isFacing), actionVerb(contrast.partner_top, isFacing)];
  if (own === other) return null;
  const words = { partner: contrast.partner, partnerV: `${other}s`, heroClause: `${own}s` };
  return {
    key: 'sibling',
    label: 'the closest flip',
    parts: copyParts('outlook.supporting_sibling', { ...words, because: becauseOf(contrast) }),
  };
}

/**
 * Starts with a space because it is joined straight onto the sentence before; without a visible
 * difference it adds nothing.
 */
function becauseOf(contrast: StepFacts['CONTRAST']): string {
  const difference = visibleDifference(contrast);
  if (!difference) return '';
  const { hero, partner, isDraw } = difference;
  return ` The difference is ${isDraw ? 'the draw it picks up' : 'the suits'}: it has ${partner}, you have ${hero}.`;
}
