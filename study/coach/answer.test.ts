import { expect, test } from 'vitest';
import { crewOfOne } from '../../solver/crew';
import { planStreet, solvePlan } from '../../solver/solve';
import type { StreetArtifact, StreetProblem } from '../../solver/street';
import { writeStreet } from '../../solver/writeStreet';
import { asked } from '../../testing/asked';
import { readShortHand } from '../../testing/shortHand';
import { type FlopSpot, flopSpotOf } from '../flopSpot';
import { solvedAnalysis } from '../handAnalysis';
import { unsolvedQuestion, withOpenDecision } from '../openDecision';
import { refusalOf } from '../refusals';
import { studyStreet } from '../studyStreet';
import { answerBeforeFlop, answerFromSolve, answerUnsolved } from './answer';
import type { Asked, SupposedPlay } from './question/asked';
import { handInWords } from './question/handInWords';
import { readMessage, type Talk } from './question/readMessage';
import { handSupposed } from './spot/handSupposed';
import { playBeforeAhead, streetAhead } from './spot/streetAhead';
import { playMeant, studiedPlays } from './spot/studiedPlays';
import { likelySpot } from './unsolved/likelySpot';

/** He checks and calls twice, then folds a pair of jacks to a third bet. */
const hand = readShortHand({
  hero: 'BB',
  cards: 'JhJd',
  board: 'Qs7s2c5h9d',
  preflop: 'BTN r2.5, BB c',
  flop: 'BB x, BTN b1.8, BB c',
  turn: 'BB x, BTN b6, BB c',
  river: 'BB x, BTN b14, BB f',
});
const [FLOP_CHECK, FLOP_CALL, TURN_CALL, RIVER_FOLD] = [1, 2, 4, 6] as const;

const range = (text: string) => text.split(' ').map((combo): [string, number] => [combo, 1]);
const sizes = { bets: [33, 66], raisePcts: [60] };
const betSizes = { oop: sizes, ip: sizes };
/** Each street solved by itself, for a few hands. */
const solves = (['flop', 'turn', 'river'] as const).map((street, i): StreetArtifact => {
  const problem: StreetProblem = {
    board: ['Qs', '7s', '2c', '5h', '9d'].slice(0, i + 3),
    positions: { oop: 'BB', ip: 'BTN' },
    profile: 'srp',
    potChips: Math.round(hand.header.pots[street] * 10),
    stackChips: 975 - (hand.header.pots[street] - hand.header.pots.flop) * 5,
    ranges: {
      oop: range('JdJh JcJs QhTh QdTd 9s8s 7c6c 4s3s KsTs TcTd AdKd'),
      ip: range('AcAd QcKh QdAh 7d7h As2s KsJs 8c6c TsJs Ac5c KdJc 6s5s'),
    },
    betSizes: { flop: betSizes, turn: betSizes, river: betSizes },
  };
  const plan = planStreet(problem);
  return writeStreet(plan, solvePlan(plan, crewOfOne(plan.byteLength)), { solveKey: street, elapsedMs: 1 });
});
const plays = studiedPlays(
  hand,
  solvedAnalysis(
    hand,
    solves.flatMap(solve => {
      const { street } = solve.viewer;
      const suitMap = { c: 'c', d: 'd', h: 'h', s: 's' } as const;
      const link = { solveKey: street, street, suitMap, match: 'exact' as const, assumptions: [] };
      return studyStreet(hand, flopSpotOf(hand) as FlopSpot, solve, link).decisions;
    }),
  ),
);
const solveOf = (place: number) => solves.find(({ viewer }) => viewer.street === plays[place]!.street)!;

const supposed = (who: 'I' | 'he', deed: SupposedPlay['deed'], more: Partial<SupposedPlay> = {}): SupposedPlay => ({
  ...{ deed, isOwn: who === 'I', isTold: false, isInstead: false, size: null, street: null },
  ...more,
});
const answer = (place: number, more: Partial<Asked>) =>
  answerFromSolve({ solve: solveOf(place), play: plays[place]!, isAhead: false }, asked(more))!;

test.each<[string, number, Partial<Asked>, string]>([
  ['nothing supposed', TURN_CALL, {}, 'Turn, against 6bb more'],
  [
    'a smaller bet of his',
    TURN_CALL,
    { supposed: [supposed('he', 'bet', { size: { potShare: 0.33 } })] },
    'Turn, when he bets 3',
  ],
  ['a bet in place of the check', FLOP_CHECK, { plays: ['bet'] }, 'Flop'],
  [
    'his answer to a raise',
    FLOP_CALL,
    { matter: 'hisPlay', supposed: [supposed('I', 'raise')] },
    'Flop, when you raise to',
  ],
  [
    'his raise over a bet',
    FLOP_CHECK,
    { supposed: [supposed('I', 'bet'), supposed('he', 'raise')] },
    'Flop, when you bet',
  ],
  [
    'the hands with which he would raise a bet',
    FLOP_CHECK,
    { matter: 'strength', supposed: [supposed('I', 'bet'), supposed('he', 'raise')] },
    'Flop, when you bet 1.8bb*',
  ],
  [
    'his answer to a bet of the pot',
    FLOP_CHECK,
    { matter: 'hisPlay', size: { potShare: 1 } },
    'Flop, when you bet 3.6bb',
  ],
])('the place in the solve: %s', (_name, place, more, words) => {
  expect(answer(place, more)).toContain(`*${words}`);
});

