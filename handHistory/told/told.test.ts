import { expect, test } from 'vitest';
import { lineOf } from '../../testing/hands/lineOf';
import { createRandom } from '../../testing/hands/random';
import { generateSession } from '../../testing/hands/sessions';
import type { HandRecord } from '../handRecord';
import { processHands } from '../processHands';
import { NO_FIXES, readToldHand, type ToldReading } from '.';
import { readPastedHand } from './pastedHand';
import { UNCLEAR_FIX } from './playersFix';

type Hand = Extract<ToldReading, { status: 'hand' }>;
const read = async (text: string, options?: Parameters<typeof readToldHand>[1]) => {
  const reading = await readToldHand(text, options);
  expect(reading.status).toBe('hand');
  return reading as Hand;
};

const ranksOf = ({ board }: HandRecord) =>
  Object.values(board)
    .map(card => card![0])
    .join('');

test.each<[text: string, seats: number, board: string, line: string]>([
  [
    'I raised AKs from the CO to 3BB, BB 3-bet to 10BB, I called. Flop K92 rainbow, he c-bet half pot, I raised 3x, he called. Turn 7, we both checked. River 4, he bet pot, I called.',
    6,
    'K9274',
    'CO r3, BB r10, CO c | BB b10.3, CO r30.8, BB c | BB x, CO x | BB b82, CO c',
  ],
  [
    '6-max cash game, I defended 87s from BB vs BU 2.5BB open. Flop T65 two-tone giving me the open-ender, I check-raised the half pot c-bet to 3x, he called. Turn 4 completing my straight, I bet 2/3 pot, he jammed for 50BB more.',
    6,
    'T654',
    'BU r2.5, BB c | BB x, BU b2.8, BB r8.3, BU c | BB b14.7, BU r64.7!',
  ],
  [
    'MTT 25BB deep, I shoved AQo from the button after it folded to me. BB tank-called with pocket tens, flop came Q84, turn 2, river A and I doubled up.',
    8,
    'Q842A',
    'BU r25!, BB c!',
  ],
  [
    'I raised QJs from the HJ to 2.5BB, BTN 3-bet to 8BB, I called. Flop QT3 rainbow, he c-bet half pot, I raised 3x, he called.',
    6,
    'QT3',
    'UTG+1 r2.5, BU r8, UTG+1 c | UTG+1 x, BU b8.8, UTG+1 r26.3, BU c',
  ],
  [
    '1/2 live game, 200 effective. UTG opens to 12, I call in the BB with JTs. Flop J84, I check, he bets 15, I call. Turn 2, check check. River 3, I bet 30 and he folds.',
    6,
    'J8423',
    'UTG r6, BB c | BB x, UTG b7.5, BB c | BB x, UTG x | BB b15, UTG f',
  ],
  [
    '$1/$3, I am UTG+1 with QQ and make it $15. Two callers, button and BB. Flop Q72 rainbow. BB checks, I bet $25, button raises to $75, BB folds, I call. Turn 9. I check, he bets $120.',
    6,
    'Q729',
    'UTG+1 r5, BU c, BB c | BB x, UTG+1 b8.3, BU r25, BB f, UTG+1 c | UTG+1 x, BU b40',
  ],
  [
    'AKs CO vs BB 3bet pot. K♥9♦2♣. he bets half pot, I raise 3x, he calls',
    6,
    'K92',
    'CO r2.5, BB r10, CO c | BB b10.3, CO r30.8, BB c',
  ],
  [
    'NL10, CO vs BTN. Villain raises to 3BB from CO, I 3-bet to 9BB with AQs, he calls. Flop is Q94. Check, I bet 6BB, call. Turn 2. Check, I bet 18BB, call.',
    6,
    'Q942',
    'CO r3, BU r9, CO c | CO x, BU b6, CO c | CO x, BU b18, CO c',
  ],
  [
    'BTN r2.5, BB c. F: T84r x/b33/c T: 2 x/x R: K b75 c. Hero BTN AhKh',
    6,
    'T842K',
    'BU r2.5, BB c | BB x, BU b1.8, BB c | BB x, BU x | BB b6.9, BU c',
  ],
  [
    'CO 2.3x BTN 3b 7.5 CO c. Hero CO with TT. 952r x/b25/c 3 x/b66/c K x/b100/f',
    6,
    '9523K',
    'CO r2.3, BU r7.5, CO c | CO x, BU b4.1, CO c | CO x, BU b16.3, CO c | CO x, BU b57.4, CO f',
  ],
  [
    'SB limp, BB hero K9s raise 3bb, SB call. F K83r (6bb) SB x, BB b2, SB r6, BB c. T (18bb) 2s SB b12, BB c. R (42bb) Js SB jams 78bb, BB?',
    6,
    'K832J',
    'SB c, BB r3, SB c | SB x, BB b2, SB r6, BB c | SB b12, BB c | SB b78!',
  ],
  ['CO with AJ, raise 2.5bb, BB calls. Flop AJ2r. bet 2bb, fold.', 6, 'AJ2', 'CO r2.5, BB c | BB x, CO b2, BB f'],
  ['AJ in the CO. UTG raises 2.5bb, I call. Flop AJ2r. bet 2bb, fold.', 6, 'AJ2', 'UTG r2.5, CO c | UTG b2, CO f'],
  // Too little for a raise, but so it was told.
  ['I open KK from the CO to 2.5bb, BTN raises to 3.5bb, I call.', 6, '', 'CO r2.5, BU r3.5, CO c'],
  [
    'Stacks: CO 100, BTN 45, BB 80. I am BTN with AKs. CO opens 2.5, I shove, CO calls',
    6,
    '',
    'CO r2.5, BU r45!, CO c',
  ],
  [
    'AKs on the BTN. UTG 30, CO 25, BTN 40. CO 2.2, BTN 6, CO c. Flop K72r, check check',
    8,
    'K72',
    'CO r2.2, BU r6, CO c | CO x, BU x',
  ],
  [
    'UTG r3, CO c, BTN c, BB c. hero BB 55. F: 852tt. x x x b66 c f f',
    6,
    '852',
    'UTG r3, CO c, BU c, BB c | BB x, UTG x, CO x, BU b8.3, BB c, UTG f, CO f',
  ],
  [
    'AKo SB vs BTN open 2.5x, I 3b to 11, he calls. F Q73tt I cbet 30% he calls T 2 I check he bets half pot I fold',
    6,
    'Q732',
    'BU r2.5, SB r11, BU c | SB b6.9, BU c | SB x, BU b18.4, SB f',
  ],
  [
    'Heads up, I have K9o on the button and raise 2.5x, he calls. flop K63 two tone. he checks, I bet 1/3, he raises 3.5x, i call. turn 6. he bets 75% pot. should i fold?',
    2,
    'K636',
    'SB r2.5, BB c | BB x, SB b1.7, BB r5.8, SB c | BB b12.5',
  ],
])('%s', async (text, seats, board, line) => {
  const { record } = await read(text);
  expect([record.playerChips.length, ranksOf(record), lineOf(record)]).toEqual([seats, board, line]);
});

