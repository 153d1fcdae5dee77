/*
 * Runs hands told in shorthand through playLine and compares what comes back with the play one
 * expects. The helper line turns the shorthand into a ToldLine, playLine reads that, and lineOf
 * writes the record as a short string again, so that a case is told and checked in one row of
 * text. Later tests add what the shorthand has no words for, such as a straddle, a winner or
 * corrections, by spreading it over the line or passing it as an option. The last test checks
 * random lines against rules that hold for a hand whatever was told.
 */
import { expect, test } from 'vitest';
import type { ToldCard } from '../../reading/cardsOf';
import { lineOf } from '../../testing/hands/lineOf';
import { createRandom } from '../../testing/hands/random';
import type { BettingStreet } from '../handRecord';
import { NO_FIXES } from './assumptions';
import type { LineDeed, LinePlayer, LineSize, ToldLine, ToldSeat } from './line';
import { playLine } from './playLine';

/**
 * "BB AhKd | UTG raise 3, me call | Kd72: me check, UTG bet 50% ?" in the words of a line. "me" is the hero, "?" somebody, and a
 * "?" at the end the decision that waits for him. Sizes: 3 (big blinds), 15$, 50%, 3x.
 */
function line(text: string, more: Partial<ToldLine['table']> = {}, stacks: Record<string, number> = {}): ToldLine {
  // The final " ?" goes first, or it would end up in the last deed; a "?" for the hero's seat
  // stands at the front and stays. Two bars with two spaces between them give an empty street,
  // which is how a hand begins with the flop.
  const [hero, ...played] = text.replace(/ \?$/, '').split(' | ');
  const [seat, cards] = hero!.split(' ');
  const streets = played.map((street, i) => {
    // The cards stand before a colon, so a street without one has no board. ": me check" has the
    // colon but no cards, which makes a flop that was played but not named.
    const [, board = '', deeds = ''] = /^(?:(\S*): ?)?(.*)$/.exec(street)!;
    // Splitting an empty text gives one empty string, which would become a deed without a player
    // if the filter didn't drop it.
    return [STREETS[i], { cards: cardsIn(board), deeds: deeds.split(', ').filter(Boolean).map(deedIn) }] as const;
  });
  return {
    table: { isTournament: false, players: null, blinds: null, hasAnte: null, ...more },
    hero: {
      seat: seat === '?' ? null : (seat as ToldSeat),
      cards: cards ? { cards: cardsIn(cards) as [ToldCard, ToldCard], isSuited: null } : null,
    },
    stacks: Object.entries(stacks).map(([of, amount]) => ({ of: of as LinePlayer, size: { unit: 'bb', amount } })),
    streets: Object.fromEntries(streets),
    question: text.endsWith(' ?') ? STREETS[played.length - 1]! : null,
  };
}
/**
 * The place in this list is the place between the bars: the first part after the hero is always
 * the preflop.
 */
const STREETS: BettingStreet[] = ['preflop', 'flop', 'turn', 'river'];
/**
 * A suit may be missing for one card and not for the next: "Kd72" gives the king of diamonds, then
 * a seven and a two whose suit is null.
 */
const cardsIn = (text: string) =>
  Array.from(text.matchAll(/([2-9TJQKA])([cdhs])?/g), ([, rank, suit]) => ({ rank, suit: suit ?? null }) as ToldCard);
const NAMES: Record<string, LinePlayer> = { me: 'hero', '?': 'somebody' };
const UNITS: Record<string, LineSize['unit']> = { $: 'money', '%': 'pot', x: 'times' };
/**
 * "me bet 50%" becomes the hero, a bet and 0.5 of the pot; "CO raise 3x" keeps its 3 as a
 * multiple. A name that isn't in NAMES is taken as a seat.
 */
function deedIn(text: string): LineDeed {
  const [name, action, size] = text.split(' ');
  // Without a size nothing matches, and the amount stays undefined. The amount is still text here,
  // so "0" counts as told and gives a size of 0, not null.
  const [, amount, sign = ''] = /^([\d.]+)(.?)$/.exec(size ?? '') ?? [];
  const unit = UNITS[sign] ?? 'bb';
  return {
    player: NAMES[name!] ?? (name as ToldSeat),
    action: action as LineDeed['action'],
    size: amount ? { unit, amount: Number(amount) / (unit === 'pot' ? 100 : 1) } : null,
  };
}

