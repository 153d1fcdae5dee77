/*
 * Recognises hands of this room and reads their header into the info that `parsePlainHand` needs
 * for the rest of the text. Tournaments also need the table line, so `readInfo` must get the whole
 * hand.
 */
import type { ParsedInfo } from '../parsedHand';
import { readAmount } from './amounts';
import type { RoomFormat } from './format';
import { matchHeader, readDate, readGame, readPrice, readStakesCurrency } from './game';
import { parsePlainHand } from './plainHand';

export const winamax: RoomFormat = {
  handStart: /Winamax Poker - (?!Tournament summary)/,
  readInfo,
  parseHand: text => parsePlainHand(text, readInfo(text)),
};

/**
 * "Winamax Poker - CashGame - HandId: #1-2-3 - Holdem no limit (0.02€/0.05€) - 2024/10/08 17:34:46 UTC"
 * "Winamax Poker - Tournament "Fish" buyIn: 18€ + 2€ level: 11 - HandId: #1-2-3 - Holdem no limit (140/600/1200) - ..."
 */
function readInfo(text: string): ParsedInfo {
  const [, kind = '', handid = '', game = '', stakes = '', date = ''] = matchHeader(HEADER, text);
  const [, price, level] = /" buyIn: (.*) level: (\d+)/.exec(kind) ?? [];
  // A ticket is a price too, so only a missing one means a cash game.
  const isTournament = price !== undefined;
  // The tournament's number stands in the second line only: "Table: 'Fish(180691328)#003' 6-max".
  const [, gameno] = isTournament ? (TOURNAMENT_TABLE.exec(text) ?? []) : [];
  // `map` also passes an index, which `readAmount` would take for the position to start from.
  const amounts = stakes.split('/').map(amount => readAmount(amount));
  // Read from the end, as the ante is optional: 140/600/1200 gives 1200, 600 and 140, but 75/150
  // leaves the ante undefined.
  const [bb = 0, sb = 0, ante] = amounts.reverse();
  return {
    handid,
    ...(gameno && { gameno }),
    room: 'winamax',
    gametype: isTournament ? 'tournament' : 'cashgame',
    ...readGame(game),
    ...(isTournament ? readPrice(price) : { currency: readStakesCurrency(stakes) }),
    sb,
    bb,
    ...(ante && { ante }),
    ...(level && { level }),
    ...readDate(date),
  };
}

const HEADER = /^Winamax Poker - (.*) - HandId: #([\d-]+) - (.*) \((.*)\) - (.*)/;
const TOURNAMENT_TABLE = /\nTable: .*\((\d+)\)#/;
