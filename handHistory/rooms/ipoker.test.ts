/*
 * Checks the reading of XML sessions, which small helpers build from a general part and one or
 * more games. Most cases send one game through parseHands and compare amounts that the file states
 * indirectly, such as what a raise adds or what was really won. The last one cuts a session short
 * and also uses extractHands, to show that a hand taken out of its session can still be read.
 */
import { expect, test, vi } from 'vitest';
import { extractHands, parseHands } from '../parser';

/**
 * The nickname makes ann the hero wherever she is dealt cards. What a test passes as general joins
 * the same element, so it can add a version or tournament fields.
 */
const session = (general: string, games: string) => `<?xml version="1.0" encoding="utf-8"?>
<session sessioncode="1">
<general><mode>real</mode>${general}<nickname>ann</nickname><ipoints>2</ipoints>}</general>
${games}
</session>`;

const game = (code: number, players: string, rounds: string) => `<game gamecode="${code}">
<general><startdate>07-Apr-2014 00:57:23</startdate><players>
${players}
</players></general>
${rounds}
</game>`;

/**
 * The comma is a decimal sign here. The 5 after "Oslo, " looks like a tournament number, but is
 * left out because no tournament name or code is given.
 */
const CASH = '<gametype>Holdem NL 0,50 €/1 €</gametype><tablename>Oslo, 5</tablename><currency>EUR</currency>';

test('a cash hand: dead blinds, an all-in and actions that are told player by player', () => {
  // One name holds escaped quotes and a bare ">", which must not end the tag. The seats 1, 3, 8
  // and 10 all belong to the six-seat layout, so maxseats is 6 without a table size.
  const players = `<player seat="1" name="ann" chips="1.000 €" dealer="1" win="€0" bet="60 €"/>
<player seat="3" name="&quot;B&amp;B&quot; > all" chips="60 €" dealer="0" win="119 €" bet="60 €"/>
<player seat="8" name="cleo" chips="99,50 €" dealer="0" win="0" bet="1,50 €"/>
<player seat="10" name="dan" chips="9 €" dealer="0" win="0" bet="0"/>`;
  // Actions are sorted by their no, not by their place in the file. ann's post of 1,50 splits into
  // 0.5 dead and a live blind of 1, so her raise to 4 adds 3. The all-in sum is what is added: 0.5
  // + 59.5 = 60, and ann's call of 56 matches it.
  const rounds = `<round no="0"><action no="2" player="cleo" type="2" sum="1 €"/>
<action no="1" player="&quot;B&amp;B&quot; > all" type="1" sum="0,50 €"/>
<action no="3" player="ann" type="2" sum="1,50 €"/></round>
<round no="1"><cards type="Pocket" player="ann">S10 DA</cards>
<action no="4" player="ann" type="23" sum="4 €"/><action no="7" player="ann" type="3" sum="56 €"/>
<action no="5" player="&quot;B&amp;B&quot; > all" type="7" sum="59,50 €"/><action no="6" player="cleo" type="9" sum="0"/>
<action no="8" player="cleo" type="8" sum="0"/><action no="9" player="dan" type="9" sum="0"/><action no="10" player="cleo" type="9" sum="0"/></round>
<round no="2"><cards type="Flop">H4 D4 S10</cards></round>`;
  const [hand] = parseHands(session(CASH, game(7, players, rounds))).parsedHands;

  // dan left before the deal: he has no cards to fold. Nor has cleo when she leaves once more.
  expect(hand).toMatchObject({
    info: { handid: '7', gametype: 'cashgame', currency: '€', sb: 0.5, bb: 1, month: '04', day: '07', year: '2014' },
    table: { button: 1, maxseats: 6 },
    seats: [{ chips: 1000 }, { player: '"B&B" > all', metadata: { lineno: 5 } }, { chips: 99.5 }, { player: 'dan' }],
    posts: [{ type: 'sb' }, { player: 'cleo', type: 'bb' }, { type: 'dead', amount: 0.5 }, { type: 'bb', amount: 1 }],
    preflop: [
      { player: 'ann', type: 'raise', amount: 3, raiseTo: 4 },
      { player: '"B&B" > all', type: 'raise', amount: 59.5, raiseTo: 60, allin: true },
      { player: 'cleo', type: 'fold' },
      { player: 'ann', type: 'call', amount: 56 },
    ],
    board: { card1: '4h', card2: '4d', card3: 'Ts' },
    hero: 'ann',
    holecards: { card1: 'Ts', card2: 'Ad' },
  });
});

