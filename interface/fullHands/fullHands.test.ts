/*
 * Checks the views around a full-hand drill: the live table, the history of actions, the reveal of
 * a finished hand, the header, the plan banner and the tips. A simulated dealer plays a real hand
 * first, and its table passes through the session's own normalising before the tests use it. That
 * one table is shared, so the cases vary it by spreading copies and must not change it in place.
 * The wording and number tests instead build small inputs by hand.
 */
import { expect, test } from 'vitest';
import type { DrillActType } from '../../bridge/service';
import { actionSizeLabel, gradeSummaryOfTones, resultVerbOf } from '../../drills/drillWords';
import { heroIndexOf } from '../../drills/liveBetting';
import type { PlanBlock } from '../../drills/trainingPlan';
import type { ActionScriptEntry } from '../../handHistory/handRecord';
import { createDrillDealer } from '../../testing/drillDealer';
import type { DrillHand, DrillTable } from '../drillPlay/drillTable';
import type { DrillDecision } from '../drillPlay/grading/decisionGrade';
import type { StudyReveal } from '../drillPlay/grading/studyReveal';
import { normalizeDrillTables } from '../drillPlay/session/readSession';
import { planBannerView } from './header/planBanner.view';
import { sessionHeaderView, sessionStatsView } from './header/sessionHeader.view';
import { type HandReveal, handRevealView } from './reveal/handReveal.view';
import { plainCoachText } from './reveal/plainCoachText';
import { revealDecisionsOf } from './reveal/revealDecisions';
import { revealTimelineOf } from './reveal/revealTimeline';
import { drillActionHistory } from './table/actionHistory.view';
import { answerOptions, liveTableView, revealInputs } from './table/liveTable.view';
import { tipFor } from './tour/tips';

/** A hand that the player has checked and called down, or folded to the first bet. */
function playedTable(toBet: 'call' | 'fold' = 'call'): DrillTable {
  // The fixed seed and seat keep the dealt hand the same on every run, which the exact figures
  // expected below rely on.
  const dealer = createDrillDealer({ seed: 4, hero: 'BTN' });
  dealer.answer('POST', '', {});
  const act = (type: DrillActType, id: number) =>
    dealer.answer('POST', '/t1/act', { type, clientActionId: `${type} ${id}`, coachMode: 'off' }).status;
  // Tries to check each time. A 400 means that a check is not allowed, so the bet is called or
  // folded to instead, and the loop goes on until a check is answered with 409, which marks the
  // end of the hand.
  for (let id = 0, status = 0; status !== 409; id++) {
    status = act('check', id);
    if (status === 400) act(toBet, id);
  }
  // The answers to the single actions are dropped, and the final state is fetched whole.
  const { body } = dealer.answer('GET', '', {});
  return normalizeDrillTables((body as { tables: [] }).tables).get('t1')!;
}
const table = playedTable();
const hand = table.liveHand!;
const script = hand.actionScript!;
/**
 * The entry that deals the flop. Positions in the tests count from here, so `flop + 1` is the
 * first entry after the deal.
 */
const flop = script.findIndex(entry => entry.isNewStreet && entry.street === 'flop');

test('story, pot and buttons follow what is shown, not what has arrived', () => {
  const running = { ...table, terminal: null };
  // The whole script has arrived, but only the part up to `flop + 1` is shown. The hero must not
  // be asked to act while later entries are still to be played out.
  const early = liveTableView(running, flop + 1, null)!;
  expect([early.isHeroToAct, early.isOver, early.spot.street, early.spot.decisionStep]).toEqual([
    false,
    false,
    'FLOP',
    1,
  ]);
  // Cut so that `flop + 1` is its last entry. At the same position as before the hero is now to
  // act, because nothing further is waiting.
  const onTurn = { ...hand, actionScript: script.slice(0, flop + 2) };
  const turn = liveTableView({ ...running, liveHand: onTurn }, flop + 1, null)!;
  expect(turn.isHeroToAct).toBe(true);
  expect(answerOptions(turn)).toMatchObject({ potBB: turn.spot.potBB, stackBB: 97.5, street: 'FLOP' });
  // Keeps the terminal and stands at the end of the script; the hand counts as over here, while
  // the early view above did not.
  const over = liveTableView(table, script.length - 1, null)!;
  expect([over.isOver, over.isHeroToAct, over.spot.terminal]).toEqual([true, false, true]);
});

