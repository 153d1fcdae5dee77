/*
 * Checks what the report says of a session, without rendering anything. The small builders make
 * graded hands, put them into a single table `t1` of a ready session and run them through
 * `reportCardView`, so a test states just the fields it is about. Functions that stand beside the
 * view, such as `reportStateOf`, `hasCleared`, `findingView` and `sessionHighlights`, are called
 * directly with the same hands. Many inputs sit on a limit or hold a null, because rounding,
 * thresholds and absent values decide most of the texts.
 */
import { describe, expect, test } from 'vitest';
import type { DrillPlaySummary } from '../../../bridge/service';
import type { DrillTable } from '../../drillPlay/drillTable';
import type { JourneyEntry } from '../journey';
import { findCitedEntry, findingView } from './findings.view';
import { formatEvDelta, sessionHeadline, sessionScoreTier, splitLeadRest } from './gradingTexts';
import { clearedBlockView } from './PlanBlockClearedPanel';
import { hasCleared, reportCardView, reportStateOf } from './reportCard.view';
import { sessionHighlights } from './sessionHighlights';

const hand = (handId: string, entry: Partial<JourneyEntry> = {}): JourneyEntry => ({ handId, ...entry });
/**
 * The id carries the place of the hand, so `best-h0` in an expected result means the first score
 * of the list.
 */
const scored = (scores: (number | null)[]) => scores.map((handScore, place) => hand(`h${place}`, { handScore }));

/**
 * The number of hands follows from the entries unless `table` overrides it. The cast hides the
 * fields that are left out, such as `pendingAnalysisQueue`, which `gradingProgress` would need.
 */
function report(entries: JourneyEntry[], summary: Partial<DrillPlaySummary> = {}, table: Partial<DrillTable> = {}) {
  const played = { completedAnalyses: entries, handsCompletedCount: entries.length, ...table } as DrillTable;
  const session = { tables: new Map([['t1', played]]), tableOrder: ['t1'], status: 'ready', config: null };
  return reportCardView({ ...session, summary: { status: 'ready', ...summary } });
}
const review = (parts: Partial<NonNullable<DrillPlaySummary['review']>>) => ({
  review: { headline: '', sessionScore: null, netEvBB: 0, strengths: [], improvements: [], ...parts },
});

