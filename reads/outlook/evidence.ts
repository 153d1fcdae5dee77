/*
 * Writes the explanation behind each word that the read can mark, as pairs of a claim and its
 * entry. buildEvidenceMap asks one text helper per claim; a helper returns null when its fact is
 * missing, and the claim is then left out instead of showing an empty note. Entries take the grade
 * of the solve unless they are given their own. The pairs are returned as a list because the
 * outlook adds those of the lead and the chips before it makes the map.
 */
import { actionKindOf } from '../../poker/actionCodes';
import { describeRangeSlice } from '../../poker/handClassWords';
import { formatPct } from '../../poker/numberFormats';
import { RANGE_BUCKETS } from '../../poker/rangeBuckets';
import { MATCH_GRADE, type MatchGrade } from '../../readWorker/steps/provenance';
import { copyText } from '../copy/copy';
import { lineFilterEvidence } from '../line/lineFilterEvidence';
import { betSizeText, mixRowLabel, mixRowVerb } from '../phrases/actions';
import { familyInText, handFamilyName } from '../phrases/handNames';
import {
  foldShareWord,
  gapPhrase,
  gradeWord,
  needRelationPhrase,
  ratioPhrase,
  relationPhrase,
  shareWord,
} from '../phrases/scales';
import type { RangeBucketRow } from '../range/rangeBuckets';
import type { ReadDecision } from '../readDecision';
import { actionVerb, visibleDifference } from './contrast';
import type { LookAhead } from './nextCards';
import { removedRegion } from './removal';
import { LEAST_TOLD_LOSS, showdownOf } from './showdown';
import { transitionLabel } from './transition';

/** What stands behind a marked word. `field` is where the figures come from, for developers. */
export type EvidenceEntry = { title: string; text: string; grade: MatchGrade; field: string };
/** By the claims that the texts mark. */
export type EvidenceMap = ReadonlyMap<string, EvidenceEntry>;
type Told = [claim: string, entry: EvidenceEntry];

export function buildEvidenceMap(
  decision: ReadDecision,
  buckets: readonly RangeBucketRow[],
  lookAhead: LookAhead | null,
): Told[] {
  // The default grade follows the solve. Claims on card removal, the line filter and the deck pass
  // EXACT themselves, so they keep it even on an analog.
  const usual = decision.isApprox ? MATCH_GRADE.ANALOG : MATCH_GRADE.EXACT;
  const told: Told[] = [];
  // Every entry goes through here, so an empty or null text leaves no claim behind.
  const add = (claim: string, title: string, field: string, text: string | null, grade: MatchGrade = usual) => {
    if (text) told.push([claim, { title, text, grade, field }]);
  };
  const { facts, isApprox, state } = decision;
  const provenance = { exact: 'Exact solve', analog: 'Matched analog', pruned: 'Pruned branch' } as const;
  const from = isApprox ? 'tags.equity_window' : 'where{root_id,node_id} · readiness';
  add('prov', provenance[state], from, copyText(`evidence.prov.${state}`));
  add('mix', 'Solver policy', 'policy.mix[{label,freq,ev}]', mixText(decision));
  add('margin', 'The margin', 'policy.mix[].ev', marginText(decision));
  add('price', 'The price', 'decision_math{required_equity,equity_vs_live_range,mdf}', priceText(decision));
  add('barrel', 'Next-street pressure', 'decision_math.future_pressure', barrelText(decision));
  const raise = raiseText(decision);
  // Without an answer, the only text raiseText can give is the one for a pruned branch, which is
  // why the grade is then MISSING.
  const raiseGrade = decision.answer ? usual : MATCH_GRADE.MISSING;
  add('foldraise', 'Vs your raise', 'raise_response{fold,call,reraise}', raise, raiseGrade);
  add('eqcont', 'What continues', 'raise_response · hero_vs_regions', continuersText(decision));
  add('stab', 'After your check', 'branch_trace{X}.aggregate{B,R,A} × by_family', stabText(decision));
  add('blockers', 'Card removal', 'removal_attribution{cards[],refs}', removalText(facts), MATCH_GRADE.EXACT);
  add('showdown', 'Showdown geometry', 'hero_vs_regions.vs_actual_range', showdownText(facts));
  add('standing', 'Vs the actual range', 'hero_vs_regions.vs_actual_range', standingText(facts));
  add('shape', 'Range edge', 'range_shape{hero,villain,top10_diff,nut_diff}', shapeText(facts));
  const twins = 'contrast{partner,hero_top,partner_top,visible_difference}';
  add('sibling', 'The closest flip', twins, siblingText(decision));
  add('unblocks', 'Card removal', 'villain.regions{tag,removed_share,refs}', unblocksText(facts), MATCH_GRADE.EXACT);
  add('transition', 'The card', 'transition{top,remained_strong,newly_strong}', transitionText(facts));
  for (const row of buckets) {
    // Each row's role must be a key in RANGE_BUCKETS; an unknown one would throw here.
    const { label } = RANGE_BUCKETS.find(({ key }) => key === row.role)!;
    add(
      `b-${row.role}`,
      `${label} · ${row.shareLabel} of range`,
      'villain.regions · matchup_by_bucket',
      bucketText(decision, row),
    );
  }
  if (isApprox) add('window', 'The matched node', from, copyText('evidence.window'));
  for (const one of facts.LINE_FILTER?.classes ?? []) {
    // The response is matched by its exact action label. With no response or no such row, the
    // frequency is passed on as null.
    const played = decision.chain.policy.mix.find(({ label }) => label === one.response?.action);
    const text = lineFilterEvidence(one, played?.freq ?? null);
    add(`filter:${one.key}`, 'Where it went', 'line_filter.classes[].ladder[]', text, MATCH_GRADE.EXACT);
  }
  if (lookAhead) {
    const title = copyText('outlook.deck_evidence_title');
    add('deck', title, 'handFeatures.nextStreetAnalysis.cardImpacts', deckText(lookAhead), MATCH_GRADE.EXACT);
  }
  return told;
}

