import { expect, test } from 'vitest';
import { sumOf } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import { handGridNames } from '../../poker/startingHands';
import { allInSpotAt } from '../../study/allIn/allInSpot';
import { callAgainstAll } from '../../study/allIn/callAgainstAll';
import { answerParts } from '../../study/coach/answerParts';
import { handsAsked, partsAbout } from '../../study/coach/beforeFlop/handsAsked';
import type { CoachQuestion } from '../../study/coach/question/coachQuestion';
import type { Holding } from '../../study/coach/question/holdings';
import { questionOf } from '../../study/coach/question/questionOf';
import type { Subject } from '../../study/coach/question/questionWords';
import { readQuestions } from '../../study/coach/question/readQuestions';
import type { SaidPlay, SaidQuestion } from '../../study/coach/question/saidQuestions';
import { unsolvedQuestion, withOpenDecision } from '../../study/openDecision';
import { shareOfDeals } from '../../study/preflop/chartReading';
import { refusalOf } from '../../study/refusals';
import { readShortHand, type ShortHand } from '../../testing/shortHand';
import { allInAnswersOf, allInWork, knownEquities } from './allIns';

const SIX = ['UTG', 'MP', 'CO', 'BTN', 'SB', 'BB'];
const TWO = ['SB', 'BB'];
const NINE = ['UTG', 'UTG1', 'UTG2', 'LJ', 'HJ', 'CO', 'BTN', 'SB', 'BB'];

const same = (seats: string[], bb: number) => Object.fromEntries(seats.map(seat => [seat, bb]));

/** Who isn't named folds in his turn. */
function handOf(seats: string[], hero: string, played: Record<string, string>, more: Partial<ShortHand> = {}) {
  const preflop = seats.map(seat => `${seat} ${played[seat] ?? 'f'}`).join(', ');
  return readShortHand({ seats, hero, cards: 'AhKd', preflop, ...more });
}
const lastTurn = (hand: HandRecord) =>
  hand.actionScript.findLastIndex(
    entry =>
      !entry.isNewStreet &&
      entry.street === 'preflop' &&
      entry.playerIndex === hand.info.heroSeatIndex &&
      entry.action.type !== 'bet-returned',
  );
const spotOf = (hand: HandRecord) => allInSpotAt(hand, lastTurn(hand));

test.each([6, 10, 15, 20])('with %sbb no advice to call, to go all-in or to fold loses more than 0.3bb', stackBb => {
  for (const seats of [TWO, SIX]) {
    const stacks = same(seats, stackBb);
    for (const jammer of seats.slice(0, -1)) {
      const behind = seats.slice(seats.indexOf(jammer) + 1);
      const jam = { [jammer]: `r${stackBb}` };
      const own = spotOf(handOf(seats, jammer, jam, { stacks }))!;
      const { jams, calls } = allInWork.solveJamOrFold(own.game!);
      const told = [own, ...behind.map(hero => spotOf(handOf(seats, hero, jam, { stacks }))!)];
      for (const [place, truth] of [jams, ...calls].entries()) {
        const { hands } = allInWork.answerAllIn(told[place]!)!;
        const wrong = handGridNames.filter((name, i) => {
          const evBb = truth.evBb[i]!;
          return (hands[name]!.best === 'fold' ? evBb : -evBb) > 0.3;
        });
        expect(wrong, `${told[place]!.seat} after ${jammer}`).toEqual([]);
      }
    }
  }
});

test('who has raised with a short stack knows what an all-in against a 3-bet is worth', () => {
  const stacks = same(SIX, 20);
  const hand = readShortHand({ hero: 'CO', cards: 'AhAd', preflop: `${CO_IS_RAISED}, CO f`, stacks });
  const { hands, jams } = allInWork.answerAllIn(spotOf(hand)!)!;
  expect([hands.AA!.best, hands.AJo!.best, hands.QTo!.best]).toEqual(['all-in', 'all-in', 'fold']);
  expect(jams!['72o']).toBe(0); // he never opened it
});
const CO_IS_RAISED = 'UTG f, MP f, CO r2.2, BTN r5.5, SB f, BB f';

