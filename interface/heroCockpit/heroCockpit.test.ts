/*
 * Checks the logic below the cockpit without rendering anything: which decision is shown, how the
 * replay moves, and which chips, verdicts, sections and figures are drawn from a decision. The
 * tests of the replay share one short hand and an analysis whose decisions are tied to positions
 * in its script. They move a real replay store and then read the derived values afresh. The others
 * are tables of small decisions with the result expected of each.
 */
import { expect, test, vi } from 'vitest';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import { readShortHand } from '../../testing/shortHand';
import { createReplay, type HandAnalysisRecord, type ReplayHand } from '../replay';
import { actionLineOf } from './actionLine';
import { cockpitDecision } from './cockpitDecision';
import { hasSolverContent } from './evidence/evidence.view';
import { breakdownOf, lossText, simpleRead, verdictOf } from './read/decisionRead.view';
import { toPlainText } from './read/plainText';
import { buildSituationChips } from './read/situationChips.view';
import { activeStreetAt, cockpitMoves, cockpitStreets, isAtEnd, isAtStart } from './streets';

/**
 * The hero in the big blind acts five times: a call before the flop, a check and a call on the
 * flop, a check and a fold on the turn. The river is never dealt.
 */
const hand: ReplayHand = {
  ...readShortHand({
    hero: 'BB',
    cards: 'AhTh',
    board: 'Kh7h2cKs',
    preflop: 'BTN r2.5, SB f, BB c',
    flop: 'BB x, BTN b2, BB c',
    turn: 'BB x, BTN b6, BB f',
  }),
  _id: '1',
};
/**
 * Positions in the script where the hero acts. Returning [] from flatMap drops the entry; markers
 * of a new street are ruled out first, before a player is looked up.
 */
const heroAt = hand.actionScript!.flatMap((entry, index) =>
  !entry.isNewStreet && hand.playerChips![entry.playerIndex]!.hero && entry.street !== 'showdown' ? index : [],
);
/**
 * One snapshot for each of the hero's five actions, in the same order, because the position in
 * heroAt becomes the snapshotIndex.
 */
const analysis: HandAnalysisRecord = {
  snapshots: [
    { index: 0, street: 'PREFLOP' },
    { index: 1, street: 'FLOP', heroAction: 'check' },
    { index: 2, street: 'FLOP' },
    { index: 3, street: 'TURN', heroAction: 'check' },
    { index: 4, street: 'TURN' },
  ],
  decisionPointIndices: heroAt.map((actionIndex, snapshotIndex) => ({ actionIndex, snapshotIndex })),
};

/**
 * Gives a fresh replay with helpers that read its state when called, so they can be used again
 * after each move.
 */
function openReplay(analysisData: HandAnalysisRecord | null = analysis) {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const replay = createReplay();
  replay.getState().initializeWithHand(hand, [hand], analysisData);
  // Puts the replay before the first action, wherever loading the hand has left it.
  replay.setState({ currentActionIndex: -1, showBlindsPhase: true });
  const streets = () => cockpitStreets({ hand, activeStreet: activeStreetAt(replay.getState()), snapshots: [] });
  const shown = (snapshots: DecisionSnapshot[], activeIndex = 0) =>
    cockpitDecision({
      snapshots,
      activeIndex,
      analysisData,
      currentPlace: replay.getState().getCurrentSnapshotIndex(),
    }).decision;
  return { replay, streets, shown };
}

test('under every decision lies what the host knows of the same one', () => {
  const { replay, streets, shown } = openReplay();
  const ofHost = analysis.snapshots!.map(({ index }) => ({ index, streetComment: `Comment ${index}` }));
  // Only the host knows of this mistake, so it shows up only if the host's fields survive below
  // those of the replay.
  ofHost[0] = { ...ofHost[0]!, mistake: { text: 'A mistake before the flop' } } as DecisionSnapshot as never;
  expect(shown(ofHost)).toMatchObject({ index: 0, mistake: { text: 'A mistake before the flop' } });
  cockpitMoves.toStreet(replay, streets()[2]!);
  // The jump to the turn leads to place 4, the second of its two decisions. The street comes from
  // the replay and the comment from the host, and toEqual makes sure that nothing of decision 0 is
  // left over.
  expect(shown(ofHost)).toEqual({ index: 4, street: 'TURN', streetComment: 'Comment 4' });
});

