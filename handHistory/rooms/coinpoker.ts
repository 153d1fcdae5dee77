/*
 * Takes the header line apart and leaves the rest of the hand to the general reader, which gets
 * the result as its starting point.
 */
import type { ParsedInfo } from '../parsedHand';
import type { RoomFormat } from './format';
import { matchHeader, readBlinds, readDate, readGame, readNamedPrice, readStakesCurrency } from './game';
import { parsePlainHand } from './plainHand';

export const coinpoker: RoomFormat = {
  handStart: /CoinPoker Hand #\w/,
  readInfo,
  parseHand: text => parsePlainHand(text, readInfo(text)),
};

/** "CoinPoker Hand #1: NLH (₮0.02/₮0.05) 2026/06/07 19:20:28 CEST" */
function readInfo(text: string): ParsedInfo {
  const [, handid = '', game = '', stakes = '', date = ''] = matchHeader(HEADER, text);
  const [, gameno] = /Tournament #?(\w+)/i.exec(game) ?? [];
  return {
    handid,
    ...(gameno && { gameno }),
    room: 'coinpoker',
    gametype: gameno ? 'tournament' : 'cashgame',
    ...readGame(game),
    ...(gameno ? readNamedPrice(game) : { currency: readStakesCurrency(stakes) }),
    ...readBlinds(stakes),
    ...readDate(date),
  };
}

/**
 * The second group reaches to the last bracket before the date. In a tournament it holds the name
 * as well, so game, number and price are all searched for in it.
 */
const HEADER = /^CoinPoker Hand #(\w+): +(.*)\(([^()\n]*)\)[ -]*(\d{4}.*)/;
