import type { DrillSpot } from '../../../drills/drillSpot';

export const heroCardsOf = ({ heroCards = '' }: DrillSpot) => heroCards.match(/../g) ?? [];

export const potTypeOf = ({ potType = 'SRP' }: DrillSpot) => potType.toUpperCase();

/** Pots that were raised again are larger, and stand out. */
export const POT_TYPE_COLORS: Record<string, string> = { '3BP': 'text-caution', '4BP': 'text-bad' };