test('an answer has the figures of the solve', () => {
  const { nodeIndex } = plays[RIVER_FOLD]!.ref!;
  const { menu, combos } = solveOf(RIVER_FOLD).viewer.nodes[nodeIndex]!;
  const { frequencies } = combos.JJ!.find(({ combo }) => combo === 'JdJh')!;
  const folds = Math.round(frequencies[menu.indexOf('F')]! * 100);
  const play = answer(RIVER_FOLD, { isPast: true });
  expect(play).toMatch(/\*\*Your fold (?:was right|was fine|cost)/);
  expect(play).toContain(`fold ${folds}%`);
  expect(answer(RIVER_FOLD, { matter: 'price' })).toContain('to win 35.1bb, so you have to win **28.5%**');
  const his = answer(RIVER_FOLD, { matter: 'hisHands', hands: [{ words: 'AA', ranks: 'AA' }] });
  expect(his).toMatch(/^.*\n\n\*\*AA: \d+%\*\* of his hands, and you win 0% against them/);
  const shares = [...answer(FLOP_CHECK, { matter: 'hisPlay' }).matchAll(/He \S+(?: all-in)? (\d+)%/g)].map(
    ([, share]) => +share!,
  );
  expect(Math.abs(shares.reduce((sum, share) => sum + share) - 100)).toBeLessThan(3);
});

test('no reason speaks against its advice', () => {
  const held = ['JJ', 'QTo', 'QTs', '98s', '76s', '43s', 'KTs', 'TT', 'AKs'];
  const told = held.map(words => answer(FLOP_CHECK, { hands: [{ words, ranks: words }] }));
  const checks = told.filter(text => text.includes('**Check.**'));
  expect(checks).not.toEqual([]);
  expect(checks.filter(text => /worse hands pay|it is a bluff/.test(text))).toEqual([]);
});

test('a hand that the solver never has is advised with the chips that are there, on a street to come as well', () => {
  const hands = [{ words: '72o', ranks: '72o' }];
  const told = [false, true].map(isAhead =>
    answerFromSolve({ solve: solveOf(FLOP_CHECK), play: plays[FLOP_CHECK]!, isAhead }, asked({ hands })),
  );
  for (const answer of told) expect(answer).toMatch(/\*\*Bet for value\.\*\*.* is a good size: 3\.7bb\./);
});

test('who would call a bet calls any smaller one', () => {
  const verdicts = [0.05, 0.2, 0.33, 0.66, 1.5, 4].map(potShare => {
    const bet = supposed('he', 'bet', { size: { potShare } });
    return answer(RIVER_FOLD, { supposed: [bet] }).match(/\*\*(Call|Fold)/)?.[1];
  });
  expect(verdicts).toEqual(['Call', 'Call', 'Call', 'Call', 'Fold', 'Fold']);
});

test.each<[string, number, Partial<Asked>, { after: number; board?: string; next?: number } | null]>([
  ['the hand as it was', TURN_CALL, {}, null],
  [
    'a call and another bet',
    FLOP_CALL,
    { supposed: [supposed('I', 'call'), supposed('he', 'bet')] },
    { after: FLOP_CALL, next: 1 },
  ],
  ['another river', RIVER_FOLD, { card: 'A' }, { after: TURN_CALL, board: 'A' }],
  ['the card that came', RIVER_FOLD, { card: '9' }, null],
  ['a later street', FLOP_CALL, { street: 'turn', card: 's' }, { after: FLOP_CALL, board: 's' }],
])('a street that is supposed: %s', (_name, place, more, expected) => {
  const before = playBeforeAhead(plays, plays[place]!, asked(more));
  expect(before?.snapshotIndex ?? null).toBe(expected?.after ?? null);
  if (!before || !expected) return;
  const ahead = streetAhead(solveOf(before.snapshotIndex), before, asked(more))!;
  expect(ahead.problem.board).toHaveLength(before.input.board.length + 1);
  expect(ahead.problem.board.at(-1)).toContain(expected.board ?? '');
  expect(ahead.asked.supposed).toHaveLength(expected.next ?? 0);
  // A bet of 1.8bb was called.
  if (before.street === 'flop') expect(ahead.problem.potChips).toBe(solves[0]!.viewer.nodes[0]!.pot + 36);
});

