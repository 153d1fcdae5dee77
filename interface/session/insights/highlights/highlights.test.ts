/*
 * Checks how the milestones of a session become cards: what a moment is about, which hand belongs
 * to it, where it stands and what its card says. Many cases share one list of milestones and one
 * of hands, which momentsOf joins before highlightsView orders the result or momentCardView puts
 * it into words. No case changes these lists, so the cases can run in any order.
 */
import { expect, test } from 'vitest';
import type { HandAnalysisRecord } from '../../../replay/hand/handAnalysis';
import type { ReplayHand } from '../../../replay/hand/replayHand';
import type { SessionMilestone } from '../../../replay/replayState';
import { type HighlightsChoice, highlightsView, momentsOf } from './highlights.view';
import { momentCardView } from './momentCard.view';
import { momentKind } from './momentKind';

// Some titles hold words of two kinds, and the order of the word table decides: "Hero fold" fits
// hero and fold, and hero stands first. The type counts where no word fits, but "constructor" must
// not pass for a kind just because plain objects inherit that name.
test.each([
  ['Hero fold on the river', 'event', 'hero'],
  ['Bluff catch', 'event', 'bluff'],
  ['Thin value jam', 'event', 'aggression'],
  ['Session start', 'event', 'start'],
  ['Biggest loss of the session', 'loss', 'loss'],
  ['Something else', 'constructor', 'event'],
])('"%s" of type %s is about: %s', (title, type, kind) => {
  expect(momentKind({ title, type }, null)).toBe(kind);
});

test.each([
  ['C', 'event'],
  ['F', 'fold'],
  ['B 33', 'aggression'],
  [undefined, 'event'],
])('a graded hand is about what was played, here %s', (playedActionId, kind) => {
  const mistakes = playedActionId ? [{ snapshotIndex: 0, playedActionId, evLoss: 3 }] : [];
  // By its words alone this title would give "fold". The hand played with C must still come out as
  // "event".
  const title = 'The call on the turn cost 3bb; the solver would fold';
  expect(momentKind({ title, type: 'value' }, { pipeline: 'study-v3', mistakes })).toBe(kind);
});

const hand = (remote_id: string, analysis: HandAnalysisRecord): ReplayHand => ({
  _id: `9${remote_id}`,
  remote_id,
  analysis,
});
const moment = (handId: string | null, rest: Partial<SessionMilestone> = {}) => ({ handId, title: '', ...rest });
/**
 * The first moment gets its kind from its title, the last from its type. Moment 4 has no hand in
 * HANDS, so its severity ranks it, here with 10.
 */
const MILESTONES = [
  moment(null, { type: 'event', title: 'Session start' }),
  moment('1', { value: '+12.5 BB' }),
  moment('2', { value: '-40 big blinds' }),
  moment('3', { value: 'much' }),
  moment('4', { severity: 'critical' }),
  moment(null, { type: 'end' }),
];
const HANDS = [
  hand('1', { handScore: 70, inaccuracies: [{ snapshotIndex: 0 }] }),
  hand('2', { handScore: 20, mistakes: [{ snapshotIndex: 0 }] }),
  hand('3', { handScore: 45 }),
];
const CHOICE: HighlightsChoice = { order: 'mistakes', onlyMistakes: false, withInaccuracies: false };
const shown = (choice: Partial<HighlightsChoice>, isStudyRunning = false, hands = HANDS) =>
  highlightsView(momentsOf(MILESTONES, hands), isStudyRunning, { ...CHOICE, ...choice })
    .moments.map(({ milestone }) => milestone.handId ?? milestone.type)
    .join(' ');

