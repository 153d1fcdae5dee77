import type { ParsedInfo } from '../parsedHand';
import type { RoomFormat } from './format';
import { matchHeader, readBlinds, readDate, readGame, readPrice, readStakesCurrency } from './game';
import { parsePlainHand } from './plainHand';

/** The clients of all countries, and of the sites whose players sit at the same tables. */
export const pokerstars: RoomFormat = {
  handStart:
    /(?:PokerStars|Betfair|Paddy Power|Sky Poker|FanDuel|Sisal|Full ?Tilt) (?:Zoom |Home )?(?:Hand|Game|Game Hand) #\d/,
  readInfo,
  parseHand: text => parsePlainHand(text, readInfo(text)),
};

/**
 * "PokerStars Hand #1:  Hold'em No Limit ($0.01/$0.02 USD) - 2021/02/10 15:46:32 WET [2021/02/10 10:46:32 ET]"
 * "PokerStars Hand #1: Tournament #2, $2+$0.20 USD Hold'em No Limit - Level I (10/20) - 2013/05/26 19:59:48 ET"
 */
function readInfo(text: string): ParsedInfo {
  const [, handid = '', game = '', stakes = '', date = ''] = matchHeader(HEADER, text);
  const [, gameno, entry = ''] = TOURNAMENT.exec(game) ?? [];
  const [, level] = / Level ([IVXLC\d]+)/.exec(game) ?? [];
  return {
    handid,
    ...(gameno && { gameno }),
    room: 'pokerstars',
    gametype: gameno ? 'tournament' : 'cashgame',
    // Mixed games say in brackets what is played: "HORSE (Hold'em Limit, $1/$2)", "Mixed NLH/PLO (Hold'em No Limit)".
    ...readGame(stakes.includes('Limit') ? stakes : game.slice(game.lastIndexOf('(') + 1)),
    ...(gameno ? readPrice(entry) : { currency: readStakesCurrency(stakes) }),
    ...readBlinds(stakes),
    ...(level && { level }),
    ...readDate(date),
  };
}

const HEADER = /^.{1,40}#(\d+): +(.*)\(([^()\n]*)\)(?: \[[^\]\n]*\])? +- (.*)/;
const TOURNAMENT = /Tournament #(\d+), (.*)/;
