import { formatPct as pct } from '../../poker/numberFormats';
import { rangeBucketOf } from '../../poker/rangeBuckets';
import type { Words } from '../../words/fillText';
import { copyText } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
import { isFavourite, type ReadDecision } from '../decision/readDecision';
import { familyInText, shortFamilyName } from '../phrases/handNames';
import { foldShareWord } from '../phrases/scales';
import type { RoleShares } from '../range/rangeRoles';
import type { EvidenceEntry } from './evidence';
import type { LookAhead } from './nextCards';
import { showdownOf } from './showdown';
import { CARD_HIT } from './transition';

/** The shape of a decision in two words. */
export type OutlookChip = { id: ChipId; icon: ChipIcon; label: string; claim: string; evidence: EvidenceEntry };
export type ChipId = CopyKey extends infer Key ? (Key extends `chip.${infer Id}.label` ? Id : never) : never;
export type ChipIcon =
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
  /** The one before it has held, shown or not. */
  isElse?: boolean;
  /** The text behind the tag. Null where it doesn't fit. */
  tell: (it: ChipContext) => string | null;
};
type ChipContext = ReadDecision & { shares: RoleShares; lookAhead: LookAhead | null; shown: readonly ChipId[] };

const MOST_CHIPS = 3;

const say = (holds: boolean | undefined, key: CopyKey, slots?: Words) => (holds ? copyText(key, slots) : null);
const foldTo = ({ facts }: ChipContext) => facts.RESPONSE?.fold ?? 0;
const isDoing = ({ played }: ChipContext, ...plays: string[]) => plays.includes(played.play);