describe('the figures of a report', () => {
  test('come from the decisions, else from the hands', () => {
    const buckets = { decisionCount: 8, 'matched-top': 4, 'matched-mix': 1, 'off-tree-near': 0, 'off-tree-far': 3 };
    // The one hand with a score of 20 would give 0%, so 63% shows that the decisions win: (4 + 1)
    // / 8 is 62.5%, rounded up.
    const counted = report(scored([20]), { accuracyBuckets: buckets });
    expect(counted.accuracy).toEqual({ value: '63%', note: 'of 8 decisions' });
    // Each share is rounded by itself, 12.5 to 13 and 37.5 to 38, so together they may come to
    // 101.
    expect(counted.spread.map(({ pct }) => pct)).toEqual([50, 13, 0, 38]);

    // A score of 70 is just enough, but the mistake rules out `b`, and `c` has no score to be
    // counted by: 1 of 2 is 50%. The mistakes are still told across all 3 hands.
    const hands = [hand('a', { handScore: 70 }), hand('b', { handScore: 70, mistakeCount: 1 }), hand('c')];
    expect(report(hands).accuracy).toEqual({ value: '50%', note: null });
    expect(report(hands).mistakes).toEqual({ value: '1', note: 'across 3 hands' });
    expect(report([hand('a')]).accuracy.value).toBe('—%');
  });

  test('say what was won and when it was played', () => {
    // Without a zone the time is read as local, and the view writes the date in local time too, so
    // the test holds in every time zone.
    const start = new Date('2025-03-05T10:00').getTime();
    const hands = [hand('a', { evDeltaBB: 2.5 }), hand('b', { evDeltaBB: -2.5 }), hand('c', { evDeltaBB: null })];
    const { net, meta } = report(hands, {}, { startedAt: start, endedAt: start + 14.4 * 60_000 });
    expect(net).toEqual({ text: '+0.0 BB', isWon: true });
    expect(meta).toEqual(['Drill session', 'Mar 5, 2025', '14 min', '3 hands']);
    // The number of hands comes last in `meta`, so the duration is the one before it. With no
    // start, both date and duration are left out.
    expect(report([hand('a')], {}, { startedAt: start, endedAt: start + 20_000 }).meta.at(-2)).toBe('<1 min');
    expect(report([hand('a')]).meta).toEqual(['Drill session', '1 hand']);
  });

  test.each([
    ['finished by it', { doneAt: '2026-12-24T10:10:00Z' }, true],
    ['finished before', { doneAt: '2026-12-24T09:59:00Z' }, false],
    ['finished by a later session', { doneAt: '2026-12-24T10:30:00Z' }, false],
    ['whose hands alone can tell', {}, true],
    ['whose hands were enough without it', { handsPlayed: 12 }, false],
    ['that is not finished', { handsPlayed: 9, doneAt: undefined }, false],
  ])('a block of the plan %s', (_name, block, isCleared) => {
    // The session runs from 10:00 to its last graded hand at 10:11, and `doneAt` has to lie
    // between the two. Without it the hands are subtracted: 10 - 2 = 8 is below the target of 10,
    // so this session finished the block, while 12 - 2 = 10 had reached it before.
    const at = (time: string) => Date.parse(`2026-12-24T${time}:00Z`);
    const completedAnalyses = [hand('a', { completedAt: at('10:05') }), hand('b', { completedAt: at('10:11') })];
    const table = { completedAnalyses, handsCompletedCount: 2, startedAt: at('10:00') } as DrillTable;
    const session = { tables: new Map([['t1', table]]), tableOrder: ['t1'] };
    expect(hasCleared(session, { key: 'a', handsPlayed: 10, handsToComplete: 10, ...block })).toBe(isCleared);
  });

  test('have the mean of the hands beside the grade of the session', () => {
    // The hand without a score is left out and not taken as 0: (90 + 60 + 30) / 3 is 60, where
    // four hands would give 45.
    const view = report(scored([90, null, 60, 30]), review({ sessionScore: 74 }));
    expect([view.score, view.meanScore]).toEqual([74, 60]);
    expect(report(scored([null])).meanScore).toBe(null);
  });

  test('offer the two weakest concepts that were not played well', () => {
    // The averages are 60, 70, 55 and 69. `b` is out because 70 counts as played well, `e` has no
    // hands, and `d` is weak but only third from the bottom.
    const played = { a: [60], b: [70], c: [50, 60], d: [69], e: [] };
    const hands = Object.entries(played).flatMap(([conceptId, scores]) =>
      scores.map(handScore => hand(conceptId, { conceptId, handScore })),
    );
    expect(report(hands).weakConcepts).toEqual(['c', 'a']);
  });

  test.each([
    [75, 'Sharp session, edges showing.', 'B+ tier'],
    [74.9, 'Solid foundation, one leak to plug.', 'B tier'],
    [44, 'Mixed bag — sharpen the leaks.', 'D tier'],
    [0, 'Reps to gain — study the map.', 'D tier'],
    ['90', 'Session review', null],
    [null, 'Session review', null],
  ])('a score of %s', (sessionScore, headline, tier) => {
    // The blank headline is trimmed to nothing, so the one made from the score takes its place.
    // The cast lets the text '90' through, which must not pass for a number.
    const view = report([], review({ sessionScore: sessionScore as number, headline: '  ' }));
    expect([view.headline, view.tier]).toEqual([headline, tier]);
    expect(sessionHeadline(100).lead).toBe('Sharp session,');
    // A tier is not reached by rounding up.
    expect(sessionScoreTier(89.99)).toBe('A tier');
  });

  test.each([
    [9, null, null],
    [10, 35, 'D tier'],
  ])('%s decisions have the grade %s', (decisionCount, score, tier) => {
    // Only `decisionCount` differs between the rows: with nine decisions the score is withheld,
    // and the tier goes with it.
    const buckets = { decisionCount, 'matched-top': 0, 'matched-mix': 0, 'off-tree-near': 0, 'off-tree-far': 0 };
    const view = report([], { ...review({ sessionScore: 35 }), accuracyBuckets: buckets });
    expect([view.score, view.tier]).toEqual([score, tier]);
  });

  test('a failure wins over a score, and a score over a service that is still at work', () => {
    // The score is 0 on purpose: it is compared with null, and a check for truth would leave the
    // pending session at 'grading'.
    const summary = { status: 'pending' as const, ...review({ sessionScore: 0 }) };
    expect(['failed', 'pending', 'ready'].map(status => reportStateOf({ status, summary }))).toEqual([
      'failed',
      'ready',
      'ready',
    ]);
    expect(reportStateOf({ status: 'pending', summary: null })).toBe('grading');
  });
});