test('without an analysis in the replay the host says which decision counts', () => {
  const { replay, shown } = openReplay(null);
  const ofHost = [{ index: 0 }, { index: 1, streetComment: 'Call.' }];
  // Eight steps move the replay, yet the decision stays the one at activeIndex 1.
  for (let step = 0; step < 8; step++) cockpitMoves.next(replay);
  expect(shown(ofHost, 1)).toEqual(ofHost[1]);
});

test('a street begins with its first action, and whoever steps ends the playing', () => {
  const { replay, streets } = openReplay();
  const script = hand.actionScript!;
  const position = () => replay.getState().currentActionIndex;
  expect(streets().map(({ label, isReached }) => [label, isReached])).toEqual([
    ['PRE', true],
    ['FLOP', true],
    ['TURN', true],
    ['RIV', false],
  ]);

  replay.getState().setAutoPlay(true);
  cockpitMoves.toStreet(replay, streets()[1]!);
  expect(replay.getState().autoPlay).toBe(false);
  // The entry before the position is the marker of the flop, so the replay stands on the first
  // action after it.
  expect(script[position() - 1]).toEqual({ isNewStreet: true, street: 'flop' });
  expect(streets().filter(({ isActive }) => isActive)).toMatchObject([{ label: 'FLOP' }]);
  const before = position();
  // The river was not reached, so the jump must leave the position as it was.
  cockpitMoves.toStreet(replay, streets()[3]!);
  expect(position()).toBe(before);

  cockpitMoves.toStreet(replay, streets()[0]!);
  expect(isAtStart(replay.getState())).toBe(true);
  cockpitMoves.next(replay);
  // The first step from the start passes over markers of a new street and lands on the first real
  // action.
  expect(position()).toBe(script.findIndex(entry => !entry.isNewStreet));
  // One step back from the first entry returns to the start rather than staying at 0.
  replay.setState({ currentActionIndex: 0 });
  cockpitMoves.previous(replay);
  expect(isAtStart(replay.getState())).toBe(true);
  // At the last entry a further step changes nothing.
  replay.setState({ currentActionIndex: script.length - 1, showBlindsPhase: false });
  cockpitMoves.next(replay);
  expect([position(), isAtEnd(replay.getState())]).toEqual([script.length - 1, true]);
});

test('the line of actions never runs ahead of the table', () => {
  const decision = { snapshotInput: { streetActionsHistory: { FLOP: ['check', '← bet 2', 'call 2'] } } };
  // The hero's check on the flop is heroAt[1], so one further is the bet of 2. The decision
  // already tells of the call, but the table has seen only two actions, and the third must not be
  // listed.
  const actionIndex = heroAt[1]! + 1;
  const rows = actionLineOf({ decision, hand, actionIndex, activeStreet: 'flop' });
  expect(rows.at(-1)).toEqual({
    label: 'FLOP',
    items: [
      { text: 'check', isMarked: false },
      { text: '↳ bet 2', isMarked: true },
    ],
  });
});

// A ratio given as text yields no chip even though stack and pot are there and would make 5.
// Without any ratio the two are divided: 10 / 4 gives 2.5.
test.each<[string, DecisionSnapshot & { snapshotInput?: object }, string[]]>([
  ['a slight edge is none', { solverTags: ['[RANGE:ADVANTAGE:HERO_SLIGHT]', '[BOARD:TEXTURE:PAIRED]'] }, ['Paired']],
  [
    'the first edge counts',
    { solverTags: ['[RANGE:ADVANTAGE:VILLAIN_STRONG]', '[RANGE:ADVANTAGE:NEUTRAL]'] },
    ['Range −'],
  ],
  ['half wet is wet', { solverTags: ['[BOARD:WETNESS:SEMI_WET]'] }, ['Wet']],
  ['one chip for the board', { solverTags: ['[BOARD:TEXTURE:PAIRED]', '[BOARD:WETNESS:DRY]'] }, ['Dry · Paired']],
  ['a small ratio has two decimals', { snapshotInput: { spr: 0.75 } as object }, ['SPR 0.75']],
  ['a larger one has one', { snapshotInput: { spr: 3.42, sprCategory: 'MID_LOW' } as object }, ['SPR 3.4 mid low']],
  ['a text is no ratio', { snapshotInput: { spr: '3.4', stack_bb: 10, pot_bb: 2 } as object }, []],
  ['stack and pot tell it, too', { snapshotInput: { stack_bb: 10, pot_bb: 4 } }, ['SPR 2.5']],
])('chips: %s', (_name, decision, expected) => {
  const chips = buildSituationChips(decision);
  // Joins each chip to one string, leaving out a missing second part, so that the order of the
  // chips is checked as well.
  expect(chips.map(({ label, sub }) => [label, sub].filter(Boolean).join(' '))).toEqual(expected);
});