/** As players write them: who the hero is, how deep he sits, and what was done. */
test.each<[text: string, hero: string, line: string]>([
  ['It folds to MP3, he raises. I have AKs on the button.', 'BU 100bb', 'UTG+1 r2.5'],
  [
    '$1/$2. 100bb deep. CO opens to $6, I call on the button with 99. Flop K92 rainbow. He bets $8, I raise to $25, he calls.',
    'BU 100bb',
    'CO r3, BU c | CO b4, BU r12.5, CO c',
  ],
  [
    'NL200, $300 stacks. I open QQ from the CO to $5, BB calls. Flop J84 rainbow. He checks, I bet $4, he calls.',
    'CO 150bb',
    'CO r2.5, BB c | BB x, CO b2, BB c',
  ],
  [
    'CO with AJ: I raise to 2.5bb, BB calls. Flop J74r, he checks, I bet half pot, he raises to 8bb. Call or 3-bet?',
    'CO 100bb',
    'CO r2.5, BB c | BB x, CO b2.8, BB r8',
  ],
  [
    'UTG with KK I open 3x, HJ 3bets to 9, I 4bet to 22, he calls. Flop 855tt. I bet 15, he shoves. Call?',
    'UTG 100bb',
    'UTG r3, UTG+1 r9, UTG r22, UTG+1 c | UTG b15, UTG+1 r78!',
  ],
  [
    'im in the bb w/ 76s, btn raises 2.2x i defend. flop 985 rainbow i x/r to 8bb he calls turn K i bet 2/3 he folds',
    'BB 100bb',
    'BU r2.2, BB c | BB x, BU b2.5, BB r8, BU c | BB b13.9, BU f',
  ],
  [
    '5/10 NL, eff stack $1500. Villain in UTG opens $30, I 3bet the CO to $100 with AKo, he calls. Flop Kd 8s 3h ($215). He checks, I bet $70, he shoves $1400. I ...?',
    'CO 150bb',
    'UTG r3, CO r10, UTG c | UTG x, CO b7, UTG r140!',
  ],
  [
    'I had pocket aces UTG, raised to $15 in a 2/5 game, got 3 callers. Flop was J 8 6 with two hearts. I bet 45, one caller in the big blind. Turn was the 9 of hearts. He led out for 120. What should I do? I had about 500 to start.',
    'UTG 100bb',
    'UTG r3, CO c, BU c, BB c | BB x, UTG b9, CO f, BU f, BB c | BB b24',
  ],
  [
    '50nl 6max, hero BTN 150bb AQss. CO 2.5bb, hero 3b 8bb, CO 4b 20bb, hero call. flop Ac 7d 2s CO cbet 12bb hero call turn 9h CO jam hero?',
    'BU 150bb',
    'CO r2.5, BU r8, CO r20, BU c | CO b12, BU c | CO b118!',
  ],
  [
    'Live $1/$3, eff stack 300. 2 limpers, I raise to $20 on the BTN with AKo, both blinds fold, first limper calls. Flop K72 rainbow. He checks, I bet $25, he shoves for $275.',
    'BU 100bb',
    'UTG+1 c, CO c, BU r6.7, UTG+1 c | UTG+1 x, BU b8.3, UTG+1 r91.7!',
  ],
  [
    'NL10 btn vs bb. I have KTo on the button. I raise 0.25, bb calls. Flop K 7 4 rainbow bb checks i bet 0.18 he raises to 0.60',
    'BU 100bb',
    'BU r2.5, BB c | BB x, BU b1.8, BB r6',
  ],
  [
    '200 NL 6 max. UTG (210bb) opens 2.3bb, hero (CO, 150bb) 3bets ATs to 7.5bb, UTG calls. Flop As 9s 5d checks to hero who bets 5bb, utg raises 16bb, hero?',
    'CO 150bb',
    'UTG r2.3, CO r7.5, UTG c | UTG x, CO b5, UTG r16',
  ],
  [
    'i had kings in the small blind. utg raised 3x, 2 callers, i made it 16bb, only utg called. flop A73 rainbow. i check, he bets half pot, i fold.',
    'SB 100bb',
    'UTG r3, CO c, BU c, SB r16, UTG c | SB x, UTG b19.5, SB f',
  ],
  [
    'hu 120bb, i open K9 btn 2.5, villain 3bets to 9, call. flop K74r he bets 4.5 call. turn 2 he bets 18 call river a he shoves',
    'SB 120bb',
    'SB r2.5, BB r9, SB c | BB b4.5, SB c | BB b18, SB c | BB b88.5!',
  ],
  [
    'Final table, blinds 10k/20k/20k. I have 400k in the SB. Button opens 45k with 800k. I have TT and jam. he calls with AK and wins.',
    'SB 20bb',
    'BU r2.3, SB r20!, BU c',
  ],
  [
    'BTN 2.5x, hero BB 3bet QJs 12x, BTN calls. Flop KT4r - hero bets 1/4, btn raises 3x, hero ???',
    'BB 100bb',
    'BU r2.5, BB r12, BU c | BB b6.1, BU r18.4',
  ],
  [
    'Playing 200NL, 200bb deep. BTN opens to 5 dollars, I make it 22 with AKo in the BB, he calls. Flop 953 rainbow. I cbet 15, he calls.',
    'BB 200bb',
    'BU r2.5, BB r11, BU c | BB b7.5, BU c',
  ],
  [
    "Cold 4-bet spot: CO opens 2.3bb, BTN 3-bets 7.5bb, I'm in the BB with KK and 4-bet to 20bb, CO folds, BTN calls. Flop A84 rainbow. I check, he checks.",
    'BB 100bb',
    'CO r2.3, BU r7.5, BB r20, BU c | BB x, BU x',
  ],
  [
    '5nl. AA utg raise 0.15. bb 3bets 0.50. i 4bet to 1.20. he calls. flop KQ4tt. he donks 1.00 ???',
    'UTG 100bb',
    'UTG r3, BB r10, UTG r24, BB c | BB b20',
  ],
  ['Bubble of a $55, 18bb. Chip leader on the button jams into me, I have AJo in the BB. Call?', 'BB 18bb', 'BU r18!'],
  [
    'QJs in the big blind. Folded to the BTN, who raises to 2.5bb. I call. Flop K72 rainbow, I check, he bets 2bb, I fold.',
    'BB 100bb',
    'BU r2.5, BB c | BB x, BU b2, BB f',
  ],
  [
    "I raise A9s UTG to 3bb, folds to the button, 3bets 9bb, blinds fold, I fold to the button's 3bet.",
    'UTG 100bb',
    'UTG r3, BU r9',
  ],
  [
    'I 3bet AKo from the small blind against a BTN open. Flop QJ3 rainbow, I bet 8bb, he calls. Turn 2. Now what?',
    'SB 100bb',
    'BU r2.5, SB r10, BU c | SB b8, BU c',
  ],
  ['12bb in the small blind with K5s, folds to me in a 6-max MTT', 'SB 12bb', ''],
  [
    'Final table, blinds 50k/100k/100k. UTG+1 with 3m raises to 210k. I have 1.8m in the CO with A8s and fold.',
    'CO 18bb',
    'UTG+1 r2.1',
  ],
  [
    'Tough river spot. Hero opens AJo on the BTN to 2.5bb, BB calls. Flop J83r, BB checks, hero bets 2bb, BB calls. Turn 4 check check. River K BB bets 8bb.',
    'BU 100bb',
    'BU r2.5, BB c | BB x, BU b2, BB c | BB x, BU x | BB b8',
  ],
  [
    'I flop a set on K73 rainbow. Preflop CO opened 2.5bb and I called on the button with 77. He bets 3bb, I raise to 10bb, he calls.',
    'BU 100bb',
    'CO r2.5, BU c | CO b3, BU r10, CO c',
  ],
  [
    'reg in the co opens to 2.5bb, fish on the btn calls, i have AKo in the bb and make it 13bb, reg folds, fish calls. flop J65r. i give up and check, he bets 20bb, i fold',
    'BB 100bb',
    'CO r2.5, BU c, BB r13, BU c | BB x, BU b20, BB f',
  ],
  [
    "I've got ace queen on the button, a hundred big blinds deep. Cutoff makes it two and a half, I three bet to eight, he calls. Flop ace ten four rainbow, he checks, I bet twenty-five percent, he calls. Turn is a six. He bets fifteen.",
    'BU 100bb',
    'CO r2.5, BU r8, CO c | CO x, BU b4.4, CO c | CO b15',
  ],
  [
    'AJs UTG. I raise 3bb, CO and BTN call. Flop J74r, I bet 6bb, both fold',
    'UTG 100bb',
    'UTG r3, CO c, BU c | UTG b6, CO f, BU f',
  ],
  [
    'UTG raises 3x and gets two callers, I call 44 in the SB, BB calls. Flop K42r. Checks to UTG who bets 8bb, fold, fold, I raise to 24bb, BB and UTG fold',
    'SB 100bb',
    'UTG r3, CO c, BU c, SB c, BB c | SB x, BB x, UTG b8, CO f, BU f, SB r24, BB f, UTG f',
  ],
  ['Should I call a BTN jam with A9o in the BB, 12bb deep?', 'BB 12bb', 'BU r12!'],
  ["Can I call a shove with KJo? UTG shoved 15bb, I'm in the BB", 'BB 16bb', 'UTG r15!'],
  ['Cash game: 96s in the big blind, button moves in for 100bb. Call?', 'BB 100bb', 'BU r100!'],
  ['8bb effective, K4o heads-up on the button. Shove?', 'SB 8bb', ''],
  ['BTN 8bb Q9s shove?', 'BU 8bb', ''],
  ["50/100, 2000 chips, I'm on the cutoff with A9s. Folded to me", 'CO 20bb', ''],
  ['5bb left in the BB with 72o, everyone folds to the SB who shoves', 'BB 5bb', 'SB r5!'],
  ['Is KTo an open from UTG?', 'UTG 100bb', ''],
  ['Is A5s a 3-bet in the SB vs a BTN open?', 'SB 100bb', 'BU r2.5'],
  ['Folded to me on the button with KTs, 20bb tournament.', 'BU 20bb', ''],
  ['Blinds 500/1000 ante 1000. I have 12,000 on the button with KTo. Folded to me.', 'BU 12bb', ''],
  ["CO 22bb opens 2.2x, BTN 18bb jams, I'm in the SB with AQs 40bb", 'SB 40bb', 'CO r2.2, BU r18!'],
  ['Should I 3-bet A5s from the SB vs BTN?', 'SB 100bb', 'BU r2.5'],
  ['JJ vs 4bet: I 3bet JJ on the BTN to 8 vs CO open 2.5, he 4bets 20', 'BU 100bb', 'CO r2.5, BU r8, CO r20'],
  ['A4s in the small blind, BB 3bets to 9 after I opened 3', 'SB 100bb', 'SB r3, BB r9'],
  ['How should I play 99 UTG with 25bb when the BB 3-bets my 2bb open to 7bb?', 'UTG 25bb', 'UTG r2, BB r7'],
  [
    'I 3bet AhKs in the BB vs SB open (3bb) to 9bb. He calls. Flop 962r he checks',
    'BB 100bb',
    'SB r3, BB r9, SB c | SB x',
  ],
  [
    'hu 25bb eff. sb limps i check 86o in the bb. flop 875r i check he bets 1bb i raise to 3.5bb he calls',
    'BB 25bb',
    'SB c, BB x | BB x, SB b1, BB r3.5, SB c',
  ],
  // Seats, and who is meant by "he"
  ['I have AKs on the BTN. It folds to CO+1, he raises', 'BU 100bb', 'CO r2.5'],
  ["There's a raise and a reraise before me. KK on the BTN", 'BU 100bb', 'UTG+1 r2.5, CO r7.5'],
  ['I folded AQ on the button to a 4bet. CO opened 2.5, I 3bet 8, he 4bet 22.', 'BU 100bb', 'CO r2.5, BU r8, CO r22'],
  ['I open AKs from the CO, he 3-bets me after I open', 'CO 100bb', 'CO r2.5, BU r7.5'],
  ['BTN shoves for 18bb after I open 2.2bb from the CO with A9s', 'CO 18bb', 'CO r2.2, BU r18!'],
  ['I 3bet his CO open from the BTN w/ KK to 8bb, he 4bets to 20bb', 'BU 100bb', 'CO r2.5, BU r8, CO r20'],
  ['I 3-bet KK to 9bb from the BTN after a CO open of 3bb, the SB shoves 50bb', 'BU 50bb', 'CO r3, BU r9, SB r50!'],
  // Whose stack an amount is
  ['MTT with a 1bb ante. I have 15bb on the button with Q8o', 'BU 15bb', ''],
  ['MTT 15bb ante 1bb, Q8o btn, folds to me', 'BU 15bb', ''],
  ['blinds 2k/4k with a 4k ante, CO (120k) jams, I have 99 in the SB with 100k', 'SB 25bb', 'CO r30!'],
  ['UTG opens for 2bb off 50bb, HJ jams 14bb, I have JJ on the BTN with 40bb', 'BU 40bb', 'UTG r2, HJ r14!'],
  ['CO 30bb, BTN 12bb, SB 45bb, BB 22bb. I am the CO with 99, folds to me', 'CO 30bb', ''],
  ['K4o in the big blind, 40bb: UTG all-in for 4bb, button for 8bb', 'BB 40bb', 'UTG r4!, BU r8!'],
  ["UTG 10bb, CO 8bb, BTN 40bb, BB 20bb. I'm BB with KQo, BTN shoves", 'BB 20bb', 'BU r40!'],
  ['SB (15bb), BB (9bb), me on the BTN (22bb) with A2s. Folds to me', 'BU 22bb', ''],
  ["MTT, 3bb, I'm in the BB with 84o, button shoves 20bb", 'BB 3bb', 'BU r20!'],
  ['MTT. SB shoves 2bb, I have 73o in the BB', 'BB 3bb', 'SB r2!'],
  ["I'm the chip leader with 60bb on the BTN, blinds have 12bb and 14bb. 95s, folds to me", 'BU 60bb', ''],
  ['utg jams 9bb, folds to me in the sb w/ AJs and 22bb. bb has 30. call?', 'SB 22bb', 'UTG r9!'],
  ['Hero (SB) 12bb A4o; folds to Hero; villain (BB) 18bb. Jam?', 'SB 12bb', ''],
  // What is asked, and what is done
  ['12bb, A2o on the BTN, folds to me. Jam or min-raise?', 'BU 12bb', ''],
  ['20bb. BTN min-raises, I have KJo in the BB. 3-bet jam?', 'BB 20bb', 'BU r2'],
  ['16bb. I open UTG with 22 for a min-raise, BB jams', 'UTG 16bb', 'UTG r2, BB r15!'],
  ['Hero on the button 6 bb K7s', 'BU 6bb', ''],
  // Limpers, callers and a straddle
  ['SB calls, I have K9s in the BB. Shove?', 'BB 100bb', 'SB c'],
  [
    '1/3 live, $500 effective. UTG straddles $6. UTG+1 calls, HJ calls, I raise to $35 with AKo on the button, UTG calls, rest fold. Flop K84r ($80). He checks.',
    'BU 166.67bb',
    'UTG+1 c, HJ c, BU r11.7, UTG c | UTG x',
  ],
  ['$1/$2, I straddle with 94o. MP limps, SB raises to $16', 'UTG 100bb', 'UTG+1 c, SB r8'],
  ['$1/$3, the button straddles. UTG limps, I have KK in the BB.', 'BB 100bb', 'UTG c'],
  [
    '$2/$5, $600 effective. MP raises to $15, three callers, I have AKs in the BB and make it $90. MP calls, everyone else folds. Flop K72r.',
    'BB 120bb',
    'UTG+1 r3, CO c, BU c, SB c, BB r18, UTG+1 c',
  ],
  [
    '3 limpers to me in the SB with A9s. I complete. BB raises to 6bb, two call. My action',
    'SB 100bb',
    'UTG+1 c, CO c, BU c, SB c, BB r6, UTG+1 c, CO c',
  ],
  ['T500/1000 ante 1000: hero has 22BB in the LJ with ATs; UTG limps.', 'LJ 22bb', 'UTG c'],
  // What is no play, and what is misspelt
  ['Villain is 28/22, 3bet 9%. He opens HJ 2.3bb, I have JJ in the BB', 'BB 100bb', 'UTG+1 r2.3'],
  ['utg oepns 3x i have AKo on btn', 'BU 100bb', 'UTG r3'],
])('%s', async (text, hero, line) => {
  const { record } = await read(text);
  const { pos, bb } = record.playerChips[record.info.heroSeatIndex]!;
  expect([`${pos} ${bb}bb`, lineOf(record)]).toEqual([hero, line]);
});

