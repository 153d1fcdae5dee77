/*
 * Builds one report from the hands in the database, or an empty one while there are too few. The
 * count comes first and decides; only past that gate are the counted results, table sums, played
 * hours and regulars read and passed to their builders.
 */
import type { GlobalIntelReport } from '../../bridge/requests';
import { buildRegsLedger } from '../../insights/sessions/archive/regsLedger';
import { buildSchedule } from '../../insights/sessions/archive/schedule';
import { buildTableCountRoi } from '../../insights/sessions/archive/tableCountRoi';
import { buildTrueWinRate } from '../../insights/sessions/archive/trueWinRate';
import type { Connection } from '../database/connection';
import { readPlayedHours } from './playedHours';
import { prepareArchive } from './queries/archive';
import { prepareCountedHands } from './queries/countedHands';

/**
 * The test is a strict less-than: 1999 hands give the empty report, 2000 the full one.
 */
const LEAST_HANDS = 2000;

export const emptyGlobal = (totalHands = 0): GlobalIntelReport => ({
  totalHands,
  sufficient: false,
  trueWinRate: null,
  tableCountRoi: null,
  schedule: null,
  regsLedger: null,
});

/** What all hands together say. */
export function createGlobalIntel(db: Connection) {
  const archive = prepareArchive(db);
  const counted = prepareCountedHands(db);

  return {
    getGlobalIntel(): GlobalIntelReport {
      const totalHands = archive.countHands();
      if (totalHands < LEAST_HANDS) return emptyGlobal(totalHands);
      // When these results are not from cash games, the win rate stays null although the report
      // says sufficient.
      const results = counted.sumCountedHands();
      return {
        totalHands,
        sufficient: true,
        trueWinRate: results.isCash ? buildTrueWinRate(results) : null,
        tableCountRoi: buildTableCountRoi(archive.sumByTableCount()),
        schedule: buildSchedule(counted.sumsOfSessions().flatMap(readPlayedHours)),
        regsLedger: buildRegsLedger(archive.getRegulars()),
      };
    },
  };
}
