/*
 * Turns the figures of a range context into evidence entries: a title, a sentence, the field the
 * figures come from and, where a claim is about certain hands, refs to those hands. The builders
 * pick what they need from the context, fill copy templates with formatted shares and pass the
 * result to evidenceOf, which gives the entries their common shape. A builder whose data may be
 * missing returns null, so its callers have to drop or rule out that case.
 */
import { formatActionCode } from '../../poker/actionCodes';
import { TIER_WORDS } from '../../poker/handClassWords';
import { chipsToBb, formatPctShort as pct } from '../../poker/numberFormats';
import { isValueClass } from '../../readWorker/ranges/classifyNodeRead';
import { copyText } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
import type { EvidenceEntry } from '../outlook/evidence';
import { type HandRefs, refsOf } from './handRefs';
import { type RangeReadContext, strongChecks } from './rangeContext';
import { RANGE_TIER_COLORS } from './tiers';

/** What stands behind a claim about a range, with the hands that it is about. */
export type RangeEvidence = EvidenceEntry & { refs: HandRefs | null };
export type RangeEvidenceMap = ReadonlyMap<string, RangeEvidence>;

const BEHIND: CopyKey = 'range.evidence_title.default';

/**
 * The grade is fixed here, so no builder can choose another. Null refs stay null, because refsOf
 * runs only when there are hands to refer to.
 */
export const evidenceOf = (
  text: string,
  field: string,
  refs: HandRefs | null = null,
  title: CopyKey = BEHIND,
): RangeEvidence => ({
  title: copyText(title),
  text,
  grade: 'exact',
  field,
  refs: refs && refsOf(refs),
});

export function rangeEdgeEvidence(it: RangeReadContext): RangeEvidence {
  const { read, seat, villainSeat, heroNut, villNut, heroStrong, villStrong } = it;
  const equity = read.rangeEquity;
  // A part that lacks its data is false here and is filtered out before the join; the part about
  // strong hands has no condition, so it is told in any case. An equity of 0.56 is told as 0.56
  // against 0.44. The nut part needs both figures and at least one of them at 0.01 or more: 0
  // against 0.02 is told, 0.004 against 0.006 is not.
  const sentences = [
    equity !== null && copyText('range.evidence.edge.equity', { seat, heroPct: pct(equity), villPct: pct(1 - equity) }),
    heroNut !== null &&
      villNut !== null &&
      Math.max(heroNut, villNut) >= 0.01 &&
      copyText('range.evidence.edge.nuts', {
        seat,
        heroNutPct: pct(heroNut),
        villainSeat,
        villNutPct: pct(villNut),
      }),
    copyText('range.evidence.edge.strong', { heroStrongPct: pct(heroStrong), villStrongPct: pct(villStrong) }),
  ];
  return evidenceOf(
    sentences.filter(Boolean).join(' '),
    'rangeEquity × boardMap.pct_profile.nut_share × tiers.strong',
    null,
    'range.evidence_title.range_vs_range',
  );
}

export function stabEvidence({ toCheck, villainSeat, villActor }: RangeReadContext): RangeEvidence | null {
  // Null toCheck means no claim. Otherwise the refs belong to villActor, since it is the villain's
  // hands that bet, and the label of that answer goes along as responseAction.
  if (!toCheck) return null;
  const { share, combos, label } = toCheck;
  return evidenceOf(
    copyText('range.evidence.stab', { villainSeat, stab: pct(share), ledByClause: ledBy(combos) }),
    'responses[check].regions',
    {
      actor: villActor,
      combos,
      color: RANGE_TIER_COLORS.strong,
      label: `the hands ${villainSeat} fires at your check`,
      responseAction: label,
    },
  );
}

export function betFoldEvidence({ toBet, villainSeat, villActor }: RangeReadContext): RangeEvidence | null {
  if (!toBet) return null;
  const { share, combos, label } = toBet;
  return evidenceOf(
    copyText('range.evidence.bet_fold', {
      betActionName: formatActionCode(label),
      betFold: pct(share),
      ledByClause: ledBy(combos),
    }),
    'responses[bet].regions',
    {
      actor: villActor,
      combos,
      color: RANGE_TIER_COLORS.pair,
      label: `the hands ${villainSeat} gives up against your bet`,
      responseAction: label,
    },
  );
}

/**
 * Names the first three combos in the order given, without sorting, so whoever fills the list
 * decides which hands lead. The leading space is part of the clause: an empty list gives an empty
 * string and leaves no gap in the sentence.
 */
const ledBy = (combos: readonly string[]) => (combos.length > 0 ? ` (led by ${combos.slice(0, 3).join(', ')})` : '');

export function commitEvidence({ commitment, read }: RangeReadContext): RangeEvidence | null {
  if (!commitment) return null;
  const { tier, share, action, freq, combos } = commitment;
  const tierWord = TIER_WORDS[tier];
  return evidenceOf(
    copyText('range.evidence.commit', {
      tierWord,
      share: pct(share),
      actionName: formatActionCode(action),
      freq: pct(freq),
    }),
    'tierPolicy[].mix',
    { actor: read.actor, combos, color: RANGE_TIER_COLORS[tier], label: tierWord },
  );
}

export function strongCheckEvidence(it: RangeReadContext): RangeEvidence | null {
  const checks = strongChecks(it);
  if (!checks) return null;
  return evidenceOf(
    copyText('range.evidence.strong_check', { share: pct(checks.share) }),
    'fineComp.hero[strong].act[check]',
    {
      actor: it.read.actor,
      combos: checks.combos,
      color: RANGE_TIER_COLORS.strong,
      label: `${it.seat}'s strong hands that check`,
    },
  );
}

export function capEvidence({ axes, villainSeat, villActor, read }: RangeReadContext): RangeEvidence {
  // A null value is told as 0, so this builder returns an entry in any case. The refs join the
  // combos of the villain entries that isValueClass accepts; a rejected entry adds an empty list,
  // which flatMap dissolves.
  return evidenceOf(
    copyText('range.evidence.cap', { value: pct(axes.villainShape.value ?? 0), villainSeat }),
    'fineComp.villain (value-class share)',
    {
      actor: villActor,
      combos: read.fineComp.villain.flatMap(one => (isValueClass(one) ? one.combos : [])),
      color: '#E0B341',
      label: 'his strong made hands and top pair',
    },
  );
}

export function priceEvidence({ read: { price } }: RangeReadContext): RangeEvidence | null {
  // No refs are passed below, as the price is weighed against the share of the whole range that
  // continues and not against certain hands.
  if (!price) return null;
  return evidenceOf(
    copyText('range.evidence.price', {
      toCallBb: `${chipsToBb(price.toCall).toFixed(1)}bb`,
      req: pct(price.requiredEq),
      mdf: pct(price.mdf),
      continueShare: pct(price.continueShare),
    }),
    'price (decisionMath arithmetic at range scope)',
  );
}
