/*
 * Picks up to three short tags for a decision, each with the evidence text behind it. A fixed list
 * of gates is tried in order, and a gate holds when its tell function returns text. Order carries
 * meaning: earlier gates fill the places first, some are skipped when the one just before held,
 * and one looks at the chips already shown. Missing facts mostly become 0 or undefined, so that a
 * gate fails instead of throwing. A gate that repeats the lead's tag still counts as held but
 * yields no chip.
 */
import { formatPct as pct } from '../../poker/numberFormats';
import { rangeBucketOf } from '../../poker/rangeBuckets';
import { winsByOuts } from '../../readWorker/truths/handTruths';
import type { Words } from '../../words/fillText';
import { copyText } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
import { familyInText, shortFamilyName } from '../phrases/handNames';
import { foldShareWord } from '../phrases/scales';
import { foldCallRaise, type ReadDecision } from '../readDecision';
import type { EvidenceEntry } from './evidence';
import type { LookAhead } from './nextCards';
import { isFarStronger } from './rangeShape';
import { LEAST_LOSS } from './showdown';
import { CARD_HIT } from './transition';

/** The shape of a decision in two words. */
export type OutlookChip = { id: ChipId; icon: ChipIcon; label: string; claim: string; evidence: EvidenceEntry };
/**
 * Derived from the copy deck: a key such as chip.deny.label yields "deny", and keys of another
 * form drop out. A new chip therefore needs its label text first.
 */
export type ChipId = CopyKey extends infer Key ? (Key extends `chip.${infer Id}.label` ? Id : never) : never;
export type ChipIcon =
  | 'shield-check'
  | 'shield'
  | 'umbrella'
  | 'hourglass'
  | 'magnet'
  | 'layers'
  | 'anchor'
  | 'door-open'
  | 'cloud-rain'
  | 'rocket'
  | 'scale'
  | 'zap'
  | 'ban'
  | 'hand-coins'
  | 'venetian-mask';

type Gate = {
  id: ChipId;
  icon: ChipIcon;
  field: string;
  /** Left out when the gate before it has held, whether that one's chip is shown or not. */
  isElse?: boolean;
  /** The text behind the tag. Null where it doesn't fit. */
  tell: (it: ChipContext) => string | null;
};
type ChipContext = ReadDecision & { lookAhead: LookAhead | null; shown: readonly ChipId[] };

const MOST_CHIPS = 3;

/**
 * The slots are worked out before holds is looked at, so they must cope with a decision that fails
 * the test; foldTo gives 0 without a bet for that reason.
 */
const say = (holds: boolean | undefined, key: CopyKey, slots?: Words) => (holds ? copyText(key, slots) : null);
const foldTo = ({ truths: { bet } }: ChipContext) => bet?.folds.share ?? 0;
const isDoing = ({ played }: ChipContext, ...plays: string[]) => plays.includes(played.play);
/** Wins some and loses some, so that his bluffs decide. Who clearly folds has no such question. */
const isBluffCatch = ({ facts, played, truths: { ahead, behind, isCloseCall } }: ChipContext) =>
  !!facts.SHOWDOWN_PRICE && ahead >= 0.12 && ahead <= 0.6 && behind >= 0.2 && (played.play === 'call' || isCloseCall);