/**
 * A question or "no hand" throws with its status, so a test that expects a hand fails with the
 * reason, and the result has the type of a hand.
 */
const play = (...told: Parameters<typeof line>) => {
  const reading = playLine(line(...told));
  if (reading.status !== 'hand') throw new Error(reading.status);
  return reading;
};

const BLINDS = { blinds: { sb: 1, bb: 2 } };
const TOURNAMENT = { isTournament: true };

// In the expected play, r and b are followed by the size in big blinds, c, x and f are call, check
// and fold, and "!" marks an all-in. Folds before the flop don't show. In the first case 6$ at
// blinds of 1 and 2 is r3, and 3x makes it 9. The pot is then 9 + 9 + 1.5 = 19.5, half of it is
// 9.75, shown as b9.8, and a raise to three times that is r29.3.
test.each<[what: string, told: Parameters<typeof line>, played: string]>([
  [
    'each unit, and sizes that nobody told',
    ['BU AhKd | CO raise 6$, me raise 3x, CO call | Kd72: CO check, me bet 50%, CO raise, me call', BLINDS],
    'CO r3, BU r9, CO c | CO x, BU b9.8, CO r29.3, BU c',
  ],
  [
    'the call tells the size of the raise',
    ['BB AhKd | CO raise, me call 4 | Kd72: me check, CO bet ?'],
    'CO r4, BB c | BB x, CO b4.3',
  ],
  [
    'a size that nobody told is less than the next one, and not all that he has',
    [
      'BB QQ | UTG raise, CO raise, me all-in 7, UTG call, CO call | 762: UTG bet, CO raise',
      TOURNAMENT,
      { BB: 8, UTG: 20, CO: 20 },
    ],
    'UTG r2.5, CO r4.8, BB r7!, UTG c, CO c | UTG b11.3, CO r12.1, UTG f',
  ],
  [
    '"he" is who raised, not who limped',
    ['BU AhKd | UTG call, CO raise 5, me raise 15, ? call | Kd72: ? check, me bet 10, ? fold'],
    'UTG c, CO r5, BU r15, CO c | CO x, BU b10, CO f',
  ],
  [
    'one limper answers the raise, and it is one who acts before the hero',
    ['BU Q9 | ? call, ? call, ? call, me raise 16, ? call | K74: ? check, me bet 25'],
    'UTG c, UTG+1 c, CO c, BU r16, CO c | CO x, BU b25, CO f',
  ],
  [
    'two players in middle position, at a table with room for them',
    ['BU AhKd | MP raise 3, MP call, HJ call, me call', { players: 9 }],
    'UTG+2 r3, LJ c, HJ c, BU c',
  ],
  [
    'nobody tells who checks and who folds',
    ['CO AhKd | me raise 3, BU call, BB call | Kd72: me bet 4, BB call | 5: me bet 10, BB call | 6: BB bet 30 ?'],
    'CO r3, BU c, BB c | BB x, CO b4, BU f, BB c | BB x, CO b10, BB c | BB b30',
  ],
  [
    'the others fold, and it is the turn of the hero before them',
    ['SB AhKd | UTG raise 3, CO call, me call, BB call | Kd72: CO bet 9, BB fold, UTG fold ?'],
    'UTG r3, CO c, SB c, BB c | SB x, BB x, UTG x, CO b9',
  ],
  [
    'a hand that begins with the flop',
    ['BB AhKd |  | Kd72: me check, CO bet 3, me call'],
    'CO r2.5, BB c | BB x, CO b3, BB c',
  ],
  [
    'a raise after the flop that is a bet, and a bet that is a raise',
    ['BB AhKd | BU bet 3, me call | Kd72: me raise 4, BU bet 12, me call'],
    'BU r3, BB c | BB b4, BU r12, BB c',
  ],
  [
    'UTG straddles, since he acts behind the others',
    ['BU AhKd | CO call 2, me raise 9, UTG call, CO call | Kd72: UTG check, CO check, me bet 15'],
    'CO c, BU r9, UTG c, CO c | UTG x, CO x, BU b15, UTG f, CO f',
  ],
  [
    'a short all-in that is raised',
    ['UTG AhKd | me raise 3, SB all-in, BB raise 25 ?', TOURNAMENT],
    'UTG r3, SB r12!, BB r25',
  ],
  ['an all-in tells how deep all are', ['BB A9 | BU all-in 12 ?', TOURNAMENT], 'BU r12!'],
  [
    'a table as deep as its bets',
    [
      'BB AhKd | BU raise 4, me raise 20, BU call | Kd72: me bet 50, BU raise 170, me call | 3: me bet 200, BU call | 4:',
    ],
    'BU r4, BB r20, BU c | BB b50, BU r170, BB c | BB b200, BU c | BB x, BU x',
  ],
  [
    'what he asks about is no deed, and what is told twice happened once',
    ['BB AhKd | CO raise 3, me call, me call | Kd72: me check, CO bet 4, me raise 12 ?'],
    'CO r3, BB c | BB x, CO b4',
  ],
])('%s', (_, told, played) => {
  const { record, misfits } = play(...told);
  expect(lineOf(record)).toBe(played);
  // The play alone could come out right although a deed was dropped on the way, so no misfit may
  // be left either.
  expect(misfits).toEqual([]);
});

