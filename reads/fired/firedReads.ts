import { describeRangeSlice, RANGE_SLICE_WORDS } from '../../poker/handClassWords';
import { formatPct as pct } from '../../poker/numberFormats';
import { rangeBucketOf } from '../../poker/rangeBuckets';
import type { StepFacts, StepType } from '../../readWorker/steps/evidenceStep';
import type { StepChain } from '../../readWorker/steps/stepChain';
import { exampleClasses } from '../../study/blockerImpact';
import type { Words } from '../../words/fillText';
import { capitalized } from '../../words/forms';
import { copyText } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
import { factsOf, type ReadContext, type ReadDecision, readDecision } from '../decision/readDecision';
import { buildLineFilterReads } from '../line/lineFilterReads';
import type { MechanismId } from '../mechanisms/composeLead';
import { removedRegion } from '../outlook/removal';
import { LEAST_TOLD_LOSS } from '../outlook/showdown';
import { CARD_HIT } from '../outlook/transition';
import { classDisplayName, withHands } from '../phrases/handNames';
import { exampleList } from '../phrases/lists';
import { amountWord, OFTEN_PHRASES, standingPhrase } from '../phrases/scales';
import type { HandStrength } from '../readWord/handStrength';
import type { FiredRead, ReadIcon } from './firedRead';

type ReadKey = CopyKey extends infer Key ? (Key extends `read.${infer Read}.label` ? Read : never) : never;
type FactRead = Exclude<ReadKey, `line_filter${string}`>;

type Fired = [key: FactRead, icon: ReadIcon, dir: FiredRead['dir'], slots?: Words, gist?: CopyKey];
type FiredContext = ReadDecision & { cls: HandStrength['cls']; isBetting: boolean };
type FiredOptions = Pick<ReadContext, 'record'> & { cls?: HandStrength['cls']; mech: MechanismId | null };
type Rules = { [Type in keyof StepFacts]?: (fact: StepFacts[Type], it: FiredContext) => Fired | null };

const MOST_READS = 5;

