/** The parts into which a range is split where it is drawn as bars, in their order. */
export const RANGE_BUCKETS = [
  { key: 'beats', color: '#C4604E', label: 'Beats you' },
  { key: 'pairs', color: '#A08F63', label: 'Pairs' },
  { key: 'draws', color: '#5E95A8', label: 'Draws' },
  { key: 'air', color: 'rgba(255,255,255,0.30)', label: 'Air' },
  { key: 'rest', color: 'rgba(255,255,255,0.12)', label: 'The rest' },
] as const;
export type RangeBucket = (typeof RANGE_BUCKETS)[number]['key'];

// Classes come from several writers, in words or in keys, so words may be joined: "over pair" and "overpair".
const DRAW_LIKE = /\bdraw\b|gut ?shot|gutter|oesd|open ?ende[dr]/;
const STRONG = /\b(set|straight|flush|full ?house|quads|trips|two ?pair|two ?board ?ranks ?paired|strong|nut)\b/;
const PAIR = /\b(over|top|second|middle|third|4th|fourth|under|pocket)?pair\b/;
const ANY_DRAW = /\b(gut ?shot|gutter|oesd|open ?ende[dr]|(flush|combo)?draw|straighty)\b/;

/** The bucket of a hand class such as "top_pair+gutshot". "rest" is for the caller to give. */
export function rangeBucketOf(handClass: string): Exclude<RangeBucket, 'rest'> {
  const words = handClass.toLowerCase().replaceAll('_', ' ');
  const made = words.split('+')[0]!.trim();
  if (!DRAW_LIKE.test(made) && !made.startsWith('board ')) {
    if (STRONG.test(made)) return 'beats';
    if (PAIR.test(made)) return 'pairs';
  }
  return ANY_DRAW.test(words) ? 'draws' : 'air';
}
