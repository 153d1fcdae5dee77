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
  // A single pass: each of them takes a while with a million hands.
  const groups = groupDecisions(decisions, { by: ['spotType', 'position'], keepsNone: true });
  const all = sumOfTallies(groups);
  const counts: Counts = { bets_and_raises: countOf(all, AGGRESSIVE), calls: countOf(all, [VOV_ACTION.CALL]) };
  for (const { stat, spots, positions, actions } of DECISION_STATS) {
    const isMeant = ({ spotType, position }: (typeof groups)[number]) =>
      spots.includes(spotType) && (positions?.includes(position) ?? true);
    const tally = sumOfTallies(groups.filter(isMeant));
    counts[`${stat}_opps`] = tally.opps;
    counts[`${stat}_actions`] = countOf(tally, actions);
  }
  return counts;
}

/** His decisions in a hand stand together, and all carry its result. */
function countHands({ count, handId, street, wentToShowdown, resultBbX100, players }: Decisions): Counts {
  let [hands, playersDealt, result] = [0, 0, 0];
  const kinds = [0, 0, 0, 0, 0, 0, 0, 0]; // hands by how far he came and whether he won
  for (let row = 0; row < count; row++) {
    const id = handId[row]!;
    while (row + 1 < count && handId[row + 1] === id) row++; // the last decision knows how far he came
    hands++;
    playersDealt += players[row]!;
    result += resultBbX100[row]!;
    const hasSeenFlop = street[row]! > VOV_STREET.preflop;
    kinds[(hasSeenFlop ? 4 : 0) + (wentToShowdown[row] === 1 ? 2 : 0) + (resultBbX100[row]! > 0 ? 1 : 0)]!++;
  }
  const counts: Counts = { total_hands: hands, players_dealt: playersDealt, total_result_bb_x100: result };
  const bits = { saw_flop: 4, went_to_showdown: 2, has_won: 1 };
  const countWith = (wanted: number) =>
    kinds.reduce((sum, hands, kind) => sum + ((kind & wanted) === wanted ? hands : 0), 0);
  for (const { stat, opportunity, action } of HAND_STATS) {
    counts[`${stat}_opps`] = countWith(bits[opportunity]);
    counts[`${stat}_actions`] = countWith(bits[opportunity] | bits[action]);
  }
  return counts;
}
