import type { HeroPlayerStats } from '../../bridge/requests';
import { VOV_ACTION, VOV_STREET } from '../../classification/dimensions';
import { DECISION_STATS, HAND_STATS } from '../../classification/playerStats';
import { aggregatePlayerStatsRows, type PlayerStatsRow } from '../../classification/playerStatsRow';
import type { Connection } from '../database/connection';
import { takeDecisions } from './decisionColumns';
import { type Decisions, groupDecisions, selectDecisions } from './decisions';
import type { HeroDecisions } from './heroDecisions';
import type { createPatternsCache } from './patternsCache';
import { prepareCountedHands } from './queries/countedHands';
import { prepareHeroSpots } from './queries/heroSpots';
import { preparePlayers } from './queries/players';
import type { AsyncRead } from './reads';
import { startOfPeriod } from './startOfPeriod';
import { AGGRESSIVE, countOf, sumOfTallies } from './tally';

type Counts = Record<string, number>;

/** The hero's statistics, of all time or of a period. They count his own seats: in another room his name may be another's. */
export function createHeroPeriods(
  db: Connection,
  { getHeroDecisions }: HeroDecisions,
  { readPatterns }: ReturnType<typeof createPatternsCache>,
) {
  const { getHeroPlayerNames } = preparePlayers(db);
  const { rateCountedHands } = prepareCountedHands(db);
  const { countIdleHands } = prepareHeroSpots(db);

  const getHeroStatsSince: AsyncRead<'getHeroStatsSince'> = async startDate => {
    const all = await getHeroDecisions();
    return readPatterns(`hero statistics:${startDate ?? ''}`, () => countStats(all, startOfPeriod(startDate)));
  };

  function countStats(all: Decisions, since: number | null): HeroPlayerStats | null {
    const decisions = since === null ? all : takeDecisions(all, selectDecisions(all, { since }));
    const played = countHands(decisions);
    const idle = countIdleHands(since ?? 0);
    const row = {
      room_id: null,
      ...countDecisions(decisions),
      ...played,
      total_hands: played.total_hands! + idle.hands,
      players_dealt: played.players_dealt! + idle.playersDealt,
      total_result_bb_x100: played.total_result_bb_x100! + idle.resultBbX100,
      sessions_seen: new Set(decisions.sessionId.subarray(0, decisions.count)).size,
    } as Partial<PlayerStatsRow> as PlayerStatsRow;
    if (row.total_hands === 0) return null;
    const screen_names = getHeroPlayerNames();
    const name = screen_names.length === 1 ? screen_names[0]! : 'Hero';
    const rate = rateCountedHands(since === null ? undefined : new Date(since * 1000).toISOString());
    return { ...aggregatePlayerStatsRows([row], name)!, ...rate, screen_names };
  }
  return { getHeroStatsSince, getHeroPlayerStats: () => getHeroStatsSince() };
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

/** His decisions in a hand stand together, and all carry its result. */
function countHands({ count, handId, street, wentToShowdown, resultBbX100, players }: Decisions): Counts {
  const counts: Counts = { total_hands: 0, players_dealt: 0, total_result_bb_x100: 0 };
  for (const { stat } of HAND_STATS) Object.assign(counts, { [`${stat}_opps`]: 0, [`${stat}_actions`]: 0 });
  for (let row = 0; row < count; row++) {
    const id = handId[row]!;
    while (row + 1 < count && handId[row + 1] === id) row++; // the last decision knows how far he came
    counts.total_hands!++;
    counts.players_dealt! += players[row]!;
    counts.total_result_bb_x100! += resultBbX100[row]!;
    const hand = {
      saw_flop: street[row]! > VOV_STREET.preflop,
      went_to_showdown: wentToShowdown[row] === 1,
      has_won: resultBbX100[row]! > 0,
    };
    for (const { stat, opportunity, action } of HAND_STATS) {
      if (!hand[opportunity]) continue;
      counts[`${stat}_opps`]! += 1;
      if (hand[action]) counts[`${stat}_actions`]! += 1;
    }
  }
  return counts;
}
