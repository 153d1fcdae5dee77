import { RANK_WORDS } from '../../../reading/cardWords';

const OF_HIM = /\b(?:he|she|they|villain|guy|people|players|opp(?:onent)?|btn|button|cutoff|somebody|someone)\b/i;
const HAS = /\b(?:only|just|ha(?:s|ve)|got|shov\w+|jam\w*|push\w*|rais\w+|open\w*|play\w*|goes|show\w*)\b/i;

const pairsFrom = (rank: string) => `AA-${rank.repeat(2)}`;
/** "A9s+" is from the best kicker down to this one. */
const downTo = (high: string, low: string, kinds: readonly string[]) =>
  kinds.map(kind => `${high}${high === 'A' ? 'K' : 'Q'}${kind}-${high}${low}${kind}`).join(',');
const EITHER = ['s', 'o'];

/** What people call good cards: a tenth of all. */
const STRONG = `AA-88,${'AKs-ATs,AKo-AJo,KQs'}`;

/** Many hands at once, as people name them. "AK" alone can be one. */
const KINDS: [said: RegExp, range: (match: string[]) => string | null][] = [
  [/\b([2-9tjqka])\1 ?(?:\+|plus\b|or better|and up)/i, ([, rank]) => pairsFrom(rank!.toUpperCase())],
  [
    /\b(\w+?)e?s (?:\+|plus\b|or better|and up)/i,
    ([, word]) => (RANK_WORDS[word!.toLowerCase()] ? pairsFrom(RANK_WORDS[word!.toLowerCase()]!) : null),
  ],
  [
    /\b([ak])([2-9tjqk])(s?) ?(?:\+|plus\b|or better|and up)/i,
    ([, high, low, suited]) => downTo(high!.toUpperCase(), low!.toUpperCase(), suited ? ['s'] : EITHER),
  ],
  [
    /\b(?:only|just|always) (?:\w+ )?(?:the )?(?:very )?(?:good|strong|big|best|premium|great) (?:hands?|cards?|stuff|ones)\b/i,
    () => STRONG,
  ],
  [/\b(?:big|high|good|strong) (?:pocket )?pairs?\b/i, () => pairsFrom('T')],
  [/\b(?:big|high|good|strong) aces?\b/i, () => downTo('A', 'T', EITHER)],
  [/\b(?:any|all) aces?\b/i, () => downTo('A', '2', EITHER)],
  [/\b(?:any |all |pocket )?pairs\b/i, () => pairsFrom('2')],
];
const ONE_HAND = /\b(ak|aq|aj|kq)(s|o)?\b/gi;

/** "He only jams pairs and big aces." Null where the text tells no range of the other one's. */
export function hisRangeIn(text: string): string | null {
  if (!OF_HIM.test(text) || !HAS.test(text)) return null;
  // "Only the top 20 percent"
  const share = /\b(?:top|best) (\d+) ?(?:%|percent|pct)/i.exec(text);
  if (share) return `${share[1]}%`;
  let left = text;
  const told: string[] = [];
  for (const [said, range] of KINDS) {
    const match = said.exec(left);
    const written = match && range([...match]);
    if (!written) continue;
    told.push(written);
    left = left.replace(match[0], ' ');
  }
  if (told.length === 0) return null;
  const hands = [...left.matchAll(ONE_HAND)].map(([, cards, kind]) =>
    kind ? `${cards!.toUpperCase()}${kind.toLowerCase()}` : `${cards!.toUpperCase()}s,${cards!.toUpperCase()}o`,
  );
  return [...told, ...hands].join(',');
}