test('an all-in after a 4-bet is called with ace king and queens, and not with what lies behind them', () => {
  const preflop = 'UTG f, MP f, CO f, BTN r2.5, SB f, BB r11, BTN r25, BB r100, BTN f';
  const { hands } = allInWork.answerAllIn(spotOf(readShortHand({ hero: 'BTN', cards: 'AhKd', preflop }))!)!;
  const called = handGridNames.filter(name => hands[name]!.best === 'call');
  expect(called).toEqual(['AA', 'AKs', 'AKo', 'KK', 'QQ']);
});

test('between two players the game is the one that everybody knows', () => {
  const stacks = same(TWO, 10);
  const [jam, call] = TWO.map(hero => allInWork.answerAllIn(spotOf(handOf(TWO, hero, { SB: 'r10' }, { stacks }))!)!);
  const shareOf = ({ hands }: NonNullable<typeof jam>) =>
    shareOfDeals(Object.fromEntries(handGridNames.map(name => [name, hands[name]!.share!])));
  expect(shareOf(jam!)).toBeCloseTo(0.583, 2);
  expect(shareOf(call!)).toBeCloseTo(0.374, 2);
});

/** Each of these holds against the tightest and the widest hands that sane players go in with. */
test.each<[preflop: string, hero: string, stacks: Record<string, number>, calls: string, folds: string]>([
  ['UTG r4, BTN r8', 'BB', { UTG: 4, BTN: 8 }, 'TT QQ AKs', 'K4o T7o 72o'],
  ['UTG r15, BTN r20', 'BB', { UTG: 15, BTN: 20 }, 'QQ KK', '22 55 AJo KTo'],
  ['CO r10, BTN c', 'BB', { CO: 10, BTN: 10 }, 'JJ AKs', 'K4o 83o'],
  ['CO c, BTN r10', 'BB', { BTN: 10 }, '99 AQs', 'T6o 72o'],
  ['UTG r2.2, BTN r12', 'BB', { BTN: 12 }, 'JJ AKs', 'K4o 76s'],
  ['UTG r30, MP r100', 'BB', { UTG: 30 }, 'QQ AA', '66 AJo'],
  ['UTG r4, MP r8, BTN r15', 'BB', { UTG: 4, MP: 8, BTN: 15 }, 'KK AA', '55 A9o KTo'],
  ['UTG r2.5, MP r8, CO r100', 'BB', {}, 'KK AA', 'JJ TT AKo AQs'],
  ['MP r2.5, BTN r8, BB r100', 'MP', {}, 'KK AA', 'JJ AKo AQs'],
  ['UTG r2.5, MP r9, CO r200', 'BB', same(SIX, 200), 'KK AA', 'JJ AKo AKs'],
  ['UTG r4, MP r8, CO r15, BTN r25', 'BB', { UTG: 4, MP: 8, CO: 15, BTN: 25 }, 'KK AA', '99 AQo KQs'],
])('%s: who has several against him', (line, hero, stacks, calls, folds) => {
  const steps = line.split(', ');
  const turns = SIX.flatMap(seat => {
    const step = steps.find(one => one.startsWith(`${seat} `));
    return step || seat === hero ? (step ?? []) : `${seat} f`;
  });
  const hand = readShortHand({ hero, cards: 'AhKd', preflop: [...turns, `${hero} f`].join(', '), stacks });
  const { hands } = allInWork.answerAllIn(spotOf(hand)!)!;
  const played = (play: string) =>
    [calls, folds]
      .join(' ')
      .split(' ')
      .filter(name => hands[name]!.best === play);
  expect([played('call').join(' '), played('fold').join(' ')]).toEqual([calls, folds]);
});

test('a short stack goes all-in with what wins also when several call', () => {
  const own = spotOf(handOf(NINE, 'UTG', { UTG: 'r4' }, { stacks: same(NINE, 4) }))!;
  const { jams, calls } = allInWork.solveJamOrFold(own.game!);
  const any = Object.fromEntries(handGridNames.map(name => [name, 1]));
  const opponents = calls.map(({ shares }, i) => {
    const goesOnWith = Object.fromEntries(handGridNames.map((name, hand) => [name, Math.round(shares[hand]!)]));
    return { range: any, totalBb: 4, inFrontBb: 4 - own.game!.callers[i]!.callBb, goesOnWith };
  });
  const playedBb = callAgainstAll({ callBb: 4, ownBb: 4, antesBb: 0, deadBb: [] }, opponents);
  const wrong = handGridNames.filter((_, hand) => jams.evBb[hand]! > 0 && playedBb[hand]! < -0.3);
  expect(wrong).toEqual([]);
});

