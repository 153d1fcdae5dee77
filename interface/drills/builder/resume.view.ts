/*
 * Puts a past drill into words: what was drilled and how long ago. A signature that can be read
 * names the drill by the kind of hand dealt, otherwise the concept names do.
 */
import { getConceptName } from '../../../drills/concepts';
import { HAND_FUNCTION_LABELS } from '../../../drills/handFunction';
import { dealOfSignature } from '../../../drills/planSignature';
import { capitalized } from '../../../words/forms';
import type { LastDrill } from '../../drillPlay';

/** "Solid bluff catchers · flop" where such hands were dealt, and otherwise the concepts. */
export function lastDrillName({ conceptIds, signature }: LastDrill): string {
  const dealt = signature && dealOfSignature(signature);
  if (!dealt) return conceptNames(conceptIds);
  return [capitalized(HAND_FUNCTION_LABELS[dealt.handFunction]), signature.context?.street].filter(Boolean).join(' · ');
}

const SHOWN_NAMES = 2;

/** "C-Betting (IP), Double Barrel +2 more" */
export function conceptNames(slugs: readonly string[]): string {
  if (slugs.length === 0) return 'Random concept';
  const names = slugs.slice(0, SHOWN_NAMES).map(slug => getConceptName(slug));
  // Five slugs show two names and "+3 more"; two or fewer leave nothing over.
  const more = slugs.length - names.length;
  return names.join(', ') + (more > 0 ? ` +${more} more` : '');
}

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;

/** "3h ago" */
export function ageText(atMs: number, nowMs: number): string {
  // The tests run from short to long, so 30 seconds give "1m ago", 90 minutes "1h ago", 36 hours
  // "yesterday" and 13 days "1w ago". A time ahead of the clock counts as just now.
  const ageMs = nowMs - atMs;
  const days = Math.floor(ageMs / DAY_MS);
  if (ageMs < 0) return 'just now';
  if (ageMs < HOUR_MS) return `${Math.max(1, Math.floor(ageMs / MINUTE_MS))}m ago`;
  if (ageMs < DAY_MS) return `${Math.floor(ageMs / HOUR_MS)}h ago`;
  if (days === 1) return 'yesterday';
  return days < 7 ? `${days} days ago` : `${Math.floor(days / 7)}w ago`;
}
