/*
 * Drives the page's own replay through its keys, moves and methods and reads the outcome back from
 * the store. The tests share one generated hand that saw the river and ends in a showdown, copied
 * four times into a list with ids 1 to 4. Before each test the store's fields are put back and
 * hand 2 is opened, so there is one hand before it and two after. Tests of playback swap in fake
 * timers, and the real ones return afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { processHands } from '../../handHistory/processHands';
import { generateSession } from '../../testing/hands/sessions';
import { replayControlsView } from '../table/controls/replayControls.view';
import { replayKeys, replayMoves } from '../table/controls/replayMoves';
import { createReplay } from './createReplay';
import type { HandAnalysisRecord } from './hand/handAnalysis';
import { getHandDecisions } from './hand/handDecisions';
import type { ReplayHand } from './hand/replayHand';
import { FIRST_REPLAY } from './replayState';
import { replayStore } from './replayStore';

vi.spyOn(console, 'debug').mockImplementation(() => {});

const records = processHands(generateSession({ seed: 5, hands: 60 }).text);
const onRiver = records.find(({ actionScript, info }) => info.sawRiver && actionScript.at(-1)!.street === 'showdown')!;
const listed = (id: number, change: Partial<ReplayHand> = {}): ReplayHand => ({
  ...onRiver,
  _id: String(id),
  id,
  remote_id: `remote${id}`,
  index_in_session: id - 1,
  ...change,
});
/**
 * `heroWinning` runs -1, 0, 1, 2 over ids 1 to 4, so the won hands are 3 and 4, at indices 2 and
 * 3.
 */
const hands = [1, 2, 3, 4].map(id => listed(id, { info: { ...onRiver.info, heroWinning: id - 2, isVPIP: id > 2 } }));
const replay = () => replayStore.getState();
const position = () => [replay().currentActionIndex, replay().showBlindsPhase];
const press = (key: string, shiftKey = false) => replayKeys(replayStore)[key]!({ key, shiftKey } as KeyboardEvent);

beforeEach(() => {
  replayStore.setState(FIRST_REPLAY);
  replay().initializeWithHand(hands[1]!, hands);
});
afterEach(() => vi.useRealTimers());

test('a hand opens when its cards are dealt; keys step through it and jump to its streets', () => {
  const preflop = onRiver.actionScript.findIndex(({ street }) => street === 'preflop');
  const last = onRiver.actionScript.length - 1;
  expect(position()).toEqual([preflop, false]);
  press('Home');
  expect([replay().getCurrentStreet(), replayControlsView(replay()).isAtStart]).toEqual(['blinds', true]);
  // Already at the start, so a step back changes nothing. One press forward then leads straight to
  // the preflop marker.
  press('ArrowLeft');
  expect(position()).toEqual([-1, true]);
  press('ArrowRight');
  expect(position()).toEqual([preflop, false]);
  press('3');
  expect([replay().getCurrentStreet(), replay().getCurrentBoard().length]).toEqual(['turn', 4]);
  press('4', true);
  expect(replay().getCurrentStreet()).toBe('turn');
  press('End');
  press('ArrowRight');
  expect(position()).toEqual([last, false]);
  expect(replay().getCurrentPot()).toBe(null); // it is paid out
  replayStore.setState({ currentActionIndex: 0 });
  press('ArrowLeft');
  expect(position()).toEqual([-1, true]);
});

test('in the range view steps go from decision to decision', () => {
  const decisions = getHandDecisions(replay().hand!);
  replayStore.setState({ viewMode: 'range' });
  // The hand opens already standing before its first decision, so the first press leads to the
  // second. A decision at entry 7 is shown at index 6, as the table was before it.
  for (const { index } of decisions.slice(1)) {
    press('ArrowRight');
    expect(replay().currentActionIndex).toBe(index - 1);
  }
  // At the last decision a step forward stays put, so the step back ends at the last but one.
  press('ArrowRight');
  press('ArrowLeft');
  expect(replay().currentActionIndex).toBe(decisions.at(-2)!.index - 1);
});

