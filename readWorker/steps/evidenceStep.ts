/*
 * Sets the contract between the code that finds evidence and the code that uses it. StepFacts is
 * the root: its keys give the step types, and each key fixes the shape of that step's fact. A
 * builder takes a record and its partners and returns a finding with fact, prose, salience and
 * paths, or null. The small helpers at the end read action labels and keys, so that the builders
 * word them alike.
 */
import { actionKindOf, type Play } from '../../poker/actionCodes';
import type { PercentileProfile } from '../ranges/boardMap';
import type { LadderRung, LineFilter, LineFilterClass } from '../ranges/line/lineFilter';
import type { Tier } from '../ranges/regionTable';
import type { FuturePressure } from '../record/futurePressure';
import type { RangeStanding } from '../record/heroVsRegions';
import type { RemovalByResponse } from '../record/removal';
import type { HeroAction, PartnerRecord, StepChainRecord } from '../record/stepChainRecord';
import type { TraceSummary } from './traceSummary';

/** One reason behind a decision: a fact, where it stands in the record, and a sentence about it. */
export type EvidenceStep = { [Type in FiringStepType]: StepOf<Type> }[FiringStepType];
/**
 * The type parameter ties type and fact together, so checking a step's type also narrows its fact.
 */
export type StepOf<Type extends FiringStepType> = { type: Type; bind: StepBind; fact: StepFacts[Type]; prose: string };

/** CONSEQUENCE keeps its place among the candidates and never fires. */
export type StepType = FiringStepType | 'CONSEQUENCE';
/**
 * Derived from the keys of StepFacts: a new entry there adds a step type and widens the unions
 * built on it.
 */
export type FiringStepType = keyof StepFacts;

export type StepBind = {
  fixture: 'serving';
  /** "serving/AhKd" */
  record: string;
  /**
   * Dotted paths into the record, such as "hero.rel", that point to the data behind the step.
   */
  paths: string[];
  /**
   * Tells steps of one type apart. The contrast step, for instance, writes "partner:" and the
   * other hand's combo.
   */
  tag?: string;
};

/** Shares, frequencies and equities are fractions, action labels codes, refs combos. */
export type StepFacts = {
  /**
   * vs_actual_range is null where the record has no standing against the range that took the line.
   */
  STANDING: { pct: number; band: string; desc: string; vs_actual_range: RangeStanding | null };
  RESPONSE: {
    size: string;
    fold: number;
    call: number;
    raise: number;
    top_fold: [tier: Tier | '-', share: number];
    top_call: [tier: Tier | '-', share: number];
    by_resp: Record<'fold' | 'call' | 'raise', Partial<Record<Tier, number>>>;
  };
  /** Against a bet the tier that his cards thin out most; else the part of the answers to his own bet. */
  REMOVES:
    | {
        region: string;
        removed_share: number;
        share: number;
        surviving_refs: string[];
        per_card: RemovalByResponse['cards'];
      }
    | { tier: Tier; removed_share: number; share: number };
  UNBLOCKS: { region: string; removed_share: number; share: number; refs: string[] };
  /**
   * Two shapes without a common tag. Readers tell them apart by a key that one of them has, such
   * as stab_air_share or stab_total.
   */
  RETAINS:
    | { stab_air_share: number; removed_share: number }
    | {
        stab_total: number;
        by_region: [tag: string, share: number][];
        air_absent: boolean;
        weakest_stab_refs: string[];
      };
  FUTURE: { line: 'bet-call' | 'check-check'; by_family: Record<string, number> };
  TRANSITION: { top: [key: string, share: number][]; remained_strong: number; newly_strong: number };
  FUTURE_PRESSURE: PressureFact;
  BRANCH_CONTRAST: {
    bet_label: string;
    folds_to_bet: number;
    stabs_after_check: number;
    fold_and_stab_overlap: number;
    /**
     * Where this is null, supports is null too, since the side is chosen by comparing this share
     * with one half.
     */
    hero_ahead_of_overlap: number | null;
    supports: 'check' | 'bet' | null;
    continues_vs_bet: number;
    hero_equity_vs_continuers: number | null;
    top_tier: [tier: Tier, foldAndStab: number] | null;
    refs: string[];
  };
  LINE_FILTER: Pick<LineFilter, 'basis' | 'spot' | 'hero_class' | 'consistency' | 'totals' | 'last_card'> & {
    action_rarity: number;
    story_key: string;
    /**
     * The intersection makes rung a required part of each class listed here.
     */
    classes: (LineFilterClass & { rung: LadderRung })[];
  };
  BRANCH_TRACE: { chosen: TraceSummary; alternative: TraceSummary | null };
  PRICE: {
    pot_bb: number;
    to_call_bb: number;
    required_equity: number;
    equity_vs_live_range: number;
    surplus: number;
    realization_flag: boolean;
    underpriced_flag: boolean;
    mdf: number | null;
    actual_defense_frequency: number | null;
    realization_profile?: RealizationProfile;
  };
  /**
   * effective_equity adds half the ties to the share beaten, and margin is that sum less
   * required_equity. With 0.30 beaten, 0.10 tied and 0.33 required they are 0.35 and 0.02.
   */
  SHOWDOWN_PRICE: {
    ahead_vs_bet_range: number;
    required_equity: number;
    margin: number;
    effective_equity: number;
    /**
     * True when at most half a percent of the betting range is ahead of the hero.
     */
    cannot_lose: boolean;
    tie_vs_bet_range: number | null;
    behind_vs_bet_range: number | null;
    /**
     * Here t is a key of the matchup table. In beats and dead_to the first item is a tier.
     */
    tiers: { t: string; share: number; beat: number; tie: number; lose: number }[];
    beats: [tier: Tier, share: number][];
    dead_to: [tier: Tier, share: number][];
    /**
     * The three optional fields are written together, when the record has a removal attribution.
     */
    removed_value?: number;
    removed_bluff?: number;
    beat_share_vs_bet_range?: number | null;
  };
  RAISE_RESPONSE: {
    label: string;
    hero_freq: number;
    fold: number;
    call: number;
    reraise: number;
    top_reraise: [tier: Tier | '-', share: number];
  };
  /** `eq` is what the hero's hand wins against the family. */
  RANGE: {
    shown: Record<string, { share: number; eq: number; refs: string[] }>;
    represented_share: number;
    other_share: number;
  };
  RANGE_SHAPE: {
    hero: PercentileProfile;
    villain: PercentileProfile;
    top10_diff: number;
    nut_diff: number;
    advantage: 'hero' | 'villain' | 'split';
  };
  MATCHUP: {
    donors: [bucket: string, heroEquityVs: number, equityContribution: number][];
    dead: [bucket: string, share: number][];
    donor_share_of_equity: number;
  };
  /**
   * The order is by frequency and not by EV, so ev_gap can be negative.
   */
  MARGIN: {
    top: [label: string, freq: number, ev: number];
    second: [label: string, freq: number, ev: number];
    ev_gap: number;
    mixed: boolean;
  };
  CONTRAST: {
    partner: string;
    hero_top: [label: string, freq: number];
    partner_top: [label: string, freq: number];
    visible_difference: string;
    difference_kind: 'desc' | 'draw_routes' | 'other';
    /**
     * Set together with controlled_match: if the ranks agree, suits are the one thing that
     * differs.
     */
    same_rank_variant: boolean;
    controlled_match: boolean;
    /**
     * False for a suit variant, even though its class may be the same. The closer relation is
     * reported instead.
     */
    same_class: boolean;
    hero_desc: string;
    partner_desc: string;
  };
};