// The posts are in chips at blinds of 1 and 2. A straddle without a told size comes to 4, twice
// the big blind, yet 20$ is still r10, since sizes are counted in big blinds and not in straddles.
// The last column names what about the straddle stays an assumption.
test.each<[straddle: ToldLine['straddle'], told: string, posts: string, played: string, open: string[]]>([
  [
    { by: 'UTG', size: { unit: 'money', amount: 4 } },
    'BU AhKd | CO call, me raise 20$, UTG call | K72: UTG check ?',
    'SB 1, BB 2, UTG 4',
    'CO c, BU r10, UTG c | UTG x',
    [],
  ],
  // The blinds wait for the others, or they don't.
  [{ by: 'BU', size: null }, 'BB AhKd | UTG call ?', 'SB 1, BB 2, BU 4', 'UTG c', ['straddleBB']],
  [
    { by: 'BU', size: null },
    'BB AhKd | SB call, me call, UTG raise 20$ ?',
    'SB 1, BB 2, BU 4',
    'SB c, BB c, UTG r10',
    ['straddleBB'],
  ],
  [{ by: 'hero', size: null }, '? AhKd | CO raise 20$ ?', 'SB 1, BB 2, UTG 4', 'CO r10', ['straddleBB']],
  [{ by: null, size: null }, 'UTG AhKd | me raise 20$', 'SB 1, BB 2, BU 4', 'UTG r10', ['straddler', 'straddleBB']],
])('a straddle is posted behind the blinds: %j', (straddle, told, posts, played, open) => {
  const reading = playLine({ ...line(told, BLINDS), straddle });
  if (reading.status !== 'hand') throw new Error(reading.status);
  const { record, assumptions } = reading;
  expect(
    record.posts.map(({ playerIndex, amount }) => `${record.playerChips[playerIndex]!.pos} ${amount}`).join(', '),
  ).toBe(posts);
  expect(lineOf(record)).toBe(played);
  // Other things are left open too, such as the size of the table, so the rest of the assumptions
  // is filtered out.
  expect(assumptions.map(({ field }) => field).filter(field => field.startsWith('straddle'))).toEqual(open);
});

test('who won and what was shown is as it was told', () => {
  const told = line(
    'BU AhKd | me raise 3, BB call | Kd72: BB check, me check | 5: BB check, me check | 6: BB check, me check',
  );
  // The same play is read again with another ending, so a difference in the result comes from what
  // was added.
  const wonBb = (more: Partial<ToldLine>) => {
    const reading = playLine({ ...told, ...more });
    return reading.status === 'hand' ? reading.record.info.heroWinningBB : null;
  };
  // The pot is 3 + 3 and the small blind's 0.5; less the hero's own 3, that leaves 3.5.
  expect(wonBb({ winner: 'hero' })).toBe(3.5);
  expect(wonBb({ winner: 'villain' })).toBe(-3);
  // Nobody names a winner here. The shown seven and two make two pair on this board and beat the
  // hero's pair of kings.
  expect(wonBb({ shown: { cards: cardsIn('72') as [ToldCard, ToldCard], isSuited: null } })).toBe(-3);
});