describe('what is found in a session', () => {
  test.each([
    ['Calling, too often: it costs', 'Calling, too often: it costs', ''],
    ['calling second barrels: you paid, twice', 'Calling second barrels', 'you paid, twice'],
    [': a colon at the start', ': a colon at the start', ''],
    ['  ', '', ''],
  ])('"%s" is cut into a title and its reason', (text, lead, rest) => {
    // A comma before the colon keeps the text whole, while one after it does no harm. The title
    // gets a capital here, the reason does not.
    expect(splitLeadRest(text)).toEqual({ lead, rest });
  });

  test('an id may be shortened, but not so far that it means many hands', () => {
    // The empty id stands first, so a citation that is empty or missing would show up as 0 if it
    // matched.
    const journey = [hand(''), hand('66f0a1c2d3e4'), hand('12'), hand('1')];
    const cited = (id: string | undefined) => journey.indexOf(findCitedEntry(id, journey)!);
    // Case, a word in front and a cut at either end are all forgiven as long as eight characters
    // remain.
    expect(['66F0A1C2D3E4', '66f0a1c2', 'hand-66f0a1c2d3e4', 'a1c2d3e4'].map(cited)).toEqual([1, 1, 1, 1]);
    // Short ids match only as a whole: '12' finds its own hand, '123' finds none, and seven
    // characters of the long id are too few.
    expect(['1', '12', '123', '66f0a1c', '', undefined].map(cited)).toEqual([3, 2, -1, -1, -1, -1]);
  });

  test('a finding shows three of its hands, each once, and what it cost', () => {
    const journey = ['a', 'b', 'c', 'd'].map((id, place) => hand(id, { evDeltaBB: -place }));
    // 'gone' belongs to no hand and is dropped when the fixes are built, whereas the second 'd' is
    // still in the list that `findingView` gets.
    const improvements = [{ text: 'Folding too early: often', citations: ['d', 'b', 'd', 'gone', 'a'], impact: 4.04 }];
    const [fix] = report(journey, review({ improvements })).fixes;
    const view = findingView(fix!, journey);
    expect(view).toMatchObject({ title: 'Folding too early', body: 'Often', impact: '4.0bb' });
    // The numbers are places in the journey counted from one, in the order of the citations and
    // not of play.
    expect(view!.hands.map(({ number }) => number)).toEqual([4, 2]);
    // A badge goes before the text as title, the evidence becomes the body, and so small an impact
    // is not shown.
    expect(findingView({ text: 'x', badge: 'Title', evidence: 'why', impact: 0.05 }, journey)).toEqual({
      title: 'Title',
      body: 'Why',
      impact: null,
      hands: [],
    });
  });

  test.each<[string, (number | null)[], string[]]>([
    ['best, run and worst', [90, 40, 72, 75, 71, 30], ['best-h0', 'run-2', 'worst-h5']],
    ['neither a good nor a bad hand', [60, 58, 65, 62], ['run-0']],
    ['the earlier of two runs', [71, 72, 73, 60, 74, 75, 76], ['run-0', 'best-h6']],
    ['equal hands', [80, 80, 80], ['best-h0', 'run-0']],
    ['a run goes on over a hand without a score', [null, 80, null, 81, 82], ['run-0', 'best-h4']],
    ['too few hands', [90, 20, null], []],
  ])('the story of a session: %s', (_name, scores, beats) => {
    // The beats come in order of play. A tie goes to the earlier hand or run, since a later one
    // has to be strictly better or longer. `run-0` counts among the hands with a score, so in the
    // row that begins with null it starts at the second hand.
    expect(sessionHighlights(scored(scores)).map(({ id }) => id)).toEqual(beats);
  });

  test('the hand that cost the most is the one with the highest price, and not that with the lowest score', () => {
    // A score below 55 is needed for there to be a worst hand at all, but the price then picks it:
    // 2.8 beats 0.8, although 10 is the lower score. Two bad hands in a row are too few for a run.
    const hands = [90, 10, 50].map((handScore, place) =>
      hand(`h${place}`, { handScore, lossBb: [0, 0.8, 2.8][place]! }),
    );
    expect(sessionHighlights(hands).map(({ id }) => id)).toEqual(['best-h0', 'worst-h2']);
  });

  test('a result has its sign, and none of a loss where it rounds to nothing', () => {
    // -0.04 becomes zero at one decimal and must not read as '-0.0bb'. Null gives no text, so a
    // beat can leave the result out.
    const texts = [1.26, 0, -2, -0.04, null].map(evDeltaBB => formatEvDelta(hand('a', { evDeltaBB })));
    expect(texts).toEqual(['+1.3bb', '+0.0bb', '-2.0bb', '+0.0bb', null]);
  });
});

test('a cleared block counts as done, also while the plan does not know it yet', () => {
  const blocks = ['a', 'b', 'c'].map(key => ({ key, handsPlayed: key === 'a' ? 5 : 0, handsToComplete: 5 }));
  // The plan still has 0 hands for the second block, while the block of the match has all 5. The
  // tiers have to follow the match.
  const match = { block: { ...blocks[1]!, handsPlayed: 5 }, index: 1, total: 3, next: blocks[2]!, plan: { blocks } };
  const view = clearedBlockView(match);
  expect(view.tiers.map(({ state }) => state)).toEqual(['done', 'done', 'active']);
  expect([view.eyebrow, view.told]).toEqual(['Block cleared', '5 reps done. 1 of 3 blocks behind you.']);

  const answers = { correct: 'fold', mistake: 'call' };
  // All reps are played, but none of the 8 answers was right, so the block is called played and
  // not cleared.
  const failed = { ...match.block, answers, stillWrong: { right: 0, asked: 8 } };
  const told = 'Where the solver folds, you folded 0 of 8 times.';
  expect(clearedBlockView({ ...match, block: failed })).toMatchObject({ eyebrow: 'Block played', told });
  // Both blocks have their reps, so the plan is at its end, and the block that went wrong is
  // recalled although another one was finished last.
  const plan = { blocks: [failed, blocks[0]!] };
  expect(clearedBlockView({ ...match, block: blocks[0]!, plan })).toMatchObject({
    eyebrow: 'Plan played',
    told: '5 reps done. Elsewhere in this plan, where the solver folds, you folded 0 of 8 times.',
  });
});