test('the importer reads a told hand back to the same figures', async () => {
  const { text, record } = await read(
    'NL50. I open 99 on the BTN to 2.5bb, BB calls. Flop 952r, he checks, I bet 2bb, he folds.',
  );
  expect(processHands(text)).toEqual([record]);
  expect(record).toMatchObject({ header: { sb: 0.25, bb: 0.5 }, info: { heroWinningBB: 3 } });
});

test.each([
  ['He had Ks7s, turn 2d, river 4s, I was out.', 'lost', 'K7'],
  ['He has 9d8d, turn 2d, river Ks.', 'won', '98'],
  ['Turn 2d, river Ks. I guess he has AK.', 'divided', ''],
])('the hand that somebody had decides who wins: %s', async (end, result, shown) => {
  const told =
    'Tournament, 14bb. I raise Ac9h on the button to 2bb, BB calls. Flop 9s 6s 3h, he checks, I bet 2bb, he goes all in, I call.';
  const { info, spoilers } = (await read(`${told} ${end}`)).record;
  const wonBb = info.heroWinningBB;
  expect(Math.abs(wonBb) < 2 ? 'divided' : wonBb > 0 ? 'won' : 'lost').toBe(result);
  expect(spoilers.map(({ cards }) => cards.card1[0]! + cards.card2[0]!).join()).toBe(shown);
});

