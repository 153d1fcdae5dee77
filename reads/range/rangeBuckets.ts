import { sumOf } from '../../figures/sums';
import { formatPct } from '../../poker/numberFormats';
import { RANGE_BUCKETS, type RangeBucket } from '../../poker/rangeBuckets';
import { stabNote } from '../outlook/familyRows';
import { handFamilyName, shortFamilyName } from '../phrases/handNames';
import { betsIn, foldCallRaise, type ReadDecision } from '../readDecision';
import type { RangeFamily, RangeRole } from './rangeRoles';
import { bucketResponseLine } from './responseLine';

/** A part of his range as a row: how large it is, how the hand stands against it, and what it does. */
export type RangeBucketRow = {
  role: RangeBucket;
  label: string;
  fill: string;
  share: number;
  shareLabel: string;
  /** Its part of all rows that are shown. */
  widthPct: number;
  /** The part of it that folds to the bet or raise. */
  foldPart: number;
  equityLabel: string | null;
  eqColor: string;
  /** Empty where the figures come from similar hands, whose combos are those of another board. */
  combos: string[];
  /** Against a bet or raise. Null where none can be made. */
  line1: RoleLine | null;
  /** After a check. Null where he doesn't act next. */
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
      line2: checkedToLine(decision, one),
    };
  });
}

function equityColor(eq: number | null): string {
  if (eq === null) return 'rgba(255,255,255,0.45)';
  if (eq >= 0.6) return '#4bde80';
  return eq >= 0.4 ? '#E0B341' : '#C4604E';
}

function answerLine({ isFacing, families }: ReadDecision, one: RangeRole): RoleLine | null {
  if (one.role === 'rest') return { label: '', text: LONG_TAIL };
  const text = bucketResponseLine(one, families.bet);
  return text === null ? null : { label: isFacing ? 'vs raise' : 'vs a bet', text };
}

function checkedToLine({ families, truths }: ReadDecision, one: RangeRole): RoleLine | null {
  const known = truths.check ? knownOf(one, families.check) : null;
  if (!known) return null;
  const bets = sumOf(known, ({ share, actions }) => share * betsIn(actions)) / sumOf(known, ({ share }) => share);
  return { label: 'if you check', text: stabNote(bets) };
}

/** The families of a bucket with what they do. Null where that is known of less than half of it. */
function knownOf({ families, share }: RangeRole, answers: ReadDecision['families']['bet']) {
  const known = families.flatMap(({ family, share }) => {
    const found = answers.find(answer => answer.family === family);
    return found ? { share, actions: found.actions } : [];
  });
  return known.length > 0 && sumOf(known, one => one.share) >= share / 2 ? known : null;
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

/** A bucket of which little is known folds as often as his whole range. */
function foldPartsOf({ answer, families }: ReadDecision, roles: readonly RangeRole[]): number[] {
  return roles.map(one => {
    const known = knownOf(one, families.bet);
    if (!known) return answer?.fold ?? 0;
    const folds = sumOf(known, ({ share, actions }) => share * foldCallRaise(actions).fold);
    return folds / sumOf(known, ({ share }) => share);
  });
}

/** Two buckets with the same name are told apart by how they stand. */
export const tellBucketsApart = (rows: readonly RangeBucketRow[]): RangeBucketRow[] =>
  rows.map(row => {
    const isAlone = rows.every(other => other === row || other.label !== row.label);
    const end = isAlone ? '' : row.role === 'beats' ? ', ahead of you' : row.role === 'draws' ? ', drawing' : '';
    return { ...row, label: row.label + end };
  });