type Facts = ReadDecision['facts'];

function mixText({ chain, isFacing, pots, isApprox }: ReadDecision): string {
  // Takes the first row as the main play, so the mix must come with the most frequent first and
  // have a row of at least 0.03. With 0.70, 0.20, 0.08 and 0.02 the last is dropped, and as two
  // others remain the second is introduced by "mostly".
  const [top, ...rest] = chain.policy.mix.filter(({ freq }) => freq >= 0.03);
  const verbOf = (code: string) => mixRowVerb(mixRowLabel(code, isFacing, pots));
  const [second] = rest;
  return copyText('evidence.mix', {
    freq: gradeWord(top!.freq),
    topVerb: verbOf(top!.label),
    restClause: second ? `, otherwise ${rest.length > 1 ? 'mostly ' : ''}${verbOf(second.label)}` : '',
    approxTail: isApprox ? ' The numbers are close, not exact.' : '',
  });
}

/**
 * Tests for null and not for falsy, so a gap of 0 still gets its entry.
 */
const marginText = ({ played: { gap } }: ReadDecision) =>
  gap === null ? null : copyText('evidence.margin', { gapPhrase: gapPhrase(gap) });

function priceText({ facts: { PRICE: price } }: ReadDecision): string | null {
  if (!price) return null;
  return copyText('evidence.price', {
    reqEq: formatPct(price.required_equity),
    relation: relationPhrase(price.equity_vs_live_range, price.required_equity),
    mdfClause: price.mdf === null ? '' : copyText('evidence.price_mdf_clause', { mdf: formatPct(price.mdf) }),
  });
}

function barrelText({ facts: { FUTURE_PRESSURE: pressure } }: ReadDecision): string | null {
  if (!pressure) return null;
  const { to_street: street, villain_bets_again_freq: bets, branch_freq } = pressure;
  const freq = gradeWord(bets);
  // A counterfactual reading speaks of how often the hand improves and leaves out the player's
  // folds. The clause goes only when the share is undefined; a share of 0 is still told.
  if (pressure.counterfactual) {
    const { equity_improve_share: improves } = pressure;
    return copyText('evidence.barrel.counterfactual', {
      verb: 'fires again',
      freq,
      street,
      gainClause:
        improves === undefined ? '' : `, while your hand improves on only ${shareWord(improves)} of the cards`,
    });
  }
  const { hero_folds_to_next_barrel: folds } = pressure;
  // A fold share of null drops its clause, while 0 keeps it. Below a branch frequency of 0.25 the
  // text adds that the line is rarely taken.
  return copyText('evidence.barrel.normal', {
    street,
    freq,
    foldClause: folds === null ? '' : `, and you fold to it ${foldShareWord(folds)} of the time`,
    branchClause: branch_freq < 0.25 ? ' Measured on a line you rarely take.' : '',
  });
}