test('suits fit what is told, and no flush draw comes from nowhere', async () => {
  const told = 'I open AKs on the BTN to 2.5bb, BB calls.';
  const suits = async (text: string) => Object.values((await read(text)).record.board).map(card => card![1]);
  expect(new Set(await suits(`${told} Flop K92 rainbow, check check.`)).size).toBe(3);
  expect(await suits(`${told} Flop K92 two-tone, check check.`)).not.toContain('s');
  const draw = await suits(`${told} Flop K92 two-tone with the nut flush draw, check check.`);
  expect(draw.filter(suit => suit === 's')).toHaveLength(2);
  const flush = await suits(
    `${told} Flop K92 with the flush draw, check check. Turn 3 completes the flush, he checks.`,
  );
  expect(flush.filter(suit => suit === 's')).toHaveLength(3);
});

test.each<[text: string, ante: number, assumed: string | undefined]>([
  ['MTT, 15bb. Folds to me on the button with Q8o', 100, '1bb'],
  ['MTT without antes, 15bb. Folds to me on the button with Q8o', 0, undefined],
  ['Blinds 600/1200/150. I have 15k UTG with 77', 1200, undefined],
  ['Spin & Go, 15bb. Folds to me on the button with Q8o', 0, undefined],
  ['Heads up, 25bb deep. I raise KQ on the button to 2bb, the big blind jams.', 0, undefined],
])('a tournament has antes unless it is told otherwise: %s', async (text, ante, assumed) => {
  const { assumptions, record } = await read(text);
  expect([record.header.ante ?? 0, assumptions.find(({ field }) => field === 'ante')?.assumed]).toEqual([
    ante,
    assumed,
  ]);
});

