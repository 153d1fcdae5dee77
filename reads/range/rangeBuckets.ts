import { sumOf } from '../../insights/findings/groupBy';
import { clamp01, formatPct } from '../../poker/numberFormats';
import { RANGE_BUCKETS, type RangeBucket } from '../../poker/rangeBuckets';
import { copyText } from '../copy/copy';
import type { ReadDecision } from '../decision/readDecision';
import { handFamilyName, shortFamilyName } from '../phrases/handNames';
import type { RangeFamily, RangeRole } from './rangeRoles';
import { bucketResponseLine } from './responseLine';

/** A part of his range as a row: how large it is, how the hand stands against it, and what it does. */
export type RangeBucketRow = {
  role: RangeBucket;
  label: string;
  fill: string;
  share: number;
  shareLabel: string;
  /** Of all that is shown. */
  widthPct: number;
  /** The part of it that folds to the bet or raise. */
  foldPart: number;
  equityLabel: string | null;
  eqColor: string;
  /** None where they are those of another board. */
  combos: string[];
  /** Against a bet or raise. Null where none can be made. */
  line1: RoleLine | null;
  /** After a check or call. Null where the hand ends with it. */
  line2: RoleLine | null;
};
type RoleLine = { label: string; text: string };

const LEAST_SHARE = 0.005;
const LEAST_BEATS = 0.001;
const LONG_TAIL = 'a long tail of small hand types, none big enough to name on its own';

export function buildRangeBuckets(decision: ReadDecision, roles: readonly RangeRole[]): RangeBucketRow[] {
  const shown = roles.filter(({ role, share }) => share > (role === 'beats' ? LEAST_BEATS : LEAST_SHARE));
  const total = sumOf(shown, ({ share }) => share);
  const foldParts = foldPartsOf(decision, shown);
  return shown.map((one, place) => {
    const { role, share, eq, families, combos } = one;
    const { color, label } = RANGE_BUCKETS.find(({ key }) => key === role)!;
    return {
      role,
      label: familySummaryLabel(families) ?? label,
      fill: color,
      share,
      shareLabel: formatPct(share)!,
      widthPct: (share / total) * 100,
      foldPart: foldParts[place]!,
      equityLabel: formatPct(eq),
      eqColor: equityColor(eq),
      combos: decision.isApprox ? [] : combos,
      line1: answerLine(decision, one),
      line2: nextLine(decision, role),
    };
  });
}

function equityColor(eq: number | null): string {
  if (eq === null) return 'rgba(255,255,255,0.45)';
  if (eq >= 0.6) return '#4bde80';
  return eq >= 0.4 ? '#E0B341' : '#C4604E';
}

function answerLine({ isFacing, canBet, folds }: ReadDecision, one: RangeRole): RoleLine | null {
  const { role } = one;
  if (role === 'rest') return { label: '', text: LONG_TAIL };
  if (!canBet) return null;
  const text = bucketResponseLine(one, folds) ?? copyText(`outlook.role.${isFacing ? 'vs_raise' : 'vs_bet'}.beats`);
  return { label: isFacing ? 'vs raise' : 'vs a bet', text };
}

function nextLine({ isFacing, isLastToAct, comingStreet: street }: ReadDecision, role: RangeBucket): RoleLine | null {
  if (role === 'rest') return null;
  if (isFacing) return street && { label: `on ${street}`, text: copyText(`outlook.role.on_turn.${role}`) };
  if (!isLastToAct) {
    const when = street ? 'default' : 'river';
    return { label: 'if you check', text: copyText(`outlook.role.if_check.${when}.${role}`) };
  }
  return street && { label: `on the ${street}`, text: copyText(`outlook.role.if_check.closes.${role}`, { street }) };
}

/** Up to two families that make up most of a bucket: "Top pair, Overpairs". Null without any. */
function familySummaryLabel(families: readonly RangeFamily[]): string | null {
  const [largest] = families;
  if (!largest) return null;
  const large = families.filter(({ share }) => share >= 0.3 * largest.share);
  const names = [...new Set(large.map(({ family }) => shortFamilyName(family)))].slice(0, 2);
  const [first] = names as [string];
  if (names.length === 1) {
    const isDrawing = large.some(({ family }) => shortFamilyName(family) !== handFamilyName(family));
    return isDrawing && !/draw/i.test(first) ? `${first} with draws` : first;
  }
  const all = names.join(', ');
  return all.length > 30 ? first : all;
}

/** What the solve says of most of a bucket counts for all of it. Elsewhere those fold first whom the player beats most. */
function foldPartsOf({ answer, folds }: ReadDecision, roles: readonly RangeRole[]): number[] {
  let left = clamp01(answer?.fold ?? 0) * sumOf(roles, ({ share }) => share);
  const guessed = new Map<RangeRole, number>();
  for (const one of roles.toSorted((a, b) => (b.eq ?? 0.5) - (a.eq ?? 0.5))) {
    const taken = Math.min(one.share, left);
    guessed.set(one, taken / one.share);
    left -= taken;
  }
  return roles.map(one => {
    const known = one.families.filter(({ family }) => folds.has(family));
    const share = sumOf(known, family => family.share);
    if (share === 0 || share < one.share / 2) return guessed.get(one)!;
    return sumOf(known, family => family.share * folds.get(family.family)!) / share;
  });
}

/** Two buckets with the same name are told apart by how they stand. */
export const tellBucketsApart = (rows: readonly RangeBucketRow[]): RangeBucketRow[] =>
  rows.map(row => {
    const isAlone = rows.every(other => other === row || other.label !== row.label);
    const end = isAlone ? '' : row.role === 'beats' ? ', ahead of you' : row.role === 'draws' ? ', drawing' : '';
    return { ...row, label: row.label + end };
  });
