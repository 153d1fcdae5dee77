import { groupBy } from '../figures/groupBy';
import { roomsWithout } from '../handHistory/pokerRooms';
import { positionId, roomIdHash, VOV_ACTION, VOV_STREET } from './dimensions';
import type { HandFact, NoActionFact, SpotFact } from './facts';
import { spotTypeId, THREE_BET_SPOTS } from './spotIds';
import { HANDS_AT, type HandsAt, tablesWith } from './tables';

const { FOLD, CALL, BET, RAISE, JAM } = VOV_ACTION;
const spotIds = (...labels: string[]) => labels.map(spotTypeId);

const ENTRY_SPOTS = [...spotIds('PREFLOP_RFI_OPP', 'PREFLOP_LIMP_OPP'), ...THREE_BET_SPOTS];

export const PLAYER_STATS = [
  'vpip',
  'pfr',
  'three_bet',
  'cbet_flop',
  'fold_to_cbet',
  'fold_to_3bet',
  'steal',
  'fold_to_steal',
  'wtsd',
  'wwsf',
  'wsd',
] as const;
export type PlayerStat = (typeof PLAYER_STATS)[number];

type DecisionStat = { stat: PlayerStat; spots: number[]; positions?: number[]; actions: number[] };

/**
 * The statistics that count decisions. A decision in one of these spots is an opportunity, and it was taken when the action
 * is one of these; a player can have two in one hand. What is added hand by hand and what is summed over all stored facts
 * both follow this table.
 */
export const DECISION_STATS: DecisionStat[] = [
  { stat: 'vpip', spots: ENTRY_SPOTS, actions: [CALL, BET, RAISE, JAM] },
  { stat: 'pfr', spots: ENTRY_SPOTS, actions: [RAISE, JAM] },
  { stat: 'three_bet', spots: THREE_BET_SPOTS, actions: [RAISE, JAM] },
  { stat: 'cbet_flop', spots: spotIds('FLOP_CBET_OPP_HU', 'FLOP_CBET_OPP_MW'), actions: [BET, JAM] },
  { stat: 'fold_to_cbet', spots: spotIds('FLOP_FACING_CBET_HU', 'FLOP_FACING_CBET_MW'), actions: [FOLD] },
  { stat: 'fold_to_3bet', spots: spotIds('PREFLOP_FACE_3BET'), actions: [FOLD] },
  {
    stat: 'steal',
    spots: spotIds('PREFLOP_RFI_OPP'),
    positions: ['BTN', 'CO', 'SB'].map(positionId),
    actions: [RAISE, JAM],
  },
  { stat: 'fold_to_steal', spots: spotIds('PREFLOP_BLIND_DEFENSE'), actions: [FOLD] },
];

type HandTruth = 'saw_flop' | 'went_to_showdown' | 'has_won';

/** The statistics that count hands: what makes a hand an opportunity, and what makes it taken. */
export const HAND_STATS: { stat: PlayerStat; opportunity: HandTruth; action: HandTruth }[] = [
  { stat: 'wtsd', opportunity: 'saw_flop', action: 'went_to_showdown' },
  { stat: 'wwsf', opportunity: 'saw_flop', action: 'has_won' },
  { stat: 'wsd', opportunity: 'went_to_showdown', action: 'has_won' },
];

type Counts = Record<`${PlayerStat}_${'opps' | 'actions'}_delta` | `${HandsAt}_delta`, number>;

/** What one hand adds to the statistics of a player. */
export type PlayerStatsDelta = Counts & {
  player_name: string;
  room_id: number;
  first_seen_ts: number;
  last_seen_ts: number;
  hands_delta: number;
  result_bb_x100_delta: number;
  bets_and_raises_delta: number;
  calls_delta: number;
};

/** What one hand adds to the hero's record against an opponent. */
export type HeroVillainStatsDelta = {
  villain_name: string;
  room_id: number;
  shared_hands_delta: number;
  hero_net_bb_x100_delta: number;
  /** Hands in which both put money in of their own will. */
  interactive_hands_delta: number;
  interactive_hero_net_bb_x100_delta: number;
  first_seen_ts: number;
  last_seen_ts: number;
};

/**
 * Rooms that name everybody but the hero by his place at the table. "UTG" is somebody else in every hand, so there only the
 * hero has statistics.
 */
export const ANONYMOUS_ROOM_IDS = roomsWithout('names').map(roomIdHash);