/**
 * A decision for which the solver names a single action; without a frequency the verdict shows a
 * dash.
 */
const playing = (action: string, frequency?: number): DecisionSnapshot => ({
  solver: { comboStrategy: { topActions: [{ action, frequency }] } },
});
/**
 * A mistake alone doesn't decide the verdict: the solver's play is set against the hero's call.
 * Raise makes it a case to reconsider, while Call leaves it standard.
 */
const misplayed = { mistake: { text: 'You **called**.' }, heroAction: 'Call 3' };

// A frequency may come as a share or in percent: 0.62 and 62 both read 62%.
test.each<[string, DecisionSnapshot, string, ReturnType<typeof verdictOf>]>([
  ['a share', playing('Raise 9', 0.62), 'Standard raise', { verb: 'raise', frequency: '62%' }],
  ['percent', playing('x', 62), 'Standard check', { verb: 'check', frequency: '62%' }],
  ['a strategy without a play', { solver: { comboStrategy: {} } }, 'Play on', { verb: '', frequency: '—' }],
  ['another play', { ...playing('Raise 9'), ...misplayed }, 'Reconsider — Raise', { verb: 'raise', frequency: '—' }],
  ['the same play', { ...playing('Call'), ...misplayed }, 'Standard call', { verb: 'call', frequency: '—' }],
  ['a mistake without a solution', misplayed, 'Reconsider — Call', null],
])('the verdict on %s', (_name, decision, simple, verdict) => {
  expect(simpleRead(decision).verdict).toBe(simple);
  expect(verdictOf(decision)).toEqual(verdict);
});

// The later text replaces the earlier one, but the section keeps its first place: Ranges stays
// ahead of Math and reads Narrow. The opening words carry no label and form no section.
test('a label that the coach writes twice is one section', () => {
  const streetComment = 'He bets.\n\n**Ranges:** Wide.\n\n**Math:** You need 25%.\n\n**Ranges:** Narrow.';
  const told = breakdownOf({ streetComment }).sections.map(({ type, content }) => [type, content]);
  expect(told).toEqual([
    ['ranges', 'Narrow.'],
    ['math', 'You need 25%.'],
  ]);
});

// The line break inside the link becomes a space. The sign of a loss doesn't matter, so 2.44 and
// -2.44 read the same, rounded to one decimal.
test('texts lose their marks, and a loss in words is no figure', () => {
  expect(toPlainText('**Call** the [pot\nodds](glossary://odds)\n> `now`')).toBe('Call the pot odds now');
  expect([lossText(2.44), lossText(-2.44), lossText('2.4')]).toEqual(['−2.4bb', '−2.4bb', null]);
});

// Having figures depends on the solver's data and not on the length of the comment. The same
// outlook counts on the flop but not on the river, where no card follows.
test.each<[string, DecisionSnapshot, boolean]>([
  ['long words alone', { streetComment: 'Fold. '.repeat(50) }, false],
  ['the next card on the flop', { street: 'FLOP', solver: { handFeatures: { nextStreetAnalysis: {} } } }, true],
  ['the next card on the river', { street: 'RIVER', solver: { handFeatures: { nextStreetAnalysis: {} } } }, false],
  ['few blockers', { solver: { blockerImpact: { combosBlockedPct: 5 } } }, false],
  ['many blockers', { solver: { blockerImpact: { combosBlockedPct: 5.1 } } }, true],
])('figures of the solver: %s', (_name, decision, expected) => {
  expect(hasSolverContent(decision)).toBe(expected);
});