// In the first case no mistake carries a price, so the ranks decide: 10 for moment 4, then the
// scores 20, 45 and 70. With hand 3 alone, the moments 1 and 2 both rank 999 and keep their order.
// A score of 60 isn't below the limit, so the last case offers no choice of order.
test.each<[string, string, Parameters<typeof shown>]>([
  ['the worst first, between beginning and end', 'event 4 2 3 1 end', [{}]],
  ['as they were played', 'event 1 2 3 4 end', [{ order: 'chrono' }]],
  ['as they were played, while a study adds more', 'event 1 2 3 4 end', [{}, true]],
  ['mistakes only', '2', [{ onlyMistakes: true }]],
  ['inaccuracies too', '2 1', [{ onlyMistakes: true, withInaccuracies: true }]],
  ['all, where there is no mistake', 'event 4 3 1 2 end', [{ onlyMistakes: true }, false, [HANDS[2]!]]],
  ['as they were played, where all was played well', 'event 1 2 3 4 end', [{}, false, [hand('1', { handScore: 60 })]]],
])('%s', (_name, order, args) => {
  expect(shown(...args)).toBe(order);
});

test('what cost more stands first, whatever share of the pot it was, and hands without a grade last', () => {
  const priced = (id: string, handScore: number, evLoss: number) =>
    hand(id, { handScore, mistakes: [{ snapshotIndex: 0, evLoss }] });
  // A loss of 2.8 stands before one of 0.8 in spite of the better score. Of the two without a
  // price, 4 ranks 10 by its severity and 3 ranks 999, because it has a hand but no score.
  const hands = [priced('1', 70, 2.8), priced('2', 20, 0.8), hand('3', { studySummary: {} })];
  expect(shown({}, false, hands)).toBe('event 1 2 4 3 end');
  const [, found] = momentsOf(MILESTONES, hands);
  expect(momentCardView(found!, null, false).loss).toEqual({ isMistake: true, text: 'Mistake −2.8bb' });
});

test('a moment of a hand that the service no longer knows finds it by its place', () => {
  const hands = [3, 7].map(place => ({ _id: `${place}`, remote_id: null, index_in_session: place }));
  const found = momentsOf([moment(null, { handIndex: 7 }), moment(null, { handIndex: 5 })], hands);
  expect(found.map(({ hand }) => hand?._id)).toEqual(['7', undefined]);
});

test('a moment finds its hand by the id of the service alone', () => {
  // This hand has a 2 in both of its own ids but no remote_id, so moment 2 must pass it by and
  // find the one with _id 92.
  const others = [{ _id: '2', id: 2, remote_id: null, analysis: { handScore: 99 } }, ...HANDS];
  const [, , found] = momentsOf(MILESTONES, others);
  expect(found).toMatchObject({ hand: { _id: '92' }, score: 20 });
});

test('the largest amount is the biggest, whichever way it went', () => {
  expect(highlightsView(momentsOf(MILESTONES, HANDS), false, CHOICE).biggest?.milestone.handId).toBe('2');
});

// Without "from" and a position the cards are found by a looser search that writes them in
// capitals.
test.each([
  ['AhKd from BTN, 3-bet pot', { cards: ['Ah', 'Kd'], place: 'BTN · 3-bet pot', details: null }],
  ['9s8s from UTG+1', { cards: ['9s', '8s'], place: 'UTG+1', details: null }],
  ['Hero 9s8s vs KK', { cards: ['9S', '8S'], place: '', details: null }],
  ['Long break', { cards: [], place: '', details: 'Long break' }],
])('the details "%s"', (details, view) => {
  const [found] = momentsOf([moment('2', { details, value: '-40 big blinds' })], HANDS);
  expect(momentCardView(found!, null, false)).toMatchObject({ ...view, value: '-40bb', valueTone: 'bad' });
});

test('the headline of a hand takes the place of the title once its comments are written', () => {
  const studied = (status: 'running' | 'ready') =>
    momentsOf(
      [moment('5', { title: 'Bluff' })],
      [hand('5', { headline: 'You called', studySummary: {}, narration: { status } })],
    );
  expect(momentCardView(studied('running')[0]!, null, false).title).toBe('Bluff');
  expect(momentCardView(studied('ready')[0]!, null, false).title).toBe('You called');
});
