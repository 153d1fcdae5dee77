/*
 * Runs one tournament hand through the real parser and checks the views of the history folder
 * against the exact text they give. The parsed hand is shared: tests that need another header
 * spread it into a copy, so none of them changes what the next one sees. The last two tests need
 * no hand and feed small records and numbers straight to the formatters.
 */
import { expect, test } from 'vitest';
import { processHands } from '../../../handHistory/processHands';
import { actionHistoryView } from './actionHistory.view';
import { handHistoryTextView } from './handHistoryText.view';
import { formatCompactNumber, type HandInfo, handInfoView } from './handInfo.view';

/**
 * The figures add up: three antes of 25 and three players with 875 each before the flop make 75 +
 * 2625 = 2700, the amount collected. The small blind has 900 chips, so 875 after the ante is
 * all-in.
 */
const [hand] =
  processHands(`PokerStars Hand #255000000002: Tournament #3700000001, $10+$1 USD Hold'em No Limit - Level V (100/200) - 2026/01/07 20:15:30 ET
Table '3700000001 1' 9-max Seat #1 is the button
Seat 1: anna (5000 in chips)
Seat 2: bert (900 in chips)
Seat 3: Hero (4000 in chips)
anna: posts the ante 25
bert: posts the ante 25
Hero: posts the ante 25
bert: posts small blind 100
Hero: posts big blind 200
*** HOLE CARDS ***
Dealt to Hero [Ah Kd]
anna: raises 200 to 400
bert: raises 475 to 875 and is all-in
Hero: calls 675
anna: calls 475
*** FLOP *** [2c 7d Kh]
Hero: bets 600
anna: folds
Uncalled bet (600) returned to Hero
*** TURN *** [2c 7d Kh] [4s]
*** RIVER *** [2c 7d Kh 4s] [9c]
*** SHOW DOWN ***
Hero: shows [Ah Kd] (a pair of Kings)
bert: shows [Qs Qd] (a pair of Queens)
Hero collected 2700 from pot
*** SUMMARY ***
Total pot 2700 | Rake 0
Board [2c 7d Kh 4s 9c]
Seat 1: anna (button) folded on the Flop
Seat 2: bert (small blind) showed [Qs Qd] and lost with a pair of Queens
Seat 3: Hero (big blind) showed [Ah Kd] and won (2700) with a pair of Kings`);

test('the hand reads as the room would tell it', () => {
  const { title, facts, sections } = handHistoryTextView(hand!, false);
  expect([title, ...facts]).toEqual(['Hand #255000000002', 'Tournament', '2026/01/07 20:15:30', '100/200']);
  const text = sections.map(({ heading, lines }) => [heading, ...lines].join('\n')).join('\n\n');
  // "Posts" is expected as a heading without lines, because a street keeps its place even when it
  // holds no action. "bet-returned" is the raw type, which is printed where the text view has no
  // words for an action.
  expect(text).toBe(`Blinds & Antes
anna (BTN) posts ANTE 25.00
bert (SB) posts ANTE 25.00
Hero (BB) posts ANTE 25.00
bert (SB) posts SB 100.00
Hero (BB) posts BB 200.00

Posts

Preflop
anna (BTN) raises to 400.00
bert (SB) raises to 875.00 and is all-in
Hero (BB) calls 675.00
anna (BTN) calls 475.00

Flop
Hero (BB) bets 600.00
anna (BTN) folds
Hero (BB) bet-returned

Showdown
Hero (BB) wins 2700.00`);
});

test.each([
  [{ sb: 0.5, bb: 1, gametype: 'cashgame' }, '$0.5/$1'],
  [{ sb: undefined, bb: undefined, gametype: 'cashgame' }, ''],
])('the stakes of a hand with %o', (changes, stakes) => {
  // Only the named header fields are replaced, so an undefined blind really overrides the parsed
  // one.
  const header = { ...hand!.header, ...changes } as NonNullable<typeof hand>['header'];
  expect(handHistoryTextView({ ...hand!, header }, false).facts.at(-1)).toBe(stakes);
});

test('amounts in big blinds, also of a hand that tells none', () => {
  // Reads the opening raise to 400 under a changed big blind.
  const firstLine = (bb: number) => {
    const { sections } = handHistoryTextView({ ...hand!, header: { ...hand!.header, bb } }, true);
    return sections.find(({ heading }) => heading === 'Preflop')!.lines[0];
  };
  // 400 / 200 gives 2.00. With a big blind of 0 the amount stays 400.00, so nothing is divided by
  // zero, though the unit is still written.
  expect([firstLine(200), firstLine(0)]).toEqual(['anna (BTN) raises to 2.00 BB', 'anna (BTN) raises to 400.00 BB']);
});

test('the list of actions', () => {
  const lines = actionHistoryView(hand!, true).map(item =>
    item.kind === 'street' ? item.name : [item.position, item.label, item.pot].filter(Boolean).join(' '),
  );
  // The pot counts antes and blinds: 75 + 300 + 400 = 775 after the first raise, and 775 / 200 =
  // 3.875 reads 3.9bb. The bet of 600 on the flop lifts 2700 to 3300, which is 16.5bb.
  expect(lines.slice(0, 9)).toEqual([
    'Posts',
    'Preflop',
    'BTN Raise to 2.0BB 3.9bb',
    'SB Raise to 4.4BB 7.8bb',
    'BB Call 11.1bb',
    'BTN Call 13.5bb',
    'Flop',
    'BB Bet 3.0BB 16.5bb',
    'BTN Fold',
  ]);
});

test.each<[HandInfo, string]>([
  [{ potType: '3BP', sb: 0.25, bb: 0.5, effStack: 99.6, isHero3B: true, isPFR: true }, '3-BET $0.25/$0.50 100BB 3-BET'],
  [{ potType: 'weird', bb: 2.5, isHeroAllIn: true, isHero4B: true, isVPIP: true }, 'WEIRD $2.50 4-BET ALL-IN'],
  [{ sb: 0.5, bb: 1, currency: '€' }, 'SRP €0.50/€1'],
  [{ sb: 50, bb: 100, currency: 'play' }, 'SRP 50/100'],
  [{ potType: '', sb: 50, bb: 100, isTournament: true }, '50/100'],
  [{ sb: 100, bb: 200, isTournament: true, currency: '$', isHeroAllIn: true, isPFR: true }, 'SRP 100/200 ALL-IN'],
])('what kind of hand %o is', (info, text) => {
  // The rows cover the choice between flags: a re-raise hides PFR, an all-in stands behind a
  // re-raise, and an all-in with only PFR stands alone.
  const { potType, blinds, effectiveStack, heroActions } = handInfoView(info);
  const shown = [potType?.label, blinds, effectiveStack, ...heroActions.map(({ label }) => label)];
  expect(shown.filter(Boolean).join(' ')).toBe(text);
});

test('short numbers', () => {
  // 999999 is under a million, so it stays in thousands and its 999.999 rounds to 1000.0K.
  const numbers = [950, 12.5, 1000, -1500, 999999, 2e6, null].map(value => formatCompactNumber(value));
  expect(numbers.join(' ')).toBe('950 12.5 1K -1.5K 1000.0K 2M -');
});
