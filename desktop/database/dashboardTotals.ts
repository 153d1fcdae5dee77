/*
 * Turns one row per session into the figures of the dashboard: hands, winnings in big blinds,
 * money by currency and tournament results. Hand totals rest on what `countedPlay` picks from the
 * sessions, money on cash sessions outside play money, and tournaments on a read of their own.
 * That read happens only if a session is a tournament, and its failure leaves the other figures
 * standing.
 */
import type { DashboardStats, TournamentStats } from '../../bridge/requests';
import { toTwoDecimals } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { countedPlay, isTournamentGame } from '../../handHistory/countedPlay';
import { PLAY_MONEY } from '../../handHistory/parsedHand';
import type { Connection } from './connection';
import { prepareDashboardTotals, type SessionResult, type TournamentResult } from './queries/dashboardTotals';
import { roomDisplayName } from './roomDisplayName';
import { parseTournamentBuyIn } from './tournamentBuyIn';

/** The headline figures over all that the hero played. */
export function createDashboardTotals(db: Connection) {
  const totals = prepareDashboardTotals(db);

  // Null also when the read or the sums fail, so the page can't tell that from tournaments without
  // a known price. Only the warning does.
  function tournamentStats() {
    try {
      return computeTournamentStats(totals.readTournamentResults());
    } catch (error) {
      console.warn('[DatabaseService] Tournament totals failed (non-fatal):', error);
      return null;
    }
  }

  return {
    getDashboardStats(): DashboardStats {
      const sessions = totals.readSessionResults();
      const isCash = (session: SessionResult) => !isTournamentGame(session.game_type);
      // `totalHands` covers all sessions, while the hands behind `bb100` are the counted ones
      // only, so the two may differ. Without sessions `every` is true, and no tournaments are
      // read.
      return {
        ...totals.countSessions(),
        ...computeHandTotals(countedPlay(sessions)),
        totalHands: sumOf(sessions, session => session.hands),
        repeatedHands: sessions[0]?.copies ?? 0,
        ...computeProfitByCurrency(sessions.filter(session => isCash(session) && session.currency !== PLAY_MONEY)),
        tournaments: sessions.every(isCash) ? null : tournamentStats(),
      };
    },
  };
}

function computeHandTotals(counted: SessionResult[]) {
  // One tournament among the counted sessions makes the whole basis 'mtt' and sets both cash
  // figures to 0.
  const isCash = !counted.some(({ game_type }) => isTournamentGame(game_type));
  const hands = sumOf(counted, session => session.hands);
  const totalProfitBB = toTwoDecimals(sumOf(counted, session => session.wonBb));
  // The rate uses the rounded total: 12.5 bb over 250 hands make 5 per 100. No hands give 0, not
  // NaN.
  return {
    totalProfitBB,
    bb100: hands === 0 ? 0 : (totalProfitBB / hands) * 100,
    basis: isCash ? 'cash' : 'mtt',
    cashHands: isCash ? hands : 0,
    cashoutHands: isCash ? sumOf(counted, session => session.cashedOutHands) : 0,
  } satisfies Partial<DashboardStats>;
}

/** Amounts in different currencies are never added up. */
function computeProfitByCurrency(cash: SessionResult[]) {
  // Sessions without a result in money drop out here, so a currency that has no others isn't
  // listed.
  const priced = cash.filter(session => session.wonMoney !== null);
  const currencyOf = (session: SessionResult) => session.currency?.trim() || '$';
  // Ordered by hands played, not by amount: 100 and 50 hands in '$' come before 120 in '€'.
  const profitByCurrency = mostFirst(priced.map(session => [currencyOf(session), session.hands])).map(currency => {
    const own = priced.filter(session => currencyOf(session) === currency);
    return { currency, amount: toTwoDecimals(sumOf(own, session => session.wonMoney!)) };
  });
  // With two currencies there is no single total. It is null then, and the '$' beside it says
  // nothing about what was played.
  const only = profitByCurrency.length === 1 ? profitByCurrency[0] : undefined;
  return { totalProfitMoney: only?.amount ?? null, currency: only?.currency ?? '$', profitByCurrency };
}

/** Null when the price of no tournament is known. */
function computeTournamentStats(results: TournamentResult[]): TournamentStats | null {
  // A tournament whose buy-in can't be parsed leaves every figure below, even the count of other
  // currencies.
  const tournaments = results.flatMap(result => {
    const buyIn = parseTournamentBuyIn(result.head ?? '', result);
    return buyIn ? [{ ...result, ...buyIn, room: roomDisplayName(result.room) }] : [];
  });
  const [currency] = mostFirst(tournaments.map(tournament => [tournament.currency, 1]));
  if (currency === undefined) return null;

  // Only the most frequent currency is worked out. Of 5 tournaments in '$' and 2 in '€', the 5
  // count and the 2 are merely reported. `counted` can't be empty, so the average below is free of
  // a division by zero.
  const counted = tournaments.filter(tournament => tournament.currency === currency);
  const finished = counted.filter(tournament => tournament.isFinished);
  const roomsOf = (list: typeof counted) => mostFirst(list.map(({ room }) => [room, 1]));
  const roiBuyins = toTwoDecimals(sumOf(finished, ({ amount }) => amount));
  // A finished tournament without a recorded prize counts as 0 won, which lowers the return.
  const roiWon = toTwoDecimals(sumOf(finished, ({ won }) => won ?? 0));
  // The average buy-in takes unfinished tournaments too, the return only finished ones: 40 paid
  // and 50 won make 25. It is null when the finished ones cost nothing, or none is finished.
  return {
    currency,
    abi: toTwoDecimals(sumOf(counted, ({ amount }) => amount) / counted.length),
    abiTournaments: counted.length,
    abiRooms: roomsOf(counted),
    roi: roiBuyins === 0 ? null : ((roiWon - roiBuyins) / roiBuyins) * 100,
    roiTournaments: finished.length,
    roiRooms: roomsOf(finished),
    roiBuyins,
    roiWon,
    otherCurrencyTournaments: tournaments.length - counted.length,
  };
}

/** Names by how often they count, the most frequent first. */
function mostFirst(counts: [name: string, count: number][]): string[] {
  // The map keeps the order of arrival and the sort is stable, so among equals the name met first
  // stays first.
  const totals = new Map<string, number>();
  for (const [name, count] of counts) totals.set(name, (totals.get(name) ?? 0) + count);
  return [...totals].sort(([, a], [, b]) => b - a).map(([name]) => name);
}