// The first row changes nothing, so it describes the table as it was played. The second and third
// both empty the queue and differ only in the terminal: without its contents no id is known, and
// the study still counts as awaited rather than failed.
test.each<[string, Partial<DrillTable>, handId: string | null, isAwaited: boolean]>([
  ['it waits in the queue', {}, null, true],
  ['its study has failed', { pendingAnalysisQueue: [] }, null, false],
  ['the service gave no id', { terminal: {}, pendingAnalysisQueue: [] }, null, true],
  ['it is analysed', { completedAnalyses: [{ handId: hand._id! }] }, hand._id!, false],
])('what is known of a finished hand: %s', (_name, change, handId, isAwaited) => {
  expect(revealInputs({ ...table, ...change }, 's')).toMatchObject({ handId, pendingAnalysis: isAwaited });
});

/**
 * Actions alternate between the two seats, each with 25 chips in front. At a big blind of 10 that
 * gives the '2.5BB' expected below.
 */
const does = (street: 'flop' | 'turn' | 'river', count: number): ActionScriptEntry[] =>
  Array.from({ length: count }, (_, place) => ({
    street,
    playerIndex: place % 2,
    action: { type: 'raise', chipsInFront: 25, chips: 0, chipsAfter: 0 },
  }));
/**
 * Holds only a few fields, hence the cast. The second seat is written 'BU' while the test expects
 * 'BTN', so the renaming of the position is checked as well.
 */
const twoSeats = {
  header: { bb: 10 },
  info: { villainPos: 'BU' },
  playerChips: [{ pos: 'BB', hero: true }, { pos: 'BU' }],
} as unknown as DrillHand;

// Streets are dropped whole, the earliest first. [3, 2, 5] makes ten actions and loses the flop,
// leaving seven; [2, 1, 5] makes eight and keeps all. In [2, 2, 9] the river stands alone, as the
// turn would bring it to eleven.
test.each([
  [
    [3, 2, 5],
    ['turn', 'river'],
  ],
  [
    [2, 1, 5],
    ['flop', 'turn', 'river'],
  ],
  [[2, 2, 9], ['river']],
  [[2, 0, 0], ['flop']],
])('of %j actions on the streets, whole streets are listed', ([onFlop, onTurn, onRiver], streets) => {
  const shown = [...does('flop', onFlop!), ...does('turn', onTurn!), ...does('river', onRiver!)];
  const items = drillActionHistory(twoSeats, shown);
  expect([...new Set(items.map(({ street }) => street))]).toEqual(streets);
  expect(items[1]).toMatchObject({ position: 'BTN', action: 'Raise', amount: '2.5BB' });
});

test('a finished hand is laid out street by street, and the decisions find their places', () => {
  // The only decision given belongs to the turn. The hero's flop action must stay without a
  // snapshot, which shows that decisions are matched by street and not simply handed out from the
  // first action on.
  const onTurn: DrillDecision = { street: 'TURN', heroAction: 'check' };
  const timeline = revealTimelineOf(hand, [onTurn]);
  const streets = timeline.flatMap(item =>
    item.type === 'street' ? [[item.street, item.board.length, item.potBB]] : [],
  );
  expect(streets[0]).toEqual(['FLOP', 3, 5.5]);
  const own = timeline.flatMap(item => (item.type === 'action' && item.isHero ? item : []));
  // The hero's actions are numbered 0, 1, 2 and so on through the whole hand, without starting
  // over on a new street.
  expect(own.map(({ heroDecisionIndex }) => heroDecisionIndex)).toEqual(own.map((_, place) => place));
  expect(own[0]).toMatchObject({ street: 'FLOP', streetOrdinal: 0, snapshot: null });
  expect(own.find(({ street }) => street === 'TURN')!.snapshot).toBe(onTurn);

  const known = { studyDecisions: null, realtime: [] };
  // With nothing told and nothing analysed, the hero's decisions are still listed, each as a
  // skeleton.
  expect(revealDecisionsOf(hand, { ...known, analysed: [] }).every(({ _skeleton }) => _skeleton)).toBe(true);
  const told = (street: string, action: string): DrillDecision => ({
    street,
    heroAction: action,
    comboTopActions: [{ action }],
  });
  // Only the realtime list has a preflop decision. Pairing by position alone would give 'raise' to
  // the first flop decision; matched by street, the two on the flop get 'bet' and 'call', and the
  // turn gets null because nothing was told there.
  const realtime = [told('PREFLOP', 'raise'), told('FLOP', 'bet'), told('FLOP', 'call')];
  const analysed: DrillDecision[] = ['FLOP', 'FLOP', 'TURN'].map(street => ({ street, mistake: null }));
  const merged = revealDecisionsOf(hand, { ...known, realtime, analysed });
  expect(merged.map(({ heroAction, _fromAnalysis }) => [heroAction, _fromAnalysis])).toEqual([
    ['bet', true],
    ['call', true],
    [null, true],
  ]);
});

