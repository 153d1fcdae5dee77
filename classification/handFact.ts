/*
 * Flattens a parsed hand into one database row: labels become numeric ids through the lookup
 * functions, big-blind amounts become whole tenths or hundredths, and streets seen become flags.
 * The database ids and the clock come from the caller.
 */
import { toWhole } from '../figures/rounding';
import type { HandRecord } from '../handHistory/handRecord';
import { flopClassId } from './boardClass';
import { CLASSIFIER_VERSION, positionId, potFamilyId, roomIdHash, stackBucket } from './dimensions';
import type { HandFact } from './facts';
import { handClassId } from './handClass';

/** A hand without a time of its own counts as played now. */
export function buildHandFact(hand: HandRecord, handDbId: number, sessionId: number, nowMs: number): HandFact {
  const { header, info, preflopSummary, playerChips } = hand;
  // A count of 0 or none in the header falls back to the number of seats listed; heads-up and
  // table size build on the result.
  const playersDealt = header.players || playerChips.length;
  // Scaled first because `stackBucket` compares tenths: 25 big blinds give 250, which is not below
  // 250, so bucket 3.
  const effStackBbX10 = toWhole(info.effStack * 10);
  // An unknown hero hand has class 0, stored as null.
  return {
    hand_id: handDbId,
    session_id: sessionId,
    ts: Math.floor((header.timestamp ?? nowMs) / 1000),
    room_id: roomIdHash(header.room),
    table_size: header.maxseats || playersDealt,
    is_hu: playersDealt === 2 ? 1 : 0,
    players_dealt: playersDealt,
    hero_pos_id: positionId(info.heroPos),
    hero_cards_id: handClassId(preflopSummary.cards?.card1, preflopSummary.cards?.card2) || null,
    pot_family_id: potFamilyId(info.potType),
    preflop_line_id: null,
    eff_stack_bb_x10: effStackBbX10,
    stack_bucket_id: stackBucket(effStackBbX10),
    flop_board_class_id: info.sawFlop ? flopClassId(hand) : null,
    turn_dynamic_id: null,
    river_dynamic_id: null,
    saw_flop: info.sawFlop ? 1 : 0,
    saw_turn: info.sawTurn ? 1 : 0,
    saw_river: info.sawRiver ? 1 : 0,
    saw_showdown: info.sawShowdown ? 1 : 0,
    hero_result_bb_x100: toWhole(info.heroWinningBB * 100),
    classifier_version: CLASSIFIER_VERSION,
  };
}
