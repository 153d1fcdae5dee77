/*
 * Builds what the reader is told when there is no bet to face: rows for the range, a part for
 * betting and a part for checking. buildOpenBranch collects the parts, and each of them may be
 * null or empty when its data is missing. The check part has two sources: checkPart speaks from
 * his recorded behaviour, and deckCheck speaks from the coming cards only if checkPart has
 * nothing. Within checkPart the captions have a rank too: a reason to induce comes first, then a
 * check that closes the street, then a general plan.
 */
import { actionKindOf, playOf } from '../../poker/actionCodes';
import { RANGE_SLICE_WORDS, TIER_WORDS } from '../../poker/handClassWords';
import { formatPct as pct } from '../../poker/numberFormats';
import type { RangeBucket } from '../../poker/rangeBuckets';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { copyText } from '../copy/copy';
import { betSizeText } from '../phrases/actions';
import { shareWord } from '../phrases/scales';
import type { RangeBucketRow } from '../range/rangeBuckets';
import type { ReadDecision } from '../readDecision';
import { buildFamilyRows, buildStabRows, type FamilyRow, type StabRow } from './familyRows';
import type { LookAhead } from './nextCards';

/** Nobody has bet: his range, what he does against a bet, and what after a check. */
export type OpenBranch = {
  mode: 'open';
  lenses: { id: OpenLens; label: string }[];
  /**
   * Follows the action played, but only if that part exists; otherwise it is the range.
   */
  defaultLens: OpenLens;
  rangeRows: { label: string; role: RangeBucket; fill: string; note: string }[];
  /** Nobody has followed the check as far as his next action. */
  checkUnwalked: boolean;
  bet: { rows: FamilyRow[]; caption: string } | null;
  /**
   * Empty when the check has no trace.
   */
  stabRows: StabRow[];
  check: CheckPart | null;
};
type OpenLens = 'range' | 'bet' | 'check';

type CheckPart = {
  lead: string;
  /** How often he bets then, and how often he doesn't. */
  stabAgg: { bet: number; check: number } | null;
  caption: string;
  /** The caption once more, with what is told by colour or explained further. */
  captionRich: RichPart[] | null;
  overlapDetail: { shareLabel: string; combos: string[]; sentence: string } | null;
};
/**
 * One run of text. The runs are read in array order, and one without `em` is plain.
 */
type RichPart = { t: string; em?: 'num' | 'key' | 'coda'; hover?: 'overlap' };

export function buildOpenBranch(
  decision: ReadDecision,
  buckets: readonly RangeBucketRow[],
  lookAhead: LookAhead | null,
): OpenBranch {
  const { traces, answer, played, isLastToAct, comingStreet } = decision;
  // The test on answer also guards betCaption, which asserts truths.bet.
  const bet = answer && { rows: buildFamilyRows(traces.bet?.by_family, false), caption: betCaption(decision) };
  const check = checkPart(decision, lookAhead) ?? deckCheck(decision, lookAhead);
  return {
    mode: 'open',
    lenses: [
      { id: 'range', label: copyText('outlook.lens.range') },
      { id: 'bet', label: copyText('outlook.lens.bet', { verb: betVerb(decision) }) },
      { id: 'check', label: copyText('outlook.lens.check') },
    ],
    defaultLens: (played.play === 'bet' && bet && 'bet') || (played.play === 'check' && check && 'check') || 'range',
    rangeRows: buckets.map(({ label, role, fill, line1, shareLabel, equityLabel }) => {
      // A bucket's own first line wins; share and equity are the fallback.
      const note = line1?.text ?? copyText('evidence.bucket', { share: shareLabel, equity: equityLabel });
      return { label, role, fill, note };
    }),
    checkUnwalked: comingStreet !== null && (isLastToAct || !traces.check),
    bet,
    stabRows: buildStabRows(traces.check?.by_family),
    check,
  };
}

/** "bet 4.5bb", "jam" */
function betVerb({ chain, pots }: ReadDecision): string {
  // Takes the first bet in the mix, so with several sizes the one listed first is named, not
  // necessarily the one played most.
  const bet = chain.policy.mix.find(({ label }) => playOf(label, false) === 'bet');
  if (bet && actionKindOf(bet.label) === 'all-in') return 'jam';
  const size = bet && betSizeText(bet.label, pots);
  return size ? `bet ${size}` : 'bet';
}

function betCaption(decision: ReadDecision): string {
  const { truths, played } = decision;
  const { folds, continues } = truths.bet!;
  // Has to come first: with hardly any hands going on, an equity against them would say little.
  if (continues.share < 0.02) return copyText('outlook.bet_caption.no_calls', { fold: pct(folds.share) });
  const { equity } = continues;
  const isBetting = played.play === 'bet';
  // Equity 0.60 is "value" only if betting is the play and it gets paid, otherwise "plain". At
  // 0.50 a bet is "even" and any other play "plain". At 0.40 it is "fold_out" whatever is played.
  const how =
    equity >= 0.55 && isBetting && truths.isPaid
      ? 'value'
      : equity <= 0.45
        ? 'fold_out'
        : equity < 0.55 && isBetting
          ? 'even'
          : 'plain';
  return copyText(`outlook.bet_caption.${how}`, { foldsClause: foldsClause(decision), eq: pct(equity) });
}