test('a call tells the level at which the bet stands, in the story and afterwards', () => {
  // The call adds 60 to the 30 already in front, which makes 90. At 10 chips to the big blind the
  // expected amount is 9, the level of the bet, and not the 6 that were added.
  const bet = { type: 'bet' as const, amount: 30, chipsInFront: 30, chips: 975, chipsAfter: 945 };
  const call = { type: 'call' as const, amount: 60, chipsInFront: 90, chips: 945, chipsAfter: 885 };
  // Both actions belong to the hero, so that the call starts from chips he already has in front.
  const played = [bet, call].map(action => ({ street: 'flop' as const, playerIndex: heroIndexOf(hand), action }));
  const actionScript = [...script.slice(0, flop + 1), ...played];
  expect(revealTimelineOf({ ...hand, actionScript }, []).at(-1)).toMatchObject({ actionType: 'call', amountBB: 9 });
  expect(drillActionHistory(hand, actionScript).at(-1)).toMatchObject({ action: 'Call', amount: '9BB' });
});

test('the pot of a hand that ends with a fold is what its winner takes', () => {
  const { liveHand } = playedTable('fold');
  // The last entry of the script is the winner taking the pot, and its amount is the yardstick for
  // the final header.
  const taken = liveHand!.actionScript!.at(-1)!;
  const headers = revealTimelineOf(liveHand!, []).filter(({ type }) => type === 'street');
  // Secures the premise of the test: an uncalled bet went back, so a pot that still counted it
  // would be larger than what the winner takes.
  expect(liveHand!.actionScript!.some(entry => !entry.isNewStreet && entry.action.type === 'bet-returned')).toBe(true);
  expect(headers.at(-1)).toMatchObject({
    street: 'POT',
    potBB: !taken.isNewStreet && taken.action.amount! / 10,
  });
});

/**
 * The starting point for the cases below, each of which overrides only the fields it is about.
 */
const nothing: HandReveal = {
  isStudy: false,
  study: null,
  decisions: [],
  headline: null,
  handScore: null,
  evDeltaBB: null,
  isAwaited: true,
};
/**
 * Carries only some of the fields of a reveal, hence the cast.
 */
const graded = { outcome: 'study', handScore: 72, rows: {}, mistakeCount: 1, inaccuracyCount: 0 } as StudyReveal;

// A study without its grades reads 'Grading', although the result is already known as 'Lost'. A
// gain of 0.04 is too small to show and reads 'Even', while a missing result reads '—' once
// nothing is awaited and 'Analysing…' before that.
test.each<[string, Partial<HandReveal>, verdict: string, counts: string | null, result: string]>([
  ['nothing is known', { decisions: [{ _skeleton: true }] }, 'Pending', null, 'Analysing…'],
  ['it is being graded', { isStudy: true, evDeltaBB: -3 }, 'Grading', null, 'Lost'],
  ['it is graded', { isStudy: true, study: graded, evDeltaBB: 0.04 }, 'Solid', '1 mistake found', 'Even'],
  [
    'one leak among its decisions',
    { decisions: [{ mistake: { severity: 60 } }, {}], isAwaited: false },
    'Leaks',
    null,
    '—',
  ],
])('the head of a finished hand when %s', (_name, change, label, counts, verb) => {
  const view = handRevealView({ ...nothing, ...change });
  expect([view.verdict.label, view.counts, view.result.verb]).toEqual([label, counts, verb]);
});