test('each part of a pot is shared by those who have paid for it', () => {
  const range = Object.fromEntries(handGridNames.map(name => [name, 1]));
  const opponentWith = (totalBb: number) => ({ range, totalBb, inFrontBb: 0, goesOnWith: null });
  const callsBb = callAgainstAll({ callBb: 10, ownBb: 10, antesBb: 3, deadBb: [0.5] }, [5, 10].map(opponentWith));
  const mean = sumOf(handGridNames, name => shareOfDeals({ [name]: 1 }) * callsBb[handGridNames.indexOf(name)]!);
  expect(Math.abs(mean - 3.5 / 3)).toBeLessThan(0.1);
});

/** What somebody is told at his last decision before the flop. */
test.each<[string, string, string[], string, Record<string, string>, Partial<Record<string, number>>, string]>([
  ['a deep all-in', '9h6h', SIX, 'BB', { BTN: 'r100' }, {}, 'Fold 96s'],
  ['one that depends', 'KhJd', SIX, 'BB', { BTN: 'r100' }, {}, 'A call with KJo depends on his hands'],
  ['a close one, whatever he holds', 'JhJd', SIX, 'BB', { BTN: 'r100' }, {}, 'Rather call with JJ'],
  ['a short all-in', 'KhJd', SIX, 'BB', { UTG: 'r15' }, same(SIX, 15), 'Fold KJo'],
  ['a shorter one', 'AhQd', SIX, 'BB', { BTN: 'r10' }, same(SIX, 10), 'Call with AQo'],
  ['of one short stack', '5h5d', SIX, 'BB', { UTG: 'r5' }, { UTG: 5 }, 'Call with 55'],
  ['others behind a short one', 'AhKh', SIX, 'MP', { UTG: 'r4' }, { UTG: 4 }, 'Raise with AKs'],
  ['two players', 'Kh4d', TWO, 'SB', { SB: 'r8' }, same(TWO, 8), 'An all-in with K4o wins 0.4bb'],
  ['two deep players', 'Kh4d', TWO, 'SB', { SB: 'r2.5' }, {}, 'The charts raise K4o here'],
  ['a call of the last chips', 'Jh8d', SIX, 'BB', { BTN: 'r2.5' }, { BB: 2.4 }, 'Call with J8o'],
  ['aces behind two', 'AhAd', SIX, 'BB', { CO: 'r100', BTN: 'c' }, {}, 'Call with AA'],
  ['others behind two', 'JhTd', SIX, 'BB', { CO: 'r100', BTN: 'c' }, {}, 'Fold JTo'],
  ['a full table', 'AhAd', NINE, 'UTG', { UTG: 'r2' }, same(NINE, 12), 'An all-in with AA wins 3.2bb'],
  ['a tiny stack among the others', 'Kh2d', SIX, 'BTN', { BTN: 'r2' }, { ...same(SIX, 12), SB: 1.2 }, 'Fold K2o'],
  ['a fold of the charts that wins', '6h6d', SIX, 'SB', { BTN: 'r2.2' }, same(SIX, 30), 'An all-in with 66 wins 1.1bb'],
  [
    'an opener who calls whatever comes',
    '7h3d',
    SIX,
    'SB',
    { UTG: 'r2' },
    { SB: 4.4 },
    'An all-in with 73o loses 1.4bb',
  ],
  ['a somewhat shorter stack', 'KhTh', SIX, 'BTN', { BTN: 'r2.2' }, same(SIX, 30), 'The charts raise KTs here'],
  ['a huge open', '9h6h', SIX, 'BB', { BTN: 'r10' }, {}, 'Fold 96s'],
  ['kings after a huge open', 'KhKd', SIX, 'BB', { BTN: 'r10' }, {}, 'Raise with KK'],
  ['kings behind a caller', 'KhKd', SIX, 'BB', { CO: 'r2.5', BTN: 'c' }, {}, 'Raise with KK'],
  ['a play that is worth as much', 'AhKd', NINE, 'BTN', { UTG: 'r20' }, same(NINE, 20), "It's close with AKo"],
])('%s: %s', async (_name, cards, seats, hero, played, stacks, headline) => {
  const hand = handOf(seats, hero, played, { cards, stacks });
  const open = withOpenDecision({ ...hand, actionScript: hand.actionScript.slice(0, lastTurn(hand)) }, 'preflop');
  const allIns = await allInAnswersOf(open, { answerAllIn: async spot => allInWork.answerAllIn(spot) });
  const analysis = unsolvedQuestion(open, refusalOf('open_preflop'), allIns);
  expect(analysis.headline).toBe(headline);

  const { streetComment = '' } = analysis.snapshots.at(-1)!;
  const [reply] = answerParts(readQuestions('What should I do?'), open, analysis, null, allIns);
  const [figure] = /[\d.]+(?:%|bb)/.exec(streetComment) ?? [''];
  expect((reply as { text: string }).text, streetComment).toContain(figure);
  const [own] = analysis.studyAnswer?.actions ?? [];
  if (own?.evBb) expect(own.frequency > 0.5).toBe(!headline.startsWith('Fold'));
});

