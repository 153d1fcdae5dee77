/*
 * Pins down the readings of a night at their limits: inputs just inside and just outside a
 * threshold, and the exact words that follow. Small builders fill in a neutral hand, decision or
 * set of facts, and a test overrides only what it is about, so changing a default can move several
 * tests at once. Most expectations go through the public builders, from hands to arc, grades,
 * signals and finally the story beats. Seeds are passed in, which keeps the choice of wording
 * repeatable.
 */
import { describe, expect, test } from 'vitest';
import { VOV_ACTION } from '../../../classification/dimensions';
import type { PlayerArchetype } from '../../opponents/archetype';
import { buildAGameDrift } from './aGameDrift';
import { readCardDead, readCardDeadChapter } from './cardDead';
import { countConfrontations, narrateConfrontation, type PreflopDecision } from './confrontations';
import { buildDecisionQuality, type ScoredHand } from './decisionQuality';
import type { NightHand } from './nightHands';
import { findPivotalPots } from './pivotalPots';
import { buildSessionArc } from './sessionArc';
import { buildSessionStory, type StoryFacts } from './sessionStory';
import { readArcShape, readNoStopLoss, readTiltAfterLoss } from './signals';
import { pickStoryVariant } from './storyWords';
import { textureTagsOf } from './textureTags';

/**
 * Places count from 0 but hand ids from 1, so the hand at index 12 has id 13. `part` is spread
 * last and can override these as well.
 */
const handsWith = (parts: Partial<NightHand>[]): NightHand[] =>
  parts.map((part, index) => ({
    index,
    indexInSession: index,
    handId: index + 1,
    bb: 0,
    isShowdown: false,
    isVpip: true,
    position: 'CO',
    potType: 'srp',
    heroCards: ['Ah', 'Kd'],
    score: null,
    timestamp: '',
    effectiveStackBb: null,
    headline: null,
    ...part,
  }));
const results = (...bbs: number[]) => handsWith(bbs.map(bb => ({ bb })));
/**
 * The slots all hold the same value; `handsWith` spreads it into a new object per hand. Called
 * with 0, it also serves as a counter, the map index being the seed.
 */
const times = <Value>(count: number, value: Value): Value[] => Array.from({ length: count }, () => value);

describe('the arc', () => {
  test('runs from the best to the worst point, and pins the largest pots in their order', () => {
    // The running total goes 5.1, -14.9, 5.1, 3.0. In the path the peak lies at y 22 and the
    // trough at y 110, so the end, 2.1 below the peak in a range of 20, lands at 22 + 88 × 2.1 /
    // 20, about 31.
    const arc = buildSessionArc(results(5.1, -20, 20, -2.1))!;
    expect(arc).toMatchObject({
      peakBb: 5.1,
      giveBackBb: expect.closeTo(2.1),
      svgPath: 'M0,22 L227,110 L453,22 L680,31',
    });
    expect(arc.bodyCopy).toMatch(/^Up \+5.1 BB at the peak, then gave back 2.1 BB\./);
    // Sorted by size regardless of sign; the loss of 20 and the win of 20 tie, and the earlier
    // hand stays in front.
    expect(arc.keyPots.map(({ handId, label }) => [handId, label])).toEqual([
      [2, 'cooler'],
      [3, 'peak pot'],
      [1, 'peak pot'],
    ]);
    expect(buildSessionArc(results(0))).toMatchObject({ svgPath: 'M0,110', giveBackBb: null });
    // The total ends at -12, below where the night began, and then no give-back is reported
    // although there was a peak of 5.
    expect(buildSessionArc(results(5, -17))?.giveBackBb).toBe(null);
    expect(buildSessionArc([])).toBe(null);
  });

  // The fourth and fifth rows differ only in the end: with the same peak and trough, -5 is still
  // flat while 0 is already a comeback.
  test.each([
    [70, -5, 50, 'steady-climb'],
    [70, -5, 10, 'roller-coaster'],
    [15, -50, -20, 'roller-coaster'],
    [10, -30, -5, 'flat'],
    [10, -30, 0, 'comeback'],
    [40, 0, 10, 'blowup'],
    [0, -30, -30, 'steady-slide'],
  ])('up to %i, down to %i, then %i is a %s', (peak, trough, final, shape) =>
    expect(readArcShape(peak, trough, final).shape).toBe(shape),
  );
});

