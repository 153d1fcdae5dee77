/*
 * Checks the answers of the coach to questions about play before the flop, from a hand in
 * shorthand to the finished text. A question gets in by one of two ways: as a plain sentence
 * through `readTalk`, or as a line with its meaning spelled out after a `~` through `questionsIn`.
 * From there both go the same path: `handsAsked` settles which hand and decision are meant, and
 * `partsAbout` writes the answer. The replies are compared with patterns and not with whole texts,
 * so the wording may change around the verdicts and numbers that are pinned down. The larger
 * tables share one set of hands, and the tests at the end build their own.
 */
import { expect, test } from 'vitest';
import { readShortHand, type ShortHand } from '../../../testing/shortHand';
import { questionsIn } from '../../../tools/questionReader/meanings';
import { solvedAnalysis } from '../../handAnalysis';
import { heroDecisions } from '../../heroDecisions';
import type { CoachQuestion } from '../question/coachQuestion';
import { readTalk } from '../question/readQuestions';
import { handsAsked, partsAbout } from './handsAsked';

/**
 * The names are used twice: as the key by which a row picks its hand, and as the start of the
 * test's title. `satisfies` checks each entry against `ShortHand` and still keeps the exact names,
 * so a misspelt name in a row is a type error. Bet sizes, antes and stacks are part of what is
 * tested: percentages in the patterns follow from them. With another open than 2.5bb in 'his open
 * was 3-bet', the 31.4% expected below would no longer hold.
 */
const HANDS = {
  'nobody has raised': { hero: 'BTN', cards: 'KhJh', preflop: 'BTN r2.5, SB f, BB f' },
  'UTG has opened': { hero: 'BTN', cards: 'Ah9d', preflop: 'UTG r2.5, BTN f' },
  'the button has opened': { hero: 'BB', cards: 'Kh9d', preflop: 'BTN r2.5, SB f, BB c' },
  'his open was 3-bet': { hero: 'CO', cards: 'AhQh', preflop: 'CO r2.5, BTN r8, CO f' },
  'UTG has opened and the cutoff called': { hero: 'BTN', cards: '9h9d', preflop: 'UTG r2.5, CO c, BTN c' },
  'he opened small with few chips': {
    hero: 'BTN',
    cards: 'Ad7d',
    stacks: { BTN: 18, BB: 18, SB: 18, UTG: 18, MP: 18, CO: 18 },
    preflop: 'BTN r2, SB f, BB c',
  },
  'he has 3-bet': { hero: 'BTN', cards: 'AsKs', preflop: 'CO r2.5, BTN r8, CO c' },
  'the flop lies there': {
    hero: 'BB',
    cards: '8h7h',
    board: '9h6c2s',
    preflop: 'BTN r2.5, SB f, BB c',
    flop: 'BB x, BTN b2, BB c',
  },
  'his open was called': {
    hero: 'BTN',
    cards: 'AhKh',
    board: '9h6c2s',
    preflop: 'BTN r2.5, SB f, BB c',
    flop: 'BB x, BTN b2, BB f',
  },
  'he calls with an ante in the pot': { hero: 'BB', cards: 'Th9d', anteBb: 1, preflop: 'BTN r2, SB f, BB c' },
  'the small blind has limped': { hero: 'BB', cards: 'Jd6d', preflop: 'SB c, BB x' },
  'UTG has limped': { hero: 'BTN', cards: 'KdKh', preflop: 'UTG c, BTN r5, UTG c' },
  'his limp was raised': { hero: 'SB', cards: '9h7h', preflop: 'SB c, BB r3, SB c' },
  'he has squeezed': { hero: 'SB', cards: 'Ad5d', preflop: 'UTG r2.5, CO c, SB r13, UTG f, CO f' },
  'he has called with a small pair': { hero: 'BB', cards: '4h4s', preflop: 'UTG r2.5, BB c' },
  'his 4-bet was shoved over': { hero: 'BTN', cards: 'Ad5d', preflop: 'BTN r2.5, SB r11, BTN r24, SB r100, BTN f' },
  '3-bet between two players': { seats: ['SB', 'BB'], hero: 'SB', cards: 'Jd4d', preflop: 'SB r2.5, BB r10, SB f' },
  'he went all-in over a 4-bet': {
    seats: ['SB', 'BB'],
    hero: 'BB',
    cards: 'QhQd',
    stacks: { SB: 90, BB: 90 },
    preflop: 'SB r2.5, BB r10, SB r23, BB r90, SB f',
  },
  'between two players': { seats: ['SB', 'BB'], hero: 'SB', cards: 'Kh5d', preflop: 'SB r2.5, BB f' },
} satisfies Record<string, ShortHand>;

