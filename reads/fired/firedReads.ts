/*
 * Turns the evidence steps of a chain into the short reasons that a player reads, and into a
 * plainer ledger of the same steps. For the reasons, the chain is first read as a decision, its
 * shown facts are laid out by type, and a table of rules is walked in its own order. A rule gets
 * its fact together with the decision, and answers with a copy key, an icon and a direction, or
 * with null where the point would not hold for this hand. The key then finds its label and
 * sentence in the copy. Reads of his line are built elsewhere and share the same limit.
 */
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { describeRangeSlice, RANGE_SLICE_WORDS } from '../../poker/handClassWords';
import { formatPct as pct } from '../../poker/numberFormats';
import type { StepFacts, StepType } from '../../readWorker/steps/evidenceStep';
import type { StepChain } from '../../readWorker/steps/stepChain';
import { exampleClasses } from '../../study/blockerImpact';
import type { Words } from '../../words/fillText';
import { copyText } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
import { buildLineFilterReads } from '../line/lineFilterReads';
import type { MechanismId } from '../mechanisms/composeLead';
import { removedRegion } from '../outlook/removal';
import { LEAST_TOLD_LOSS } from '../outlook/showdown';
import { CARD_HIT } from '../outlook/transition';
import { classDisplayName, isPocketPair, isUnmade, withHands } from '../phrases/handNames';
import { exampleList } from '../phrases/lists';
import { amountWord, oftenPhrase, standingPhrase } from '../phrases/scales';
import { factsOf, type ReadContext, type ReadDecision, readDecision } from '../readDecision';
import type { HandStrength } from '../readWord/handStrength';
import type { FiredRead, ReadIcon } from './firedRead';

/**
 * Goes through the copy keys one by one, so that "read.range.one_class.label" gives
 * "range.one_class". A rule can't name a read that has no label text.
 */
type ReadKey = CopyKey extends infer Key ? (Key extends `read.${infer Read}.label` ? Read : never) : never;
type FactRead = Exclude<ReadKey, `line_filter${string}`>;

/**
 * Without a gist of its own, a read takes the sentence that belongs to its key. The last place is
 * for reads whose sentence varies.
 */
type Fired = [key: FactRead, icon: ReadIcon, dir: FiredRead['dir'], slots?: Words, gist?: CopyKey];
type FiredContext = ReadDecision & { isBetting: boolean; isDrawing: boolean; mech: MechanismId | null };
type FiredOptions = Pick<ReadContext, 'record'> & { cls?: HandStrength['cls']; mech: MechanismId | null };
type Rules = { [Type in keyof StepFacts]?: (fact: StepFacts[Type], it: FiredContext) => Fired | null };

const MOST_READS = 5;