describe('decisions', () => {
  // Each hand brings two graded decisions unless overridden, so five hands reach the ten that are
  // needed to speak for a session.
  const scored = (scores: number[], parts: Partial<ScoredHand> = {}): ScoredHand[] =>
    scores.map((score, indexInSession) => ({
      handId: 1,
      indexInSession,
      score,
      timestamp: '',
      resultBb: 0,
      heroCards: [],
      mistakes: null,
      snapshots: null,
      decisions: 2,
      ...parts,
    }));

  // The limits are 78 for good and 42 for bad. An entry with `evLoss` is merely a price, so
  // severity 34 leaves the hand good, while 35 is severe and makes it bad whatever its score. The
  // label "mistake" is checked before the price and therefore still warns at no cost. Damaged JSON
  // and JSON that is no array both read as an empty list.
  test.each<[string, Partial<ScoredHand>, number, string]>([
    ['a clean hand', {}, 78, 'good'],
    ['a middling one', {}, 77, 'warn'],
    ['a low score', {}, 41, 'bad'],
    ['a cheap decision with its price', { mistakes: '[{"evLoss":0.1,"severity":34}]' }, 90, 'good'],
    ['a dear one', { mistakes: '[{"evLoss":9,"severity":35}]' }, 90, 'bad'],
    ['a mistake by name', { mistakes: '[{"label":"mistake","evLoss":0}]' }, 90, 'warn'],
    ['a mistake in a snapshot', { snapshots: '[{"mistake":{"severity":3}},null]' }, 90, 'warn'],
    ['texts that are damaged', { mistakes: '{', snapshots: '7' }, 90, 'good'],
  ])('%s', (_name, parts, score, grade) =>
    expect(buildDecisionQuality(scored([score], parts))?.points[0]?.grade).toBe(grade),
  );

  test('three weak hands in a row are a window, but not among picked hands', () => {
    // The mean is 660 / 9 = 73.3. The pair 60, 50 lies further below it but is shorter than three
    // hands; 70, 60, 60 averages 63.3, a drop of 10 where 8 suffices, so the window spans places 5
    // to 7.
    const night = scored([90, 60, 50, 90, 90, 70, 60, 60, 90]);
    const quality = buildDecisionQuality(night);
    expect([quality?.tiltWindowStart, quality?.tiltWindowEnd]).toEqual([5, 7]);
    expect(quality?.bodyCopy).toMatch(/^A run of weaker decisions clustered together, clearly below your level/);
    expect(buildDecisionQuality(night, true)).toMatchObject({
      tiltWindowStart: null,
      bodyCopy: expect.stringMatching(/^Decision quality mixed/),
    });
  });

  test('a mistake makes a window of hands that are no worse than the others', () => {
    // A run that is the whole night has a drop of 0, so without a flag it is no candidate. With
    // one it qualifies, but the words about playing clearly below one's level still need the drop
    // and stay out.
    expect(buildDecisionQuality(scored([70, 70, 70]))?.tiltWindowStart).toBe(null);
    expect(buildDecisionQuality(scored([70, 70, 70], { mistakes: '[{"label":"mistake"}]' }))).toMatchObject({
      tiltWindowStart: 0,
      bodyCopy: 'A run of weaker decisions clustered together. Those hands are worth a second look.',
    });
  });

  test('nine decisions speak for no session', () => {
    // Nine hands with one decision each fall one short of ten. The five hands below have two each
    // and just reach it, so it is decisions that count, not hands.
    expect(buildDecisionQuality(scored(times(9, 95), { decisions: 1 }))?.bodyCopy).toBe(
      'Only 9 decisions could be graded, too few to speak for the whole session.',
    );
    expect(buildDecisionQuality(scored(times(5, 95)))?.bodyCopy).toMatch(/^Decision quality held clean/);
  });

  const baseline = {
    vpip: 24,
    pfr: 20,
    threeBet: 8,
    aggression: 35,
    std: { vpip: 2, pfr: 2, threeBet: 1, aggression: 5 },
  };
  const EVERY_CHANCE = { vpip: 30, pfr: 30, threeBet: 10, aggression: 10 };
  // The preflop raise rate always equals its baseline of 20, so only the three figures passed in
  // can drift.
  const drift = (vpip_pct: number, three_bet_pct: number, aggression: number, more = {}) =>
    buildAGameDrift({ vpip_pct, pfr_pct: 20, three_bet_pct, aggression }, baseline, {
      decisionQuality: null,
      decisionBaseline: null,
      handCount: 30,
      decisions: EVERY_CHANCE,
      ...more,
    });

  test('who plays looser may be on tilt, who tightened up is not', () => {
    // VPIP is 4 above its baseline and the 3-bet rate 2 above, two standard deviations each, while
    // aggression has not moved: two stats, both looser.
    const loose = drift(28, 10, 35);
    expect(loose).toMatchObject({ verdict: 'slipped', tiltSignature: true, confidence: 'medium' });
    expect(loose.statDriftNote).toMatch(/ran hot too/);
    expect(loose.bodyCopy).toMatch(/^2 of your core stats drifted loose-aggressive /);
    const tight = drift(20, 4, 15);
    expect(tight).toMatchObject({ verdict: 'off', tiltSignature: false, statDriftNote: null });
    expect(tight.bodyCopy).toBe(
      '3 of your core stats drifted versus your same-format baseline. Analyze more hands to confirm it against decision quality.',
    );
    expect(tight.cards[0]).toMatchObject({ note: '4pp tighter than your norm', diffText: '-4%', tone: 'warn' });
    // One stat looser and one tighter is still a drift, but has no common direction and so is no
    // sign of tilt.
    expect(drift(28, 4, 35)).toMatchObject({ verdict: 'slipped', tiltSignature: false });
    expect(drift(28, 10, 35, { handCount: 24 }).verdict).toBe('insufficient');
  });

  test('who never could 3-bet was not too passive', () => {
    // The 3-bet rate is 0% both times; only the number of chances to 3-bet differs, one against
    // none.
    const noteOf = (threeBet: number) => drift(24, 0, 35, { decisions: { ...EVERY_CHANCE, threeBet } }).cards[2]!.note;
    expect([noteOf(1), noteOf(0)]).toEqual(['too passive preflop', 'on plan']);
  });

  // The stats passed in are loose throughout, yet 85 against a baseline of 86 still counts as
  // held. Scores of 78 and more grade as good, so the first three rows contain no run of weak
  // hands, and the third shows tilt without one. The last averages 96.4, but its three 60s lie 36
  // below that and form a window, which alone makes the verdict "slipped".
  test.each([
    [times(15, 85), 'held', false, /^Your decisions graded right around your same-format baseline \(-1 pts\)/],
    [times(15, 82), 'slipped', false, /^Your decisions graded -4 pts below .* Your VPIP/],
    [times(15, 78), 'off', true, /^Your decisions graded -8 pts below /],
    [[...times(30, 100), 60, 60, 60], 'slipped', true, /^A run of flagged hands/], // above his baseline all the same
  ])('enough scores decide by themselves: %j', (scores, verdict, tiltSignature, body) => {
    const decisionQuality = buildDecisionQuality(scored(scores));
    const judged = drift(30, 12, 35, { decisionQuality, decisionBaseline: { meanScore: 86, hands: 150 } });
    expect(judged).toMatchObject({ verdict, tiltSignature, bodyCopy: expect.stringMatching(body) });
  });
});