test("what can't have been so is named, and the hand is played without it", () => {
  const { record, misfits, openStreet, cost } = play(
    'BB AhKd | CO raise 3, SB fold, me call | Kd72: me check, CO bet 4, SB raise 12, me call | 4: CO check ?',
  );
  // With the raise of the small blind left out, the hero's call answers the bet of 4 instead of
  // 12.
  expect(lineOf(record)).toBe('CO r3, BB c | BB x, CO b4, BB c | BB x, CO x');
  // Deeds are counted from 0 within their street, so 2 is the third one on the flop. The turn has
  // null because the question fails and not a deed: after both have checked, no decision is left
  // for the hero.
  expect(misfits).toEqual([
    { street: 'flop', deed: 2, why: 'hasFolded' },
    { street: 'turn', deed: null, why: 'noDecision' },
  ]);
  expect(openStreet).toBeNull();
  expect(play('CO AhKd | me raise 3 | Kd72: BB check, me bet 4').misfits).toEqual([
    { street: 'preflop', deed: null, why: 'callIsMissing' },
  ]);
  // Just the order of the costs is compared, so the weights can be tuned without touching this
  // test.
  expect(cost).toBeGreaterThan(play('BB AhKd | CO raise 3, me call | Kd72: me check, CO check').cost);
});

test('what somebody has left is what he began with, less his bets', () => {
  const told = line(
    'SB QQ | CO raise 2.5, BU call, me raise 10, BU call | T86: me bet 7, BU call | 2: me all-in ?',
    TOURNAMENT,
  );
  const left = (of: LinePlayer, amount: number) => ({ of, size: { unit: 'bb' as const, amount }, isLeft: true });
  // The shorthand can give stacks but can't say that they are what is left, so they are put in
  // afterwards.
  const reading = playLine({ ...told, stacks: [left('hero', 36), left('BU', 20)] });
  if (reading.status !== 'hand') throw new Error(reading.status);
  const stackOf = (seat: string) =>
    reading.record.playerChips.find(({ pos }) => pos === seat)!.chips / reading.record.header.bb;
  // Before the all-in both have put in 10 preflop and 7 on the flop: 36 + 17 = 53 and 20 + 17 =
  // 37. The button's first call of 2.5 is part of his 10 and must not count twice.
  expect([stackOf('SB'), stackOf('BU')]).toEqual([53, 37]);
});

test('it asks for what only the text can tell', () => {
  // A line that can be played after all returns "hand" here, which no expectation below accepts.
  const missing = (...told: Parameters<typeof line>) => {
    const reading = playLine(line(...told));
    return reading.status === 'question' ? reading.missingFields : reading.status;
  };
  expect(missing('BB | CO raise 3 ?')).toEqual(['heroCards']);
  expect(missing('BB AhKd | CO raise 15$ ?')).toEqual(['stakes']);
  expect(missing('BB AhKd | CO raise 3, me call | : me check')).toEqual(['flopCards']);
  // Two cards are as little a flop as none: fewer than three make it ask.
  expect(missing('BB AhKd | CO raise 3, me call | J8: me check')).toEqual(['flopCards']);
  // With neither cards nor deeds there is nothing to ask about, so this is no hand rather than a
  // question for the hero's cards.
  expect(missing('BB')).toBe('no_hand');
});

