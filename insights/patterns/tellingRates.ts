import type { ActionShares, SpotRow } from '../patternsContext';
import { CORRELATION_PATTERNS } from './correlationPatterns';
import { findProfile } from './evaluatePatterns';
import type { PatternSpotRequirement } from './patternRule';
import { buildSpotProfileIndex } from './spotProfiles';

/** The sides of a spot that a rate may be about: in or out of position, with the lead or without. */
const SIDES = {
  ip: { positionFilter: true },
  oop: { positionFilter: false },
  lead: { initiativeFilter: true },
  noLead: { initiativeFilter: false },
} satisfies Record<string, Partial<PatternSpotRequirement>>;

/** By the rule's own name for the spot, as in "ip cbet.betRaisePct". */
type TellingRate = `${'' | `${keyof typeof SIDES} `}${string}.${keyof ActionShares}`;
/** What he does more often than others, and what more seldom. */
type Telling = { more?: TellingRate[]; less?: TellingRate[] };

const BETS: Telling = { more: ['cbet.betRaisePct', 'barrel.betRaisePct', 'tripleBarrel.betRaisePct'] };
const EARLY_CALLS: Telling = { more: ['facingCbet.callPct', 'facingBarrel.callPct'] };
const BETS_IN_POSITION: Telling = {
  more: ['ip cbet.betRaisePct', 'ip barrel.betRaisePct', 'ip tripleBarrel.betRaisePct'],
  less: ['oop cbet.betRaisePct', 'oop barrel.betRaisePct', 'oop tripleBarrel.betRaisePct'],
};

/**
 * What makes each pattern a habit. That he opens or bets first is only how he gets there: many do, and who then gives up as
 * often as they do has no habit of his own.
 */
const TELLING_RATES: Record<string, Telling> = {
  A1_cbet_giveup: { more: ['cbet.checkPct', 'crOpp.foldPct'] },
  A2_one_and_done: { more: ['facingCR.foldPct'] },
  A3_barrel_collapse: { more: ['barrel.checkPct'] },
  A4_two_and_done: { more: ['tripleBarrel.checkPct'] },
  A5_full_barrel_collapse: { more: ['cbet.betRaisePct'], less: ['tripleBarrel.betRaisePct'] },
  A6_delayed_cbet_trap: { more: ['cbet.checkPct', 'delayedCbet.betRaisePct'] },
  A7_triple_barrel_relentless: BETS,
  B1_float_fold: { more: ['facingBarrel.foldPct'] },
  B2_calldown_station: { more: [...EARLY_CALLS.more!, 'facingRiver.callPct'] },
  B3_fold_to_raise: { more: ['flopCR.foldPct', 'turnCR.foldPct', 'riverCR.foldPct'] },
  B4_blind_collapse: { more: ['facingCbet.foldPct'] },
  B5_3bet_caller_collapse: { more: ['facingCbet.foldPct'] },
  B6_cc_fold: { more: ['facingRiver.foldPct'] },
  B7_multiway_fold: { more: ['mwCbet.foldPct', 'mwBarrel.foldPct'], less: ['huCbet.foldPct', 'huBarrel.foldPct'] },
  C1_pre_aggro_post_passive: { more: ['cbet.checkPct'] },
  C2_tight_aggro_post: { more: ['cbet.betRaisePct', 'barrel.betRaisePct'] },
  C3_rfi_fold_3bet: { more: ['facing3bet.foldPct'] },
  C4_4bet_5bet: { more: ['facing4bet.foldPct'] },
  D1_init_cr_abandon: { more: ['crOppInit.foldPct'] },
  D2_init_cr_trap: { more: ['crOppInit.betRaisePct'] },
  D3_no_checkraise: { less: ['flopCR.betRaisePct', 'turnCR.betRaisePct', 'riverCR.betRaisePct'] },
  D4_street_checkraise_pref: { more: ['flopCR.betRaisePct', 'turnCR.betRaisePct', 'riverCR.betRaisePct'] },
  D5_initiative_divergence: { more: ['lead crOpp.foldPct'], less: ['noLead crOpp.foldPct'] },
  E1_ip_oop_cbet: { more: ['ip cbet.betRaisePct'], less: ['oop cbet.betRaisePct'] },
  E2_ip_oop_barrel_fold: { more: ['oop facingBarrel.foldPct'], less: ['ip facingBarrel.foldPct'] },
  E3_ip_oop_aggression: BETS_IN_POSITION,
  F1_relentless_bluffer: BETS,
  F2_passive_trap_showdown: EARLY_CALLS,
  F3_one_and_done_bluffbacked: { more: ['facingCR.foldPct', 'barrel.checkPct'] },
  F4_sticky_loser: EARLY_CALLS,
  G1_flop_turn_donk_chain: { more: ['flopDonk.betRaisePct', 'turnDonk.betRaisePct'] },
  G2_turn_river_probe_chain: { more: ['turnProbe.betRaisePct', 'riverProbe.betRaisePct'] },
  G3_delayed_then_keep_firing: { more: ['delayed.betRaisePct', 'delayedRiver.betRaisePct', 'riverProbe.betRaisePct'] },
  G4_donk_relentless: { more: ['flopDonk.betRaisePct', 'turnDonk.betRaisePct', 'riverDonk.betRaisePct'] },
  G5_probe_relentless: { more: ['turnProbe.betRaisePct'] },
  H1_threebetpot_caller_collapse: { more: ['facing3bet.callPct'] },
  H2_squeeze_followthrough: { more: ['squeeze.betRaisePct'] },
  H3_limpedpot_probe_bully: { more: ['donk.betRaisePct', 'probe.betRaisePct'] },
};

const RATES = new Map(
  CORRELATION_PATTERNS.map(({ id, spots }) => {
    const telling = TELLING_RATES[id];
    if (!telling) throw new Error(`tellingRates: nobody knows what makes "${id}" a habit`);
    const { more = [], less = [] } = telling;
    const rates = [...more.map(name => ({ name, sign: 1 })), ...less.map(name => ({ name, sign: -1 }))];
    const isContrast = more.length > 0 && less.length > 0;
    return [id, rates.map(({ name, sign }) => ({ ...parseRate(name, spots), sign, isContrast }))];
  }),
);

function parseRate(name: TellingRate, spots: PatternSpotRequirement[]) {
  const [, side, alias, share] = /^(?:(\w+) )?(\w+)\.(\w+)$/.exec(name)!;
  const spot = spots.find(spot => spot.alias === alias);
  if (!spot) throw new Error(`tellingRates: the pattern has no spot "${alias}"`);
  return { spot: { ...spot, ...SIDES[side as keyof typeof SIDES] }, share: share as keyof ActionShares };
}

/**
 * The rates that make a pattern, as somebody has them. One of which nothing is known is null. Each counts as often as he decided
 * there, but the two sides of a contrast count the same.
 */
export function readTellingRates(patternId: string, spots: SpotRow[]) {
  const allProfiles = buildSpotProfileIndex(spots);
  return RATES.get(patternId)!.map(({ spot, share, sign, isContrast }) => {
    const profile = findProfile(spot, { allProfiles });
    if (!profile) return null;
    const { [share]: pct, opps } = profile;
    return { pct, opps, weight: isContrast ? sign : sign * opps };
  });
}
