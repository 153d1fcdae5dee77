/*
 * Answers questions about what the hero did in one session or over a stretch of time. The reads
 * start from the same awaited set of decisions, narrow it by session or by start and end, and pass
 * the result with the dictionaries to counting functions that do the grouping. Decisions are
 * columns side by side, so a row number is valid just for the set it was selected from. Session
 * insights also need the results of the hands, which are read from the database by session.
 */
import type { SpotStreet } from '../../classification/spotIds';
import { buildSessionInsightCards } from '../../insights/sessions/sessionCards';
import type { SessionInsightData } from '../../insights/sessions/sessionData';
import type { Connection } from '../database/connection';
import { takeDecisions } from './decisionColumns';
import { type Decisions, groupDecisions, inOrderOf, selectDecisions } from './decisions';
import type { HeroDecisions } from './heroDecisions';
import { countLines } from './patterns';
import { type Dictionaries, prepareDictionaries } from './queries/dictionaries';
import { prepareSessionHands } from './queries/sessionHands';
import type { AsyncRead } from './reads';
import { countConditionalStats, detailSpots, findHeadlines, summarizeSpots } from './spotSummaries';
import { startOfPeriod } from './startOfPeriod';
import { totalResultBb } from './tally';

const LEAST_IN_LINES = { line: 8, board: 5 };
const MOST_LINES = 200;
/**
 * The sizes are held in hundredths of a percent of the pot, so 10,000 is a bet of exactly the pot.
 * The comparison below is strict: 10,000 is no overbet, 12,500 (125 %) is one.
 */
const POT_PCT_X100 = 10_000;

/** What the hero did in a session, or over a period. */
export function createSessionSummaries(db: Connection, { getHeroDecisions }: HeroDecisions) {
  const { readDictionaries } = prepareDictionaries(db);
  const { getHandResults } = prepareSessionHands(db);

  // The session is matched row by row on its column after an empty selection has given the row
  // numbers. The result is a set of its own with new row numbers, so later selections must read
  // their columns from it and not from the full set.
  async function decisionsOfSession(sessionId: number) {
    const all = await getHeroDecisions();
    return takeDecisions(
      all,
      selectDecisions(all, {}).filter(row => all.sessionId[row] === sessionId),
    );
  }
  // A missing bound leaves that side open. With both missing the full set is handed on as it is,
  // without a copy, so callers must not change what they get.
  async function decisionsSince(startDate: string | null | undefined, endDate?: string | null) {
    const all = await getHeroDecisions();
    const since = startOfPeriod(startDate);
    // Date.parse gives milliseconds, while the bounds are in whole seconds: 1970-01-02 parses to
    // 86,400,000 and becomes 86,400. A date without a time means midnight UTC at the start of that
    // day.
    const until = endDate ? Math.floor(Date.parse(endDate) / 1000) : null;
    const isAllTime = since === null && until === null;
    return isAllTime ? all : takeDecisions(all, selectDecisions(all, { since, until }));
  }

  const getSessionInsights: AsyncRead<'getSessionInsights'> = async sessionId => {
    const played = countSession(await decisionsOfSession(sessionId), readDictionaries());
    return buildSessionInsightCards({ ...played, handResults: getHandResults(sessionId) });
  };
  const getSessionSpotSummary: AsyncRead<'getSessionSpotSummary'> = async sessionId =>
    mostPlayedFirst(summarizeSpots(await decisionsOfSession(sessionId), readDictionaries()));
  const getCrossSessionSpotSummary: AsyncRead<'getCrossSessionSpotSummary'> = async period => {
    const decisions = await decisionsSince(period?.startDate, period?.endDate);
    // The limit counts actions and not spots, and it is applied before this sorting, while the
    // actions still stand in street order.
    return mostPlayedFirst(summarizeSpots(decisions, readDictionaries(), period?.limit));
  };

  const getHandIdsForSpot: AsyncRead<'getHandIdsForSpot'> = async (sessionId, spotType, action) => {
    const decisions = await decisionsOfSession(sessionId);
    const rows = selectDecisions(decisions, { spotType, action });
    // A hand can meet the same spot and action more than once, so its id is made unique. The
    // comparator is needed because a plain sort compares numbers as text and would put 10 before
    // 9.
    return [...new Set(Array.from(rows, row => decisions.handId[row]!))].sort((a, b) => a - b);
  };

  const getCrossSessionSpotDetails: AsyncRead<'getCrossSessionSpotDetails'> = async startDate =>
    detailSpots(await decisionsSince(startDate), readDictionaries());
  const getDashboardHeadlines: AsyncRead<'getDashboardHeadlines'> = async startDate =>
    findHeadlines(await getHeroDecisions(), { since: startOfPeriod(startDate) }, readDictionaries());
  const getHeroLineInsights: AsyncRead<'getHeroLineInsights'> = async startDate =>
    countLines(await decisionsSince(startDate), readDictionaries(), { least: LEAST_IN_LINES, mostLines: MOST_LINES });
  const getActionConditionalStats: AsyncRead<'getActionConditionalStats'> = async startDate =>
    countConditionalStats(await decisionsSince(startDate), readDictionaries());

  return {
    getSessionInsights,
    getSessionSpotSummary,
    getHandIdsForSpot,
    getCrossSessionSpotSummary,
    getCrossSessionSpotDetails,
    getDashboardHeadlines,
    getHeroLineInsights,
    getActionConditionalStats,
  };
}

/**
 * Sorts the given array in place, which is harmless for the freshly built summaries passed here.
 * The sort is stable, so spots with equal counts keep their street order.
 */
const mostPlayedFirst = <Spot extends { opps: number }>(spots: Spot[]) => spots.sort((a, b) => b.opps - a.opps);

/** What the cards about a session need of the hero's decisions. */
function countSession(
  decisions: Decisions,
  { spotTypes, actions, streets }: Dictionaries,
): Omit<SessionInsightData, 'handResults'> {
  const bySpot = inOrderOf(groupDecisions(decisions, { by: ['spotType', 'action'] }), group => [
    group.spotType,
    group.action,
  ]);
  const byStreet = inOrderOf(groupDecisions(decisions, { by: ['street'] }), group => [group.street]);
  return {
    spotActions: bySpot.map(({ spotType, action, opps }) => {
      // The spot type of each group has to be in the dictionary, since taking fields from
      // undefined would throw.
      const { display_name, street } = spotTypes.get(spotType)!;
      const rows = [...selectDecisions(decisions, { spotType, action })];
      // The action count is of decisions, while the hand ids are unique, so three decisions in two
      // hands give a count of 3 and two ids.
      return {
        spotTypeId: spotType,
        displayName: display_name,
        street,
        actionLabel: actions.get(action)!,
        actionCount: opps,
        handIds: [...new Set(rows.map(row => decisions.handId[row]!))],
        overbetCount: rows.filter(row => decisions.takenSizePctX100[row]! > POT_PCT_X100).length,
      };
    }),
    streetPnl: byStreet.map(group => ({
      street: streets.get(group.street) as SpotStreet,
      decisions: group.opps,
      netResultBb: totalResultBb(group),
    })),
  };
}
