/*
 * Damages, disguises or re-encodes two sample hands and checks that the parser still finds what is
 * whole. The first tests work on text that is already decoded; the last group starts from bytes
 * and compares the hands found block by block with those of the whole text. Tests that expect
 * damage silence `console.warn`, and the hook after each test restores it.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { decodeText } from './decodeText';
import { indexedHandText, startHandIndex } from './indexHands';
import { canParse, extractHands, parseHands } from './parser';

/**
 * Letters outside ASCII and the euro sign make a wrong decoding visible; the two blanks after the
 * number serve the case with no-break spaces.
 */
const STARS = `PokerStars Hand #1:  Hold'em No Limit (€1/€2 EUR) - 2024/03/05 18:07:09 CET
Table 'Mira' 6-max Seat #1 is the button
Seat 1: Źródło (€200 in chips)
Seat 2: ann (€200 in chips)
Źródło: posts small blind €1
ann: posts big blind €2
*** HOLE CARDS ***
Źródło: folds
Uncalled bet (€1) returned to ann
ann collected €2 from pot
*** SUMMARY ***
Total pot €2 | Rake €0
Seat 1: Źródło (button) (small blind) folded before Flop
Seat 2: ann (big blind) collected (€2)`;

const GG = `Poker Hand #RC2: Hold'em No Limit ($1/$2) - 2024/03/05 18:07:10
Table 'Rush' 6-max Seat #1 is the button
Seat 1: 1a2b3c4d ($200 in chips)
Seat 2: Hero ($200 in chips)
1a2b3c4d: posts small blind $1
Hero: posts big blind $2
*** HOLE CARDS ***
1a2b3c4d: folds
Uncalled bet ($1) returned to Hero
*** SHOWDOWN ***
Hero collected $2 from pot
*** SUMMARY ***
Total pot $2 | Rake $0
Seat 2: Hero (big blind) collected ($2)`;

const idsOf = (text: string) => parseHands(text).parsedHands.map(({ info }) => info.handid);

afterEach(() => vi.restoreAllMocks());

test('a broken and a half-written hand cost only themselves, each with a line in the log', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const broken = STARS.replace('#1:', '#77:').replace('folds', 'calls all of it');
  // The cut falls inside the line of the uncalled bet, so showdown and summary are both gone.
  const halfWritten = GG.replace('RC2', 'RC88').slice(0, -140);
  // Archives glue files together without a line break.
  const archive = `\uFEFF${broken}${STARS}${GG}\n\n${halfWritten}`;

  expect(idsOf(archive)).toEqual(['1', 'RC2']);
  expect(idsOf(archive.replaceAll('\n', '\r\n'))).toEqual(['1', 'RC2']);
  // The run with carriage returns logs its skipped hands too, so only the first two messages are
  // compared.
  expect(warn.mock.calls.flat().slice(0, 2)).toEqual([
    '[parseHands] Skipping hand 77: no amount in " all of it"',
    '[parseHands] Skipping hand RC88: it ends before its summary',
  ]);
  // Extraction does not parse, so the broken and the cut hand count as well: 77, 1, RC2 and RC88.
  expect(extractHands(archive)).toHaveLength(4);
});

// The mail that encodes writes each character outside ASCII as its UTF-8 bytes, so € becomes
// =E2=82=AC, and it breaks one line behind a lone = sign. Both have to be undone to get the room's
// text back.
test.each<[string, (text: string) => string]>([
  ['an archive numbers and indents them', text => `*********** # 1 **************\n${text.replace(/^/gm, ' ')}`],
  ['a mail quotes them', text => text.replace(/^(?=.)/gm, '> ')],
  [
    'a mail cuts and encodes them',
    text => text.replace(/[^ -~\n]/g, code => encodeURI(code).replaceAll('%', '=')).replace(' is the', '=\n is the'),
  ],
  ['an editor doubled the line ends', text => text.replaceAll('\n', '\r\n\r\n')],
  ['a spreadsheet filled up its rows', text => text.replaceAll('\n', '\t\t\n')],
  ['an old Mac ends lines in its own way', text => text.replaceAll('\n', '\r')],
  ['a page in the browser has other blanks', text => text.replaceAll('  ', '\u00a0 ')],
])('hands are as the room wrote them, also when %s', (_what, change) => {
  expect(extractHands(`${change(`${STARS}\n\n\n`)}${change(STARS)}`)).toEqual([STARS, STARS]);
});