/** What each kind of step says, in the order in which it is told. Each says one thing at most. */
const RULES: Rules = {
  SHOWDOWN_PRICE(
    { margin, ahead_vs_bet_range: ahead, tie_vs_bet_range: tie, behind_vs_bet_range: behind },
    { played },
  ) {
    if (behind !== null && behind <= LEAST_TOLD_LOSS) {
      return ['showdown_price.free_call', 'free_call', 'up', { tiePct: pct(tie) }];
    }
    if (Math.abs(margin) <= 0.03) return ['showdown_price.knife_edge', 'knife_edge', null];
    const isPaying = margin < -0.05 && played.play !== 'fold';
    return isPaying ? ['showdown_price.behind_price', 'behind_price', 'down', { aheadPct: pct(ahead) }] : null;
  },

  RESPONSE({ fold, raise, top_fold, top_call, by_resp }, { isBetting, cls }) {
    const [folding, calling] = [top_fold[0], top_call[0]];
    if (raise >= 0.2) {
      const [[tier] = []] = Object.entries(by_resp.raise).sort(([, a], [, b]) => b - a);
      const led = tier ? `, led by his ${RANGE_SLICE_WORDS.get(tier)}` : '';
      return isBetting
        ? ['response.raises_live_on_bet', 'raises_live', 'down', { raisePct: pct(raise), raiseTierPhrase: `${led},` }]
        : ['response.raises_live_on_check', 'raises_live', 'up', { raisePct: pct(raise), raiseTierPhrase2: led }];
    }
    if (!isBetting) return null;
    if ((cls === 'value' || cls === 'marginal') && folding === 'air' && calling !== 'air' && calling !== '-') {
      const callClassNameCap = capitalized(RANGE_SLICE_WORDS.get(calling)!);
      return ['response.customers', 'customers', 'up', { foldClassName: 'air', callClassNameCap }];
    }
    return fold >= 0.55 ? ['response.takes_it_down', 'takes_it_down', 'up', { foldPct: pct(fold) }] : null;
  },

  RANGE({ shown }) {
    const [largest] = Object.entries(shown).sort(([, a], [, b]) => b.share - a.share);
    if (!largest) return null;
    const [family, { share, refs }] = largest;
    const examples = exampleClasses(refs, 2).join(', ');
    const words = {
      className: withHands(classDisplayName(family)),
      examplesClause: examples && ` (hands like ${examples})`,
    };
    if (share >= 0.45) return ['range.one_class', 'one_class', null, words];
    return rangeBucketOf(family) === 'air' ? ['range.arrives_weak', 'arrives_weak', 'up', words] : null;
  },

  STANDING({ pct: percentile, band, vs_actual_range }, { place, cls, isBetting }) {
    const ahead = vs_actual_range?.ahead ?? null;
    const own = place ?? percentile;
    if (Math.min(percentile, own) >= 0.6 && ahead !== null && ahead < 0.45) {
      const words = { standingPhrase: standingPhrase(own), aheadPct: pct(ahead) };
      const isNothing = ahead < 0.1;
      const gist = `read.standing.${isNothing ? 'high_behind' : 'high_mostly_behind'}.gist` as const;
      return ['standing.high_behind', 'high_behind', 'down', words, gist];
    }
    if (band === 'top_10pct' && own >= 0.8) return ['standing.top_range', 'top_range', 'up'];
    if (band !== 'bottom' || own > 0.4) return null;
    if (cls !== 'draw') return ['standing.bottom_range_other', 'bottom_range', 'down'];
    return isBetting ? ['standing.bottom_range_draw', 'bottom_range', 'up'] : null;
  },

  RANGE_SHAPE({ advantage, top10_diff, hero, villain }) {
    const isEdge = advantage === 'hero' && top10_diff >= 0.1;
    const hasNuts = (villain.nut_share ?? 0) <= 1.3 * (hero.nut_share ?? 0);
    return isEdge && hasNuts ? ['range_shape.range_edge', 'range_edge', 'up'] : null;
  },

  REMOVES(fact, { played, cls, isBetting }) {
    if (fact.removed_share < 0.15) return null;
    const region = removedRegion(fact);
    const [best] = 'per_card' in fact ? fact.per_card.toSorted((a, b) => b.removes_call - a.removes_call) : [];
    if (!best || best.removes_call < 0.03) {
      const regionName = describeRangeSlice(region).replace(/^(the|his) /, '');
      return ['removes.blockers_default', 'blockers', 'up', { regionName }];
    }
    const examples = exampleList(best.call_refs, region);
    const words = { card: best.card, refsClause: examples && copyText('read.removes.examples_clause', { examples }) };
    if (played.play === 'check') return ['removes.blockers_check', 'blockers', 'up', words];
    const isBluff = isBetting && (cls === 'air' || cls === 'draw');
    return isBluff ? ['removes.blockers_bet', 'blockers', 'up', words] : null;
  },

  UNBLOCKS({ refs, region }, { cls, isBetting }) {
    if (cls !== 'value' || !isBetting) return null;
    return ['unblocks.intact_named', 'intact', 'up', { examples: exampleList(refs, region) }];
  },

  RETAINS(fact, { played }) {
    const stabs = 'stab_air_share' in fact ? fact.stab_air_share : 0;
    if (stabs < 0.12 || played.play !== 'check') return null;
    return ['retains.still_bluffs', 'still_bluffs', 'up', { oftenPhrase: OFTEN_PHRASES[amountWord(stabs)] }];
  },

  BRANCH_CONTRAST({ supports, continues_vs_bet, hero_equity_vs_continuers: equity }, { played, isBetting }) {
    if (!supports) return null;
    const backing = played.play === supports ? played.share : 1 - played.share;
    if (backing < 0.2) {
      const isPricedOut = equity !== null && (supports === 'bet' ? equity < 0.35 : equity > 0.6);
      const words = { continuesPct: pct(continues_vs_bet), eqPct: pct(equity) };
      return isPricedOut ? [`branch_contrast.${supports}_priced_out`, 'other_line', 'up', words] : null;
    }
    const isOther = (supports === 'bet') !== isBetting;
    return isOther ? [`branch_contrast.other_line_${supports}_supports`, 'other_line', 'down'] : null;
  },

  FUTURE_PRESSURE(fact) {
    const { villain_bets_again_freq: bets, to_street: toStreet } = fact;
    if (bets < 0.5) return null;
    const folds = fact.counterfactual ? 0 : (fact.hero_folds_to_next_barrel ?? 0);
    const words = { villainBetAgainAmt: amountWord(bets), toStreet };
    if (folds < 0.5) return ['future_pressure.pressure_costs', 'pressure', 'down', words];
    const foldWord = folds >= 0.75 ? 'you usually let this hand go' : 'this hand lets it go about half the time';
    return ['future_pressure.pressure_folds', 'pressure', 'down', { ...words, foldWord }];
  },

  TRANSITION: ({ newly_strong: newly }) =>
    newly >= CARD_HIT ? ['transition.card_hit', 'card_hit', 'down', { newlyStrongPct: pct(newly) }] : null,

  RAISE_RESPONSE({ hero_freq, reraise, fold }, { played }) {
    if (played.play === 'raise' || hero_freq < 0.05) return null;
    if (reraise >= 0.15) return ['raise_response.raises_live', 'raises_live', 'down', { reraisePct: pct(reraise) }];
    return fold >= 0.5 ? ['raise_response.takes_it_down', 'takes_it_down', 'up', { foldPct: pct(fold) }] : null;
  },
};

