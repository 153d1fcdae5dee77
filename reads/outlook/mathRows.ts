/*
 * Lists the figures behind a decision, each with its text, a grade and the name of the field it
 * comes from. Each row is written as a condition followed by an object, so a fact that is missing
 * leaves a falsy entry, which the last line removes. The order of the array is the order of the
 * result.
 */
import { describeRangeSlice } from '../../poker/handClassWords';
import { chipsToBb, formatBbShort, formatPct as pct } from '../../poker/numberFormats';
import { MATCH_GRADE, type MatchGrade } from '../../readWorker/steps/provenance';
import type { ReadDecision } from '../readDecision';
import { removedRegion } from './removal';

/** A figure of the decision, as it is. */
export type MathRow = { label: string; val: string; grade: MatchGrade; field: string };

export function buildDecisionMathRows({ facts, played, isApprox, state, isFacing }: ReadDecision): MathRow[] {
  const { PRICE: price, RAISE_RESPONSE: raise, FUTURE_PRESSURE: pressure, REMOVES: removes } = facts;
  const { EXACT, ANALOG, MISSING } = MATCH_GRADE;
  // For the figures that are only as good as the matched record. Pot, price and removed cards stay
  // EXACT even when the decision is approximate.
  const usual = isApprox ? ANALOG : EXACT;
  // The gap is compared with null because a gap of 0 is falsy and would otherwise lose its row.
  // The two rows with RAISE_LABEL exclude each other: the second needs RAISE_RESPONSE to be
  // absent.
  const rows: (MathRow | false | undefined | null)[] = [
    price && {
      label: 'Pot / to call',
      val: `${formatBbShort(price.pot_bb)} / ${formatBbShort(price.to_call_bb)}`,
      grade: EXACT,
      field: 'decision_math.pot_bb · to_call_bb',
    },
    price && {
      label: 'Required equity',
      val: pct(price.required_equity, { digits: 1 })!,
      grade: EXACT,
      field: 'decision_math.required_equity',
    },
    price && {
      label: 'Equity vs bet range',
      val: pct(price.equity_vs_live_range, { digits: 1 })!,
      grade: usual,
      field: 'decision_math.equity_vs_live_range',
    },
    price && {
      label: 'MDF / actual defense',
      val: `${pct(price.mdf) ?? '–'} / ${pct(price.actual_defense_frequency) ?? '–'}`,
      grade: usual,
      field: 'decision_math.mdf · actual_defense_frequency',
    },
    played.gap !== null && {
      label: 'EV gap, top two',
      val: `${isApprox ? '≈' : ''}Δ${formatBbShort(Math.abs(chipsToBb(played.gap)))}`,
      grade: usual,
      field: 'policy.mix[].ev',
    },
    raise && { label: RAISE_LABEL, val: pct(raise.fold)!, grade: usual, field: 'raise_response.fold' },
    !raise &&
      isFacing &&
      state === 'pruned' && {
        label: RAISE_LABEL,
        val: 'not in record',
        grade: MISSING,
        field: 'raise_line_not_live_pruned',
      },
    pressure && {
      label: `Barrels next ${pressure.to_street}`,
      val: pct(pressure.villain_bets_again_freq)!,
      grade: usual,
      field: 'decision_math.future_pressure.villain_bets_again_freq',
    },
    removes && {
      label: 'Removed by your cards',
      val: `${pct(removes.removed_share, { digits: 1 })} of ${describeRangeSlice(removedRegion(removes))}`,
      grade: EXACT,
      field: 'removal_attribution.cards[]',
    },
  ];
  // TypeScript infers from `!!row` that only MathRow objects are left, so no cast is needed.
  return rows.filter(row => !!row);
}

/**
 * Shared so that the measured row and the "not in record" row read alike.
 */
const RAISE_LABEL = 'His fold vs your raise';