describe('confrontations', () => {
  const { FOLD, CALL, RAISE, JAM } = VOV_ACTION;
  // Plain objects inherit a property called "constructor", so counts kept in one under the
  // player's name would find that instead of an empty slot.
  const decision = (part: Partial<PreflopDecision>): PreflopDecision => ({
    handId: 1,
    name: 'constructor',
    isHero: 0,
    position: 1,
    versus: 2,
    spotType: 19,
    isFacingAllIn: 0,
    action: RAISE,
    ...part,
  });
  // Mirrors `decision`: each side's `versus` is the other's `position`, which is what pairs the
  // two.
  const hero = (part: Partial<PreflopDecision>) =>
    decision({ name: 'Hero', isHero: 1, position: 2, versus: 1, ...part });

  test('one 3-bet counts once, whatever the opponent does after the 4-bet', () => {
    // Three decisions of one hand: the opponent's raise, the hero's raise over it, and the
    // opponent's jam. The jam must not add a second 3-bet.
    const hand = [decision({}), hero({ spotType: 4, action: RAISE }), decision({ action: JAM })];
    expect(countConfrontations(hand).get('constructor')).toMatchObject({ threeBetYou: 1, you4Bet: 1, youFolded: 0 });
  });

  test('what happened twice is told', () => {
    // The index serves as the hand id, which puts the fold and the call in two separate hands.
    const answers = [FOLD, CALL].flatMap((action, handId) => [
      decision({ handId }),
      hero({ handId, spotType: 4, action }),
    ]);
    expect(narrateConfrontation(countConfrontations(answers).get('constructor')!)).toBe(
      '3-bet you 2×, 1 fold / 1 call',
    );
    const shoves = [1, 2].flatMap(handId => [
      decision({ handId, action: JAM }),
      hero({ handId, isFacingAllIn: 1, action: FOLD }),
    ]);
    const told = narrateConfrontation(countConfrontations(shoves).get('constructor')!);
    expect(told).toBe('shoved on you 2×, you folded every one');
    // The hero faces position 1 but the raiser sits in position 3, so nobody is counted.
    expect(countConfrontations([decision({ position: 3 }), hero({ spotType: 4 })]).size).toBe(0);
  });
});