/** "He gives up with his weaker pairs and his air". Of pairs alone it is plain which of them call. */
function foldsClause({ facts: { RESPONSE: response }, truths }: ReadDecision): string {
  const [tier] = response?.top_fold ?? ['-'];
  const { folds } = truths.bet!;
  // A tier that leads both the folds and the calls can't be said to give up, so air in both places
  // falls back to the bare share. Pairs in both places are still named, as "weaker" ones.
  const isNamed = tier !== '-' && (tier === 'pair' || response?.top_call[0] !== tier);
  if (!response || !isNamed || folds.share < 0.02) {
    return copyText('outlook.folds_clause.share', { fold: pct(folds.share) });
  }
  const { fold, call } = response.by_resp;
  const foldName = `his ${tier === 'pair' && call.pair ? 'weaker ' : ''}${TIER_WORDS[tier]}`;
  // Air is added only to another tier, so that it isn't named twice.
  return copyText(`outlook.folds_clause.${tier !== 'air' && fold.air ? 'with_air' : 'air_only'}`, { foldName });
}

function checkPart(decision: ReadDecision, lookAhead: LookAhead | null): CheckPart | null {
  const { stab } = decision;
  const induced = induceCaption(decision);
  // An unknown stab alone doesn't end this: a reason to induce is enough, and checkLead then says
  // that his play is unknown.
  if (stab === null && !induced) return null;
  // The spread has to stay last. It replaces the caption, and with an overlap also the two nulls
  // above it; the other induced caption brings no rich form and leaves them null.
  return {
    lead: checkLead(decision),
    stabAgg: stab === null ? null : { bet: stab, check: Math.max(0, 1 - stab) },
    caption: closeCaption(decision, lookAhead) ?? planCaption(decision),
    captionRich: null,
    overlapDetail: null,
    ...induced,
  };
}

/**
 * Folding is tested first and wins if both are true. With neither, the caption is empty.
 */
function planCaption({ truths: { foldsToBet, staysAfterBet } }: ReadDecision): string {
  if (foldsToBet) return copyText('outlook.check_folds');
  return staysAfterBet ? copyText('outlook.check_stays') : '';
}

type Caption = Pick<CheckPart, 'caption'> & Partial<CheckPart>;

/** Why a check earns more: his bluffs. Who folds to them earns nothing. */
function induceCaption({ facts, truths, isApprox }: ReadDecision): Caption | null {
  if (truths.bluffs < 0.05) return null;
  const { BRANCH_CONTRAST: contrast, RETAINS: retains } = facts;
  // This branch expects hero_ahead_of_overlap to be filled whenever the contrast supports a check.
  if (contrast?.supports === 'check') {
    const overlapPct = pct(contrast.fold_and_stab_overlap)!;
    // Body and coda feed both captions, but the clause between them is put together separately for
    // each, so a change of wording there must be made twice. Combos are listed only for a decision
    // that isn't approximate, four at most.
    const [body, coda] = [copyText('outlook.induce_rich.body'), copyText('outlook.induce_rich.coda')];
    const aheadKey = overlapAhead(contrast.hero_ahead_of_overlap!);
    const aheadClause = copyText('outlook.clause.induce_ahead.joined', { aheadKey });
    return {
      caption: copyText('outlook.induce.overlap', { overlapPct, body, aheadClause, coda }),
      captionRich: [
        { t: overlapPct, em: 'num', hover: 'overlap' },
        { t: body },
        { t: ', and ' },
        { t: aheadKey, em: 'key' },
        { t: coda, em: 'coda' },
      ],
      overlapDetail: {
        shareLabel: overlapPct,
        combos: isApprox ? [] : contrast.refs.slice(0, 4),
        sentence: copyText('outlook.induce_detail', { openWord: overlapOpening(contrast) }),
      },
    };
  }
  // Not every form of RETAINS has this field, hence the `in` test. A missing one counts as 0 and
  // ends in null, which leaves the caption to closeCaption or planCaption.
  const airShare = retains && 'stab_air_share' in retains ? retains.stab_air_share : 0;
  return airShare >= 0.05 ? { caption: copyText('outlook.induce.retains', { stabAirShare: pct(airShare) }) } : null;
}

function overlapAhead(ahead: number): string {
  // The first limit lets 0.996 pass as all. Below that, 0.8 is "most", 0.6 is told as a share, and
  // 0.5 as a share with "only" before it.
  if (ahead >= 0.995) return copyText('outlook.overlap_ahead.all');
  if (ahead >= 0.75) return copyText('outlook.overlap_ahead.most');
  return copyText('outlook.overlap_ahead.partial', { ahead: `${ahead < 0.55 ? 'only ' : ''}${shareWord(ahead)}` });
}