test('a tournament that names no blinds is listed, and asked about where he plays cash games', async () => {
  const text = 'MTT, 40bb. I have JJ in the hijack and raise to 2.5bb, the small blind shoves. Do I call?';
  const game = async (options: Parameters<typeof readToldHand>[1]) => {
    const { record, isSure, assumptions } = await read(text, options);
    const isListed = assumptions.some(({ field }) => field === 'gameType');
    return [record.header.gametype, isSure, isListed];
  };
  expect(await game({})).toEqual(['tournament', true, true]);
  expect(await game({ stake: { type: 'mtt', label: '$25' } })).toEqual(['tournament', true, false]);
  const stake = { type: 'cash', label: 'NL25' } as const;
  expect(await game({ stake })).toEqual(['tournament', false, true]);
  const fixes = { ...NO_FIXES, values: new Map([['gameType', 'cash game']]) };
  expect(await game({ stake, fixes })).toEqual(['cashgame', true, true]);
});

test.each<[text: string, posts: string, assumed: string[]]>([
  ['$1/$3, UTG straddles $10. I have AKo on the BTN, $300 each', 'SB 1, BB 3, UTG 10', ['straddler']],
  ['$1/$3 with a straddle, $300 each. I have AKo on the BTN', 'SB 1, BB 3, UTG 6', ['straddler', 'straddleBB']],
  ['$1/$3 with a $6 straddle, $300 each. I open AKo UTG to $20', 'SB 1, BB 3, BU 6', ['straddler']],
  ['$1/$3 heads up, $300 each. BTN straddles $6, I have AKo in the BB', 'SB 1, BB 3, SB 5', ['straddler']],
])('a straddle is posted behind the blinds: %s', async (text, posts, assumed) => {
  const { assumptions, record } = await read(text);
  const posted = record.posts.map(({ playerIndex, amount }) => `${record.playerChips[playerIndex]!.pos} ${amount}`);
  const fields = assumptions.map(({ field }) => field).filter(field => field !== 'players');
  expect([posted.join(', '), fields]).toEqual([posts, assumed]);
});

