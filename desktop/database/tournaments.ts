import type { TournamentEnd } from '../../bridge/requests';
import { toTwoDecimals } from '../../figures/rounding';
import type { HandRecord } from '../../handHistory/handRecord';
import { tournamentEndOfHand, tournamentResultOfHand } from '../../handHistory/tournamentResult';
import type { Connection } from './connection';
import { prepareHands } from './queries/hands';
import { prepareTournaments } from './queries/tournaments';
import { parseTournamentBuyIn, parseTournamentBuyInLabel } from './tournamentBuyIn';

const RESULT_PATTERNS = [
  '%finished the tournament%',
  '%wins the tournament%',
  '% for eliminating %',
  '% for splitting the elimination%',
];

/** What tournaments cost and brought, as their hands tell it. */
export function createTournaments(db: Connection) {
  const { readFirstLines, readEnds } = prepareTournaments(db);
  const { findHandsByText, getHand, updateHand } = prepareHands(db);

  return {
    /** Prices such as "$11" by session id. A session whose text tells none is left out. */
    getTournamentBuyIns(sessionIds: number[]): Record<number, string> {
      const labels = readFirstLines(sessionIds).map(({ id, text, ...parsed }) => [
        id,
        parseTournamentBuyInLabel(text ?? '', parsed),
      ]);
      return Object.fromEntries(labels.filter(([, label]) => label !== null));
    },

    /** How each session's tournament ended, as far as its hands tell it. */
    getTournamentEnds: (sessionIds: number[]): Record<number, TournamentEnd> =>
      Object.fromEntries(
        readEnds(sessionIds).map(({ id, record, isFinished, won }) => {
          const end = readRecord(record, hand => ({ ...tournamentEndOfHand(hand), price: priceOf(hand) }));
          const { place = null, isOver = false, price = null } = end ?? {};
          const net = price && isFinished ? { ...price, amount: toTwoDecimals((won ?? 0) - price.amount) } : null;
          return [id, { place, isOver, net }];
        }),
      ),

    /** Fills in the results of hands that were stored before there were columns for them. */
    backfillTournamentResults() {
      return db.transact(() => {
        const handIds = findHandsByText(RESULT_PATTERNS);
        const updated = handIds.filter(handId => {
          const result = readRecord(getHand(handId)!.raw_data, tournamentResultOfHand);
          if (!result) return false;
          updateHand(handId, { hero_tourney_won: result.winnings, hero_finished: result.isFinished ? 1 : 0 });
          return true;
        });
        return { scanned: handIds.length, updated: updated.length };
      });
    },
  };
}

const priceOf = ({ header, raw }: HandRecord) => parseTournamentBuyIn(raw?.original ?? '', header ?? {});

/** A damaged record tells nothing. */
function readRecord<Answer>(json: string, read: (record: HandRecord) => Answer): Answer | null {
  try {
    return read(JSON.parse(json));
  } catch {
    return null;
  }
}
