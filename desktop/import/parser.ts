/*
 * Turns a hand history, given as text or as the path of a file, into its hands with room, game
 * type and session figures. A file is decoded and then goes the way of a text, so both give the
 * same answer. Failures are logged and thrown again with a prefix, whereas a text without hands
 * gives a normal result that carries `errors`.
 */
import { readFile } from 'node:fs/promises';
import type { ParseResult } from '../../bridge/requests/parser';
import { decodeText } from '../../handHistory/decodeText';
import type { HandRecord } from '../../handHistory/handRecord';
import { processHands } from '../../handHistory/processHands';
import { calculateSessionStats } from '../../handHistory/sessionStats';
import { REASON_TEXTS } from './broughtNothing';

export type ParserService = ReturnType<typeof createParserService>;

let service: ParserService | undefined;

/** The one service of this process. */
export function getParserService(): ParserService {
  service ??= createParserService();
  return service;
}

function createParserService() {
  console.info('[ParserService] Ready');

  function parseContent(text: string): ParseResult {
    console.info('[ParserService] Parsing content');
    try {
      const hands = processHands(text);
      if (hands.length > 0) console.info(`[ParserService] Successfully parsed ${hands.length} hands`);
      return toParseResult(hands);
    } catch (error) {
      console.error('[ParserService] Error parsing content:', error);
      throw new Error(`Failed to parse content: ${(error as Error).message}`);
    }
  }

  async function parseFile(path: string): Promise<ParseResult> {
    try {
      return parseContent(decodeText(await readFile(path)));
    } catch (error) {
      // A failure inside `parseContent` passes through here as well, so it is logged twice and its
      // message has both prefixes.
      console.error('[ParserService] Error reading file:', error);
      throw new Error(`Failed to read file: ${(error as Error).message}`);
    }
  }

  return { parseContent, parseFile };
}

function toParseResult(hands: HandRecord[]): ParseResult {
  const sessionStats = calculateSessionStats(hands);
  const { handCount, vpipHands, pfrHands } = sessionStats;
  // The first hand speaks for the whole text. Without hands there is no header, and room and game
  // type become "unknown".
  const header = hands[0]?.header;
  return {
    hands,
    handCount,
    room: header?.room || 'unknown',
    gameType: header?.gametype ?? 'unknown',
    vpipHands,
    pfrHands,
    sessionStats,
    ...(handCount === 0 && { errors: [REASON_TEXTS.no_hands] }),
  };
}
