import type { ParsedInfo } from '../parsedHand';
import type { RoomFormat } from './format';
import { matchHeader, readBlinds, readDate, readGame, readNamedPrice, readStakesCurrency } from './game';
import { parsePlainHand } from './plainHand';

export const ggpoker: RoomFormat = {
  handStart: /Poker Hand #[A-Z]{0,4}\d/,
  readInfo,
  parseHand: text => parsePlainHand(text, readInfo(text)),
};

/**
 * "Poker Hand #RC1: Hold'em No Limit ($0.1/$0.25) - 2026/10/12 14:07:40"
 * "Poker Hand #TM1: Tournament #2, Daily Special $250 Hold'em No Limit - Level2 (60/120) - 2020/06/02 19:18:10"
 */
function readInfo(text: string): ParsedInfo {
  const [, handid = '', name = '', level = '', stakes = '', date = ''] = matchHeader(HEADER, text);
  const [, gameno] = /^Tournament #(\d+)/.exec(name) ?? [];
  return {
    handid,
    ...(gameno && { gameno }),
    room: 'ggpoker',
    gametype: gameno ? 'tournament' : 'cashgame',
    // A tournament's own name stands before the game and may name others.
    ...readGame(name.slice(-'Card Omaha Pot Limit'.length)),
    ...(gameno ? readNamedPrice(name) : { currency: readStakesCurrency(stakes) }),
    ...readBlinds(stakes),
    ...(level && { level }),
    ...readDate(date),
  };
}

const HEADER = /^Poker Hand #([A-Z]*\d+): +(.*?)(?: - Level ?(\d+))? ?\((\D{0,4}\d[\d.,]*\/[^-]*) - (\d{4}.*)/;
