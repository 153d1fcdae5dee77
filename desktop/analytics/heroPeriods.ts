/*
 * Computes the hero's statistics from his decisions in memory, for all time or since a start date.
 * Idle hands come from the database and are added to the totals, then the row goes through the
 * shared aggregation. The rate of the counted hands is laid over the result. Answers go through
 * readPatterns under a key that holds the start date.
 */
import type { HeroPlayerStats } from '../../bridge/requests';
import { aggregatePlayerStatsRows, type PlayerStatsRow } from '../../classification/playerStatsRow';
import { HANDS_AT, tablesWith } from '../../classification/tables';
import type { Connection } from '../database/connection';
import { takeDecisions } from './decisionColumns';
import { type Decisions, selectDecisions } from './decisions';
import type { HeroDecisions } from './heroDecisions';
import type { createPatternsCache } from './patternsCache';
import { countPlayer } from './playerCounts';
import { prepareCountedHands } from './queries/countedHands';
import { prepareHeroSpots } from './queries/heroSpots';
import { preparePlayers } from './queries/players';
import type { AsyncRead } from './reads';
import { startOfPeriod } from './startOfPeriod';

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
    // Awaited before readPatterns, so the callback can count without a wait of its own.
    const all = await getHeroDecisions();
    return readPatterns(`hero statistics:${startDate ?? ''}`, () => countStats(all, startOfPeriod(startDate)));
  };

  function countStats(all: Decisions, since: number | null): HeroPlayerStats | null {
    const decisions = since === null ? all : takeDecisions(all, selectDecisions(all, { since }));
    // The double cast hides fields that are not set here: a column the aggregation begins to read
    // would arrive as undefined without a type error.
    const row = {
      room_id: null,
      ...countPlayer(decisions),
      sessions_seen: new Set(decisions.sessionId.subarray(0, decisions.count)).size,
    } as Partial<PlayerStatsRow> as PlayerStatsRow;
    for (const { players, hands, resultBbX100 } of countIdleHands(since ?? 0)) {
      row.total_hands += hands;
      row.total_result_bb_x100 += resultBbX100;
      const tables = tablesWith(players);
      // Six-handed hands go into the total alone, the other kinds also into their own column.
      if (tables !== 'sixMax') row[HANDS_AT[tables]] += hands;
    }
    // Checked after the idle hands are added, so a period with nothing but those still has
    // statistics.
    if (row.total_hands === 0) return null;
    const screen_names = getHeroPlayerNames();
    const name = screen_names.length === 1 ? screen_names[0]! : 'Hero';
    // The period starts in seconds while Date takes milliseconds: 86400 becomes
    // 1970-01-02T00:00:00.000Z.
    const rate = rateCountedHands(since === null ? undefined : new Date(since * 1000).toISOString());
    // The rate is spread last, so it wins where the aggregate has a field of the same name.
    return { ...aggregatePlayerStatsRows([row], name)!, ...rate, screen_names };
  }
  return { getHeroStatsSince, getHeroPlayerStats: () => getHeroStatsSince() };
}