test.each<[name: string, cards: string, played: Record<string, string>, question: string, reply: RegExp]>([
  [
    'a hand against a raise',
    'KhJd',
    { CO: 'r2.5' },
    'Is it a coin flip?',
    /^KJo has \*\*4\d%\*\* equity against the hands with which the CO opens\. Against 18% of them/,
  ],
  [
    'a hand before any raise',
    '9h8h',
    { BTN: 'r2.5' },
    'What is my equity?',
    /^98s has \*\*51%\*\* equity against any two cards/,
  ],
  [
    'why it is raised',
    '9h8h',
    { BTN: 'r2.5' },
    'Why should I raise?',
    /^\*\*Raise\.\*\* .* folds to a raise \*\*\d\d%\*\* of the time/s,
  ],
  [
    'why it is folded',
    'KhJd',
    { CO: 'r2.5' },
    'Why fold?',
    /^\*\*Fold\.\*\* (?!.*folds \d+%).* enough if nothing more were bet/s,
  ],
])('the coach knows what before the flop can be known of %s', (_name, cards, played, question, reply) => {
  const hand = handOf(SIX, 'BTN', played, { cards });
  const open = withOpenDecision({ ...hand, actionScript: hand.actionScript.slice(0, lastTurn(hand)) }, 'preflop');
  const analysis = unsolvedQuestion(open, refusalOf('open_preflop'), []);
  const [part] = answerParts(readQuestions(question), open, analysis, null, [], knownEquities());
  expect((part as { text: string }).text).toMatch(reply);
});

/** As the model says it. */
const asked = (subject: Subject, more: Partial<Omit<SaidQuestion, 'subject'>> = {}, holdings: Holding[] = []) =>
  questionOf(
    { subject, isHis: false, isPast: false, deeds: [], streets: [], hasHands: false, given: [], ...more },
    holdings,
  );
const ifSo = (who: SaidPlay['who'], deed: SaidPlay['deed'], size?: string): SaidPlay => ({
  isTold: false,
  who,
  deed,
  isInstead: false,
  ...(size && { size }),
});
/** "Up to how many blinds?" */
const ofStacks = (question: CoachQuestion): CoachQuestion => ({ ...question, streets: ['preflop'], isOfStacks: true });
const SHORT = { cards: 'As7d', stacks: same(SIX, 12) };
const FOUR_BET = 'UTG f, MP f, CO r2.5, BTN r8, SB f, BB f, CO r22, BTN f';