function overlapOpening({ top_tier: top, fold_and_stab_overlap: overlap }: StepFacts['BRANCH_CONTRAST']): string {
  if (!top) return copyText('outlook.induce_open_word.bare');
  // The top tier is measured against the overlap, not the whole range: with an overlap of 0.30 it
  // has to hold at least 0.24 to count as dominant.
  const isMost = top[1] >= 0.8 * overlap;
  const tier = RANGE_SLICE_WORDS.get(top[0]);
  return copyText(`outlook.induce_open_word.${isMost ? 'dominant_named' : 'named'}`, { tier });
}

/** A check that ends the street gives him a free card. */
function closeCaption(decision: ReadDecision, lookAhead: LookAhead | null) {
  const { isLastToAct, comingStreet: street, truths, played } = decision;
  // Null sends checkPart on to planCaption.
  if (!isLastToAct || !street) return null;
  const { bet } = truths;
  // If a quarter of his range or less goes on against a bet, the equity against that part is not
  // brought up.
  if (!bet || bet.continues.share <= 0.25) return copyText('outlook.check_close.simple', { street });
  // Without a look ahead both are 0 and the deck tail stays empty. With one, 12 losses among 46
  // cards are told, but 12 among 15 are not, as the total must reach 20.
  const { losses = 0, total = 0 } = lookAhead?.counts ?? {};
  // "value" wins over "showdown_cheap" when both would fit.
  const how = truths.isPaid && played.play === 'bet' ? 'value' : truths.isCalledByBetter ? 'showdown_cheap' : 'neutral';
  return copyText(`outlook.check_close.${how}`, {
    street,
    eqVsCont: pct(bet.continues.equity),
    verb: betVerb(decision) === 'jam' ? 'jam' : 'bet',
    deckTail: total >= 20 && losses >= 8 ? copyText('outlook.check_deck_tail', { losses, total }) : '',
  });
}

/** How he plays after a check, from how often he bets. */
const STAB_WORDS = [
  [0.7, 'high'],
  [0.5, 'mid_high'],
  [0.4, 'mid'],
  [0.15, 'low_mid'],
  [0, 'low'],
] as const;

function checkLead({ stab, isLastToAct, comingStreet: street }: ReadDecision): string {
  if (stab === null) return copyText('outlook.check_lead.unknown');
  // When the check ends the street, two words are enough, split at 0.5. The finer scale is for the
  // case where he can still act.
  if (isLastToAct && street) {
    const freqWord = copyText(`outlook.stab_frequency.${stab >= 0.5 ? 'often' : 'some'}`);
    return copyText('outlook.check_lead.closes', { street, freqWord });
  }
  // Relies on STAB_WORDS falling to 0: a stab of 0.45 fails 0.7 and 0.5 and stops at 0.4, which
  // gives "mid".
  const [, word] = STAB_WORDS.find(([least]) => stab >= least)!;
  return copyText('outlook.check_lead.open', { stabWord: copyText(`outlook.stab_word.${word}`) });
}

/** Where nobody knows what he does after a check, the cards that can come still speak. */
function deckCheck(
  { played, truths, isLastToAct, street, seed }: ReadDecision,
  lookAhead: LookAhead | null,
): CheckPart | null {
  // Covers a missing look ahead and one with no losing card. Past this line worst is set, because
  // buildNextStreetChips takes it from the same list that it counts as losses.
  if (!lookAhead?.counts.losses) return null;
  const { losses, total, worst } = lookAhead.counts;
  const worstTail = copyText('outlook.clause.worst_card.aside', { worst });
  const worstColon = copyText('outlook.clause.worst_card.colon', { worst });
  const plain = { stabAgg: null, captionRich: null, overlapDetail: null };
  // If checking is not the play, the deck is only worth a word when the hand is ahead.
  if (played.play !== 'check' && !truths.isAhead) return null;
  if (played.play !== 'check') {
    return {
      ...plain,
      lead: copyText('outlook.deck_check.lead_bet_side'),
      caption: copyText('outlook.deck_check.caption_bet', { worstTail, worstColon }, { seed, salt: 21 }),
    };
  }
  // From here on the play is a check. Equity 0.6 with two losing cards is told as a risk; with one
  // such card, or with equity under 0.5, the card is told as free.
  return {
    ...plain,
    lead: copyText(isLastToAct ? 'outlook.deck_check.lead_closes' : 'outlook.deck_check.lead_open', { street }),
    caption:
      truths.equity < 0.5 || losses < 2
        ? copyText('outlook.deck_check.caption_free')
        : copyText('outlook.deck_check.caption_risk', { losses, total, worstTail }),
  };
}