test('the pot is told in big blinds, and a hand without any is divided by 1', () => {
  press('Home');
  const posted = onRiver.posts.reduce((sum, { amount }) => sum + amount, 0);
  // Posts of 1 and 2 with a big blind of 2 read "1.50"; with a big blind of 0 the same posts read
  // "3.00".
  expect(replay().getCurrentPot()).toBe((posted / onRiver.header.bb).toFixed(2));
  replay().setHand({ ...onRiver, header: { ...onRiver.header, bb: 0 } });
  expect(replay().getCurrentPot()).toBe(posted.toFixed(2));
});

test('playing steps on by itself, waits longer before what matters, and stops at the end', () => {
  vi.useFakeTimers();
  const script = onRiver.actionScript;
  const fold = script.findIndex(entry => !entry.isNewStreet && entry.action.type === 'fold');
  replayStore.setState({ currentActionIndex: fold - 1, playbackSpeed: 250 });
  replayMoves.playPause(replayStore);
  // A fold comes after 150 ms, 0.6 of the chosen 250: at 149 nothing has moved yet.
  vi.advanceTimersByTime(149);
  expect(replay().currentActionIndex).toBe(fold - 1);
  vi.advanceTimersByTime(1);
  expect(replay().currentActionIndex).toBe(fold);

  const showdown = script.findIndex(({ street }) => street === 'showdown');
  replay().setCurrentActionIndex(showdown - 1); // which drops the step that was due
  // The showdown takes at least twice the chosen speed, so 499 ms are not enough. A step left over
  // from before the seek could have fired in this time.
  vi.advanceTimersByTime(499);
  expect(replay().currentActionIndex).toBe(showdown - 1);
  vi.advanceTimersByTime(5000);
  expect([replay().currentActionIndex, replay().autoPlay]).toEqual([script.length - 1, false]);

  // At the end of the hand, play starts over from the blinds. The second call pauses, so 5000 ms
  // later the replay still stands there.
  replayMoves.playPause(replayStore);
  expect([...position(), replay().autoPlay]).toEqual([-1, true, true]);
  replayMoves.playPause(replayStore);
  vi.advanceTimersByTime(5000);
  expect(position()).toEqual([-1, true]);
});

test('two replays play side by side, the newer one with the speed that was chosen last', () => {
  vi.useFakeTimers();
  replay().setPlaybackSpeed(500);
  const other = createReplay();
  other.getState().initializeWithHand(hands[3]!);
  replayMoves.skipToEnd(replayStore);
  replayMoves.playPause(other);
  vi.advanceTimersByTime(500 * 1.6);
  const { hand, currentActionIndex, playbackSpeed, autoPlay } = other.getState();
  const preflop = onRiver.actionScript.findIndex(({ street }) => street === 'preflop');
  expect([hand?.id, currentActionIndex > preflop, playbackSpeed, autoPlay]).toEqual([4, true, 500, true]);
  expect([replay().hand?.id, ...position(), replay().autoPlay]).toEqual([
    2,
    onRiver.actionScript.length - 1,
    false,
    false,
  ]);
});

test('hands are stepped through in the order of the list, or in one of its own', () => {
  expect([replay().goToNextHand(), replay().goToNextHand(), replay().goToNextHand()]).toEqual([true, true, false]);
  expect(replay().currentHandIndex).toBe(3);
  replay().setNavOrderHandIds(['3', 1, 9]);
  expect([replay().goToNextHand(), replay().getCurrentHand()!.id]).toEqual([true, 3]); // from outside the order
  expect([replay().goToNextHand(), replay().getCurrentHand()!.id]).toEqual([true, 1]);
  expect(replay().getHasNextHand()).toBe(false); // hand 9 is not in the list
  replayStore.setState({ isHandTransitioning: true });
  press('ArrowUp');
  expect(replay().getCurrentHand()!.id).toBe(1);
});