test('a text without hands has none', () => {
  // Names a room and a tournament but holds no hand, so the room's name alone must not be enough.
  const summary =
    "PokerStars Tournament #34, No Limit Hold'em\nBuy-In: $2.00/$0.20 USD\n  1: ann (Poland), $10.00 (50%)";
  const winamaxSummary = 'Winamax Poker - Tournament summary : Fish(180)\nBuy-In : 0.22€ + 0.03€';
  for (const text of ['', '\n\n', 'ann: folds', summary, winamaxSummary]) {
    expect([canParse(text), idsOf(text)]).toEqual([false, []]);
  }
});

// Each pair opens a hand and then gives a piece that is repeated 100,000 times. A pattern that
// backtracks over such a line could run past the test's time limit.
test.each([
  ["PokerStars Hand #1: Hold'em ", '(1/2 - 2024/03/05 '],
  [STARS.slice(0, STARS.indexOf('Table')), 'won '],
  ['Poker Hand #RC1: Tournament #2, ', '(1/2 - Level 1'],
  ['Winamax Poker - CashGame', ' - HandId: #1 - (1 - '],
  ['Hand #1 - ', '(No Limit) - $1/$2 '],
  ['Game started at: 1\nGame ID: 1 1/2 ', '(a) Bets: Collects: 1 '],
  ['***** Hand History for Game 1 *****\nBlinds(', '1 - ann folds '],
  ['***** 888poker Hand History for Game 1 ', '1/2 Blinds - *** '],
])('no line is too long: %s', (start, part) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const endless = part.repeat(100_000);
  const broken = ['Seat 1: ann (5)', `ann ${endless}`, `Player ann ${endless}`, endless, '*** SUMMARY ***'].join('\n');
  const text = `${start}${endless}\n${broken}\nSeat 1: ann ${endless}1\n\n${STARS.replace('#1:', '#99:')}`;
  // What becomes of the endless hand is left open; the reading only has to get past it and still
  // find number 99.
  expect(idsOf(text).at(-1)).toBe('99');
});

describe('bytes', () => {
  const utf16 = (text: string) => new Uint8Array(Buffer.from(text, 'utf16le'));

  test.each([
    ['UTF-8 with a mark', new TextEncoder().encode(`\uFEFF${STARS}`)],
    ['UTF-16 with a mark', utf16(`\uFEFF${STARS}`)],
    ['UTF-16 without one', utf16(STARS)],
    ['big-endian UTF-16', new Uint8Array(Buffer.from(`\uFEFF${STARS}`, 'utf16le').swap16())],
  ])('%s', (_name, bytes) => {
    expect(decodeText(bytes)).toBe(STARS);
  });

  test('a line in another encoding leaves the others alone', () => {
    // The byte 0x80 is the euro sign in windows-1252 but cannot start a character in UTF-8, so
    // this line needs a decoding of its own while the first stays UTF-8.
    const windows = Buffer.from('Seat 3: Ren\u00e9 (\u00805 in chips)\n', 'latin1');
    const bytes = Buffer.concat([Buffer.from('Seat 1: Źródło (€5 in chips)\n'), windows]);
    expect(decodeText(bytes)).toBe('Seat 1: Źródło (€5 in chips)\nSeat 3: René (€5 in chips)\n');
  });

  test.each([
    ['UTF-8', (text: string) => new TextEncoder().encode(text)],
    ['UTF-16', utf16],
  ])('hands found block by block are those of the whole text: %s', (_name, encode) => {
    const bytes = encode(`\uFEFF${STARS}\r\n\r\n${GG}${STARS.replace('#1:', '#3:')}\n`);
    // Blocks of 7 bytes cut UTF-16 characters in two, and 100,000 takes the whole file at once.
    for (const blockSize of [7, 64, 100_000]) {
      const index = startHandIndex();
      const hands = [];
      for (let at = 0; at < bytes.length; at += blockSize) hands.push(...index.add(bytes.subarray(at, at + blockSize)));
      hands.push(...index.end());

      expect(hands.map(({ key }) => key?.handid)).toEqual(['1', 'RC2', '3']);
      expect(hands[1]!.key).toEqual({
        handid: 'RC2',
        room: 'ggpoker',
        gametype: 'cashgame',
        timestamp: new Date(2024, 2, 5, 18, 7, 10).getTime(),
      });
      // The places count bytes, so they must cut the encoded file: in UTF-8 a € is one character
      // of the text but three bytes.
      const texts = hands.map(hand => indexedHandText(hand, bytes.subarray(hand.start, hand.end)));
      expect(texts.flatMap(extractHands)).toEqual(extractHands(decodeText(bytes)));
    }
  });
});