function raiseText({ isFacing, isPruned, answer, truths, pots }: ReadDecision): string | null {
  if (!isFacing) return null;
  if (!answer) return isPruned ? copyText('evidence.foldraise.pruned') : null;
  // Relies on truths.bet being there whenever there is an answer; its code is that of the raise.
  const { code } = truths.bet!;
  const size = betSizeText(code, pots);
  const continues = answer.call + answer.raise;
  // Zero must be tested first, or 0 >= 0 would read as mostly calling. After that, one reply needs
  // 65% of what continues: call 0.36 and raise 0.14 make 0.50, so the bar is 0.325 and he mostly
  // calls; 0.30 and 0.20 is a split.
  const restWords =
    continues <= 0
      ? 'is nothing'
      : answer.call >= 0.65 * continues
        ? 'mostly calls'
        : answer.raise >= 0.65 * continues
          ? 'mostly re-raises'
          : 'splits between calling and re-raising';
  return copyText('evidence.foldraise.named', {
    rrName: actionKindOf(code) === 'all-in' ? 'jam' : size ? `raise to ${size}` : 'raise',
    fold: formatPct(answer.fold),
    restWords,
  });
}

/**
 * Up to a continuing share of 0.02 nothing is said, so no equity is quoted against a sliver of his
 * range.
 */
const continuersText = ({ isFacing, truths: { bet, equity } }: ReadDecision) =>
  isFacing && bet && bet.continues.share > 0.02
    ? copyText('evidence.eqcont', { eq: formatPct(equity), eqCont: formatPct(bet.continues.equity) })
    : null;

function stabText({ stab, truths: { check }, street, isLastToAct, comingStreet }: ReadDecision): string | null {
  // For the last to act a check closes the street, so the figure is about the next one: a stab of
  // 0.35 leaves 0.65. Otherwise the shares come from his reply to the check on this street.
  if (isLastToAct) {
    if (stab === null) return null;
    const shares = { stabShare: formatPct(stab), restShare: formatPct(1 - stab) };
    return copyText('evidence.stab_closes', { ...shares, street, next: comingStreet });
  }
  if (!check) return null;
  const { bets, checks } = check;
  return copyText(comingStreet ? 'evidence.stab' : 'evidence.stab_river', {
    stabShare: formatPct(bets.share),
    restShare: formatPct(checks.share),
    aheadClause: bets.share > 0.02 ? `, and you are ahead of ${formatPct(bets.ahead)} of those bets` : '',
  });
}

function removalText({ REMOVES: removes }: Facts): string | null {
  if (!removes) return null;
  return copyText('evidence.blockers', {
    remShare: formatPct(removes.removed_share, { digits: 1 }),
    region: describeRangeSlice(removedRegion(removes)),
  });
}

function unblocksText({ UNBLOCKS: unblocks }: Facts): string | null {
  if (!unblocks) return null;
  const { removed_share, region, refs } = unblocks;
  // Names at most two of the hands still in, and drops the clause when there are none.
  return copyText('evidence.unblocks', {
    removedWords: shareWord(removed_share),
    region: describeRangeSlice(region),
    refsClause: refs.length > 0 ? `, hands like ${refs.slice(0, 2).join(', ')} all still in` : '',
  });
}