/** At his last decision. Without what a question was taken for, which hangs on how sure the model is of it. */
const ask = (name: keyof typeof HANDS, ...questions: string[]) =>
  answered(
    name,
    readTalk(questions).map(question => ({ ...question, heard: null })),
  );

/**
 * The common way for both kinds of question, read or spelled out. It asks at the last decision of
 * the player, so a hand that goes on to the flop is asked about from there, and a question about
 * play before the flop must find its own way back.
 */
function answered(name: keyof typeof HANDS, questions: readonly CoachQuestion[]): string {
  // The hand is built anew for each call, so no row can change it for the next.
  const hand = readShortHand(HANDS[name]);
  // The last argument is a place among the player's own decisions, counted from 0. In 'his open
  // was 3-bet' he opens (0) and folds to the 3-bet (1), so 2 - 1 = 1 is asked about. "Was my open
  // right?" must therefore get from 1 back to 0.
  const asked = handsAsked(questions, hand, solvedAnalysis(hand, []), heroDecisions(hand).length - 1);
  // One question can lead to several hands and one hand to several parts, so the lists are
  // flattened in the order in which they come. The cast only tells the type checker that `text` is
  // there, and nothing tests it at run time.
  const parts = asked.flatMap(one => partsAbout(one, [], null)) as { text: string }[];
  // One string lets a pattern reach over several answers: "What about AA and 72o?" expects the
  // 3-bet for AA and later the fold for 72o. It also means that `^` stands for the start of the
  // first part alone.
  return parts.map(({ text }) => text).join(' ');
}