/** In the order in which they are tried. */
const GATES: Gate[] = [
  {
    id: 'bluffcatch',
    icon: 'shield',
    field: 'hero_vs_regions.vs_actual_range × decision_math.required_equity',
    tell: it =>
      say(isDoing(it, 'call', 'fold') && (showdownOf(it.facts.SHOWDOWN_PRICE)?.lose ?? 0) > 0.2, 'chip.bluffcatch', {
        verdict: it.played.play,
      }),
  },
  {
    id: 'semibluff',
    icon: 'rocket',
    field: 'villain.regions fold × nextStreetAnalysis.cardImpacts × matchup',
    tell: it =>
      say(
        isDoing(it, 'bet') &&
          !isFavourite(it.facts) &&
          it.shares.beats >= 0.3 &&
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
      say(isDoing(it, 'bet') && (it.lookAhead?.counts.losses ?? 0) >= 10 && foldTo(it) >= 0.25, 'chip.deny', {
        fold: pct(foldTo(it)),
      }),
  },
  {
    id: 'fragile',
    icon: 'hourglass',
    field: 'standing.band × nextStreetAnalysis.cardImpacts',
    isElse: true,
    tell(it) {
      const { losses = 0, gains = 0 } = it.lookAhead?.counts ?? {};
      return say(isDoing(it, 'bet') && it.facts.STANDING?.band === 'top_10pct' && losses > gains, 'chip.fragile');
    },
  },
  {
    id: 'thinvalue',
    icon: 'scale',
    field: 'matchup.donors{eq, share} × policy',
    tell(it) {
      const donor = it.facts.MATCHUP?.donors.find(
        ([family, eq, share]) => eq >= 0.52 && eq <= 0.78 && share >= 0.2 && rangeBucketOf(family) === 'pairs',
      );
      if (!donor || !isDoing(it, 'bet') || it.shares.beats > 0.12) return null;
      return copyText('chip.thinvalue', { donor: familyInText(shortFamilyName(donor[0])) });
    },
  },
  {
    id: 'induce',
    icon: 'magnet',
    field: 'branch_contrast{folds_to_bet, stabs_after_check, hero_ahead_of_overlap}',
    tell(it) {
      const contrast = it.facts.BRANCH_CONTRAST;
      const isDominant = (contrast?.hero_ahead_of_overlap ?? 0) >= 0.75;
      return say(
        isDoing(it, 'check') && contrast?.supports === 'check' && contrast.stabs_after_check >= 0.25,
        'chip.induce',
        { aheadClause: isDominant ? copyText('chip.induce.clause.dominant') : '' },
      );
    },
  },
  {
    id: 'rangepress',
    icon: 'layers',
    field: 'range_shape{hero, villain} × policy',
    tell(it) {
      const shape = it.facts.RANGE_SHAPE;
      return say(isDoing(it, 'bet') && shape?.advantage === 'hero' && shape.top10_diff >= 0.08, 'chip.rangepress');
    },
  },
  {
    id: 'letbluff',
    icon: 'venetian-mask',
    field: 'future.post_check.regions × policy',
    tell: it => say(isDoing(it, 'check') && !it.shown.includes('induce') && airStabs(it) >= 0.12, 'chip.letbluff'),
  },
  {
    id: 'badbluff',
    icon: 'ban',
    field: 'unblocks × matchup',
    tell: it =>
      say(isDoing(it, 'check') && it.shares.beats >= 0.45 && !!it.facts.UNBLOCKS, 'chip.badbluff', {
        beats: pct(it.shares.beats),
      }),
  },
  {
    id: 'newdanger',
    icon: 'zap',
    field: 'transition.newly_strong × policy',
    tell: it =>
      say(isDoing(it, 'check', 'fold') && (it.facts.TRANSITION?.newly_strong ?? 0) >= CARD_HIT, 'chip.newdanger', {
        priorVerdict: isDoing(it, 'fold') ? 'call' : 'bet',
        verdict: it.played.play,
      }),
  },
  {
    id: 'potcontrol',
    icon: 'anchor',
    field: 'range_shape.advantage × policy',
    tell(it) {
      const shape = it.facts.RANGE_SHAPE;
      return say(isDoing(it, 'check') && shape?.advantage === 'villain' && shape.top10_diff < 0, 'chip.potcontrol');
    },
  },
  {
    id: 'keepin',
    icon: 'hand-coins',
    field: 'raise_response.fold × matchup buckets',
    tell(it) {
      const { pairs, draws, air } = it.shares;
      const fold = it.facts.RAISE_RESPONSE?.fold;
      if (!isDoing(it, 'call') || pairs + draws + air < 0.55 || !((fold ?? 0) >= 0.4 || it.isPruned)) return null;
      return fold === undefined ? copyText('chip.keepin.pruned') : copyText('chip.keepin.named', { fold: pct(fold) });
    },
  },
  {
    id: 'cleanfold',
    icon: 'door-open',
    field: 'showdown geometry × decision_math',
    tell: it => say(isDoing(it, 'fold') && (showdownOf(it.facts.SHOWDOWN_PRICE)?.lose ?? 0) >= 0.5, 'chip.cleanfold'),
  },
  {
    id: 'storm',
    icon: 'cloud-rain',
    field: 'future_pressure{villain_bets_again_freq, hero_folds_to_next_barrel}',
    tell(it) {
      const pressure = it.facts.FUTURE_PRESSURE;
      if (!pressure || !isDoing(it, 'call') || pressure.villain_bets_again_freq < 0.5) return null;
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

function airStabs({ facts: { RETAINS: retains } }: ChipContext): number {
  return retains && 'stab_air_share' in retains ? retains.stab_air_share : 0;
}

type ChipFacts = { shares: RoleShares; lookAhead: LookAhead | null; leadTag: string | null };

/** At most three, and none that the paragraph says already. */
export function buildOutlookChips(decision: ReadDecision, { leadTag, ...facts }: ChipFacts): OutlookChip[] {
  const chips: OutlookChip[] = [];
  let hasHeld = false;
  for (const { id, icon, field, isElse, tell } of GATES) {
    const text: string | null =
      isElse && hasHeld ? null : tell({ ...decision, ...facts, shown: chips.map(chip => chip.id) });
    hasHeld = text !== null;
    if (!text || chips.length === MOST_CHIPS || id === leadTag) continue;
    const label = copyText(`chip.${id}.label`);
    const grade = decision.isApprox ? 'analog' : 'exact';
    chips.push({ id, icon, label, claim: `tag-${id}`, evidence: { title: label, text, grade, field } });
  }
  return chips;
}
