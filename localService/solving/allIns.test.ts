/*
 * Checks the advice for decisions before the flop that may be for all the chips: against the
 * solved jam-or-fold game, against known results and against headlines written out by hand. Short
 * notation is turned into a hand, `spotOf` takes the hero's last turn in it, and `allInWork`
 * answers for every starting hand at that spot. The cards in the notation therefore matter little
 * in most tests, which look up other hands in the same answer. The last test goes the whole way,
 * from an open decision through the stored equities to the headline and the coach's reply. Solved
 * games are kept between the tests, as they share one `allInWork`.
 */
import { expect, test } from 'vitest';
import { sumOf } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import { handGridNames } from '../../poker/startingHands';
import { allInSpotAt } from '../../study/allIn/allInSpot';
import { callAgainstAll } from '../../study/allIn/callAgainstAll';
import { answerBeforeFlop } from '../../study/coach/answer';
import { studiedPlays } from '../../study/coach/spot/studiedPlays';
import { unsolvedQuestion, withOpenDecision } from '../../study/openDecision';
import { shareOfDeals } from '../../study/preflop/chartReading';
import { preflopAdvice } from '../../study/preflopAdvice';
import { refusalOf } from '../../study/refusals';
import { asked } from '../../testing/asked';
import { readShortHand, type ShortHand } from '../../testing/shortHand';
import { allInAnswersOf, allInWork, knownEquities } from './allIns';

const SIX = ['UTG', 'MP', 'CO', 'BTN', 'SB', 'BB'];
const TWO = ['SB', 'BB'];
const NINE = ['UTG', 'UTG1', 'UTG2', 'LJ', 'HJ', 'CO', 'BTN', 'SB', 'BB'];

/**
 * Gives every seat the same stack: `same(TWO, 10)` is { SB: 10, BB: 10 }.
 */
const same = (seats: string[], bb: number) => Object.fromEntries(seats.map(seat => [seat, bb]));