test('of several told hands the first is read, and the player is told', async () => {
  const { assumptions, record } = await read(
    'I had QQ UTG and raised 3x, everyone folded. Next hand I had AKo in the BB and BTN raised 2.5x.',
  );
  expect(lineOf(record)).toBe('UTG r3');
  expect(assumptions).toContainEqual(expect.objectContaining({ field: 'whichHand', assumed: '1 of 2' }));
});

test('what is left open is assumed, listed, and corrected', async () => {
  const text = 'I open AK on the BTN, BB calls. Flop K92, he checks, I bet, he calls.';
  const { assumptions, record } = await read(text);
  expect(assumptions.map(({ field }) => field).sort()).toEqual(
    ['stakes', 'players', 'effStackBB', 'openBB', 'flopBetBB', 'heroSuits', 'flopSuits', 'result'].sort(),
  );
  expect(record.info).toMatchObject({ effStack: 100, heroWinningBB: 0 });
  const fixed = await read(text, {
    stake: { type: 'mtt', label: '$25' },
    fixes: {
      ...NO_FIXES,
      cards: ['Kh', 'Kd'],
      stacks: new Map([['BB', 30]]),
      values: new Map<string, string | number>([
        ['players', 9],
        ['openBB', 2],
        ['result', 'lost'],
      ]),
    },
  });
  const { record: mended } = fixed;
  expect(lineOf(mended)).toMatch(/^BU r2, BB c/);
  expect(mended.playerChips.length).toBe(9);
  expect(mended).toMatchObject({ header: { gametype: 'tournament', buyin: 25 }, info: { effStack: 40 } });
  expect(mended.info.heroWinningBB).toBeLessThan(0);
  expect(Object.values(mended.board)).not.toContain('Kh');
});

test.each([['Additional info: AKs', 'CO r3, BB c | BB b3.3, CO c']])(
  'what is added later counts: %s',
  async (addition, line) => {
    const cards = addition.startsWith('Correction') ? 'AKs ' : '';
    const text = `I raised ${cards}from the CO to 3BB, BB called. Flop K92, he bets half pot, I call.`;
    expect(lineOf((await read(`${text}\n\n${addition}`)).record)).toBe(line);
  },
);

