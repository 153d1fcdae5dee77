/*
 * Flattens a hand record into one row of strings, numbers and nulls. The parts of the record are
 * read through optional access, so an absent one leads to a default instead of an exception.
 * Identity and time come from the header, the yes-or-no columns of play and flop from `info`, and
 * the tournament winnings from `tournamentResultOfHand`.
 */
import type { HandRecord } from './handRecord';
import { tournamentResultOfHand } from './tournamentResult';

/** What the `hands` table keeps of a hand in columns of its own, so that lists and totals never read the record. */
export type IndexedHandFields = {
  hand_id: string;
  room: string;
  timestamp: string;
  hero_position: string | null;
  hero_cards: string | null;
  /**
   * Also 0 when the record has no result, so a missing figure looks like an even hand.
   */
  hero_winning_bb: number;
  total_pot_bb: number;
  is_vpip: 0 | 1;
  is_pfr: 0 | 1;
  pot_type: string | null;
  effective_stack: number | null;
  is_showdown: 0 | 1;
  is_rainbow: 0 | 1;
  is_two_tone: 0 | 1;
  is_monotone: 0 | 1;
  is_broadway: 0 | 1;
  is_paired: 0 | 1;
  is_three_of_a_kind: 0 | 1;
  highest_card: string | null;
  tournament_id: string | null;
  /**
   * The hero's name, not an amount.
   */
  cashout_hero: string | null;
  hero_tourney_won: number | null;
  /**
   * Null without a tournament result, 0 with one whose `isFinished` is not true.
   */
  hero_finished: 0 | 1 | null;
};

/** `undatedAtMs` dates a hand whose text has no time. Records from outside may lack any part. */
export function extractIndexedFields(record: Partial<HandRecord>, undatedAtMs: number): IndexedHandFields {
  const { header, info, preflopSummary, totalPot, playerChips } = record;
  const cards = preflopSummary?.cards;
  const isTournament = header?.gametype === 'tournament';
  const hero = playerChips?.find(player => player.hero);
  const result = tournamentResultOfHand(record);
  // `||` also replaces 0 and the empty string, `??` only null and undefined: an effective stack of
  // 0 turns into null, while winnings of 0 stay 0.
  return {
    hand_id: String(header?.handid ?? ''),
    room: header?.room || 'unknown',
    timestamp: new Date(header?.timestamp || undatedAtMs).toISOString(),
    hero_position: info?.heroPos || null,
    hero_cards: cards ? cards.card1 + cards.card2 : null,
    hero_winning_bb: info?.heroWinningBB || 0,
    total_pot_bb: totalPot?.bb ?? 0,
    is_vpip: flag(info?.isVPIP),
    is_pfr: flag(info?.isPFR),
    pot_type: info?.potType || null,
    effective_stack: info?.effStack || null,
    is_showdown: flag(info?.sawShowdown),
    is_rainbow: flag(info?.isRainbow),
    is_two_tone: flag(info?.isTwoTones),
    is_monotone: flag(info?.isMonoTone),
    is_broadway: flag(info?.isBroadway),
    is_paired: flag(info?.isPaired),
    is_three_of_a_kind: flag(info?.isThreeOfAKind),
    highest_card: info?.highestCard || null,
    tournament_id: isTournament && header.gameno !== undefined ? String(header.gameno) : null,
    cashout_hero: info?.heroCashedOut ? (hero?.name ?? null) : null,
    hero_tourney_won: result?.winnings ?? null,
    hero_finished: result && flag(result.isFinished),
  };
}

/**
 * Only a real `true` counts: 1 or "true" in a record from outside gives 0.
 */
const flag = (value: boolean | undefined) => (value === true ? 1 : 0);
