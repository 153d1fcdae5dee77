import type { ActionKind, Play } from '../../poker/actionCodes';
import type { RangeBucket } from '../../poker/rangeBuckets';
import type { CopyKey } from '../../reads/copy/decks';
import type { DeckCounts } from '../../reads/outlook/nextCards';
import type { ReadWordAxis } from '../../reads/readWord/readWord';

/** The colours and sizes that all parts of a read share. Sizes are in px. */
export const ROLE_ICON_COLORS: Record<RangeBucket, string> = {
  beats: '#C4604E',
  pairs: '#A08F63',
  draws: '#5E95A8',
  air: 'rgba(255,255,255,0.45)',
  rest: 'rgba(255,255,255,0.3)',
};
/** What is not filled of an icon. */
export const ROLE_ICON_TRACK = 'rgba(255,255,255,0.16)';

export const ACTION_COLORS: Record<ActionKind, string> = {
  call: '#4bde80',
  raise: '#EE7B30',
  bet: '#EE7B30',
  'all-in': '#EE7B30',
  fold: 'rgba(255,255,255,0.42)',
  check: 'rgba(255,255,255,0.6)',
};
export const VERDICT_COLORS: Record<Play, string> = {
  bet: '#EE7B30',
  raise: '#EE7B30',
  call: '#4bde80',
  fold: 'rgba(255,255,255,0.6)',
  check: '#ECEEEF',
};

/** Hands that the player's cards have taken out of his range. */
export const REMOVAL_RELATION_COLORS = { beats: '#4bde80', pays: '#E0B341', none: 'rgba(255,255,255,0.28)' };

/** Clockwise from the top. */
export const READ_WORD_AXES: [axis: ReadWordAxis, color: string][] = [
  ['HAND', '#EE7B30'],
  ['POLICY', '#E0B341'],
  ['RANGE', '#46B57E'],
  ['VILLAIN', '#5B8DEF'],
  ['LATER', '#8A9096'],
];

/** The longest bar beside the two ranges. */
export const EDGE_BAR_MAX = 72;
/** Where his hands went when the last card came. */
export const FLOW = { width: 300, height: 128, nodeWidth: 4, nodeGap: 16 };

export const NEXT_CARD_SEGMENTS = [
  { key: 'gains', label: 'outlook.next_street.seg.gains', fill: '#4bde80' },
  { key: 'neutral', label: 'outlook.next_street.seg.neutral', fill: 'rgba(255,255,255,0.16)' },
  { key: 'losses', label: 'outlook.next_street.seg.losses', fill: 'rgba(255,255,255,0.38)' },
] as const satisfies { key: keyof DeckCounts; label: CopyKey; fill: string }[];

export function nextCardLeadKey({ gains, losses, neutral }: Pick<DeckCounts, 'gains' | 'losses' | 'neutral'>) {
  if (neutral > Math.max(gains, losses)) return 'outlook.next_street.deck_lead.stable';
  return gains >= losses ? 'outlook.next_street.deck_lead.favor' : 'outlook.next_street.deck_lead.against';
}