test('what the player corrects holds, and the rest is played anew', () => {
  const told = line('? AhKd | ? raise, me call | Kd72: me check, ? bet');
  const fixed = (values: Record<string, number | string>, stacks: Record<string, number> = {}) => {
    const fixes = { ...NO_FIXES, values: new Map(Object.entries(values)), stacks: new Map(Object.entries(stacks)) };
    const reading = playLine(told, { fixes });
    if (reading.status !== 'hand') throw new Error(reading.status);
    // A correction has to come back as the assumed value of its field, wherever that field is
    // listed, and not be replaced by a fresh guess.
    for (const { field, assumed } of reading.assumptions) if (field in values) expect(assumed).toBe(values[field]);
    return lineOf(reading.record);
  };
  // Half of the pot of 5.5 is 2.75, shown as b2.8.
  expect(fixed({})).toBe('BU r2.5, BB c | BB x, BU b2.8');
  expect(fixed({ heroPos: 'SB', villainPos: 'UTG', openBB: 4, flopBetBB: 3 })).toBe('UTG r4, SB c | SB x, UTG b3');
  // A bet that nobody sized doesn't take the whole stack: of 5 big blinds 2.5 are left after the
  // raise, and half of that is shown as b1.3.
  expect(fixed({ players: 2, effStackBB: 5 })).toBe('SB r2.5, BB c | BB x, SB b1.3');
  // Corrected stacks go by the name of the seat, which is BTN here although the played line writes
  // BU. Of his 4 big blinds 1.5 are left, and he bets half.
  expect(fixed({}, { BTN: 4 })).toBe('BU r2.5, BB c | BB x, BU b0.8');
});

test('whatever a line says, a hand comes of it in which no card lies twice and no chip gets lost', () => {
  const random = createRandom(7);
  const seats = ['UTG', 'UTG+2', 'EP', 'MP', 'MP2', 'LJ', 'HJ', 'CO', 'BU', 'SB', 'BB'];
  const actions = ['fold', 'check', 'call', 'bet', 'raise', 'all-in'];
  const deeds = () =>
    Array.from({ length: random.below(6) }, () => {
      // The hero and "somebody" stand in the list twice, so they come up more often than a single
      // seat.
      const player = random.pick(['me', 'me', '?', '?', ...seats]);
      // Action and size are drawn apart, so senseless pairs such as a fold of 50% or a bet of 9999
      // come up as well.
      return `${player} ${random.pick(actions)} ${random.pick(['', '0', '3', '12', '9999', '50%', '3x'])}`.trim();
    }).join(', ');
  for (let n = 0; n < 60; n++) {
    // The hero holds the king of diamonds, so the second board names a card that is already gone,
    // and the first one needs all three other kings.
    const board = [
      '',
      ...random
        .pick([
          ['K72', 'K', 'K'],
          ['Kd7d2', 'Kd', '2c'],
        ])
        .map(cards => `${cards}: `),
    ];
    const streets = board.slice(0, random.between(1, 4)).map(cards => cards + deeds());
    const text = `${random.pick(['?', ...seats])} AhKd | ${streets.join(' | ')}${random.pick(['', ' ?'])}`;
    const table = { players: random.pick([null, 2, 3, 6, 10]), isTournament: random.chance(0.5) };
    // No size is in money and a flop has three cards, so neither the blinds nor the flop have to
    // be asked for.
    const { record, openStreet, assumptions } = play(
      text,
      table,
      random.pick<Record<string, number>>([{}, { hero: 1 }, { BB: 20, all: 8 }]),
    );
    const cards = Object.values(record.board);
    // The set drops doubles, so its size falls short as soon as a board card repeats or is one of
    // the hero's two.
    expect(new Set([...cards, 'Ah', 'Kd']).size, text).toBe(cards.length + 2);
    const won = record.playerChips.reduce((sum, { chips, chipsAfter }) => sum + chipsAfter - chips, 0);
    // Where nobody tells who won, the pot stays where it is.
    const isOpen = openStreet || assumptions.some(({ assumed }) => assumed === 'not told');
    // What some lose others win, so the changes add up to 0 once the pot is paid out; 0.05 big
    // blinds leave room for rounding.
    if (!isOpen) expect(Math.abs(won / record.header.bb), text).toBeLessThan(0.05);
    for (const { chipsAfter } of record.playerChips) expect(chipsAfter, text).toBeGreaterThanOrEqual(0);
  }
});