test('actions, results and notes in words', () => {
  expect([actionSizeLabel('raise', 7), actionSizeLabel('call', null), actionSizeLabel('allin', 90)]).toEqual([
    'Raise 7.0bb',
    'Call',
    'All-in',
  ]);
  // -0.04 would print as zero at one decimal, so it is 'Even' and carries no amount. A loss is
  // told by its verb, and the amount itself has no sign.
  expect([-0.04, 12.345, -3].map(resultVerbOf)).toEqual([
    { verb: 'Even' },
    { verb: 'Won', amount: '12.3bb' },
    { verb: 'Lost', amount: '3.0bb' },
  ]);
  // The worst tone gives the label: red beside yellow makes 'Leaks'. Grey beside green does not
  // spoil 'Sharp', and no tones at all leave it 'Pending'.
  expect(
    [['yellow', 'red'], ['grey', 'green'], []].map(tones => gradeSummaryOfTones(tones.map(tone => ({ tone }))).label),
  ).toEqual(['Leaks', 'Sharp', 'Pending']);
  // Emphasis, the target of the link, the rule, the quote sign and the backticks all go, and the
  // line break becomes a single space.
  expect(plainCoachText('**Bet** it, see [the odds](x.md)\n----- > `now`')).toBe('Bet it, see the odds now');
});

test('the header tells the drill, and how it goes', () => {
  // Three concepts are counted in the title, but the facts name only the first two and add '+1'
  // for the rest.
  const conceptIds = ['cbet-ip', 'double-barrel', 'facing-cbet'];
  expect(sessionHeaderView({ conceptIds, format: 'all' }, null)).toMatchObject({
    title: '3 concepts',
    facts: ['SRP', 'C-Betting (IP) · Double Barrel +1'],
  });
  // Without a config the facts are taken from the hand and the part of the script before the flop.
  expect(sessionHeaderView(null, hand, script.slice(0, flop)).facts).toEqual(['SRP', '98bb']);
  const won = (evDeltaBB: number) => sessionStatsView([{ handId: 'a', evDeltaBB }]);
  // Rounding comes before sign and tone: -0.04 reads '+0.0bb' in the neutral tone and not
  // '-0.0bb', while 0.06 rounds up to 0.1 and counts as a gain.
  expect([0.04, -0.04, 0.06].map(bb => [won(bb).net, won(bb).netTone])).toEqual([
    ['+0.0bb', 'text-text-2'],
    ['+0.0bb', 'text-text-2'],
    ['+0.1bb', 'text-good'],
  ]);
});

test('the banner says how much of the block is left, or what came of it', () => {
  const answers = { correct: 'check', mistake: 'bet' };
  // `stillWrong` is left out altogether when it is not given, rather than set to undefined.
  const match = (handsPlayed: number, handsToComplete: number, stillWrong?: PlanBlock['stillWrong']) => ({
    block: { key: 'a', handsPlayed, handsToComplete, answers, ...(stillWrong && { stillWrong }) },
    index: 0,
    total: 12,
  });
  // Seven hands were played where five were asked for; the number shown stops at five.
  expect(planBannerView(match(7, 5))).toMatchObject({ place: 'Block 01 of 12', shown: 5, isClear: true });
  const stillWrong = 'Where the solver checks, you checked 0 of 9 times.';
  // All five hands are played, yet the block is not clear while an answer is still wrong, and the
  // banner says which one in place of the hands left.
  expect(planBannerView(match(5, 5, { right: 0, asked: 9 }))).toMatchObject({ isClear: false, left: stillWrong });
  // Four of five hands give the fraction 4 / 5 = 0.8.
  expect(planBannerView(match(4, 5))).toMatchObject({ shown: 4, left: '1 rep to go', fraction: 0.8 });
  // With no hands to complete there is nothing to divide by, so the fraction is null and the count
  // is shown without a cap.
  expect(planBannerView(match(3, 0))).toMatchObject({ shown: 3, left: '0 reps to go', fraction: null });
});

// The second row and the third differ only in `introSeen`: the tip about the reveal is kept for
// players who have seen the intro. The last row shows that a finished hand does not bring up the
// intro.
test.each<[string, Partial<DrillTable>, introSeen: boolean, revealSeen: boolean, string | null]>([
  ['the first hand', {}, false, false, 'intro'],
  ['a drill that was begun without it', { handsCompletedCount: 1 }, false, false, null],
  ['the hand after the first one', { handsCompletedCount: 1 }, true, false, 'reveal'],
  ['every later one', { handsCompletedCount: 1 }, true, true, null],
  ['a hand that is over', { terminal: {} }, false, false, null],
])('what is explained at %s', (_name, change, introSeen, revealSeen, tip) => {
  // The shared table was played to its end, so its terminal and its count are reset first; the
  // change comes last in order to win over both.
  const running = { ...table, terminal: null, handsCompletedCount: 0 };
  expect(tipFor({ ...running, ...change }, { introSeen, revealSeen })).toBe(tip);
});