test('a pot is pivotal by its size or by the stack, but never a trifle', () => {
  // The first two lose the same 19.9, but only the first is known to have had 30 behind, of which
  // that is about two thirds. The third qualifies at 40 without a known stack. The last moved 60%
  // of its stack, yet 0.3 is too little to matter.
  const hands = handsWith([
    { bb: -19.9, effectiveStackBb: 30, score: 72 },
    { bb: -19.9 },
    { bb: -40, score: 50, isShowdown: true },
    { bb: 0.3, effectiveStackBb: 0.5 }, // all that somebody had left
  ]);
  expect(findPivotalPots(hands).map(({ handId, kind }) => [handId, kind])).toEqual([
    [3, 'punt'],
    [1, 'neutral'],
  ]);
});

test('what kind of night it was', () => {
  // Four tables give their label in all three cases. The others sit on their limits: a swing of 40
  // counts and 39 does not, a 3-bet rate must be more than 2 points above the baseline of 8, and
  // an opponent without an archetype makes a reg battle at 50 hands.
  const tagsOf = (peakToTrough: number, threeBetPct: number, archetype: PlayerArchetype | null, hands: number) =>
    textureTagsOf({
      tiltSignature: false,
      peakToTrough,
      threeBetPct,
      threeBetBaseline: 8,
      opponents: [{ archetype, hands }],
      tableCount: 4,
    }).map(({ label }) => label);
  expect(tagsOf(40, 10.1, null, 50)).toEqual(['High variance', '3-bet heavy', 'Reg battle', 'Ran 4 tables deep']);
  expect(tagsOf(39, 10, 'TAG', 49)).toEqual(['Ran 4 tables deep']);
  expect(tagsOf(0, 0, 'Calling Station', 300)).toEqual(['Ran 4 tables deep']);
});

describe('signals', () => {
  test('a long run of folds, and what came after it', () => {
    const folds = times(12, { isVpip: false });
    // Twelve folds, the given results, five idle hands and twelve folds more. Nothing follows the
    // second run, so the chapter is about the first, and the first hand after it has id 13.
    const night = (...bbs: number[]) => handsWith([...folds, ...bbs.map(bb => ({ bb })), ...times(5, {}), ...folds]);
    const doubled = night(95, 20, -5);
    expect(readCardDead(doubled)).toMatchObject({ longestFoldRun: 12, fired: true });
    // These 19 hands still contain the twelve folds, but are too few for a reading.
    expect(readCardDead(doubled.slice(0, 19))).toBe(null);
    expect(readCardDeadChapter(doubled, 12)).toMatchObject({ run: 12, kind: 'doubled', pivot: { handId: 13, bb: 95 } });
    expect(readCardDeadChapter(doubled.slice(0, 14), 12)).toBe(null);
    // After the folds the sums are -200, 0 and -89. The first is a collapse with the largest loss
    // as its pivot; the second still counts as doubled, because 95 was won on the way; the third
    // is neither.
    expect(readCardDeadChapter(night(95, -200, -95), 12)).toMatchObject({ kind: 'collapsed', pivot: { bb: -200 } });
    expect(readCardDeadChapter(night(95, -90, -5), 12)).toMatchObject({ kind: 'doubled', netBb: 0 });
    expect(readCardDeadChapter(night(95, -180, -4), 12)).toBe(null);
  });

  test('a loss of 40 big blinds is followed by fifteen hands that may show tilt', () => {
    // The losing hand has no score itself. Exactly fifteen hands at 70 follow before the 90s
    // resume, so a longer window would raise the mean above 70.
    const night = (lossBb: number) =>
      handsWith([
        ...times(10, { score: 90 }),
        { bb: -lossBb },
        ...times(15, { score: 70 }),
        ...times(10, { score: 90 }),
      ]);
    expect(readTiltAfterLoss(night(40))).toMatchObject({ triggerCount: 1, postLossMeanScore: 70, fired: true });
    expect(readTiltAfterLoss(night(39.9))).toBe(null);
    const shortEvening = (after: number) =>
      handsWith([...times(5, { score: 90 }), { bb: -100 }, ...times(after, { score: 70 })]);
    // The drop is measured from the mean of all scored hands, the weak ones included: (5 × 90 + 3
    // × 70) / 8 = 82.5, less 70 gives 12.5.
    expect(readTiltAfterLoss(shortEvening(3))).toMatchObject({ scoreDrop: 12.5, fired: true });
    expect(readTiltAfterLoss(shortEvening(2))).toBe(null);
  });

  test('who is stuck for the last fifth of a long session has no stop-loss', () => {
    // Of 200 hands the last fifth is 40. Of 600 it would be 120, but the count stops at 100. With
    // 199 hands nothing fires, nor when a final win of 6 lifts the result to -39.
    expect(readNoStopLoss(results(-45, ...times(199, 0)))).toEqual({ fired: true, depthBb: 45, handsStuck: 40 });
    expect(readNoStopLoss(results(-45, ...times(599, 0))).handsStuck).toBe(100);
    expect(readNoStopLoss(results(-45, ...times(198, 0))).fired).toBe(false);
    expect(readNoStopLoss(results(-45, ...times(198, 0), 6)).fired).toBe(false);
  });
});

