import type { HandRecord } from '../../handHistory/handRecord';
import type { SessionStats } from '../../handHistory/sessionStats';
import { request } from './request';

/** Hand histories that are only read, not stored. */
export const parserRequests = {
  'parser:parseFile': request<(filePath: string) => ParseResult>(),
  'parser:parseContent': request<(text: string) => ParseResult>(),
};

/** What a file or a pasted text holds. `room` and `gameType` are those of its first hand, "unknown" without one. */
export type ParseResult = {
  /** In the order of time. */
  hands: HandRecord[];
  handCount: number;
  room: string;
  gameType: string;
  vpipHands: number;
  pfrHands: number;
  sessionStats: SessionStats;
  /** Only when there is no hand. */
  errors?: string[];
};