function showdownText({ SHOWDOWN_PRICE: fact }: Facts): string | null {
  const showdown = showdownOf(fact);
  if (!fact || !showdown) return null;
  const { ahead, tie, lose } = showdown;
  // Keeps the tiers that mostly win against the player: losing must outweigh beating and be no
  // less than tying.
  const better = fact.tiers.filter(tier => tier.lose > tier.beat && tier.lose >= tier.tie);
  // Repeated names are merged before the cut to three, since several tiers can share a name and
  // would otherwise use up the places.
  const names = [...new Set(better.map(({ t }) => familyInText(handFamilyName(t))))].slice(0, 3);
  // A tie counts as half a win: 0.30 ahead and 0.10 tied is weighed as 0.35 against the required
  // equity. If losses are told but no tier qualified, "his value" stands in for the names.
  return copyText('evidence.showdown', {
    ahead: formatPct(ahead),
    chopClause: tie > 0.05 ? copyText('outlook.showdown_chop', { tie: formatPct(tie) }) : '',
    needRelation: needRelationPhrase(ahead + tie / 2, fact.required_equity),
    tailClause:
      lose > LEAST_TOLD_LOSS
        ? copyText('evidence.showdown_tail_beat', { loseNames: names.join(', ') || 'his value' })
        : copyText('evidence.showdown_tail_clean'),
  });
}

function standingText({ STANDING: standing }: Facts): string | null {
  const { ahead = null, tie = null } = standing?.vs_actual_range ?? {};
  // Only a missing figure ends it; being ahead of nothing is still told as a share.
  if (ahead === null) return null;
  const tieClause = (tie ?? 0) > 0.05 ? ', with a few chops' : '';
  return copyText('evidence.standing', { ahead: formatPct(ahead), tieClause });
}

function shapeText({ RANGE_SHAPE: shape }: Facts): string | null {
  if (!shape) return null;
  const { hero, villain } = shape;
  // His share goes first and the player's second in both ratios, and a missing share counts as 0.
  return copyText('evidence.shape', {
    topRatio: ratioPhrase(villain.top10_share ?? 0, hero.top10_share ?? 0),
    nutRatio: ratioPhrase(villain.nut_share ?? 0, hero.nut_share ?? 0),
  });
}

/**
 * Has looser terms than the suit twin card: the partner may have other ranks, and an approximate
 * match is accepted.
 */
function siblingText({ facts: { CONTRAST: contrast }, isFacing }: ReadDecision): string | null {
  if (!contrast) return null;
  const difference = visibleDifference(contrast);
  return copyText('evidence.sibling', {
    partner: contrast.partner,
    pv: `${actionVerb(contrast.partner_top, isFacing)}s`,
    hv: actionVerb(contrast.hero_top, isFacing),
    sdiffText: difference ? `${difference.hero} against ${difference.partner}` : 'the suits',
  });
}

function transitionText({ TRANSITION: transition }: Facts): string | null {
  // The defaults let a missing or empty top list give an undefined key, which ends in null instead
  // of a throw.
  const [[key] = []] = transition?.top ?? [];
  if (!transition || !key) return null;
  const topRow = transitionLabel(key);
  const { newly_strong } = transition;
  // The copy is chosen by looking for "stayed" in the label itself, so rewording transitionLabel
  // can change which text is used.
  return copyText(`evidence.transition.${topRow.includes('stayed') ? 'stayed' : 'moved'}`, {
    topRow,
    newlyStrongClause: newly_strong >= 0.05 ? ` ${formatPct(newly_strong)} of it is newly strong on this card.` : '',
  });
}

function bucketText({ isFacing }: ReadDecision, { role, shareLabel, equityLabel, line1 }: RangeBucketRow): string {
  // The rest bucket has its own text whatever else its row holds. For the others, the share and
  // equity stand in when there is no first line.
  if (role === 'rest') return copyText('evidence.bucket_tip.rest');
  if (!line1) return copyText('evidence.bucket', { share: shareLabel, equity: equityLabel });
  return copyText(`evidence.bucket_tip.${isFacing ? 'faced' : 'open'}`, { specific: line1.text });
}

function deckText({ counts }: LookAhead): string {
  const { total, gains, losses, best, worst, avgDelta } = counts;
  // A minus sign comes with the number, so only the plus is added: 1.24 gives "+1.2" and -0.5
  // gives "-0.5". Averages under 0.05 either way are not told, as they would round to zero.
  const avg = `${avgDelta < 0 ? '' : '+'}${avgDelta.toFixed(1)}`;
  return copyText('evidence.deck', {
    total,
    gains,
    losses,
    bestClause: best ? `, best ${best}` : '',
    worstClause: worst ? `, worst ${worst}` : '',
    avgClause: Math.abs(avgDelta) >= 0.05 ? copyText('evidence.deck.avg_clause', { avg }) : '',
  });
}