/** What each kind of step says, in the order in which it is told. Each says one thing at most, and that must be true of the hand. */
const RULES: Rules = {
  SHOWDOWN_PRICE({ required_equity: required }, { played, truths, mech }) {
    const { ahead, behind, equity, callGains, evenGap } = truths;
    // The hand loses next to nothing, so the price no longer matters. What is neither ahead nor
    // behind is a tie: 0.7 ahead and 0 behind leave 0.3. Below 0.01 the other sentence is taken.
    if (behind <= LEAST_TOLD_LOSS) {
      const tie = 1 - ahead - behind;
      const gist = `read.showdown_price.free_call.gist${tie >= 0.01 ? '' : '_ahead'}` as const;
      return ['showdown_price.free_call', 'free_call', 'up', { tiePct: pct(tie) }, gist];
    }
    // Close by two measures at once: the gain of a call lies within evenGap, and the equity within
    // three points of the price. An unknown gain doesn't count as close.
    if (callGains !== null && Math.abs(callGains) <= evenGap && Math.abs(equity - required) <= 0.03) {
      if (mech === 'clean_fold') return null;
      return ['showdown_price.knife_edge', 'knife_edge', null];
    }
    // A raise with more than five points too little to call: equity of 0.25 where 0.33 is required
    // is told, 0.3 is not.
    const isBluffing = played.play === 'raise' && equity - required < -0.05;
    return isBluffing ? ['showdown_price.behind_price', 'behind_price', 'down', { aheadPct: pct(ahead) }] : null;
  },

  RESPONSE({ raise, by_resp }, { isBetting, truths, answer }) {
    // From a fifth upwards his raises settle the matter, and his calls and folds are not looked
    // at.
    if (raise >= 0.2) {
      const [[tier] = []] = Object.entries(by_resp.raise).sort(([, a], [, b]) => b - a);
      // The two sentences use different slots: the one for a bet gets a closing comma, the one for
      // a check doesn't. Without a tier the first is a bare comma and the second is empty.
      const led = tier ? `, led by his ${RANGE_SLICE_WORDS.get(tier)}` : '';
      return isBetting
        ? ['response.raises_live_on_bet', 'raises_live', 'down', { raisePct: pct(raise), raiseTierPhrase: `${led},` }]
        : ['response.raises_live_on_check', 'raises_live', 'up', { raisePct: pct(raise), raiseTierPhrase2: led }];
    }
    if (!isBetting || !answer) return null;
    // It takes both, callers who are mostly worse and enough of them. The assertions rely on
    // isPaid being true only where truths.bet is filled.
    if (truths.isPaid && truths.bet!.calls.ahead >= 0.6 && answer.call >= 0.3) {
      const slots = {
        callPct: pct(answer.call),
        worsePct: truths.bet!.calls.ahead > 0.995 ? 'all' : pct(truths.bet!.calls.ahead),
      };
      return ['response.customers', 'customers', 'up', slots];
    }
    return answer.fold >= 0.55
      ? ['response.takes_it_down', 'takes_it_down', 'up', { foldPct: pct(answer.fold) }]
      : null;
  },

  RANGE({ shown }, { comingStreet }) {
    // Families are added up under the name that the player reads, since several can share one. Two
    // of 0.3 and 0.25 with the same name make 0.55, and pass the half that neither reaches alone.
    const named = groupBy(Object.entries(shown), ([family]) => withHands(classDisplayName(family)));
    const [largest] = [...named]
      .map(([className, some]) => ({ className, some, share: sumOf(some, ([, { share }]) => share) }))
      .sort((a, b) => b.share - a.share);
    if (!largest) return null;
    const { className, some, share } = largest;
    // The families with the largest shares offer their hands first.
    const examples = exampleClasses(
      some.toSorted(([, a], [, b]) => b.share - a.share).flatMap(([, { refs }]) => refs),
      2,
    ).join(', ');
    const words = { className, examplesClause: examples && ` (hands like ${examples})` };
    if (share >= 0.5) return ['range.one_class', 'one_class', null, words];
    // His pocket pairs have several names, and are one thing to a player.
    const pairs = sumOf(Object.entries(shown), ([family, { share }]) => (isPocketPair(family) ? share : 0));
    // Below half of the range, the largest group is told only if all its families are unmade and
    // it outweighs his pocket pairs taken together.
    const isWeak = some.every(([family]) => isUnmade(family)) && share > pairs;
    // With no street to come this stays null, and the slot is filled with an empty text.
    const note = comingStreet && copyText('read.range.arrives_weak.note');
    return isWeak ? ['range.arrives_weak', 'arrives_weak', 'up', { ...words, note: note ?? '' }] : null;
  },

  STANDING(_, { truths: { place, ahead, bet }, isFacing, isDrawing, isBetting, mech }) {
    if (place === null) return null;
    // Has to come before the top of the range: facing a bet, a hand at 0.95 that is ahead of just
    // 0.3 is told as behind, not as strong.
    if (isFacing && place >= 0.6 && ahead < 0.45) {
      const words = { standingPhrase: standingPhrase(place), aheadPct: pct(ahead) };
      const isNothing = ahead < 0.1;
      const gist = `read.standing.${isNothing ? 'high_behind' : 'high_mostly_behind'}.gist` as const;
      return ['standing.high_behind', 'high_behind', 'down', words, gist];
    }
    if (place >= 0.9) return ['standing.top_range', 'top_range', 'up'];
    // Places above 0.12 and below 0.9 say nothing.
    if (place > 0.12 || mech === 'white_flag') return null;
    if (!isDrawing) return ['standing.bottom_range_other', 'bottom_range', 'down'];
    // For a draw that bets, a low place speaks in favour, as long as its equity against what
    // continues is under 0.4. A missing bet counts as 0 and passes.
    return isBetting && (bet?.continues.equity ?? 0) < 0.4
      ? ['standing.bottom_range_draw', 'bottom_range', 'up']
      : null;
  },

  RANGE_SHAPE({ advantage, top10_diff, hero, villain }, { isBetting }) {
    const isEdge = isBetting && advantage === 'hero' && top10_diff >= 0.1;
    // A missing nut share counts as 0: your own then fails the floor of 0.02, while his sets no
    // bar. With 0.06 against his 0.03 the edge holds (0.045 is needed), against 0.05 it doesn't
    // (0.075).
    const hasNuts = (hero.nut_share ?? 0) >= 0.02 && (hero.nut_share ?? 0) >= 1.5 * (villain.nut_share ?? 0);
    return isEdge && hasNuts ? ['range_shape.range_edge', 'range_edge', 'up'] : null;
  },

  REMOVES(fact, { played, truths, isBetting }) {
    if (fact.removed_share < 0.15) return null;
    const region = removedRegion(fact);
    const cards = 'per_card' in fact ? fact.per_card : [];
    // A card qualifies if it removes calls at least as much as it removes folds or raises. The one
    // that removes most calls is kept.
    const [best] = cards
      .filter(card => card.removes_call >= 0.03 && card.removes_call >= Math.max(card.removes_fold, card.removes_raise))
      .sort((a, b) => b.removes_call - a.removes_call);
    // Where there are figures per card, one card has to qualify and the truths have to agree. The
    // general sentence below is thus left to facts without such figures.
    if (cards.length > 0 && !(best && truths.blocksCalls)) return null;
    if (!best) {
      const regionName = describeRangeSlice(region).replace(/^(the|his) /, '');
      return ['removes.blockers_default', 'blockers', 'up', { regionName }];
    }
    const examples = exampleList(best.call_refs);
    const words = { card: best.card, refsClause: examples && copyText('read.removes.examples_clause', { examples }) };
    if (played.play === 'check') return truths.isPaid ? ['removes.blockers_check', 'blockers', 'up', words] : null;
    // Fewer calls help a bluff. A hand that is ahead or gets paid would lose customers by them, so
    // a bet with it tells nothing here.
    const isBluff = isBetting && !truths.isAhead && !truths.isPaid;
    return isBluff ? ['removes.blockers_bet', 'blockers', 'up', words] : null;
  },

  UNBLOCKS({ refs, region }, { truths, isBetting }) {
    // The counterpart of the blockers: it matters to a bet that worse hands pay, and only where
    // the region is one of calls.
    if (!isBetting || !truths.isPaid || !truths.blocksNoCalls || !region.startsWith('call:')) return null;
    return ['unblocks.intact_named', 'intact', 'up', { examples: exampleList(refs) }];
  },

  RETAINS(_, { played, truths }) {
    if (truths.bluffs < 0.12 || played.play !== 'check') return null;
    return ['retains.still_bluffs', 'still_bluffs', 'up', { oftenPhrase: oftenPhrase(truths.bluffs) }];
  },

  BRANCH_CONTRAST({ fold_and_stab_overlap: overlap, hero_ahead_of_overlap: ahead }, { played, truths, isBetting }) {
    const { isEven, bet } = truths;
    // An overlap of 0.2 with the hand ahead of 0.15 of it makes 0.03, which is too little. An
    // unknown share counts as 0.
    if (overlap * (ahead ?? 0) < 0.04 || !bet) return null; // what beats the hand doesn't bluff
    if (played.play === 'check' && truths.isCalledByBetter && truths.bluffs >= 0.05) {
      const words = { continuesPct: pct(bet.continues.share), eqPct: pct(bet.continues.equity) };
      return ['branch_contrast.bet_priced_out', 'other_line', 'up', words];
    }
    // This speaks against the bet that was made, so it is told only where both ways come out even
    // and the choice isn't clear.
    return isBetting && isEven && played.register !== 'clear' && truths.bluffs >= 0.05
      ? ['branch_contrast.other_line_check_supports', 'other_line', 'down']
      : null;
  },

  FUTURE_PRESSURE(fact, { played }) {
    const { villain_bets_again_freq: bets, to_street: toStreet } = fact;
    if (bets < 0.5 || played.play !== 'call') return null;
    // Folds of a counterfactual fact are taken as 0, which leads to the sentence about costs
    // whatever its own figure is.
    const folds = fact.counterfactual ? 0 : (fact.hero_folds_to_next_barrel ?? 0);
    const words = { villainBetAgainAmt: amountWord(bets), toStreet };
    if (folds < 0.5) return ['future_pressure.pressure_costs', 'pressure', 'down', words];
    const foldWord = folds >= 0.75 ? 'you usually let this hand go' : 'this hand lets it go about half the time';
    return ['future_pressure.pressure_folds', 'pressure', 'down', { ...words, foldWord }];
  },

  TRANSITION: ({ newly_strong: newly }) =>
    newly >= CARD_HIT ? ['transition.card_hit', 'card_hit', 'down', { newlyStrongPct: pct(newly) }] : null,

  RAISE_RESPONSE({ hero_freq, reraise, fold }, { played, truths }) {
    // About a raise that the hand makes now and then while it is played otherwise. Under 0.05 it
    // is too rare to mention.
    if (played.play === 'raise' || hero_freq < 0.05) return null;
    if (reraise >= 0.15) return ['raise_response.raises_live', 'raises_live', 'down', { reraisePct: pct(reraise) }];
    return fold >= 0.5 && !truths.isAhead
      ? ['raise_response.takes_it_down', 'takes_it_down', 'up', { foldPct: pct(fold) }]
      : null;
  },
};