/** Hero, what was played, the question and its answer. */
test.each<[string, string, Record<string, string>, Partial<ShortHand>, CoachQuestion, RegExp]>([
  [
    'a larger open',
    'BB',
    { CO: 'r2.5' },
    { cards: 'KhTd' },
    asked('choice', { given: [ifSo('he', 'raise', '4x')] }),
    /^\*\*If the CO raises to 4bb\*\* .*35\.3% equity/s,
  ],
  [
    'another stack',
    'BB',
    { BTN: 'r12' },
    SHORT,
    asked('choice', { deep: '6bb' }),
    /^\*\*With stacks of 6bb\*\* \*\*Call/,
  ],
  [
    'a raiser behind him',
    'BTN',
    { UTG: 'r12' },
    SHORT,
    asked('choice', { given: [{ ...ifSo('SB', 'all-in'), isInstead: true }] }),
    /^\*\*If you raise to 2\.2bb and the SB goes all-in\*\* \*\*Call/,
  ],
  [
    'an all-in over his 3-bet',
    'BTN',
    { CO: 'r2.5' },
    { cards: 'KhQd' },
    asked('choice', { given: [ifSo('I', '3-bet'), ifSo('he', 'all-in')] }),
    /^\*\*If you raise to 8bb and the CO goes all-in\*\* \*\*Fold/,
  ],
  [
    'which kings he can shove',
    'BTN',
    { BTN: 'r2' },
    SHORT,
    asked('preflopRange', { deeds: ['all-in'] }, ['a king']),
    /From the BTN you go all-in with KK, KQs-K\ds, /,
  ],
  [
    'which aces call a shove',
    'BB',
    { BTN: 'r25' },
    { cards: 'As7d', stacks: same(SIX, 25) },
    asked('preflopRange', { deeds: ['call'] }, ['an ace']),
    /- call: AA, AK.*- it depends on what he has with: A/s,
  ],
  [
    'why he is called so wide',
    'BTN',
    { BTN: 'r2' },
    SHORT,
    asked('comparison', { isHis: true, deeds: ['call'] }),
    /Who calls from the BB pays 11bb for a pot of [\d.]+bb, so \*\*4\d%\*\*/,
  ],
  [
    'another seat with few chips',
    'BTN',
    { BTN: 'r2' },
    SHORT,
    asked('choice', { from: 'UTG' }),
    /^\*\*From UTG\*\* .*a fold is worth/,
  ],
  [
    "why he needn't go all-in with more",
    'BTN',
    { BTN: 'r2' },
    { cards: 'Kc9c', stacks: same(SIX, 18) },
    asked('comparison', { deeds: ['all-in'], streets: ['preflop'] }),
    /\*\*A small raise is better\.\*\* .* K9s has \*\*\d\d%/s,
  ],
  [
    'whether he can open with fewer chips',
    'BTN',
    { BTN: 'r2' },
    { cards: 'Kc9c', stacks: same(SIX, 18) },
    asked('choice', { deeds: ['open'] }),
    /\*\*Raise\.\*\* With K9s the charts for 100bb/,
  ],
  [
    'a small raise with few chips',
    'BTN',
    { BTN: 'r2' },
    SHORT,
    asked('choice', { deeds: ['raise'], size: 'min' }),
    /an all-in wins .* \*\*If you raise to 2bb and the BB goes all-in\*\* \*\*Call/,
  ],
  [
    'when somebody calls',
    'BTN',
    { BTN: 'r2' },
    SHORT,
    asked('equity', { given: [ifSo('them', 'call')] }),
    /\*\* A7o has \*\*[34]\d%\*\* equity against the hands that call/,
  ],
  [
    'who of the blinds calls his all-in',
    'SB',
    { SB: 'r2' },
    SHORT,
    asked('replyHands', { deeds: ['call'], from: 'BB' }),
    /^\S.*\*\* You get called by \*\*\d\d/,
  ],
  [
    'a limp with few chips',
    'SB',
    { SB: 'r2' },
    SHORT,
    asked('comparison', { deeds: ['limp'] }),
    /\*\*The all-in is better, by some [\d.]+bb\.\*\* .* an all-in wins .*, and a limp wins some /,
  ],
  [
    'which hands limp with few chips',
    'SB',
    { SB: 'r2' },
    SHORT,
    asked('preflopRange', { deeds: ['limp'] }),
    /strong ones, .*: AA\S*\b.*weak ones, .*: (?!.*A\d[so]).*J2o/s,
  ],
  [
    'how often an all-in comes over his limp',
    'SB',
    { SB: 'r2' },
    SHORT,
    asked('reply', { isHis: true, deeds: ['all-in'] }),
    /Over a limp, the BB goes all-in with some \*\*3\d/,
  ],
  [
    'a limp that he can check behind',
    'BB',
    { SB: 'c' },
    { ...SHORT, cards: 'Qh4d' },
    asked('choice', { deeds: ['all-in'] }),
    /\*\*Check with Q4o\.\*\* .* An all-in wins [\d.]+bb less than a check/,
  ],
  [
    'what lies between a call and an all-in',
    'BB',
    { BTN: 'r2' },
    { cards: '6h6d', stacks: same(SIX, 20) },
    asked('comparison', { deeds: ['call', 'all-in'] }),
    /\*\*The all-in is better, by some [\d.]+bb\.\*\* By its price, a call wins some /,
  ],
  [
    'which hands he raises and then folds',
    'SB',
    {},
    { preflop: 'UTG f, MP f, CO f, BTN f, SB r3, BB r8, SB f', stacks: same(SIX, 34) },
    asked('preflopRange', { deeds: ['fold'] }),
    /You raise with these and fold them now, roughly: (?!.*(?:AK|KK)).*A\ds/,
  ],
  [
    'who calls an all-in over a 4-bet',
    'BTN',
    {},
    { preflop: FOUR_BET },
    asked('replyHands', { deeds: ['call'], given: [ifSo('I', 'all-in')] }),
    /You get called by \*\*\d\.?\d?%\*\* of all hands: AA-[QJ]{2}, AKs/,
  ],
  [
    'whether an all-in over a 4-bet pays with a hand that it only folds out',
    'BTN',
    {},
    { preflop: FOUR_BET, cards: 'KhTd' },
    asked('choice', { deeds: ['all-in'] }),
    /a fold is worth \d+bb more than an all-in/,
  ],
  [
    "the other one's all-in, in his place",
    'BTN',
    { BTN: 'r12' },
    SHORT,
    asked('choice', { from: 'BB', given: [ifSo('he', 'all-in')] }),
    /^\*\*From the BB, if the BTN goes all-in\*\* \*\*Call with A7o/,
  ],
  [
    'a tenth of all hands that goes all-in',
    'BB',
    { BTN: 'r12' },
    SHORT,
    asked('choice', { given: [ifSo('he', 'all-in', '10%')] }),
    /\*\*Fold A7o\.\*\* A7o has \*\*3\d%\*\* equity against the best (?:9\.\d|10(?:\.\d)?)% .* A call needs/,
  ],
  [
    'half a pot, which is no half of all hands',
    'BB',
    { BTN: 'r2.5' },
    { cards: 'As7d' },
    asked('choice', { given: [ifSo('he', 'raise', 'half pot')] }),
    /^(?!.*the best \d)/,
  ],
  [
    'a tenth of all hands that is raised',
    'BB',
    { BTN: 'r2.5' },
    { cards: 'As7d' },
    asked('choice', { given: [ifSo('he', 'open', '10%')] }),
    /\*\* A7o has \*\*3\d%\*\* equity against the best [^*]*$/,
  ],
  [
    'a seat that is called otherwise at six',
    'SB',
    { UTG: 'r2.5' },
    SHORT,
    asked('choice', { from: 'BTN', vs: 'LJ' }),
    /^\*\*From the BTN, if UTG raises to 2\.5bb\*\*/,
  ],
  [
    'a hand that he may meet',
    'BTN',
    { BTN: 'r2.5' },
    { cards: 'KhJd' },
    asked('equity', { hasHands: true }, ['QQ', 'JTs']),
    /KJo has \*\*[23]\d%\*\* equity against QQ\. KJo has \*\*[67]\d%\*\* equity against JTs\.$/,
  ],
  [
    'whether a hand is still in',
    'BB',
    { CO: 'r2.5' },
    {},
    asked('preflopRange', { hasHands: true }, ['Q8o']),
    /\*\*Fold\.\*\* With Q8o from the BB against the CO/,
  ],
  [
    'what beats it',
    'BTN',
    { CO: 'r2.5' },
    { cards: 'KhJd' },
    asked('standing'),
    /\*\*18%\*\* of the hands with which the CO opens have KJo crushed.*: AA-JJ.*\. Against all of them it has 4\d%/,
  ],
  [
    'how often they must fold',
    'SB',
    { SB: 'r2' },
    { ...SHORT, cards: 'Jh8h' },
    asked('neededFolds', { deeds: ['all-in'] }),
    /\*\*5\d%\*\* of the time, since J8s still wins 3\d% when it is called/,
  ],
  [
    'the worst king',
    'BTN',
    { BTN: 'r2' },
    SHORT,
    asked('preflopRange', { deeds: ['all-in'], hasHands: true }, ['a king']),
    /you go all-in with KK, K/,
  ],
  [
    'up to which stack it is an all-in, where it can be opened small',
    'BTN',
    { BTN: 'r2' },
    { ...SHORT, cards: 'As8s' },
    ofStacks(asked('choice', { deeds: ['all-in'] })),
    /\*\*Some 13bb\.\*\* With less, go all-in with A8s.* With \d+bb it is a small raise\.$/,
  ],
  [
    'up to which stack it is an all-in, where it is a fold else',
    'UTG',
    { UTG: 'r2' },
    { ...SHORT, cards: 'Qs9d' },
    ofStacks(asked('choice', { deeds: ['all-in'] })),
    /\*\*Never\.\*\* From 5bb to 40bb an all-in with Q9o is wrong/,
  ],
  [
    'up to which stack it calls an all-in',
    'BB',
    { BTN: 'r12' },
    { ...SHORT, cards: 'Kh9d' },
    ofStacks(asked('choice', { deeds: ['all-in'] })),
    /\*\*\d+bb\.\*\* Up to there a call with K9o is right\. With /,
  ],
  [
    'what makes them fold more',
    'BTN',
    { BTN: 'r12' },
    SHORT,
    ofStacks(asked('neededFolds')),
    /\*\*More chips behind\.\*\* .*6\d% with 10bb, 7\d% with 15bb, 8\d% with 20bb and 8\d% with 30bb/,
  ],
  [
    'whether to go all-in or to raise small',
    'BTN',
    { BTN: 'r2' },
    { stacks: same(SIX, 18), cards: 'As9s' },
    asked('choice', { deeds: ['raise', 'all-in'], size: 'minraise' }),
    /^\S.*\*\*Both are good\.\*\* .* With A9s, an all-in wins [\d.]+bb more than a fold/,
  ],
  [
    'whether an all-in is right that charts would fold',
    'UTG',
    { UTG: 'r2' },
    { ...SHORT, cards: 'Qs9d' },
    asked('choice', { deeds: ['all-in'] }),
    /\*\*Fold\.\*\* With Q9o, a fold is worth/,
  ],
  [
    'what the raiser does with few chips',
    'BB',
    { BTN: 'r2' },
    { stacks: same(SIX, 15), cards: 'As9s' },
    asked('reply', { streets: ['preflop'], deeds: ['open'], hasHands: true }, ['a pair of sixes']),
    /^\*\*From the BTN\*\* With 66, an all-in wins/,
  ],
  [
    'an ace of his',
    'BB',
    { CO: 'r2.5' },
    {},
    asked('opponentRange', { hasHands: true }, ['an ace']),
    /The CO has an ace \*\*\d\d%\*\* of the time/,
  ],
])('the coach answers for another hand before the flop: %s', async (_name, hero, played, more, question, reply) => {
  const hand = handOf(SIX, hero, played, more);
  const open = withOpenDecision({ ...hand, actionScript: hand.actionScript.slice(0, lastTurn(hand)) }, 'preflop');
  const analysis = unsolvedQuestion(open, refusalOf('open_preflop'));
  const answersOf = (one: HandRecord) =>
    allInAnswersOf(one, { answerAllIn: async spot => allInWork.answerAllIn(spot) });
  const parts = await Promise.all(
    handsAsked([question], open, analysis, null).map(async one => {
      const atStacks = await Promise.all(one.stacks.map(({ hand }) => answersOf(hand)));
      const last = atStacks.map(answers => answers.at(-1) ?? null);
      return partsAbout(one, await answersOf(one.hand), knownEquities(), last);
    }),
  );
  const told = (parts.flat() as { heading: string; text: string }[]).map(({ heading, text }) => `${heading} ${text}`);
  expect(told.join(' ')).toMatch(reply);
});

test('who has called an all-in has made none, so another opener raises as he did', () => {
  const preflop = 'UTG f, MP f, CO r2, BTN f, SB f, BB r15, CO c';
  const hand = readShortHand({ hero: 'BB', cards: 'AhJd', preflop, stacks: same(SIX, 15) });
  const [{ supposed } = { supposed: null }] = handsAsked(
    [asked('choice', { vs: 'UTG' })],
    hand,
    unsolvedQuestion(hand, refusalOf('open_preflop')),
    0,
  );
  expect(supposed?.words).toBe('If UTG raises to 2bb');
});
