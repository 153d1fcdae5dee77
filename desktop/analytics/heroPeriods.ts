import { VOV_ACTION, VOV_STREET } from '../../classification/dimensions';
import { DECISION_STATS, HAND_STATS } from '../../classification/playerStats';
import { aggregatePlayerStatsRows, type PlayerStatsRow } from '../../classification/playerStatsRow';
import type { Connection } from '../database/connection';
import { takeDecisions } from './decisionColumns';
import { type Decisions, groupDecisions, selectDecisions } from './decisions';
import type { HeroDecisions } from './heroDecisions';
import { prepareCountedHands } from './queries/countedHands';
import { prepareHeroSpots } from './queries/heroSpots';
import { preparePlayers } from './queries/players';
import type { AsyncRead } from './reads';
import { startOfPeriod } from './startOfPeriod';
import { AGGRESSIVE, countOf, sumOfTallies } from './tally';

type Counts = Record<string, number>;

/** The hero's statistics over a period. The stored ones know no days, his decisions in memory do. */
export function createHeroPeriods(db: Connection, { getHeroDecisions }: HeroDecisions) {
  const { getHeroPlayerStats } = preparePlayers(db);
  const { rateCountedHands } = prepareCountedHands(db);
  const { countIdleHands } = prepareHeroSpots(db);

  const getHeroStatsSince: AsyncRead<'getHeroStatsSince'> = async startDate => {
    const ofAllTime = getHeroPlayerStats();
    const since = startOfPeriod(startDate);
    if (!ofAllTime || since === null) return ofAllTime;

    const all = await getHeroDecisions();
    const decisions = takeDecisions(all, selectDecisions(all, { since }));
    const played = countHands(decisions);
    const idle = countIdleHands(since);
    const row = {
      room_id: null,
      ...countDecisions(decisions),
      ...played,
      total_hands: played.total_hands! + idle.hands,
      total_result_bb_x100: played.total_result_bb_x100! + idle.resultBbX100,
      sessions_seen: new Set(decisions.sessionId).size,
    } as Partial<PlayerStatsRow> as PlayerStatsRow;
    if (row.total_hands === 0) return null;
    const { player_name, screen_names } = ofAllTime;
    const rate = rateCountedHands(new Date(since * 1000).toISOString());
    return { ...aggregatePlayerStatsRows([row], player_name)!, ...rate, screen_names };
  };
  return { getHeroStatsSince };
}

function countDecisions(decisions: Decisions): Counts {
  const all = sumOfTallies(groupDecisions(decisions, {}));
  const counts: Counts = { bets_and_raises: countOf(all, AGGRESSIVE), calls: countOf(all, [VOV_ACTION.CALL]) };
  for (const { stat, spots, positions, actions } of DECISION_STATS) {
    const tally = sumOfTallies(groupDecisions(decisions, { where: { spotType: spots, position: positions } }));
    counts[`${stat}_opps`] = tally.opps;
    counts[`${stat}_actions`] = countOf(tally, actions);
  }
  return counts;
}

/** All his decisions in a hand carry its result. */
function countHands({ count, handId, street, wentToShowdown, resultBbX100 }: Decisions): Counts {
  const hands = new Map<number, { saw_flop: boolean; went_to_showdown: boolean; has_won: boolean; result: number }>();
  for (let row = 0; row < count; row++) {
    const result = resultBbX100[row]!;
    const hand = hands.get(handId[row]!) ?? {
      saw_flop: false,
      went_to_showdown: wentToShowdown[row] === 1,
      has_won: result > 0,
      result,
    };
    hand.saw_flop ||= street[row]! > VOV_STREET.preflop;
    hands.set(handId[row]!, hand);
  }
  const counts: Counts = { total_hands: hands.size, total_result_bb_x100: 0 };
  for (const { stat } of HAND_STATS) Object.assign(counts, { [`${stat}_opps`]: 0, [`${stat}_actions`]: 0 });
  for (const hand of hands.values()) {
    counts.total_result_bb_x100! += hand.result;
    for (const { stat, opportunity, action } of HAND_STATS) {
      if (!hand[opportunity]) continue;
      counts[`${stat}_opps`]! += 1;
      if (hand[action]) counts[`${stat}_actions`]! += 1;
    }
  }
  return counts;
}