describe('the story', () => {
  // The figures are set independently and need not agree: `netBb` stays 0 unless given, whatever
  // the hands add up to.
  const facts = (parts: Partial<StoryFacts>): StoryFacts => ({
    hands: results(1),
    netBb: 0,
    arcShape: readArcShape(0, 0, 0),
    cardDead: null,
    tiltAfterLoss: null,
    allIn: null,
    allInEv: { evHands: 0, avgEquity: 0, ranBb: 0 },
    collision: null,
    bluff: null,
    bucket: 'cash',
    tableCount: null,
    collection: false,
    seed: 42,
    ...parts,
  });
  const allIn = {
    pots: 2,
    won: 1,
    lost: 1,
    shoves: 2,
    openShoves: 0,
    reShoves: 0,
    callOffs: 0,
    netBb: -32,
    evHands: 0,
    avgEquity: 0,
    ranBb: 0,
  };
  const idsOf = (parts: Partial<StoryFacts>) => buildSessionStory(facts(parts)).beats.map(({ id }) => id);

  test('a night keeps its words, and the next one may have others', () => {
    const variants = ['a', 'b', 'c'];
    expect(pickStoryVariant(42, 'shape', variants)).toBe('a');
    expect(new Set(times(20, 0).map((_, seed) => pickStoryVariant(seed, 'shape', variants))).size).toBe(3);
  });

  test('a quiet night is told by its shape alone', () => {
    expect(buildSessionStory(facts({ tableCount: 6 }))).toMatchObject({
      quiet: true,
      beats: [{ id: 'session-shape' }],
    });
    expect(buildSessionStory(facts({ hands: [] }))).toEqual({ beats: [], quiet: true });
    // Both of its limits together just reach what is notable.
    expect(buildSessionStory(facts({ allIn }))).toMatchObject({ quiet: false, beats: [{}, { id: 'allin' }] });
  });

  test('tournaments have no sum to tell, but luck; picked hands have no course', () => {
    // Luck is told for tournaments and for picked hands alike, whereas the all-in sums in `allIn`
    // are left out for a tournament.
    const luck = { evHands: 2, avgEquity: 0.6, ranBb: -30 };
    expect(idsOf({ bucket: 'mtt', allIn, allInEv: luck })).toEqual(['allin-ev']);
    // Six wins in a row make a streak; the last case below has five and makes none.
    const heater = { hands: results(...times(5, -2), ...times(6, 2)) };
    expect(idsOf(heater)).toEqual(['session-shape', 'streak']);
    expect(idsOf({ ...heater, collection: true, allInEv: luck })).toEqual(['allin-ev']);
    expect(idsOf({ hands: results(...times(5, -2), ...times(5, 2)) })).toEqual(['session-shape']);
  });

  test('a night that is still played has not finished, and counts its hands as all screens do', () => {
    const arcShape = readArcShape(1812, 0, 1812);
    const bodyOf = (parts: Partial<StoryFacts>) => buildSessionStory(facts(parts)).beats[0]!.body;
    expect(bodyOf({ arcShape, isRunning: true })).toMatch(/^A clean grind up to \+1,812bb so far/);
    const hands = results(...times(1200, 0));
    expect(bodyOf({ hands })).toMatch(/^Finished essentially even across 1,200 hands/);
    expect(bodyOf({ hands, isRunning: true })).toBe(
      'Little swing either way so far, essentially even across 1,200 hands.',
    );
  });

  test.each([
    [[-5, 70, 50], 'A clean grind up to +50bb with no real drawdown along the way.'],
    [[60, 10, 70], 'Finished +70bb.'],
    [[-12, -24, -36], 'A slow drip down to -36bb, never finding a foothold.'],
    [[-140, -55, -60], 'Finished -60bb.'],
    [
      [-5, 70, 10],
      'Swung between -5bb and +70bb before settling at +10bb. The swing dwarfed the result, so the night was mostly variance.',
    ],
    [[15, -50, -20], 'Swung between -50bb and +15bb before settling at -20bb.'],
    [[10, -9, 5], 'Finished +5bb across 3 hands with little swing either way.'],
    [[10, -30, -5], 'Finished -5bb across 3 hands.'],
  ])('a night by way of %j is told without what its figures deny', (stops, body) => {
    // The stops are running totals, so each hand's result is the step from the one before: -5, 70,
    // 50 becomes -5, 75, -20. Peak and trough include the starting 0, as a night that only loses
    // still peaked there.
    const hands = results(...stops.map((stop, index) => stop - (stops[index - 1] ?? 0)));
    const arcShape = readArcShape(Math.max(0, ...stops), Math.min(0, ...stops), stops.at(-1)!);
    expect(buildSessionStory(facts({ hands, arcShape })).beats[0]!.body).toBe(body);
  });

  test.each([
    [[59, 0, 0], 'The opening third accounted for +59bb of a +59bb night; it flattened out after.'],
    [[59, 0, -16], 'The opening third brought +59bb; the rest took the night to +43bb.'],
    [[-10, 0, 40], 'The final third brought +40bb and took the night to +30bb.'],
  ])('thirds that brought %j are told so that they add up', (thirds, body) => {
    // Each third is 50 hands, with its whole result in the first of them, so the three sums are
    // exactly the given figures.
    const hands = results(...thirds.flatMap(bb => [bb, ...times(49, 0)]));
    const allInEv = { evHands: 2, avgEquity: 0.6, ranBb: -30 }; // a quiet night has no such details
    const { beats } = buildSessionStory(facts({ hands, allInEv, netBb: thirds.reduce((sum, bb) => sum + bb) }));
    expect(beats.find(({ id }) => id === 'tempo')?.body).toBe(body);
  });

  test('the seat and the kind of pot where the money moved', () => {
    // The cutoff wins 150 in single-raised pots and the big blind loses 75 in 3-bet pots, which
    // leaves the net of 75.
    const hands = handsWith([...times(150, { bb: 1 }), ...times(150, { bb: -0.5, position: 'BB', potType: '3bp' })]);
    const { beats } = buildSessionStory(facts({ hands, netBb: 75, collection: true }));
    expect(beats.map(({ headline }) => headline)).toEqual([
      'Most of the swing came from the cutoff',
      expect.stringMatching(/single-raised pots/i),
    ]);
    expect(beats[0]?.body).toMatch(
      /^\+150bb of your result moved through the cutoff over 150 hands. Hand-picked hands,/,
    );
    // Collects the different headlines that nine seeds produce. With a net of 75 there are two.
    // With -75 the cutoff's +150 runs against the result, and only the wording that speaks of the
    // swing remains.
    const headlinesOf = (netBb: number) =>
      new Set(
        times(9, 0).map((_, seed) => {
          const { beats } = buildSessionStory(facts({ hands, netBb, seed }));
          return beats.find(({ id }) => id === 'position')?.headline;
        }),
      );
    expect([headlinesOf(75).size, [...headlinesOf(-75)]]).toEqual([2, ['Most of the swing came from the cutoff']]);
  });
});