test.each([
  ['I folded on the river', 'CO r3, BB r10, CO c | BB b7, CO c | BB x, CO x | BB b20, CO f'],
  ['it was the SB who 3-bet', 'CO r3, SB r10, CO c | SB b7, CO c | SB x, CO x | SB b20, CO c'],
  ['I bet 10bb on the turn and he called', 'CO r3, BB r10, CO c | BB b7, CO c | BB x, CO b10, BB c | BB b20, CO c'],
  ['UTG limped first', 'UTG c, CO r3, BB r10, CO c | BB b7, CO c | BB x, CO x | BB b20, CO c'],
  ['he is a fish', 'CO r3, BB r10, CO c | BB b7, CO c | BB x, CO x | BB b20, CO c'],
])('a fix takes the place of what it mends, or is said to be unclear: %s', async (fix, line) => {
  const text =
    'I raised AKs from the CO to 3bb, BB 3-bet to 10bb, I called. Flop K92 rainbow, he bets 7bb, I call. Turn 4, he checks, I check. River 5, he bets 20bb, I call.';
  const { record, assumptions } = await read(`${text}\n\nCorrection: ${fix}`);
  expect(lineOf(record)).toBe(line);
  expect(assumptions.some(({ field }) => field === UNCLEAR_FIX)).toBe(fix === 'he is a fish');
});

test.each([
  ['The flop was K72', 'K72 5'],
  ['K72r, not Q72r', 'K72 5'],
  ["the flop wasn't Q72, it was king jack deuce", 'KJ2 5'],
  ['Ac7c2c on the flop, 9 on the turn', 'A72 9'],
  ['the turn was the two of hearts', 'Q72 2'],
  ['I had 66, and the flop was king high, K72', 'K72 5'],
  ['he made it 9 on the turn', 'Q72 5'],
])('the board is mended in words: %s', async (fix, board) => {
  const text = 'CO opens to 3bb, I call in the BB with 55. Flop Q72, he bets 4bb, I call. Turn 5, he bets 10bb. Call?';
  const { record, assumptions } = await read(`${text}\n\nCorrection: ${fix}`);
  expect(ranksOf(record)).toBe(board.replace(' ', ''));
  expect(record.preflopSummary.cards!.card1[0]).toBe(fix.includes('66') ? '6' : '5');
  expect(assumptions.map(({ field }) => field)).not.toContain(UNCLEAR_FIX);
});

test('of a text that is too long the part is read that tells of play, wherever it stands', async () => {
  const talk =
    'We had been at the table for hours, and the dealer told us of her holidays by the sea. I was tired, but I never go home early. ';
  const play = [
    'The cutoff opens to 3bb and I call in the big blind.',
    'The flop comes K72 rainbow. I check, he bets 4bb and I call.',
    'The turn is a 5. I check and he bets 12bb. Do I call?',
    'I had pocket nines, by the way.',
  ];
  const { record, isSure, assumptions } = await read(play.map(sentence => talk.repeat(8) + sentence).join('\n'));
  expect(Object.values(record.preflopSummary.cards!).join('')).toMatch(/^9.9.$/);
  expect([ranksOf(record), lineOf(record)]).toEqual(['K725', 'CO r3, BB c | BB x, CO b4, BB c | BB x, CO b12']);
  // Something else may have been meant to count, so he looks at it first.
  expect([isSure, assumptions[0]!.field]).toEqual([false, 'longText']);
});

test.each([
  ['I raised from the CO, BB called. Flop K72.', 'question', 'heroCards'],
  ['Ace king, what now?', 'question', 'actions'],
  ['I raise AKs from the CO, BB calls. He checks the flop, I bet, he folds.', 'question', 'flopCards'],
  ['I raise AKs from the CO to $12, BB calls. Flop K72 he checks I bet $15', 'question', 'stakes'],
  ['Hello there, how are you?', 'no_hand'],
  ['PLO: I raise AAKK from the CO', 'other_game'],
])('%s', async (text, status, missing = undefined) => {
  const reading = await readToldHand(text);
  expect(reading.status).toBe(status);
  if (reading.status === 'question') expect(reading.missingFields).toEqual([missing]);
});

test('what nobody can have played is shown to be checked', async () => {
  const text = 'BTN opens, I call AQ in the BB. Flop A72r, he bets 3bb, I check, he bets 9bb.';
  expect(await read(text)).toMatchObject({ isSure: false });
});

test.each([
  ['AJ', 'K92, I have the flush draw', false],
  ['AsJs', 'K92, I have the flush draw', false],
  ['AsJs', 'K92 with two spades, I have the flush draw', true],
  ['AJ', 'K92, I put him on the flush draw', true],
])('who only hints at suits looks at them first: %s, %s', async (cards, flop, isSure) => {
  const text = `I open ${cards} on the BTN to 2.5bb, BB calls. Flop ${flop}. He checks, I bet 2bb, he calls. Turn 4, he checks.`;
  expect(await read(text)).toMatchObject({ isSure });
});

test('a plainly told hand is not asked about, however long it is', async () => {
  const text =
    '1/2 cash, 200 each. I raise to 6 on the button with Ac Qd, big blind calls. Flop Qs 7d 3c. He checks, I bet 8, he calls. Turn 2h. He checks, I bet 20, he calls. River Kd. He checks, I bet 80, he folds.';
  expect(await read(text)).toMatchObject({ status: 'hand', isSure: true });
});

