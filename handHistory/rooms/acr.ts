/*
 * Splits the header line into the facts of the hand, on which the general reader then builds the
 * rest.
 */
import type { ParsedInfo } from '../parsedHand';
import type { RoomFormat } from './format';
import { matchHeader, readBlinds, readDate, readGame, readNamedPrice, readStakesCurrency } from './game';
import { parsePlainHand } from './plainHand';

/** Americas Cardroom and the other rooms of the Winning network. */
export const acr: RoomFormat = {
  handStart: /Game Hand #\d{1,20} - |Hand #\d{1,20} - /,
  readInfo,
  parseHand: text => parsePlainHand(text, readInfo(text)),
};

/**
 * "Hand #1 - Holdem(No Limit) - $0.05/$0.10 - 2019/06/28 02:38:17 UTC"
 * "Game Hand #1 - $5,000 GTD Tournament #2 - Holdem(No Limit) - Level 10 (3000.00/6000.00)- 2022/07/11 01:11:44 UTC"
 */
function readInfo(text: string): ParsedInfo {
  const [, handid = '', name = '', game = '', level = '', stakes = '', date = ''] = matchHeader(HEADER, text);
  const [, gameno] = /Tournament #(\d+)/.exec(name) ?? [];
  // A tournament's blinds carry no currency sign and would pass for play money, so its currency
  // comes only with a price found in the name.
  return {
    handid,
    ...(gameno && { gameno }),
    room: 'acr',
    gametype: gameno ? 'tournament' : 'cashgame',
    ...readGame(game),
    ...(gameno ? readNamedPrice(name) : { currency: readStakesCurrency(stakes) }),
    ...readBlinds(stakes),
    ...(level && { level }),
    ...readDate(date),
  };
}

/**
 * The optional second group is a tournament's name with its dash; in a cash game no bracket
 * follows the stakes, so it stays empty. The blank before the date's dash may be missing:
 * "6000.00)- 2022".
 */
const HEADER = /Hand #(\d+) - (.*? - )?([^-\n]*\([^()\n]*\)) - (?:Level (\d+) )?(.*?) ?- (\d{4}.*)/;