/** The reasons that the chain shows, five at most. What his line says comes last. */
export function buildFiredReads(chain: StepChain, { cls, mech, record }: FiredOptions): FiredRead[] {
  if (!chain.figures.range) return []; // he can't hold anything
  const decision = readDecision(chain, { record });
  // Taken from the steps alone: a finding that the chain doesn't show as a step fires no read.
  const shown = factsOf(chain.steps);
  const isBetting = ['bet', 'raise'].includes(decision.played.play);
  const it = { ...decision, isBetting, isDrawing: cls === 'draw', mech };
  // Keys come in the order in which the rules are written. Moving a rule changes the order of the
  // reads, and also which of them fall to the limit.
  const told = (Object.keys(RULES) as (keyof Rules)[]).flatMap(type => readOf(type, shown, it) ?? []);
  const line = buildLineFilterReads(shown.LINE_FILTER, {
    mechanism: mech,
    hand: { truths: decision.truths, isBetting },
  });
  // His line keeps its places and the later rules give way: two reads of his line leave room for
  // the first three others.
  return [...told.slice(0, MOST_READS - line.length), ...line];
}

/**
 * A type without a shown fact ends before its rule runs. The cast is there because the compiler
 * can't see that the rule and the fact, both looked up by the same type, belong together.
 */
function readOf<Type extends keyof Rules>(type: Type, shown: Partial<StepFacts>, it: FiredContext): FiredRead | null {
  const fact = shown[type];
  const fired = fact && (RULES[type] as (fact: StepFacts[Type], it: FiredContext) => Fired | null)(fact, it);
  if (!fired) return null;
  const [key, icon, dir, slots, gist = `read.${key}.gist`] = fired;
  return { type, icon, label: copyText(`read.${key}.label`), dir, gist: copyText(gist, slots) };
}

/**
 * A type that has no name here appears in the ledger as its bare type.
 */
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

/**
 * Makes "top_pair — ahead (62.5% percentile)" into "top pair, ahead". Only lower-case keys without
 * digits lose their underscores.
 */
const cleanStepProse = (text: string) =>
  text
    .replace(/\s*\(\s*\d+(\.\d+)?%\s*percentile\s*\)/gi, '')
    .replace(/\s*—\s*/g, ', ')
    .replace(/\b[a-z]+(_[a-z]+)+\b/g, key => key.replaceAll('_', ' '));