test('the list beside the table decides which hands follow', () => {
  // Taken out once and called later: they read the state at the call, so filters set afterwards
  // count.
  const { getFilteredHandIndices, goToNextFilteredHand, goToPrevFilteredHand } = replay();
  replay().setHandFilter('won');
  expect(getFilteredHandIndices()).toEqual([2, 3]);
  expect(goToPrevFilteredHand()).toEqual({ success: false, message: 'No previous won hands', isAtStart: true });
  replay().setSearchQuery('no such cards');
  expect(goToNextFilteredHand()).toEqual({ success: false, message: 'No more won hands', isAtEnd: true });
  // A review ignores the won filter, since hand 1 lost and is still listed. Ids 4 and 1 come back
  // as indices 0 and 3, in the order of the list and not of the review.
  replay().setInsightReview([4, 1], 'Too many calls');
  expect(getFilteredHandIndices()).toEqual([0, 3]);

  // Milestones keep their own order: `remote4` is index 3, `gone` matches no hand and drops out,
  // and `handIndex` 0 is taken as it is. From index 1, outside that order, the first step goes to
  // 3.
  replay().setMilestones([{ handId: 'remote4' }, { handId: 'gone' }, { handIndex: 0 }]);
  replay().setSidebarViewMode('timeline');
  expect(getFilteredHandIndices()).toEqual([3, 0]);
  expect([goToNextFilteredHand().success, replay().currentHandIndex]).toEqual([true, 3]);
  expect([goToNextFilteredHand().success, replay().currentHandIndex]).toEqual([true, 0]);
  expect(goToNextFilteredHand()).toMatchObject({ message: 'No more insights' });
});

test('a hand that is read again never loses what is known of its analysis', () => {
  const narrated: HandAnalysisRecord = { studySummary: {}, narration: { status: 'ready' }, headline: 'narrated' };
  const graded: HandAnalysisRecord = { studySummary: {}, headline: 'graded' };
  // Run in this order on the open hand: a narrated analysis replaces a graded one, but neither a
  // graded one nor null replaces it in turn.
  for (const [analysis, headline] of [
    [graded, 'graded'],
    [narrated, 'narrated'],
    [graded, 'narrated'],
    [null, 'narrated'],
  ] as const) {
    replay().replaceHand(listed(2, { analysis }));
    expect([replay().analysisData?.headline, replay().hand?.analysis?.headline]).toEqual([headline, headline]);
  }
  const { hands: before } = replay();
  replay().replaceHand(listed(77));
  expect(replay().hands).toBe(before);
});

test('solver data finds its decision by number, then by place', () => {
  replay().setAnalysisData({ snapshots: [{ index: 4, street: 'flop' }, { street: 'turn' }] });
  // The first snapshot has number 4 and takes the entry numbered 4. The second has no number and
  // takes the entry at its own place 1, which is the same one. The null `solver` is not copied,
  // and entry 9 finds no snapshot.
  replay().mergeSolverData([{ index: 9 }, { index: 4, sre: 'flop data', solver: null }]);
  expect(replay().analysisData!.snapshots).toEqual([
    { index: 4, street: 'flop', sre: 'flop data' },
    { street: 'turn', sre: 'flop data' },
  ]);
});

test('an equal list of key moments is not taken over, and leaving keeps how the user likes to replay', () => {
  replay().setMilestones([{ handId: 1, title: 'Big pot' }]);
  const { milestones } = replay();
  replay().setMilestones([{ handId: 1, title: 'Big pot' }]);
  expect(replay().milestones).toBe(milestones);
  replay().setPlaybackSpeed(500);
  replay().resetStore();
  expect(replay()).toMatchObject({ hand: null, hands: [], milestones: [], playbackSpeed: 500 });
  expect([replay().getCurrentStreet(), replay().getCurrentPot(), replay().getIsShowDown()]).toEqual([
    'preflop',
    null,
    false,
  ]);
});