/** The reasons that the chain shows, five at most. What his line says comes last. */
export function buildFiredReads(chain: StepChain, { cls = 'marginal', mech, record }: FiredOptions): FiredRead[] {
  const decision = readDecision(chain, { record });
  const shown = factsOf(chain.steps);
  const it = { ...decision, cls, isBetting: ['bet', 'raise'].includes(decision.played.play) };
  const told = (Object.keys(RULES) as (keyof Rules)[]).flatMap(type => readOf(type, shown, it) ?? []);
  const line = buildLineFilterReads(shown.LINE_FILTER, mech);
  return [...told.slice(0, MOST_READS - line.length), ...line];
}

function readOf<Type extends keyof Rules>(type: Type, shown: Partial<StepFacts>, it: FiredContext): FiredRead | null {
  const fact = shown[type];
  const fired = fact && (RULES[type] as (fact: StepFacts[Type], it: FiredContext) => Fired | null)(fact, it);
  if (!fired) return null;
  const [key, icon, dir, slots, gist = `read.${key}.gist`] = fired;
  return { type, icon, label: copyText(`read.${key}.label`), dir, gist: copyText(gist, slots) };
}

const STEP_LABELS: Partial<Record<StepType, string>> = {
  STANDING: 'Where you sit',
  RESPONSE: 'If you bet',
  PRICE: 'The price',
  MATCHUP: 'Equity sources',
  RANGE: 'His arriving range',
  RANGE_SHAPE: 'Range edge',
  REMOVES: 'Your blockers',
  UNBLOCKS: 'Customers stay',
  RETAINS: 'After a check',
  BRANCH_CONTRAST: 'Bet vs check',
  BRANCH_TRACE: 'The chosen line',
  FUTURE_PRESSURE: 'Next street',
  CONTRAST: 'The closest flip',
  MARGIN: 'The margin',
  SHOWDOWN_PRICE: 'Showdown geometry',
  TRANSITION: 'The card',
  RAISE_RESPONSE: 'Vs your raise',
  FUTURE: 'Runouts',
};

/** A step as the worker tells it. */
export type LedgerRow = { type: StepType; label: string; prose: string };

export const buildReadLedger = ({ steps }: StepChain): LedgerRow[] =>
  steps.map(({ type, prose }) => ({ type, label: STEP_LABELS[type] ?? type, prose: cleanStepProse(prose) }));

const cleanStepProse = (text: string) =>
  text
    .replace(/\s*\(\s*\d+(\.\d+)?%\s*percentile\s*\)/gi, '')
    .replace(/\s*—\s*/g, ', ')
    .replace(/\b[a-z]+(_[a-z]+)+\b/g, key => key.replaceAll('_', ' '));