/** Where a call earns less than its price promises. */
export type RealizationProfile = {
  raw_surplus: number;
  call_ev_pot: number | null;
  barrel_pressure: number | null;
  clean_improver_share: number | null;
  dirty_flag: boolean;
  terminal: boolean;
};

/**
 * counterfactual decides the shape: with true come the improvement shares, without it the hero's
 * next checks and folds. Declaring it as optional undefined in the second shape lets a check on it
 * narrow the type.
 */
type PressureFact = Pick<FuturePressure, 'branch' | 'branch_freq' | 'to_street' | 'n_cards'> & {
  villain_bets_again_freq: number;
} & (
    | { counterfactual: true; improve_share: number | null; equity_improve_share?: number }
    | ({ counterfactual?: undefined } & Pick<FuturePressure, 'hero_checks_next_freq' | 'hero_folds_to_next_barrel'>)
  );

/** What one kind of step finds in a record: null where it has nothing to say. The larger salience is told first. */
export type StepBuilder = (record: StepChainRecord, partners: readonly PartnerRecord[]) => FoundStep | null;
/**
 * Mapping over the types before taking the union keeps each type paired with its own fact. Omit on
 * the finished union would merge the members and lose that link. The bind is absent, but paths and
 * tag travel with the finding.
 */
export type FoundStep = { [Type in FiringStepType]: Omit<StepOf<Type>, 'bind'> & Finding }[FiringStepType];
/**
 * Salience matters just in comparison with other steps, so a changed scale in one builder shifts
 * its place among them all.
 */
type Finding = { salience: number; paths: string[]; tag?: string };

/** The first of the actions that the hand takes most. */
export const topActionOf = (actions: readonly HeroAction[]): HeroAction =>
  actions.reduce((most, action) => (action.freq > most.freq ? action : most));

/** An all-in counts as a raise. */
export function actionWord(label: string): Play {
  // Folding all-in into raise leaves callers one word fewer to handle when they compare plays.
  const kind = actionKindOf(label);
  return kind === 'all-in' ? 'raise' : kind;
}

/**
 * Needs at least one action, because topActionOf reduces without a starting value and an empty
 * list throws. On equal frequencies the earlier action stays.
 */
export const topWordOf = ({ hero }: StepChainRecord) => actionWord(topActionOf(hero.actions).label);

/** "B 33" as "bet 33". */
export const betWords = (label: string) => label.replace(/^B /, 'bet ');
export const withBlanks = (key: string) => key.replaceAll('_', ' ');