/** Who isn't named folds in his turn. */
function handOf(seats: string[], hero: string, played: Record<string, string>, more: Partial<ShortHand> = {}) {
  // One turn for each seat, in the order of the table: for TWO with { SB: 'r10' } this is "SB r10,
  // BB f". The hero's own fold is a turn too, so there is a decision to look at even when he isn't
  // in `played`.
  const preflop = seats.map(seat => `${seat} ${played[seat] ?? 'f'}`).join(', ');
  return readShortHand({ seats, hero, cards: 'AhKd', preflop, ...more });
}
/**
 * Index of the hero's last decision before the flop. A bet that comes back to him is written as an
 * entry of his own, but he decides nothing there, so it is passed over.
 */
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
    // The last seat is left out, as nobody is behind it who could call.
    for (const jammer of seats.slice(0, -1)) {
      const behind = seats.slice(seats.indexOf(jammer) + 1);
      const jam = { [jammer]: `r${stackBb}` };
      const own = spotOf(handOf(seats, jammer, jam, { stacks }))!;
      const { jams, calls } = allInWork.solveJamOrFold(own.game!);
      // The order must be that of `[jams, ...calls]` below: first who goes all-in, then those
      // behind him by seat. `place` is used as the index for both.
      const told = [own, ...behind.map(hero => spotOf(handOf(seats, hero, jam, { stacks }))!)];
      for (const [place, truth] of [jams, ...calls].entries()) {
        const { hands } = allInWork.answerAllIn(told[place]!)!;
        const wrong = handGridNames.filter((name, i) => {
          // What going in wins compared with a fold, by the solution. A fold is wrong by this
          // amount and any other play by its negative: at 0.5bb a fold fails and an all-in passes,
          // at -0.5bb it is the reverse, and at -0.2bb both pass.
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
  // `CO_IS_RAISED` is declared further down. That works because the body of a test runs only after
  // the whole module has been evaluated.
  const hand = readShortHand({ hero: 'CO', cards: 'AhAd', preflop: `${CO_IS_RAISED}, CO f`, stacks });
  const { hands, jams } = allInWork.answerAllIn(spotOf(hand)!)!;
  expect([hands.AA!.best, hands.AJo!.best, hands.QTo!.best]).toEqual(['all-in', 'all-in', 'fold']);
  expect(jams!['72o']).toBe(0); // he never opened it
});
const CO_IS_RAISED = 'UTG f, MP f, CO r2.2, BTN r5.5, SB f, BB f';

/** With deep stacks hardly anybody folds what he has raised again with. */
test.each([
  ['CO', 'CO r5, BTN r15', 100, 'Raise with KK, Call with TT, Fold 77'],
  ['CO', 'CO r5, BTN r15', 50, 'An all-in with TT wins 10bb, Fold 44'],
  ['SB', 'BTN r2.5, SB r9, BTN r20', 60, 'An all-in with KK wins 22.7bb, Call with JJ, Fold 66'],
  ['SB', 'BTN r2.5, SB r10, BTN r25', 100, 'The charts call QQ here, The charts fold 22 here'],
  ['SB', 'BTN r3, SB r13, BTN r32', 200, 'Raise with KK, Call with QQ, Fold 99'],
  ['BTN', 'UTG r6, MP c, CO c', 100, 'Raise with AA, Call with 88, Fold KJo'],
  ['BTN', 'UTG c, BTN r6, UTG r20', 100, 'Raise with KK, Call with AKo, Fold 88'],
])('%s after %s with %sbb', (hero, line, stackBb, headlines) => {
  // The added fold only gives the hero a last turn. The advice is asked for the moment before it,
  // so what he does there has no influence on the spot.
  const preflop = `${line}, ${hero} f`;
  const hand = readShortHand({ hero, cards: 'AhKd', preflop, stacks: same(SIX, stackBb) });
  const spot = spotOf(hand);
  // Where there is no all-in spot, its empty value is passed on, and the advice has to come
  // without an all-in answer.
  const allIn = spot && allInWork.answerAllIn(spot);
  const told = headlines.split(', ').map(headline => {
    // Takes the first hand class in the headline, so the expected text also says which hand to ask
    // for. In "An all-in with KK wins 22.7bb" the 22 would match as well, but KK stands before it.
    const [handClass] = /\b[2-9TJQKA]{2}[so]?\b/.exec(headline)!;
    return preflopAdvice(hand, lastTurn(hand), allIn, handClass)!.headline;
  });
  expect(told.join(', ')).toBe(headlines);
});

test('an all-in after a 4-bet is called with ace king and queens, and not with what lies behind them', () => {
  // The button opens, is raised to 11, raises to 25 and faces 100. His closing fold marks the
  // decision that is examined.
  const preflop = 'UTG f, MP f, CO f, BTN r2.5, SB f, BB r11, BTN r25, BB r100, BTN f';
  const { hands } = allInWork.answerAllIn(spotOf(readShortHand({ hero: 'BTN', cards: 'AhKd', preflop }))!)!;
  const called = handGridNames.filter(name => hands[name]!.best === 'call');
  expect(called).toEqual(['AA', 'AKs', 'AKo', 'KK', 'QQ']);
});

test('between two players the game is the one that everybody knows', () => {
  const stacks = same(TWO, 10);
  const [jam, call] = TWO.map(hero => allInWork.answerAllIn(spotOf(handOf(TWO, hero, { SB: 'r10' }, { stacks }))!)!);
  // Turns the share of each hand class into a share of all deals, because a pair, a suited and an
  // offsuit hand are not dealt equally often.
  const shareOf = ({ hands }: NonNullable<typeof jam>) =>
    shareOfDeals(Object.fromEntries(handGridNames.map(name => [name, hands[name]!.share!])));
  // With two digits the result may be off by less than 0.005, so from about 57.8% to 58.8% of the
  // deals passes.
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
  // Fills in the seats that the line doesn't name with folds. A hero without a step gives an empty
  // list, which `flatMap` drops, as his turn is added at the end. "MP r2.5, BTN r8, BB r100" with
  // hero MP becomes "UTG f, MP r2.5, CO f, BTN r8, SB f, BB r100, MP f".
  const turns = SIX.flatMap(seat => {
    const step = steps.find(one => one.startsWith(`${seat} `));
    return step || seat === hero ? (step ?? []) : `${seat} f`;
  });
  const hand = readShortHand({ hero, cards: 'AhKd', preflop: [...turns, `${hero} f`].join(', '), stacks });
  const { hands } = allInWork.answerAllIn(spotOf(hand)!)!;
  // Goes through the names in the order of the table above, so the joined texts can be compared
  // directly. A hand that is played otherwise than expected is missing from its text and shows in
  // the difference.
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
  // Each caller is dealt any hand. Which of them he really goes on with is said separately by
  // `goesOnWith`.
  const any = Object.fromEntries(handGridNames.map(name => [name, 1]));
  const opponents = calls.map(({ shares }, i) => {
    // Makes each call a plain yes or no: a share of 0.7 counts as 1 and a share of 0.3 as 0.
    const goesOnWith = Object.fromEntries(handGridNames.map((name, hand) => [name, Math.round(shares[hand]!)]));
    // What a caller has put in already is the full 4bb less what he still has to pay: with a
    // `callBb` of 3 there is 1bb in front of him.
    return { range: any, totalBb: 4, inFrontBb: 4 - own.game!.callers[i]!.callBb, goesOnWith };
  });
  // The all-in is worked out as if it were a call of 4bb against everybody behind, which also
  // counts the pots that several callers share.
  const playedBb = callAgainstAll({ callBb: 4, ownBb: 4, antesBb: 0, deadBb: [] }, opponents);
  // Only hands that the solution goes in with at a profit are checked, and they may lose up to
  // 0.3bb here.
  const wrong = handGridNames.filter((_, hand) => jams.evBb[hand]! > 0 && playedBb[hand]! < -0.3);
  expect(wrong).toEqual([]);
});

test('each part of a pot is shared by those who have paid for it', () => {
  const range = Object.fromEntries(handGridNames.map(name => [name, 1]));
  const opponentWith = (totalBb: number) => ({ range, totalBb, inFrontBb: 0, goesOnWith: null });
  // The hero and one opponent pay 10 and the other pays 5, all with any hand. The first pot is 3 ×
  // 5 + 3 + 0.5 = 18.5, a third of which is 6.17. The second is 2 × 5 = 10, half of which is 5.
  // Less the 10 he paid, 1.17 remains, which is 3.5 / 3.
  const callsBb = callAgainstAll({ callBb: 10, ownBb: 10, antesBb: 3, deadBb: [0.5] }, [5, 10].map(opponentWith));
  // Weights each hand class by how often it is dealt. An unweighted mean would count 72s as much
  // as 72o, which comes three times as often.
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
  // Cuts the script just before the hero's last turn, so that this decision is open and nothing of
  // what he did there can reach the analysis.
  const open = withOpenDecision({ ...hand, actionScript: hand.actionScript.slice(0, lastTurn(hand)) }, 'preflop');
  // Answers in this thread but through a promise, in the shape that `allInAnswersOf` expects of
  // the calls.
  const allIns = await allInAnswersOf(open, { answerAllIn: async spot => allInWork.answerAllIn(spot) });
  const analysis = unsolvedQuestion(open, refusalOf('open_preflop'), allIns);
  expect(analysis.headline).toBe(headline);

  const { streetComment = '' } = analysis.snapshots.at(-1)!;
  // The last play, the last all-in answer and the last snapshot all belong to the open decision,
  // since the script ends there.
  const known = { hand: open, play: studiedPlays(open, analysis).at(-1)!, allIn: allIns.at(-1) ?? null };
  const reply = answerBeforeFlop({ ...known, equities: knownEquities() }, asked(), false);
  // The first percentage or amount in the comment must come back in the reply: from "wins 1.1bb"
  // it takes "1.1bb". So the two texts can't give different figures for one decision.
  const [figure] = /[\d.]+(?:%|bb)/.exec(streetComment) ?? [''];
  expect(reply, streetComment).toContain(figure);
  const [own] = analysis.studyAnswer?.actions ?? [];
  // Skipped without a value and at a value of exactly 0, where neither play is better. Otherwise
  // the first action has to be played more than half the time exactly when the headline isn't a
  // fold.
  if (own?.evBb) expect(own.frequency > 0.5).toBe(!headline.startsWith('Fold'));
});
