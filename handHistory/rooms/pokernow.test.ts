/*
 * Feeds a small made-up game log through the parser and compares the hands that come out. Entries
 * are written in the order of play, `logOf` turns them into a table with the newest row first, and
 * the tests sort, cut or extend that text. So parsed hands come newest first too, unless a test
 * sorts the rows by time.
 */
import { expect, test } from 'vitest';
import { extractHands, parseHands } from '../parser';

/** The log of these entries, told in the order of play. */
const logOf = (entries: string) => {
  // The last column is the entry's position in play, and the seconds are its last digit: entry 1
  // gets "01", entry 16 gets "06".
  const lines = entries
    .split('\n')
    .map((entry, i) => `"${entry.replaceAll('"', '""')}",2024-01-11T19:41:0${i % 10}.000Z,${i}`);
  return `entry,at,order\n${lines.reverse().join('\n')}\n`;
};

/**
 * Hand 2 has no id, so it is known by the order of its first row, 16. Hand 3 has neither stacks
 * nor an end and yields no hand.
 */
const ENTRIES = `The player "ben @ b-2" joined the game with a stack of 500.
-- starting hand #1 (id: abc)  (No Limit Texas Hold'em) (dealer: "ann "A" @ a1") --
Player stacks: #3 "ann "A" @ a1" (50.50) | #10 "ben @ b-2" (500)
Your hand is 10♥, A♠
"ann "A" @ a1" posts a small blind of 5
"ben @ b-2" posts a big blind of 10
"ann "A" @ a1" calls 10
"ben @ b-2" raises to 100
"ann "A" @ a1" calls 50.50 and go all in
Uncalled bet of 49.50 returned to "ben @ b-2"
Flop:  [2♣, 10♦, J♥]
Turn: 2♣, 10♦, J♥ [3♣]
River: 2♣, 10♦, J♥, 3♣ [4♣]
"ben @ b-2" shows a 10♥, A♠.
"ben @ b-2" collected 101 from pot with Pair, 10's (combination: 10♥, 10♦, A♠, J♥, 4♣)
-- ending hand #1 --
-- starting hand #2  No Limit Texas Hold'em (dealer: "ben @ b-2") --
Player stacks: #3 "ann "A" @ a1" (100) | #10 "ben @ b-2" (550.50)
Your hand is 2♥, 7♠
"ben @ b-2" posts a small blind of 5
"ann "A" @ a1" posts a big blind of 10
"ben @ b-2" folds
Uncalled bet of 5 returned to "ann "A" @ a1"
"ann "A" @ a1" collected 10 from pot
-- ending hand #2 --
The player "ann "A" @ a1" stands up with the stack of 105.
-- starting hand #3 (id: abe)  (No Limit Texas Hold'em) (dealer: "ben @ b-2") --
"ben @ b-2" posts a small blind of 5`;
const LOG = logOf(ENTRIES);

test('a call names all that lies in front, and the log is read from its end', () => {
  const [, first] = parseHands(LOG).parsedHands;
  // Ann's call of 10 adds 5 to her small blind, and Ben's raise to 100 adds 90 to his 10. Ann's
  // 50.50 adds 40.5 and empties her stack, so 100 - 50.5 = 49.5 goes back.
  expect(first).toMatchObject({
    info: { handid: 'abc', room: 'pokernow', pokertype: 'holdem', sb: 5, bb: 10, year: '2024', sec: '01' },
    table: { button: 3 },
    seats: [
      { player: 'ann "A" @ a1', seatno: 3, chips: 50.5 },
      { player: 'ben @ b-2', seatno: 10 },
    ],
    preflop: [
      { type: 'call', amount: 5 },
      { type: 'raise', amount: 90, raiseTo: 100 },
      { type: 'call', amount: 40.5, allin: true },
      { type: 'bet-returned', amount: 49.5 },
    ],
    board: { card2: 'Td', card4: '3c', card5: '4c' },
    showdown: [
      { type: 'show', card1: 'Th' },
      { type: 'collect', amount: 101 },
    ],
  });
  // Rows are numbered before they are turned into the order of play, so `lineno` must still point
  // into the raw text.
  expect(first!.rawText.split('\n')[first!.preflop[0]!.metadata.lineno]).toBe(first!.preflop[0]!.metadata.raw);
});

