/*
 * Checks how prizes, places and the end of a tournament are read from hand texts, from single
 * money words up to whole records. The records are stubs with just the fields that the tested
 * functions read, hence the casts through unknown. The last test limits the computing time on very
 * long lines.
 */
import { expect, test } from 'vitest';
import type { HandRecord } from './handRecord';
import {
  parseMoneyAmount,
  parseTournamentResult,
  tournamentEndOfHand,
  tournamentResultOfHand,
} from './tournamentResult';

// A comma before two last digits marks cents, one before three marks thousands, and the full stop
// that ends a sentence is dropped. The currency may be empty, which the reader of results takes as
// play money.
test.each([
  ['$1.50', 1.5, '$'],
  ['1,50€', 1.5, '€'],
  ['USD10', 10, 'USD'],
  ['$1,250', 1250, '$'],
  ['$1,250.50.', 1250.5, '$'],
  ['1500', 1500, ''],
])('%s is %d', (token, amount, currency) => {
  expect(parseMoneyAmount(token)).toEqual({ amount, currency });
});

// "1.2.3" matches as figures but is no number, and "$5/$10" has a second figure after the first.
test.each(['', '$', '1.2.3', '$5/$10'])('"%s" is no amount', token => {
  expect(parseMoneyAmount(token)).toBeNull();
});

// In the row with two bounties 0.10 + 0.20 make 0.30, while the growth of the player's own bounty
// isn't counted. Without names only lines with [ME] count: 5 + 10 = 15, without the 20 of the
// other seat. "joe" and "joe bc" guard against names that merely begin alike.
test.each<[string, string, ReturnType<typeof parseTournamentResult>]>([
  ['a prize', 'joe b finished the tournament in 3rd place and received $20.10.', { isFinished: true, winnings: 20.1 }],
  ['no prize', 'joe b finished the tournament in 42nd place', { isFinished: true, winnings: 0 }],
  [
    'first place',
    'joe b wins the tournament and receives €99.50 - congratulations!',
    { isFinished: true, winnings: 99.5 },
  ],
  [
    'two bounties and the end',
    'joe b wins $0.10 for eliminating ann and their own bounty increases by $0.10 to $0.35\r\n' +
      ' joe b wins the $0.20 bounty for splitting the elimination of bob\njoe b finished the tournament in 9th place',
    { isFinished: true, winnings: 0.3 },
  ],
  [
    'a place without "the tournament"',
    'joe b finished in 3 place and received $12.50 USD',
    { isFinished: true, winnings: 12.5 },
  ],
  ['a place alone', 'Player joe b finished in 9.', { isFinished: true, winnings: 0 }],
  [
    'players without names',
    'UTG  [ME] : BOUNTY PRIZE [$5]\nUTG  [ME] : Ranking 2\nUTG  [ME] : Prize Cash [$10]\nUTG+1 : Prize Cash [$20]',
    { isFinished: true, winnings: 15 },
  ],
  ['play money', 'joe b finished the tournament in 3rd place and received 2000.', null],
  ['somebody else', 'joe finished the tournament in 3rd place\njoe bc wins $5 for eliminating joe b', null],
])('%s', (_name, text, result) => {
  expect(parseTournamentResult(text, 'joe b')).toEqual(result);
});

test.each<[string, number[], ReturnType<typeof tournamentEndOfHand>]>([
  ['joe b finished the tournament in 42nd place', [0, 500], { place: 42, isOver: true }],
  ['joe finished in 2nd place\njoe b wins the tournament and receives $9', [500, 0], { place: 1, isOver: true }],
  ['UTG  [ME] : Ranking 12', [0, 500], { place: 12, isOver: true }],
  ['<tournamentname>Spin</tournamentname><place>3</place>', [0, 500], { place: 3, isOver: true }],
  ['joe b collected 900 from pot', [900, 0, 0], { place: 1, isOver: true }],
  ['joe b loses his last chips', [0, 500], { place: null, isOver: true }],
  ['joe b folds', [400, 500, 0], { place: null, isOver: false }],
])('the end in "%s" with %j chips left', (original, stacks, end) => {
  // The first stack is the hero's. All chips in his hands mean first place even where the text
  // names none.
  const playerChips = stacks.map((chipsAfter, seat) => ({
    name: seat === 0 ? 'joe b' : 'ann',
    hero: seat === 0,
    chipsAfter,
  }));
  expect(tournamentEndOfHand({ playerChips, raw: { original } } as unknown as HandRecord)).toEqual(end);
});

// The price is 1 + 0.10, with 0.005 of tolerance: 1.10 paid is a single entry, 2.10 tells of a
// rebuy.
test.each([
  ['not before he has lost his chips', 40, '$1.10', '$5.00', null],
  ['with his last hand', 0, '$1.10', '$5.00', { isFinished: true, winnings: 5 }],
  ['as his country writes it', 0, '1,10 €', '1.250,50 €', { isFinished: true, winnings: 1250.5 }],
  ['with none after a rebuy', 0, '$2.10', '$5.00', null],
])('a prize that the file tells once for all hands comes %s', (_when, chipsAfter, paid, win, result) => {
  const original = `<place>2</place><buyin>$1+$0.10</buyin><totalbuyin>${paid}</totalbuyin><win>${win}</win>`;
  const playerChips = [
    { name: 'ann', hero: true, chipsAfter },
    { name: 'ben', chipsAfter: 500 },
  ];
  const record = { header: { gametype: 'tournament' }, playerChips, raw: { original } } as unknown as HandRecord;
  expect(tournamentResultOfHand(record)).toEqual(result);
});

test('a line of 1 MB does not hold up the import', () => {
  const before = process.cpuUsage(); // a clock would count what other programs do meanwhile
  parseTournamentResult(`joe wins $1${',.'.repeat(500_000)}x1 for eliminating`, 'joe');
  parseTournamentResult(`joe wins the tournament and receives ${' '.repeat(1_000_000)}`, 'joe');
  // cpuUsage counts microseconds, so this allows 500 milliseconds for both lines together.
  expect(process.cpuUsage(before).user / 1000).toBeLessThan(500);
});
