/*
 * Reads the older layout in two steps. The general reader builds the hand with the help of
 * `readOwnLine`, which takes rake, hero, shown cards and winnings from lines worded in this
 * layout's own way. Then `parseHand` sets the table name and the hole cards from the whole text.
 */
import type { ParsedHand, ParsedInfo, SourceLine } from '../parsedHand';
import { readAmount } from './amounts';
import { holeCards, readCards } from './cards';
import type { RoomFormat } from './format';
import { matchHeader, readBlinds, readDate, readGame, readNamedPrice } from './game';
import { parsePlainHand } from './plainHand';

/** What the Winning network wrote until 2019: "Player anna folds". */
export const acrOld: RoomFormat = {
  handStart: /Game started at: \d/,
  readInfo,
  parseHand,
};

/**
 * "Game started at: 2014/3/25 20:35:20"
 * "Game ID: 1 0.10/0.25 Cristalite (JP) - CAP - 6-Max (Hold'em)"
 */
function readInfo(text: string): ParsedInfo {
  const [, date = '', handid = '', stakes = '', table = '', game = ''] = matchHeader(HEADER, text);
  // A tournament has no table name, or one that ends with the table's number.
  const isTournament = table.trim() === '' || /Table \d+ *$|Tournament|GTD/i.test(table);
  // The order matters: `readGame` calls a bare "Hold'em" fixed limit, and the later `limit`
  // corrects that. Cash stakes such as "0.10/0.25" have no sign, so the dollar is set here.
  return {
    handid,
    room: 'acr',
    gametype: isTournament ? 'tournament' : 'cashgame',
    ...readGame(game),
    ...(game.includes('Limit') ? {} : { limit: 'nolimit' }),
    ...(isTournament ? readNamedPrice(table) : { currency: '$' }),
    ...readBlinds(stakes),
    ...readDate(date),
  };
}

/**
 * The table name runs up to the last opening bracket, so "Cristal (JP) - CAP - 6-Max" keeps its
 * own brackets.
 */
const HEADER = /^Game started at: (.*)\nGame ID: (\d+) (\S+) (.*)\((.*)\)/;

function parseHand(text: string): ParsedHand {
  const hand = parsePlainHand(text, readInfo(text), readOwnLine);
  hand.table.name = matchHeader(HEADER, text)[4]?.trim();
  const dealt = text.matchAll(/^Player .* received card: (\[.*\])/gm);
  // Each card has a line of its own, so "[Ah]" and "[Kd]" are joined before they can count as two
  // hole cards.
  hand.holecards = holeCards(Array.from(dealt, ([card]) => readCards(card)).flat());
  return hand;
}

/** Only the summary tells the cards and the winnings: "*Player anna shows: a pair [Ah Ad]. Bets: 2. Collects: 4. Wins: 2." */
function readOwnLine(hand: ParsedHand, source: SourceLine): boolean {
  const line = source.raw;
  if (line.startsWith('Pot: ')) {
    // Starting at "Rake " skips the pot: "Pot: 15.50. Rake 0.49" gives 0.49.
    if (line.includes('Rake ')) hand.info.rake = readAmount(line, line.indexOf('Rake '));
    return true;
  }
  const received = line.indexOf(' received card: ');
  if (received !== -1) hand.hero = line.slice('Player '.length, received);

  const collects = line.lastIndexOf(' Collects: ');
  // A winner's line begins with an asterisk, which shifts the name by one. The blank after the
  // name keeps "ann" from matching "anna".
  const player =
    collects === -1
      ? undefined
      : hand.seats.find(seat => line.startsWith(`Player ${seat.player} `, line[0] === '*' ? 1 : 0))?.player;
  if (player === undefined) return false;
  const amount = readAmount(line, collects);
  // The search starts behind the name, or the brackets of "cleo [x]" would be taken for the cards.
  const cards = holeCards(readCards(line, line.indexOf(player) + player.length));
  if (cards) hand.showdown.push({ player, type: 'show', ...cards, metadata: source });
  if (amount > 0) hand.showdown.push({ player, type: 'collect', amount, metadata: source });
  if (cards) hand.summary.push({ player, type: 'showed', ...(amount > 0 && { amount, won: true }), ...cards });
  else if (amount > 0) hand.summary.push({ player, type: 'collected', amount });
  return true;
}
