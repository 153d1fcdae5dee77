import type { ParsedInfo } from '../parsedHand';
import type { RoomFormat } from './format';
import { matchHeader, readBlinds, readGame, readPrice, readStakesCurrency } from './game';
import { parsePlainHand } from './plainHand';

/** 888poker in all countries; its older files carry the name of its software, Cassava. */
export const poker888: RoomFormat = {
  handStart:
    /#Game No : \d{1,20}\s{1,4}\*{5} [^*\n]{1,40} Hand History for Game \d|\*{5} [^*\n]{1,40} Hand History for Game \d/,
  readInfo,
  parseHand: text => {
    // A hand ends with an amount in brackets. A text that breaks off within that amount would tell a smaller one.
    if (text.lastIndexOf('[') > text.lastIndexOf(']')) throw new Error('it ends in the middle of a line');
    return parsePlainHand(text, readInfo(text));
  },
};

/**
 * "***** 888poker Hand History for Game 1 *****"
 * "25/50 Blinds No Limit Holdem - *** 02 08 2026 09:01:09"
 * "Tournament #2 $5 + $1 - Table #1 8 Max (Real Money)" or "Table Plovdiv (Real Money)"
 */
function readInfo(text: string): ParsedInfo {
  const [, handid = '', stakes = '', game = '', date = '', table = ''] = matchHeader(HEADER, text);
  const [, gameno, price = ''] = /^Tournament #(\d+) (.*)/.exec(table) ?? [];
  const [day, month, year, hour, min, sec] = date.split(/[ :]/);
  return {
    handid,
    ...(gameno && { gameno }),
    room: '888poker',
    gametype: gameno ? 'tournament' : 'cashgame',
    ...readGame(game),
    ...(gameno ? readPrice(price) : { currency: readStakesCurrency(stakes) }),
    ...readBlinds(stakes),
    ...(sec && { year, month, day, hour, min, sec }),
  };
}

const HEADER = /Hand History for Game (\d+) .*\n(.*) Blinds (.*) - \*\*\* ?(.*)\n(.*)/;