// Whole sentences, so a failure can lie in the reading as well as in the answer. The prices can be
// worked out from the hands. With the ante he calls 1bb into 4.5bb, which is 1 / 5.5 = 18.2%, and
// without it 1 / 4.5 = 22.2%. Against the 3-bet to 8bb he calls 5.5bb into 12bb, so 5.5 / 17.5 =
// 31.4%; to 12bb it is 9.5 / 25.5 = 37.3%. Patterns with `(?!` say what must not come up: a call
// against the bet on the flop is not answered from the charts. Where an answer has line breaks,
// `.` needs the flag `s` to get past them.
test.each<[keyof typeof HANDS, string, RegExp]>([
  ['nobody has raised', 'Should I open this?', /^\*\*Raise\.\*\* With KJs from the BTN/],
  ['nobody has raised', 'Does one of the blinds have aces?', /^One of the 2 others has AA \*\*1%\*\* of the time/],
  ['nobody has raised', 'What should I open here?', /^From the BTN the charts raise \*\*40\.6%/],
  ['nobody has raised', 'Is A9o a 3-bet against UTG?', /^\*\*Fold\.\*\* With A9o from the BTN against UTG/],
  ['nobody has raised', 'What if the cutoff had opened?', /With KJs from the BTN against the CO/],
  [
    'nobody has raised',
    'What hands should I 3-bet?',
    /against UTG the charts 3-bet \*\*5\.6%.*against the CO .*9\.9%/s,
  ],
  ['nobody has raised', 'What do I do if he calls?', /Then the flop comes, .* on \*\*32%\*\* of all flops/],
  [
    'nobody has raised',
    'Should I fold to a 3-bet?',
    /^Against a 3-bet:\n\n\|.*Against the SB \| call 100%.*Against the BB \| call 100%/s,
  ],
  ['nobody has raised', 'What would you do with KJo in the cutoff?', /With KJo from the CO the charts raise/],
  ['nobody has raised', 'How often does the big blind 3-bet?', /^From the BB against the BTN the charts 3-bet/],
  ['nobody has raised', 'How big should I open?', /An open is usually 2 to 2\.5bb/],
  ['nobody has raised', 'What are his bluffs?', /^Nobody has raised yet/],
  [
    'nobody has raised',
    'When can I play 72?',
    /72s, with no raise .*From UTG \| fold 100%.*72o, .*From the BTN \| fold 100%/s,
  ],
  ['nobody has raised', 'Am I in position?', /^After the flop you act last\./],
  ['UTG has opened', 'Do I 3-bet UTG with AA?', /^\*\*3-bet\.\*\* With AA from the BTN against UTG/],
  ['UTG has opened', 'What about AA and 72o?', /^\*\*3-bet\.\*\* With AA .*\*\*Fold\.\*\* With 72o/s],
  ['UTG has opened', 'How much should I raise?', /A 3-bet is usually some 8bb: three times/],
  ['UTG has opened', 'What if I raise?', /^\*\*The charts never 3-bet A9o here\.\*\* They fold 100%/],
  ['UTG has opened', 'Will he fold if I raise?', /^From UTG against the BTN the charts fold/],
  ['UTG has opened', 'Will he fold to a shove?', /no chart for what UTG answers to an all-in/],
  ['UTG has opened', 'Should I 4-bet?', /^\*\*Fold\.\*\* With A9o from the BTN against UTG/],
  ['UTG has opened', 'What does he call a 3-bet with?', /^From UTG against the BTN the charts call/],
  ['the button has opened', 'Is it a call once the small blind has folded?', /^\*\*Call\.\*\* With K9o from the BB/],
  ['the button has opened', 'When the cutoff calls, do I call too?', /Tell me who does what/],
  ['the button has opened', 'What if he had made it 9bb?', /\*\*Fold K9o\.\*\* .* too dear/],
  [
    'his open was 3-bet',
    'What if he had made it 12bb?',
    /^\*\*Call\.\*\* With AQs .* needs 37\.3% equity here and not 31\.4%/,
  ],
  ['the button has opened', 'And if he opens UTG, is it a call?', /^\*\*Fold\.\*\* With K9o from the BB against UTG/],
  ['the button has opened', 'What if I was on the button?', /^\*\*Raise\.\*\* With K9o from the BTN/],
  ['the button has opened', 'How much do I 3-bet to?', /A 3-bet is usually some 10bb/],
  ['the button has opened', 'Was calling ok?', /^\*\*Yes\.\*\* With K9o/],
  ['the button has opened', 'can i just jam?', /^\*\*Don't\.\*\* You risk 99bb for a pot of 4bb/],
  ['the button has opened', 'Which hands am I behind?', /^BTN opens \*\*40\.6%/],
  ['nobody has raised', 'If the BB 3-bets and the SB folds, do I call?', /With KJs from the BTN against the BB/],
  ['nobody has raised', 'UTG raises and the CO calls. Do I play?', /Against UTG alone the charts/],
  ['nobody has raised', 'Is A7 still a raise if I sit two places earlier?', /With A7o from UTG\+1 the charts fold/],
  ['he has 3-bet', 'QJs against a 3-bet out of position?', /^Against a 3-bet: .* With QJs from the CO against the BTN/],
  ['his open was 3-bet', 'Could I have gone all in with KK?', /you want calls, and a smaller raise gets more/],
  [
    'the flop lies there',
    'Would you defend 87 offsuit vs the button?',
    /With 87o from the BB against the BTN the charts/,
  ],
  ['the flop lies there', 'Do I call with 87o against the bet of the button?', /^(?!.*the charts)/],
  [
    'the flop lies there',
    'My friend says you never call a raise with 87. Is he right?',
    /With 87s from the BB against/,
  ],
  ['his open was called', 'KK would 3bet before the flop, no?', /With KK from the BB against the BTN the charts 3-bet/],
  [
    'he calls with an ante in the pot',
    'Does the ante make that much difference?',
    /needs 18\.2% equity, and without 22\.2%\.\*\* .* With T9o it is a call either way/,
  ],
  ['the flop lies there', 'What do the antes change?', /^\*\*Antes\.\*\*/],
  ['his open was 3-bet', 'Was my open right?', /^\*\*Yes\.\*\* With AQs from the CO the charts/],
  ['his open was 3-bet', 'What if I had AQ offsuit?', /^\*\*[^*]+\*\* With AQo from the CO against the BTN [^*]*$/],
  ['his open was 3-bet', 'Do I defend enough?', /the charts go on with/],
  ['his open was 3-bet', 'What if he 4-bets?', /^No chart has that decision/],
  ['his open was 3-bet', 'Should I call the 3-bet?', /^\*\*Call\.\*\* With AQs from the CO against the BTN/],
  ['his open was 3-bet', 'How often does he fold to a 4-bet?', /^From the BTN against the CO the charts fold \*\*57%/],
  [
    'his open was 3-bet',
    'What if an ace comes on the flop?',
    /An ace comes on \*\*17%\*\* .* BTN has an ace \*\*\d\d%/,
  ],
  ['his open was called', 'What if he had jammed over my raise?', /^\*\*.* with AKs|AKs is worth a raise|equity/],
  ['the button has opened', 'Is 87s always a call before the flop?', /call \*\*50%\*\* .*: call 50%, 3-bet 50%\./],
  ['the button has opened', 'Do I call with 76, not the same suit?', /With 76o from the BB/],
  [
    'he went all-in over a 4-bet',
    'Was it right to go all-in with queens?',
    /^\*\*All-in with QQ\.\*\* QQ is worth a raise/,
  ],
  ['he went all-in over a 4-bet', 'Was it right to go all-in with 94o?', /^\*\*Fold/],
  ['between two players', 'What do I open?', /charts raise \*\*82\.8%/],
  ['between two players', 'What if he 3-bets?', /don't know this decision/],
])('%s: "%s"', (name, question, answer) => expect(ask(name, question)).toMatch(answer));

// The second question names no raise at all. In the hand there is just the open, so an all-in is a
// 5-bet only if the 3-bet and the 4-bet supposed in the first question are still in force. Since
// the pattern begins with `^`, the reply has to open with the answer to the second question.
test('what is supposed of a raise holds for the next question', () =>
  expect(ask('the button has opened', 'If I 3-bet and he 4-bets to 22bb?', 'Why not go all-in?')).toMatch(
    /^\*\*The charts never 5-bet K9o here/,
  ));

// "And from the cutoff?" makes no sense alone. The seat has to change from the button to the
// cutoff, while the KJs of the hand stays.
test('another seat is asked about in the words of the question before', () =>
  expect(ask('nobody has raised', 'How big should I open?', 'And from the cutoff?')).toMatch(/With KJs from the CO/));

// Here the meaning is given, so a failure lies behind the reading of the sentence. Some numbers to
// check by hand: if the small blind had called too, 1.5bb goes into 6bb, and 1.5 / 7.5 = 20%. Both
// blinds fold 0.88 * 0.55 = 48% of the time. With an ace and a queen in his hand three of each are
// left, which makes 3 combos of AA, 3 of QQ and 3 * 4 = 12 of AK.
test.each<[keyof typeof HANDS, meant: string, RegExp]>([
  ['the button has opened', 'what if the sb had called too ~ choice call if SB call instead', /needs 20% equity/],
  ['UTG has opened and the cutoff called', 'what do i squeeze ~ preflopRange 3-bet', /Roughly:\n\n- raise: AA-JJ/],
  [
    'nobody has raised',
    'A9s just calls there ~ choice call preflop hands',
    /^\*\*Call\.\*\* With A9s from the BB against the BTN/,
  ],
  ['UTG has opened and the cutoff called', 'which pairs ~ preflopRange 3-bet hands', /- raise: AA-JJ$/],
  [
    'UTG has opened and the cutoff called',
    'if the cutoff had folded ~ choice if CO fold instead',
    /BTN against UTG the charts/,
  ],
  ['UTG has opened and the cutoff called', 'how big ~ sizing 3-bet', /some 10bb: .* as much again for each caller/],
  ['UTG has opened', 'why less against him ~ comparison vs CO', /CO opens 26\.2% of all hands, and UTG 17\.6%/],
  [
    'his open was 3-bet',
    'which hands fold if i 4-bet ~ replyHands fold if I 4-bet',
    /fold \*\*57%\*\* of what gets there: 99-55, /,
  ],
  ['his open was 3-bet', 'was it a mistake ~ mistakes past fold', /^\*\*A mistake\.\*\* .* the charts don't tell\./],
  [
    'the button has opened',
    'worst hand to defend ~ preflopRange call',
    /^\*\*The lowest are 22, 43s and 87o\.\*\* .* \(453 combos\)/,
  ],
  [
    'nobody has raised',
    'what does the bb call ~ preflopRange call from BB',
    /^From the BB against the BTN the charts call/,
  ],
  [
    'his open was 3-bet',
    'is 8 too big ~ sizing 3-bet size "8"',
    /^\*\*8bb is a usual size\.\*\* A 3-bet is usually some 8bb here/,
  ],
  ['his open was 3-bet', 'was his 3-bet too big ~ mistakes past 3-bet size "too big"', /^\*\*8bb is a usual size/],
  [
    'UTG has opened',
    'from which seat is it ok ~ preflopRange open',
    /A9o, with no raise .*From UTG \| fold .*From the BTN \| raise/s,
  ],
  [
    'he opened small with few chips',
    'is T9o a call in the big blind ~ choice call hands from BB',
    /^\*\*Call with T9o\.\*\*/,
  ],
  [
    'nobody has raised',
    'do the blinds fold ~ reply fold',
    /\*\*48%\*\* of the time\. Alone, the SB 88% and the BB 55%\./,
  ],
  [
    'he has 3-bet',
    'would he not reraise AK ~ reply 3-bet preflop hands',
    /^Against a 3-bet: .* With AKs from the CO against the BTN/,
  ],
  [
    'he has 3-bet',
    'AK, AQ ~ reply 3-bet preflop hands',
    /The charts mostly \*\*4-bet\*\* AKs .* from the CO against the BTN/,
  ],
  ['his open was 3-bet', 'was not reraising it ~ mistakes past 3-bet', /With AQs from the CO against the BTN/],
  [
    'his open was 3-bet',
    'if it came from the big blind ~ choice call vs BB',
    /With AQs from the CO against the BB .*you act last after the flop/s,
  ],
  [
    'his open was called',
    'is K5s a call in the bb vs a minraise ~ preflopRange call hands from BB if he raise size "minraise"',
    /With K5s from the BB against the BTN/,
  ],
  [
    'his open was called',
    'which aces do i open from the button ~ reply open hands from BTN',
    /^From the BTN the charts raise, of these hands: AA, AKs/,
  ],
  [
    'his open was called',
    'has he QQ, or had he raised that ~ opponentRange preflop hands',
    /With QQ from the BB against the BTN the charts 3-bet/,
  ],
  [
    'the button has opened',
    'is K9o a normal call from the big blind ~ hisVerdict call preflop hands',
    /With K9o from the BB against the BTN/,
  ],
  ['his open was 3-bet', 'only 5.5 more ~ callWorth', /^\*\*Call\.\*\* .* A call needs 31\.4% equity\./],
  [
    'his open was 3-bet',
    'has he aces when he 3-bets ~ opponentRange preflop hands',
    /^\*\*[\d.]+%\*\* of the hands with which the BTN 3-bets are AA\./,
  ],
  [
    'his open was 3-bet',
    'does my ace matter ~ blockers',
    /^\*\*Yes, a little\.\*\* .* 3 combos of AA and not 6, 3 combos of QQ and not 6 and 12 combos of AK and not 16/,
  ],
  [
    'his open was 3-bet',
    'weakest ace i go on with ~ preflopRange call hands',
    /charts call, of these hands: .*4-bet, of/s,
  ],
])('%s, and this is meant: %s', (name, meant, reply) => {
  // `ask` would run the words through `readTalk`, which is not wanted here. Unlike there, `heard`
  // stays as `questionsIn` has set it.
  expect(answered(name, questionsIn(meant))).toMatch(reply);
});

// Limps, squeezes, defence and habits of the other player, which take more than looking up one
// hand. How much he may fold is what the raise risks, divided by that and the pot it can win. The
// 3-bet to 8bb plays for 4bb: 8 / 12 = 67%. The open to 2.5bb plays for the blinds: 2.5 / 4 = 63%.
// Between two players the big blind has 1bb in already, so his raise to 10bb risks 9bb for 3.5bb:
// 9 / 12.5 = 72%. Leaving out that blind would give another number.
test.each<[keyof typeof HANDS, meant: string, RegExp]>([
  [
    'the small blind has limped',
    'what does he limp ~ replyHands limp',
    /too weak for a raise:\*\* 77-22, .* 48% of all/,
  ],
  [
    'the small blind has limped',
    'is K6 a normal limp ~ hisVerdict limp hands',
    /^\*\*From the small blind a limp is fine/,
  ],
  ['UTG has limped', 'what has he who limps there ~ opponentRange from UTG', /\*\* 77-22, .* some 20% of all hands/],
  ['UTG has limped', 'do the charts ever limp utg ~ frequency limp from UTG', /^\*\*No, the charts never limp there/],
  ['UTG has limped', 'which hands do i limp behind ~ preflopRange limp', /- call: 77-22/],
  [
    'the small blind has limped',
    'which aces do i raise ~ preflopRange raise vs SB',
    /Roughly:\n\n- raise: AA, AKs-A4s/,
  ],
  ['his limp was raised', 'what does he raise it with ~ replyHands raise if I limp', /AA-88, .* some 15% of all hands/],
  ['the small blind has limped', 'if the cutoff raises my limp ~ choice if I limp if he raise', /^(?!.*3-bet)/],
  ['he has squeezed', 'nice one ~ verdict past', /^\*\*A little loose, .* UTG alone the charts 3-bet or fold A5s/],
  ['he has squeezed', 'why that and not a9 ~ comparison hands', /^\*\*A5s can make a straight .* A9s can't\.\*\*/],
  ['his 4-bet was shoved over', 'why a5 and not a9 ~ comparison hands', /^\*\*A9s does better by a call/],
  ['his 4-bet was shoved over', 'why an ace ~ comparison 4-bet hands', /^\*\*An ace makes AA and AK rarer/],
  [
    'he has called with a small pair',
    'what must the set win ~ impliedOdds',
    /^\*\*A set has to win you some 11bb .*23bb to 30bb/,
  ],
  ['his open was 3-bet', 'do i fold too much ~ defence fold', /^\*\*You may fold up to 67%.* The charts fold 57%/],
  [
    'he has called with a small pair',
    'how much to defend ~ defence',
    /go on with \*\*27\.1%.* folds more than \*\*63%/s,
  ],
  ['3-bet between two players', 'how often may i fold ~ defence fold', /^\*\*You may fold up to 72%/],
  ['3-bet between two players', 'what should he 3-bet ~ reply 3-bet', /^\*\*Some 8% of all hands\*\*/],
  ['nobody has raised', 'what does it earn ~ comparison open', /A raise with KJs wins some \*\*0\.\dbb\*\*/],
  [
    'his open was 3-bet',
    'hes 28/24 with 11% 3-bets ~ unknown',
    /the BTN 3-bets \*\*[\d.]+%\*\* of all hands\. Go on with more/,
  ],
  ['his open was 3-bet', 'he is a nit ~ unknown', /Go on with more hands .* and with fewer against who does it less/],
  ['his open was 3-bet', 'he never folds to 4-bets ~ unknown', /with good hands alone: leave out the bluffs/],
  ['his open was 3-bet', 'if they were not suited ~ ownCards', /^\*\*AQs is a call, and AQo a /],
  ['he has 3-bet', 'is that enough ~ neededFolds', /By the charts the CO folds \*\*57%\*\*/],
])('%s, and more is asked than the play of a hand: %s', (name, meant, reply) => {
  // For the small pair the call costs 1.5bb. A set comes on the flop about once against 7.5
  // misses, and 1.5 * 7.5 is the 11bb expected above.
  expect(answered(name, questionsIn(meant))).toMatch(reply);
});

/** Between the blinds there is a chart for the call, and none for a 3-bet. */
test.each<[string, Partial<ShortHand>, RegExp]>([
  ['the chart calls it half of the time', { cards: 'KhJd' }, /^\*\*No mistake\.\*\*/],
  [
    'or what it calls suited',
    { cards: 'KhJh' },
    /^\*\*No mistake\.\*\* .*call 50%, 3-bet 50%.* no charts for a 3-bet/s,
  ],
  ['only the missing chart has it', { cards: 'AhKd' }, /^\*\*Rather 3-bet\.\*\* .* no charts for a 3-bet/s],
  ['the chart folds it', { cards: '7h2c' }, /^\*\*A mistake\.\*\* (?!.*no charts)/s],
  ['against the button all charts are there', { cards: 'KhJh', preflop: 'BTN r2.5, BB c' }, /^\*\*A mistake\.\*\*/],
  [
    'with 40bb the charts are a rough guide',
    { cards: 'KhJh', preflop: 'BTN r2.5, BB c', stacks: { BTN: 40, BB: 40 } },
    /^\*\*Rather 3-bet\.\*\* .* rough guide/s,
  ],
])('was his call a mistake? %s', (_name, played, reply) => {
  // `played` is spread last so that its fields win over the usual ones. All rows bring their own
  // cards, and two of them a `preflop` with the button as the raiser, which swaps the charts
  // between the blinds for those against the button.
  const hand = readShortHand({ hero: 'BB', cards: '', preflop: 'SB r3, BB c', ...played });
  // The big blind decides just once in these hands, so his call is at place 0.
  const asked = handsAsked(questionsIn('was it a mistake ~ mistakes past'), hand, solvedAnalysis(hand, []), 0);
  // `toMatchObject` also compares the length of a list: exactly one part has to come back. A
  // second one would go unnoticed in the joined text of `answered`, but fails here.
  expect(asked.flatMap(one => partsAbout(one, [], null))).toMatchObject([{ text: expect.stringMatching(reply) }]);
});

// Looks at the words for what is supposed and not at the answer, as both readings could lead to
// similar advice. They differ in which raise the all-in comes over.
test('who is shoved on answers over his own raise', () => {
  // The small blind folds to the 4-bet, so no all-in is in the hand and it can come from the
  // question alone.
  const hand = readShortHand({ hero: 'BTN', cards: 'As5s', preflop: 'BTN r2.5, SB r11, BTN r24, SB f' });
  // Both questions are asked of the same hand at the same decision, so only their meaning can make
  // a difference.
  const wordsOf = (meant: string) => {
    // Place 1 is the raise to 24bb; the open is at 0. At 0 another raise would be the one that is
    // shoved on.
    const [asked] = handsAsked(questionsIn(meant), hand, solvedAnalysis(hand, []), 1);
    // If nothing is supposed this gives undefined, and the comparison below fails. If no hand
    // comes back at all, it throws here.
    return asked!.supposed?.words;
  };
  // The 24bb are not in the question. They have to be taken from the raise that the player made at
  // this decision.
  expect(wordsOf('he jams on me, then what ~ choice if he all-in')).toBe('If you raise to 24bb and the SB goes all-in');
  // With "instead" the all-in takes the place of something that was played, so no raise of the
  // player may be put in front of it.
  expect(wordsOf('and if he had jammed ~ choice if he all-in instead')).toBe('If the SB goes all-in');
});

// The hand has two real decisions, the open and the fold to the 3-bet. The 4-bet and the all-in
// over it are in neither of them.
test('a hand that is supposed has decisions of its own, whichever of the real ones the question sounds like', () => {
  // Parsed once, so that the replies compared below differ in nothing but their chances.
  const asked = questionsIn('and if he shoves over that ~ choice fold preflop if I 4-bet if he all-in');
  // Each question is copied with its own `chancesAt`, and `asked` stays as it was for the next
  // call.
  const reply = (chancesAt: number[]) =>
    answered(
      'his open was 3-bet',
      asked.map(one => ({ ...one, chancesAt })),
    );
  // The first list puts all its weight on place 1, the real fold to the 3-bet. The second puts it
  // on place 2, which this hand doesn't have. If the weights still chose the decision once a 4-bet
  // is supposed, the two texts could differ.
  expect(reply([0, 1])).toBe(reply([0, 0, 1]));
  // Two equal replies could still both be about the wrong decision. This rules out that they tell
  // what the charts call, as an answer about the 3-bet he really faced might.
  expect(reply([0, 1])).not.toMatch(/the charts call/);
});