test('who shows the cards of the reader once is the hero of all hands, also of one that is read alone', () => {
  const { parsedHands } = parseHands(LOG);
  expect(parsedHands.map(({ info }) => info.handid)).toEqual(['16', 'abc']);
  expect(parsedHands.map(({ hero, holecards }) => [hero, holecards?.card1])).toEqual([
    ['ben @ b-2', '2h'],
    ['ben @ b-2', 'Th'],
  ]);
  // Each extracted hand has to carry the hero's name itself, since hand 2 shows no cards.
  expect(extractHands(LOG).flatMap(hand => parseHands(hand).parsedHands)).toEqual(parsedHands);
  expect(parseHands(LOG.replaceAll('\n', '\r')).parsedHands).toEqual(parsedHands);
});

test('a spreadsheet may sort the log by time, and leave quotation marks only where they are needed', () => {
  const [title, ...rows] = LOG.trimEnd().split('\n');
  const sorted = rows.reverse().map(row => row.replace(/^"([^",]+)"/, '$1'));
  // Line numbers differ between the two orders, so only values that don't depend on them are
  // compared.
  const gist = (text: string) =>
    parseHands(text).parsedHands.map(({ info, hero, showdown }) => [info, hero, showdown.at(-1)!.amount]);
  expect(gist([title, ...sorted].join('\n'))).toEqual(gist(LOG).reverse());
});

test('who signs in during the game gets another id, and stays the hero', () => {
  const [second, first] = ENTRIES.split('-- starting hand #2').reverse();
  // Only the text from hand 2 on gets the new id. Neither the full name nor the id matches there,
  // so "ben @ " has to find him.
  const { parsedHands } = parseHands(logOf(`${first}-- starting hand #2${second!.replaceAll('b-2', 'xyz')}`));
  expect(parsedHands.map(({ hero }) => hero)).toEqual(['ben @ xyz', 'ben @ b-2']);
});

test('a log in which the reader shows no cards has no hero, whatever log follows it', () => {
  const [, second] = ENTRIES.split('\n-- starting hand #2');
  // The second title row ends the first log, so Ben's shown cards there must not reach back.
  const { parsedHands } = parseHands(logOf(`-- starting hand #2${second}`) + LOG);
  expect(parsedHands.map(({ hero }) => hero)).toEqual([undefined, 'ben @ b-2', 'ben @ b-2']);
});

test.each([
  ['a bomb pot has the blinds of the game', ['ante of 50', 'ante of 50', 'collected 100'], 100],
  [
    'the first logs count a bet that nobody called among the winnings',
    ['small blind of 5', 'big blind of 10', 'gained 15'],
    10,
  ],
])('%s', (_name, [firstPost, secondPost, win], amount) => {
  // Put behind the other entries, this hand is the newest and comes out first. Of the 15 gained, 5
  // is the uncalled part of the big blind, which leaves 10.
  const hand = `-- starting hand #4  No Limit Texas Hold'em (dealer: "ben @ b-2") --
Player stacks: #3 "ann "A" @ a1" (100) | #10 "ben @ b-2" (550.50)
"ben @ b-2" posts a ${firstPost}
"ann "A" @ a1" posts a ${secondPost}
"ben @ b-2" folds
"ann "A" @ a1" ${win}
-- ending hand #4 --`;
  expect(parseHands(logOf(`${ENTRIES}\n${hand}`)).parsedHands[0]).toMatchObject({
    info: { sb: 5, bb: 10 },
    showdown: [{ type: 'collect', amount }],
  });
});