test('an answer is read with the text that it completes', async () => {
  const asked = 'I raise AKs from the CO to $12, BB calls. Flop K72r he checks I bet $15 he calls';
  expect(lineOf((await read(`${asked}\n\nAdditional info: 2/5`)).record)).toBe('CO r2.4, BB c | BB x, CO b3, BB c');
  const question = "MTT 20bb. CO opens 2bb, I'm in the BB. Shove?\n\nAdditional info: AJo";
  expect(await read(question)).toMatchObject({ openStreet: 'preflop' });
  const unclear = 'I have AKs on the BTN. It folds to BB2, he raises';
  expect(lineOf((await read(`${unclear}\n\nAdditional info: the CO`)).record)).toBe('CO r2.5');
});

test('a pasted history in several pictures is one hand, and takes corrections', async () => {
  const { text } = await read('I open 99 on the BTN to 2.5bb, BB calls. Flop 952r, he checks, I bet 2bb, he folds.');
  const lines = text.split('\n');
  const pictures = [lines.slice(0, 60), lines.slice(55)].map(
    (part, i) => `Screenshot ${i + 1} of 2 from the same hand:\n${part.join('\n')}`,
  );
  const { record, assumptions } = readPastedHand(pictures.join('\n\n'), {
    ...NO_FIXES,
    cards: ['Ah', 'Ad'],
    stacks: new Map([['BB', 60]]),
  })!;
  expect(record.preflopSummary.cards).toEqual({ card1: 'Ah', card2: 'Ad' });
  expect(record.playerChips.find(({ pos }) => pos === 'BB')!.bb).toBe(60);
  expect(record.info.heroWinningBB).toBe(3);
  expect(assumptions).toEqual([]);
  const mend = (fix: string) => readPastedHand(`${lines.join('\n')}\n\nCorrection: ${fix}`, NO_FIXES)!;
  expect(mend('I folded').assumptions).toMatchObject([{ field: UNCLEAR_FIX }]);
  expect([ranksOf(mend('the flop was T52').record), mend('the flop was T52').assumptions]).toEqual(['T52', []]);
});

test('of several pasted hands the first is read, and the player is told', async () => {
  const { text } = generateSession({ seed: 1, hands: 5 });
  const { record, assumptions } = readPastedHand(text, NO_FIXES)!;
  expect(text.split('\n')[0]).toContain(record.header.handid);
  expect(assumptions).toMatchObject([{ field: 'whichHand', assumed: '1 of 5' }]);
});

test('who names a card twice is told which cards lie there instead', async () => {
  const text = 'I open As5s from the CO to 2.5bb, BB calls. Flop As 9d 4c, he checks, I bet 2bb, he folds.';
  const { assumptions } = (await readToldHand(text)) as { assumptions: { field: string; label: string }[] };
  expect(assumptions.find(({ field }) => field === 'suitOfCardNamedTwice')?.label).toBe('As named twice');
  const other = (await readToldHand(text.replace('As 9d', 'Ad 9d'))) as { assumptions: { field: string }[] };
  expect(other.assumptions.map(({ field }) => field)).not.toContain('suitOfCardNamedTwice');
});

test('whatever is told, no card lies twice on the table and no chip gets lost', async () => {
  const words =
    'I|he|BB|BTN|the CO|HJ|we both|raises|3-bets|calls|folds|bets|checks|jams|half pot|3x|to 12bb|for 50bb more|with AKs|QQ|AhKd|flop K92|turn 7|river A|board AhKd2c 7 4|from the|vs|his|a|,|.|should I call?|I won|he shows QQ|20bb deep|heads up|MTT with antes|1/2|$25|gets called by|both fold|folds to the BTN|who|the fish|Preflop|river spot.|one caller|MP3|CO+1|it folds to|0bb|$0/$0|NL0|25k|straddles|2 limpers|Next hand'.split(
      '|',
    );
  const random = createRandom(7);
  for (let n = 0; n < 40; n++) {
    const text = `I have AKs. ${Array.from({ length: 20 }, () => random.pick(words)).join(' ')}`;
    const stacks = new Map(random.chance(0.3) ? [['BB', 0.7] as const, ['CO', 300] as const] : []);
    const reading = await readToldHand(text, { fixes: { ...NO_FIXES, stacks } });
    if (reading.status !== 'hand') continue;
    const { players, board, playerChips, header } = reading.record;
    const cards = [...Object.values(board), ...players.flatMap(({ cards }) => (cards ? Object.values(cards) : []))];
    expect(new Set(cards).size, text).toBe(cards.length);
    const won = playerChips.reduce((sum, { chips, chipsAfter }) => sum + chipsAfter - chips, 0);
    // Where nobody tells who won, the pot stays where it is.
    const isOpen = reading.openStreet || reading.assumptions.some(({ assumed }) => assumed === 'not told');
    if (!isOpen) expect(Math.abs(won / header.bb), text).toBeLessThan(0.05);
    for (const { chipsAfter } of playerChips) expect(chipsAfter, text).toBeGreaterThanOrEqual(0);
  }
});