/** One for each player of the hand: first those with decisions, in the order of their first one, then the others. */
export function buildPlayerStatsDeltas(
  handFact: HandFact,
  spotFacts: SpotFact[],
  noActionFacts: NoActionFact[],
): PlayerStatsDelta[] {
  const deltas = [...factsByActor(spotFacts)].map(([name, facts]) => {
    const delta = deltaOfHand(handFact, name, facts[0]!.result_bb_x100);
    countDecisions(delta, facts);
    countHand(delta, facts);
    return delta;
  });
  return [...deltas, ...noActionFacts.map(fact => deltaOfHand(handFact, fact.actor_name, fact.result_bb_x100))];
}

/** One for each opponent who had a decision. */
export function buildHeroVillainStatsDeltas(handFact: HandFact, spotFacts: SpotFact[]): HeroVillainStatsDelta[] {
  const isHeroIn = spotFacts.some(fact => fact.actor_is_hero && isVoluntary(fact));
  const heroResult = handFact.hero_result_bb_x100;
  return [...factsByActor(spotFacts.filter(fact => !fact.actor_is_hero))].map(([name, facts]) => {
    const isInteractive = isHeroIn && facts.some(isVoluntary);
    return {
      villain_name: name,
      room_id: handFact.room_id,
      shared_hands_delta: 1,
      hero_net_bb_x100_delta: heroResult,
      interactive_hands_delta: isInteractive ? 1 : 0,
      interactive_hero_net_bb_x100_delta: isInteractive ? heroResult : 0,
      first_seen_ts: handFact.ts,
      last_seen_ts: handFact.ts,
    };
  });
}

/** One delta for each name and room, so that a batch of hands writes every row once. */
export function mergeDeltas<Delta extends PlayerStatsDelta | HeroVillainStatsDelta>(deltas: Delta[]): Delta[] {
  const merged = new Map<string, Delta>();
  for (const delta of deltas) {
    const key = `${'player_name' in delta ? delta.player_name : delta.villain_name}__${delta.room_id}`;
    const sum = merged.get(key);
    if (sum) addDelta(sum, delta);
    else merged.set(key, { ...delta });
  }
  return [...merged.values()];
}

function addDelta<Delta extends PlayerStatsDelta | HeroVillainStatsDelta>(sum: Delta, delta: Delta) {
  for (const column in sum) {
    if (column.endsWith('_delta')) (sum[column] as number) += delta[column] as number;
  }
  sum.first_seen_ts = Math.min(sum.first_seen_ts, delta.first_seen_ts);
  sum.last_seen_ts = Math.max(sum.last_seen_ts, delta.last_seen_ts);
}

const isVoluntary = (fact: SpotFact) => fact.taken_action_id >= CALL;

const factsByActor = (facts: SpotFact[]) => groupBy(facts, fact => fact.actor_name);

const NO_COUNTS = Object.fromEntries(
  [
    ...PLAYER_STATS.flatMap(stat => [`${stat}_opps_delta`, `${stat}_actions_delta`]),
    ...Object.values(HANDS_AT).map(hands => `${hands}_delta`),
  ].map(counter => [counter, 0]),
) as Counts;

function deltaOfHand({ room_id, ts, players_dealt }: HandFact, name: string, resultBbX100: number): PlayerStatsDelta {
  const tables = tablesWith(players_dealt);
  return {
    player_name: name,
    room_id,
    first_seen_ts: ts,
    last_seen_ts: ts,
    hands_delta: 1,
    result_bb_x100_delta: resultBbX100,
    bets_and_raises_delta: 0,
    calls_delta: 0,
    ...NO_COUNTS,
    ...(tables !== 'sixMax' && { [`${HANDS_AT[tables]}_delta`]: 1 }),
  };
}

function countDecisions(delta: PlayerStatsDelta, facts: SpotFact[]) {
  for (const { spot_type_id, actor_pos_id, taken_action_id } of facts) {
    if (taken_action_id >= BET) delta.bets_and_raises_delta++;
    if (taken_action_id === CALL) delta.calls_delta++;
    for (const { stat, spots, positions, actions } of DECISION_STATS) {
      const isOpportunity = spots.includes(spot_type_id) && (!positions || positions.includes(actor_pos_id));
      count(delta, stat, isOpportunity, actions.includes(taken_action_id));
    }
  }
}

function countHand(delta: PlayerStatsDelta, facts: SpotFact[]) {
  const truths = {
    saw_flop: facts.some(fact => fact.street_id > VOV_STREET.preflop),
    went_to_showdown: facts[0]!.went_to_showdown === 1,
    has_won: facts[0]!.result_bb_x100 > 0,
  };
  for (const { stat, opportunity, action } of HAND_STATS) count(delta, stat, truths[opportunity], truths[action]);
}

function count(delta: PlayerStatsDelta, stat: PlayerStat, isOpportunity: boolean, isTaken: boolean) {
  if (!isOpportunity) return;
  delta[`${stat}_opps_delta`]++;
  if (isTaken) delta[`${stat}_actions_delta`]++;
}