/** In the order in which they are tried. */
const GATES: Gate[] = [
  {
    id: 'freeroll',
    icon: 'shield-check',
    field: 'hero_vs_regions.vs_actual_range',
    tell(it) {
      const { ahead, behind } = it.truths;
      // What is neither ahead nor behind is a tie: 0.55 ahead and 0 behind leaves 0.45, above the
      // 0.3 needed.
      const isSplit = behind < LEAST_LOSS && 1 - ahead - behind > 0.3;
      return say(isDoing(it, 'call') && !!it.facts.SHOWDOWN_PRICE && isSplit, 'chip.freeroll');
    },
  },
  {
    id: 'bluffcatch',
    icon: 'shield',
    field: 'hero_vs_regions.vs_actual_range × decision_math.required_equity',
    isElse: true,
    // A call needs only the right figures, but a fold gets through isBluffCatch only as a close
    // call.
    tell: it =>
      say(isDoing(it, 'call', 'fold') && isBluffCatch(it), 'chip.bluffcatch', {
        verdict: it.played.play,
      }),
  },
  {
    id: 'semibluff',
    icon: 'rocket',
    field: 'villain.regions fold × nextStreetAnalysis.cardImpacts × matchup',
    // The null test must precede winsByOuts. Without a look-ahead the gains count as 0 and the
    // gate fails.
    tell: it =>
      say(
        isDoing(it, 'bet') &&
          it.truths.isBehind &&
          it.truths.bet !== null &&
          winsByOuts(it.truths.bet) &&
          (it.lookAhead?.counts.gains ?? 0) >= 8 &&
          foldTo(it) >= 0.25,
        'chip.semibluff',
        { fold: pct(foldTo(it)) },
      ),
  },
  {
    id: 'deny',
    icon: 'umbrella',
    field: 'villain.regions fold × nextStreetAnalysis.cardImpacts',
    tell: it =>
      say(
        isDoing(it, 'bet') && it.truths.isAhead && (it.lookAhead?.counts.losses ?? 0) >= 10 && foldTo(it) >= 0.25,
        'chip.deny',
        { fold: pct(foldTo(it)) },
      ),
  },
  {
    id: 'fragile',
    icon: 'hourglass',
    field: 'own_range_ahead_share × nextStreetAnalysis.cardImpacts',
    isElse: true,
    // Tried only if deny did not hold. Without a look-ahead both counts are 0, and 0 > 0 fails;
    // with 12 losses and 5 gains the test passes.
    tell(it) {
      const { losses = 0, gains = 0 } = it.lookAhead?.counts ?? {};
      const isStrong = (it.truths.place ?? 0) >= 0.7 && it.truths.isPaid;
      return say(isDoing(it, 'bet') && isStrong && losses > gains, 'chip.fragile');
    },
  },
  {
    id: 'thinvalue',
    icon: 'scale',
    field: 'matchup_by_bucket × branch_trace',
    tell(it) {
      if (!isDoing(it, 'bet') || !it.truths.isPaid) return null;
      // Takes the first pairs family that fits, in list order, not the largest: eq 0.58, share
      // 0.20 and calls 0.60 would do.
      const donor = it.families.bet.find(
        ({ family, eq, share, actions }) =>
          eq >= 0.52 &&
          eq <= 0.64 &&
          share >= 0.15 &&
          foldCallRaise(actions).call >= 0.5 &&
          rangeBucketOf(family) === 'pairs',
      );
      return donor ? copyText('chip.thinvalue', { donor: familyInText(shortFamilyName(donor.family)) }) : null;
    },
  },
  {
    id: 'induce',
    icon: 'magnet',
    field: 'branch_contrast{folds_to_bet, stabs_after_check, hero_ahead_of_overlap}',
    tell(it) {
      const contrast = it.facts.BRANCH_CONTRAST;
      // Defaults to 0 so that a missing contrast fails the tests below. The product weighs the
      // overlap by how much of it is beaten: 0.8 × 0.15 = 0.12 passes, 0.6 × 0.1 = 0.06 does not.
      const ahead = contrast?.hero_ahead_of_overlap ?? 0;
      return say(
        isDoing(it, 'check') &&
          it.truths.ahead >= 0.3 &&
          it.truths.bluffs >= 0.05 &&
          contrast &&
          ahead >= 0.6 &&
          ahead * contrast.fold_and_stab_overlap >= 0.08,
        'chip.induce',
        { aheadClause: ahead >= 0.85 ? copyText('chip.induce.clause.dominant') : '' },
      );
    },
  },
  {
    id: 'rangepress',
    icon: 'layers',
    field: 'range_shape{hero, villain} × policy',
    tell(it) {
      const shape = it.facts.RANGE_SHAPE;
      return say(isDoing(it, 'bet') && shape && isFarStronger(shape), 'chip.rangepress');
    },
  },
  {
    id: 'letbluff',
    icon: 'venetian-mask',
    field: 'branch_trace{X} × hero_vs_regions',
    // Must stand after induce, since shown holds only chips added so far. Unlike isElse, this
    // looks at what is displayed: if induce held but was left out as the lead's tag, this one can
    // still appear.
    tell: it =>
      say(
        isDoing(it, 'check') && !it.shown.includes('induce') && it.truths.bluffs >= 0.12 && it.truths.ahead >= 0.25,
        'chip.letbluff',
      ),
  },
  {
    id: 'badbluff',
    icon: 'ban',
    field: 'unblocks × matchup',
    tell: it =>
      say(
        isDoing(it, 'check') && !it.truths.isEven && it.truths.behind >= 0.6 && it.truths.blocksNoCalls,
        'chip.badbluff',
        {
          beats: pct(it.truths.behind),
        },
      ),
  },
  {
    id: 'newdanger',
    icon: 'zap',
    field: 'transition.newly_strong × policy',
    tell: it =>
      say(isDoing(it, 'check', 'fold') && (it.facts.TRANSITION?.newly_strong ?? 0) >= CARD_HIT, 'chip.newdanger'),
  },
  {
    id: 'potcontrol',
    icon: 'anchor',
    field: 'range_shape.advantage × hero_vs_regions',
    tell(it) {
      const shape = it.facts.RANGE_SHAPE;
      // Both signs must agree: the advantage is his and the top-10 difference is negative. A
      // missing shape fails.
      const isWeaker = shape?.advantage === 'villain' && shape.top10_diff < 0;
      const isMiddling = it.truths.equity >= 0.4 && !it.truths.isFarAhead && it.truths.isCalledByBetter;
      return say(it.truths.keepsPotSmall && isWeaker && isMiddling, 'chip.potcontrol');
    },
  },
  {
    id: 'keepin',
    icon: 'hand-coins',
    field: 'raise_response.fold × hero_vs_regions',
    tell(it) {
      const { bet, isAhead, isEven } = it.truths;
      // When a bet is faced, truths.bet describes his answer to a raise, so this measures the
      // worse hands that a raise would drive out.
      const isChasing = isAhead && !isEven && bet !== null && bet.folds.share >= 0.3 && bet.folds.ahead >= 0.7;
      return say(isDoing(it, 'call') && isChasing, 'chip.keepin', { fold: pct(foldTo(it)) });
    },
  },
  {
    id: 'cleanfold',
    icon: 'door-open',
    field: 'showdown geometry × decision_math',
    // Can't join a bluffcatch fold, which requires the close call that is excluded here.
    tell: it =>
      say(
        isDoing(it, 'fold') && !it.truths.isCloseCall && it.truths.behind >= 0.5 && !!it.facts.SHOWDOWN_PRICE,
        'chip.cleanfold',
      ),
  },
  {
    id: 'storm',
    icon: 'cloud-rain',
    field: 'future_pressure{villain_bets_again_freq, hero_folds_to_next_barrel}',
    tell(it) {
      const pressure = it.facts.FUTURE_PRESSURE;
      if (!pressure || !isDoing(it, 'call') || pressure.villain_bets_again_freq < 0.5) return null;
      // A counterfactual reading gives no fold figure, and null drops the tail. Otherwise 0.03
      // reads as never folding and 0.40 is put into words.
      const folds = pressure.counterfactual ? null : pressure.hero_folds_to_next_barrel;
      const follow =
        folds === null ? '' : folds < 0.05 ? NEVER_FOLDS : `, and you fold to ${foldShareWord(folds)} of those barrels`;
      return copyText('chip.storm', {
        street: pressure.to_street,
        barrelFreq: pct(pressure.villain_bets_again_freq),
        followTail: follow,
      });
    },
  },
];

const NEVER_FOLDS = ', and this hand never folds to them';

type ChipFacts = { lookAhead: LookAhead | null; leadTag: string | null };

/** At most three, and none that the paragraph says already. */
export function buildOutlookChips(decision: ReadDecision, { leadTag, ...facts }: ChipFacts): OutlookChip[] {
  if (!decision.chain.figures.range) return []; // he can't hold anything
  const chips: OutlookChip[] = [];
  let hasHeld = false;
  for (const { id, icon, field, isElse, tell } of GATES) {
    const text: string | null =
      isElse && hasHeld ? null : tell({ ...decision, ...facts, shown: chips.map(chip => chip.id) });
    // Set before the skips below, so a gate whose chip is held back still blocks the isElse gate
    // after it. A skipped gate counts as not held.
    hasHeld = text !== null;
    if (!text || chips.length === MOST_CHIPS || id === leadTag) continue;
    const label = copyText(`chip.${id}.label`);
    const grade = decision.isApprox ? 'analog' : 'exact';
    chips.push({ id, icon, label, claim: `tag-${id}`, evidence: { title: label, text, grade, field } });
  }
  return chips;
}
