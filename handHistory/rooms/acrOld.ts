import type { ParsedHand, ParsedInfo } from '../parsedHand';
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

const HEADER = /^Game started at: (.*)\nGame ID: (\d+) (\S+) (.*)\((.*)\)/;

function parseHand(text: string): ParsedHand {
  const hand = parsePlainHand(text, readInfo(text));
  hand.table.name = HEADER.exec(text)?.[4]?.trim();
  const dealt = [...text.matchAll(/^Player (.*) received card: (\[.*\])/gm)];
  if (dealt[0]) hand.hero = dealt[0][1];
  hand.holecards = holeCards(dealt.flatMap(([, , card = '']) => readCards(card)));

  const lines = text.split('\n');
  lines.forEach((raw, lineno) => {
    if (raw.startsWith('Pot: ') && raw.includes('Rake ')) hand.info.rake = readAmount(raw, raw.indexOf('Rake '));
    const [, player, result = '', collected = ''] = RESULT.exec(raw) ?? [];
    if (!player) return;
    const metadata = { lineno, raw };
    const amount = readAmount(collected);
    const cards = holeCards(readCards(result));
    if (cards) hand.showdown.push({ player, type: 'show', ...cards, metadata });
    if (amount > 0) hand.showdown.push({ player, type: 'collect', amount, metadata });
    if (cards) hand.summary.push({ player, type: 'showed', ...(amount > 0 && { amount, won: true }), ...cards });
    else if (amount > 0) hand.summary.push({ player, type: 'collected', amount });
  });
  return hand;
}

const RESULT = /^\*?Player (.*?) ((?:shows|mucks|does not show).*) ?Bets: .*Collects: (\d.*) (?:Wins|Loses)/;
