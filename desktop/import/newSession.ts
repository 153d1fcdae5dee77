import { basename } from 'node:path';
import type { NewSession } from '../database/queries/sessions';
import type { ReadHand } from './handFile';

/**
 * The session of a file or of a slice of it, with the first of its hands. The others are counted, and its hash is written,
 * when all of them are stored.
 */
export function newSession(path: string, slicePath: string | null, hands: ReadHand[]): NewSession {
  const { header, columns } = hands[0]!;
  return {
    local_id: `session_${Date.now()}_${Math.random().toString(36).slice(2, 11)}`,
    remote_id: null,
    filename: basename(slicePath ?? path),
    file_path: slicePath ?? path,
    source_file_path: slicePath && path,
    file_hash: null,
    title: null,
    room: header.room,
    game_type: header.gametype,
    stakes: `${header.sb}/${header.bb}`,
    currency: header.currency,
    hand_count: 0,
    vpip_hands: 0,
    hero_win_loss_bb: 0,
    vpip_pct: 0,
    pfr_pct: 0,
    three_bet_pct: 0,
    aggression: null,
    // The hands are in the order of time.
    session_start: columns.timestamp,
    session_end: hands.at(-1)!.columns.timestamp,
    sync_status: 'pending',
    synced_at: null,
  };
}