test.each<[string, Partial<Asked>, string]>([
  ['what the charts play', { plays: ['raise'] }, 'A raise with Q9s is right.'],
  ['what they never do', { plays: ['fold'] }, "**Rather raise:** a fold with Q9s isn't best"],
  ['what others do as well', { plays: ['limp'] }, 'is fine, too'],
  ['another hand', { hands: [{ words: '72o', ranks: '72o' }] }, 'With 72o from the SB'],
  ['his answer', { matter: 'hisPlay' }, '- **fold '],
])('before the flop: %s', (_name, more, words) => {
  const opened = readShortHand({ hero: 'SB', cards: 'Qs9s', preflop: 'SB r3, BB f' });
  const [play] = studiedPlays(opened, null);
  const equities = new Float32Array(169 * 169).fill(0.5);
  expect(answerBeforeFlop({ hand: opened, play: play!, allIn: null, equities }, asked(more), false)).toContain(words);
});

test('a pot that no solve knows is answered by its price and likely hands', () => {
  const told = answerUnsolved(hand, plays[RIVER_FOLD]!, asked({}));
  expect(told).toMatch(/^\*River\*\n\n\*\*.*(?:[Ff]old|[Cc]all|close)/);
  expect(told).toContain('No solve knows this pot');
  expect(answerUnsolved(hand, plays[FLOP_CALL]!, asked({ matter: 'hisHands' }))).toContain('beat you now');
});

test('the heading of such a pot says what the coach says', () => {
  const { actionScript } = hand;
  const open = withOpenDecision({ ...hand, actionScript: actionScript.slice(0, -1) }, 'river');
  const play = studiedPlays(open, null).at(-1)!;
  const { headline, tlDr } = unsolvedQuestion(open, refusalOf('limped_pot'), [], likelySpot(open, play)!.likely);
  const told = answerUnsolved(open, play, asked({}));
  expect(told).toContain(`**${headline}.**`);
  expect(told).toContain(tlDr!.split('. ')[0]);
});

test('a talk is read beside its hand', () => {
  const told = handInWords(hand, false);
  const messages = [
    ['was the fold at the end ok', 'play', RIVER_FOLD],
    ['what does he bet there', 'hisPlay', RIVER_FOLD],
    ['how many outs did i have on the flop', 'nextCards', FLOP_CALL],
    ['lol', 'remark', FLOP_CALL],
    ['and what price did i get', 'price', FLOP_CALL],
  ] as const;
  let talk: Talk | null = null;
  for (const [text, matter, place] of messages) {
    const reading = readMessage(text, talk, told);
    talk = reading.talk;
    const [only] = reading.asked;
    expect([text, only!.matter]).toEqual([text, matter]);
    if (matter !== 'remark') expect([text, playMeant(plays, only!, null).snapshotIndex]).toEqual([text, place]);
  }
});

test('the decision on the table counts, unless another one is meant for sure, or he takes up what was asked of one', () => {
  const meant = (more: Partial<Asked>) =>
    playMeant(plays, asked({ chances: [0, 0, 0.02, 0, 0.98], ...more }), FLOP_CALL).snapshotIndex;
  const cases: [Partial<Asked>, number][] = [
    [{}, FLOP_CALL],
    [{ chances: [0, 0, 0, 0, 1] }, TURN_CALL],
    [{ street: 'turn' }, TURN_CALL],
    [{ isPast: true, plays: ['fold'] }, FLOP_CALL],
    [{ staysAt: TURN_CALL }, TURN_CALL],
  ];
  expect(cases.map(([more]) => meant(more))).toEqual(cases.map(([, place]) => place));
});

test.each<[string, Partial<Asked>, { seat: string; stackBb: number; facedBb: number } | null]>([
  ['the hand as it was', {}, null],
  ['other stacks', { depthBb: 12 }, { seat: 'BB', stackBb: 12, facedBb: 2.5 }],
  [
    'another raise',
    { supposed: [supposed('he', 'raise', { size: { bb: 4 }, isInstead: true })] },
    { seat: 'BB', stackBb: 100, facedBb: 4 },
  ],
  [
    'an all-in over his own raise',
    { supposed: [supposed('I', '3-bet'), supposed('he', 'all-in')] },
    { seat: 'BB', stackBb: 100, facedBb: 100 },
  ],
  [
    'another seat, and an all-in',
    { seats: { from: 'SB', versus: null }, supposed: [supposed('he', 'all-in')] },
    { seat: 'SB', stackBb: 100, facedBb: 100 },
  ],
])('a hand before the flop that is supposed: %s', (_name, more, expected) => {
  const other = handSupposed(hand, plays[0]!, asked(more));
  if (!other || !expected) return expect(other).toBe(expected);
  const { info, playerChips, header } = other;
  const last = studiedPlays(other, null).at(-1)!;
  const { potOdds } = last.input;
  expect({
    seat: playerChips[info.heroSeatIndex]!.pos,
    stackBb: playerChips[info.heroSeatIndex]!.chips / header.bb,
    facedBb: potOdds.isFacingBet ? potOdds.raiseToBB : 0,
  }).toEqual(expected);
});
