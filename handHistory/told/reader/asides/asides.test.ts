import { expect, test } from 'vitest';
import { readSigns } from '../../../../reading/signs';
import type { ToldLine } from '../../line';
import type { Pointed } from '../lineOf';
import type { LineWord } from '../lineWords';
import { withAsides } from '.';

/** Reads a text beside a line that points at [these signs]. */
function read(text: string, words: LineWord[] = []): ToldLine {
  const signs = readSigns(text.replace(/[[\]]/g, ''));
  const told = Array.from(text.matchAll(/\[(.*?)\]/g), ([, sign]) => readSigns(sign!)[0]!.text);
  const pointed: Pointed = new Map(told.map((one, i) => [signs.findIndex(sign => sign.text === one), words[i]!]));
  const line: ToldLine = {
    table: { isTournament: false, players: null, blinds: { sb: 2, bb: 5 }, hasAnte: null },
    hero: { seat: null, cards: null },
    stacks: [],
    streets: { preflop: { cards: [], deeds: [] }, flop: { cards: [], deeds: [] }, turn: { cards: [], deeds: [] } },
    question: null,
  };
  return withAsides(line, signs, pointed);
}

const money = (amount: number) => ({ unit: 'money' as const, amount });

test.each<[text: string, straddle: ToldLine['straddle'] | null]>([
  ['UTG straddles to 10, I raise', { by: 'UTG', size: money(10) }],
  ["There's a $10 straddle on the button", { by: 'BU', size: money(10) }],
  ["I'm in the straddle, CO opens to 30", { by: 'hero', size: null }],
  ['The straddle calls', { by: null, size: null }],
  ['[2]/[5]/10, UTG opens to 30', { by: null, size: money(10) }],
  ['No straddle. UTG opens to 30', null],
  ['Nobody ever straddles here. UTG opens to 30', null],
])('a straddle: %s', (text, straddle) => {
  expect(read(text, ['blinds', 'blinds']).straddle ?? null).toEqual(straddle);
});

test.each<[text: string, hasAnte: boolean | null]>([
  ['Blinds [500]/[1000], ante 1000', true],
  ['[500]/[1000]/125', true],
  ['MTT without antes', false],
  ['I open', null],
])('antes: %s', (text, hasAnte) => {
  expect(read(text, ['blinds', 'blinds']).table.hasAnte).toBe(hasAnte);
});

test.each<[text: string, flop: object, hasFlushDraw: boolean, isFlushCard: boolean]>([
  ['Flop [K92] rainbow, turn [4]', { texture: 'rainbow' }, false, false],
  ['Flop [K92]tt, I have the nut flush draw. Turn [4]', { texture: 'two-tone' }, true, false],
  ['Flop [K92] with two hearts. Turn [4] completes the flush', { texture: 'two-tone', suit: 'h' }, false, true],
  ['Flop [K92], I bet to charge the flush draw. Turn [4]', {}, false, false],
  ['Flop [K92], he must have had a flush draw. Turn [4], scared of the flush', {}, false, false],
  ['Flop [K92], I had him on the flush draw, or two hearts. Turn [4], no flush', {}, false, false],
  ["Flop [K92], I don't have the flush draw. Turn [4] could complete the flush", {}, false, false],
  ['Flop [K92] with a flush draw. Turn [4]', {}, false, false],
  ['Flop [K92], he bets, I have top pair and a flush draw. Turn [4]', {}, true, false],
  ['Flop [K92], all of them spades. Turn [4]', { texture: 'monotone', suit: 's' }, false, false],
  ['Flop [K92], he is all in, hearts everywhere. Turn [4]', {}, false, false],
  ['Flop [K92], I have nothing with two hearts there. Turn [4]', { texture: 'two-tone', suit: 'h' }, false, false],
  [
    'Flop [K92], every one of them a club. Turn [4], he may have a flush draw',
    { texture: 'monotone', suit: 'c' },
    false,
    false,
  ],
])('suits: %s', (text, flop, hasFlushDraw, isFlushCard) => {
  const { streets, ...line } = read(text, ['flop', 'turn']);
  expect(streets.flop).toEqual({ cards: [], deeds: [], ...flop });
  expect([line.hasFlushDraw ?? false, streets.turn!.isFlushCard ?? false]).toEqual([hasFlushDraw, isFlushCard]);
});

test.each<[text: string, shown: string | null, winner: ToldLine['winner'] | null]>([
  ['I call with [AKs]. He shows QQ and I double up, I mean I lost', 'QQ', 'villain'],
  ['He bets, I call. He showed Jd Td', 'JT', null],
  ['BB calls with pocket tens and I doubled up', 'TT', 'hero'],
  ['I put him on QQ. We chopped', null, 'both'],
  ['He calls with [AKs] and wins', null, 'villain'],
  ['BB called me with AJo. i am out', 'AJ', 'villain'],
  ['I call and he takes it down', null, 'villain'],
  ['He calls at once. Did I lose value?', null, null],
  ['A bet would have won more, and I lose to any ace', null, null],
])('the showdown: %s', (text, shown, winner) => {
  const line = read(text, ['cards']);
  expect(line.shown?.cards.map(({ rank }) => rank).join('') ?? null).toBe(shown);
  expect(line.winner ?? null).toBe(winner);
});