// ann raises to 10.50 against ben's 10, so 0.50 comes back. Her win of 19.20 is below the pot of
// 20, so the sum alone does not show whether it includes the 0.50. Without a client_version it is
// taken off: 19.20 - 0.50 = 18.70.
test.each([
  ['older files count a bet that nobody called among the winnings, whatever the rake hides', '', 18.7],
  ['newer files do not', '<client_version>26.1.1.31</client_version>', 19.2],
])('%s', (_name, version, amount) => {
  const players = `<player seat="1" name="ann" chips="20 €" dealer="1" win="19,20 €" bet="10,50 €"/>
<player seat="3" name="ben" chips="10 €" dealer="0" win="0" bet="10 €"/>`;
  const rounds = `<round no="0"><action no="1" player="ann" type="1" sum="0,50 €"/><action no="2" player="ben" type="2" sum="1 €"/></round>
<round no="1"><action no="3" player="ann" type="23" sum="10,50 €"/><action no="4" player="ben" type="7" sum="9 €"/></round>`;
  const [hand] = parseHands(session(CASH + version, game(7, players, rounds))).parsedHands;
  expect(hand!.showdown).toMatchObject([{ player: 'ann', type: 'collect', amount }]);
});

test('a tournament hand: the posts tell the blinds, and a bet that nobody called is no part of the winnings', () => {
  const general =
    '<gametype>Holdem NL</gametype><tablename>$3,500 GP, 34, 56</tablename><tournamentname>GP</tournamentname><buyin>$5+$0.50</buyin>';
  const players = `<player seat="3" name="ann" chips="1,500" dealer="1" win="1,560" bet="1,500"/>
<player seat="8" name="ben" chips="60" dealer="0" win="0" bet="60"/>`;
  const rounds = `<round no="0"><action no="1" player="ann" type="1" sum="50"/><action no="2" player="ben" type="2" sum="60"/></round>
<round no="1"><action no="3" player="ann" type="23" sum="1,500"/><action no="4" player="ben" type="9" sum="0"/></round>`;
  const [hand] = parseHands(session(general, game(7, players, rounds))).parsedHands;

  // ben's last 60 is a short big blind, so the expected bb is 100 and not what he posted. ann's
  // 1500 meets 60, which returns 1440, and 1560 - 1440 leaves the 120 that both put in. ben's
  // leaving adds no fold, since he is already all-in.
  expect(hand).toMatchObject({
    info: { gametype: 'tournament', gameno: '34', buyin: 5.5, currency: '$', sb: 50, bb: 100 },
    preflop: [
      { type: 'raise', raiseTo: 1500 },
      { type: 'bet-returned', amount: 1440 },
    ],
    showdown: [{ player: 'ann', type: 'collect', amount: 120 }],
  });
});

test('a half-written session gives its whole hands, each readable alone', () => {
  // Silences the expected warning and records it, so that its text can be checked below.
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const players = '<player seat="1" name="ann" chips="9" dealer="1" win="0"/>';
  const text = session(CASH, [7, 8, 9].map(code => game(code, players, '<round no="0"/>')).join('\n'));
  // The cut falls inside the third game, before its end tag, which is what parseHand looks for
  // before it reads anything.
  const cut = text.slice(0, text.lastIndexOf('<round'));

  const { parsedHands } = parseHands(cut);
  expect(parsedHands.map(({ info }) => info.handid)).toEqual(['7', '8']);
  expect(warn).toHaveBeenCalledWith('[parseHands] Skipping hand 9: it ends in the middle');
  // An extracted hand carries the session's general part with it, so parsing it alone gives the
  // same stakes, hero and line numbers.
  expect(parseHands(extractHands(cut)[1]!).parsedHands).toEqual([parsedHands[1]]);
  warn.mockRestore();
});
