import { describe, expect, test } from 'vitest';
import { VOV_ACTION } from '../../../classification/dimensions';
import type { PlayerArchetype } from '../../opponents/archetype';
import { buildAGameDrift } from './aGameDrift';
import { readCardDead, readCardDeadChapter } from './cardDead';
import { countConfrontations, narrateConfrontation, type PreflopDecision } from './confrontations';
import { buildDecisionQuality, type ScoredHand, withoutTiltWindow } from './decisionQuality';
import type { NightHand } from './nightHands';
import { findPivotalPots } from './pivotalPots';
import { buildSessionArc } from './sessionArc';
import { buildSessionStory, type StoryFacts } from './sessionStory';
import { readArcShape, readNoStopLoss, readTiltAfterLoss } from './signals';
import { pickStoryVariant } from './storyWords';
import { textureTagsOf } from './textureTags';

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
    decisions: 2,
    timestamp: '',
    effectiveStackBb: null,
    headline: null,
    ...part,
  }));
const results = (...bbs: number[]) => handsWith(bbs.map(bb => ({ bb })));
const times = <Value>(count: number, value: Value): Value[] => Array.from({ length: count }, () => value);

describe('the arc', () => {
  test('runs from the best to the worst point, and pins the largest pots in their order', () => {
    const arc = buildSessionArc(results(5.1, -20, 20, -2.1))!;
    expect(arc).toMatchObject({
      peakBb: 5.1,
      giveBackBb: expect.closeTo(2.1),
      svgPath: 'M0,22 L227,110 L453,22 L680,31',
    });
    expect(arc.bodyCopy).toMatch(/^Up \+5.1 BB at the peak, then gave back 2.1 BB\./);
    expect(arc.keyPots.map(({ handId, label }) => [handId, label])).toEqual([
      [2, 'cooler'],
      [3, 'peak pot'],
      [1, 'peak pot'],
    ]);
    expect(buildSessionArc(results(0))).toMatchObject({ svgPath: 'M0,110', giveBackBb: null });
    expect(buildSessionArc(results(5, -17))?.giveBackBb).toBe(null);
    expect(buildSessionArc([])).toBe(null);
  });

  test.each([
    [[-5, 9, 22, 35, 48], 'steady-climb', []],
    [[-5, 24, 21], 'sudden-climb', []],
    [[-5, 70, 50], 'sudden-climb', ['High variance']],
    [[60, 10, 70], 'sudden-climb', ['High variance']],
    [[35, 70, 45, 20, 55, 90], 'bumpy-climb', ['High variance']],
    [[-5, 70, 10], 'roller-coaster', ['High variance']],
    [[26, -7, 9], 'bumpy-climb', []],
    [[10, -30, -5], 'roller-coaster', ['High variance']],
    [[10, -9, 5], 'flat', []],
    [[10, -30, 0], 'comeback', ['High variance']],
    [[40, 10], 'blowup', ['High variance']],
    [[-12, -24, -36, -40], 'steady-slide', []],
    [[-15, -14], 'sudden-slide', []],
    [[15, -20, -83], 'sudden-slide', ['High variance']],
    [[15, -15, -45, -30, -10, -20], 'bumpy-slide', ['High variance']],
    [[4, -85, -60], 'sudden-slide', ['High variance']],
    [[-8, -48, -60], 'sudden-slide', ['High variance']],
  ])('a night by way of %j is a %s, tagged %j', (stops, shape, tags) => {
    const arc = buildSessionArc(results(...stops.map((stop, index) => stop - (stops[index - 1] ?? 0))))!;
    const arcShape = readArcShape(arc, stops.at(-1)!);
    expect(arcShape.shape).toBe(shape);
    const night = { arcShape, aGameDrift: { tiltSignature: false, cards: [] }, opponents: [], tableCount: 1 };
    expect(textureTagsOf(night).map(({ label }) => label)).toEqual(tags);
  });
});

describe('decisions', () => {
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
    const quality = buildDecisionQuality(scored([...times(40, 90), 60, 90, 90, 70, 60, 60, 90]));
    expect([quality?.tiltWindowStart, quality?.tiltWindowEnd]).toEqual([43, 45]);
    expect(withoutTiltWindow(quality)).toMatchObject({
      tiltWindowStart: null,
      bodyCopy: expect.stringMatching(/^Decision quality mixed/),
    });
  });

  test.each([
    ['five weak hands in a row after ten good ones', [...times(10, 90), ...times(5, 40)], 10],
    ['three after five good ones, which is chance in one of nine evenings', [...times(5, 90), ...times(3, 40)], null],
    ['nothing but weak ones', times(15, 40), null],
  ])('in a short evening: %s', (_name, scores, start) =>
    expect(buildDecisionQuality(scored(scores))?.tiltWindowStart).toBe(start),
  );

  test('who often plays weakly has such runs by chance, and nine decisions say nothing', () => {
    const often = buildDecisionQuality(scored([...times(10, [90, 60]).flat(), 60, 60]));
    expect([often?.tiltWindowStart, often?.points.filter(({ inTiltWindow }) => inTiltWindow)]).toEqual([null, []]);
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
  const drift = (vpip_pct: number, three_bet_pct: number, aggression: number, handCount = 1000) =>
    buildAGameDrift({ vpip_pct, pfr_pct: 20, three_bet_pct, aggression }, baseline, {
      decisionQuality: null,
      decisionBaseline: null,
      handCount,
      decisions: { vpip: handCount, pfr: handCount, threeBet: handCount, aggression: handCount },
    });

  test('who plays looser may be on tilt, who tightened up is not', () => {
    const loose = drift(30, 12, 35);
    expect(loose).toMatchObject({ verdict: 'slipped', tiltSignature: true, statDriftNote: expect.any(String) });
    expect(loose.bodyCopy).toMatch(/^2 of your core stats drifted loose-aggressive /);
    const tight = drift(18, 4, 15);
    expect(tight).toMatchObject({ verdict: 'off', tiltSignature: false, statDriftNote: null });
    expect(tight.bodyCopy).toBe(
      '3 of your core stats drifted versus your same-format baseline. Analyze more hands to confirm it against decision quality.',
    );
    expect(tight.cards[0]).toMatchObject({ note: '6pp tighter than your norm', diffText: '-6%', tone: 'warn' });
    expect(drift(30, 4, 35)).toMatchObject({ verdict: 'slipped', tiltSignature: false });
    expect(drift(30, 12, 35, 100)).toMatchObject({ verdict: 'held', tiltSignature: false });
    expect(drift(30, 12, 35, 24).verdict).toBe('insufficient');
  });

  test('a figure drifts by the decisions that it was counted from, and farther than on most of his evenings', () => {
    const aggressionOf = (aggression: number, decisions: number) =>
      buildAGameDrift({ vpip_pct: 24, pfr_pct: 20, three_bet_pct: 8, aggression }, baseline, {
        decisionQuality: null,
        decisionBaseline: null,
        handCount: 1000,
        decisions: { vpip: 1000, pfr: 1000, threeBet: 90, aggression: decisions },
      }).cards[3]!.note;
    expect([aggressionOf(50, 300), aggressionOf(50, 40), aggressionOf(45, 3000)]).toEqual([
      'over-aggressive postflop',
      'on plan',
      'on plan',
    ]);
  });

  test('enough scores decide by themselves', () => {
    const compare = (score: number) =>
      buildAGameDrift({ vpip_pct: 30, pfr_pct: 20, three_bet_pct: 12, aggression: 35 }, baseline, {
        decisionQuality: buildDecisionQuality(scored(times(15, score))),
        decisionBaseline: { meanScore: 86, hands: 150 },
        handCount: 1000,
        decisions: { vpip: 1000, pfr: 1000, threeBet: 1000, aggression: 1000 },
      });
    expect(compare(85)).toMatchObject({ verdict: 'held', confidence: 'high', statDriftNote: null });
    expect(compare(80)).toMatchObject({ verdict: 'slipped', scoreDelta: -6, tiltSignature: false });
    expect(compare(80).bodyCopy).toMatch(/^Your decisions graded -6 pts below .* Your VPIP/);
  });
});

describe('confrontations', () => {
  const { FOLD, CALL, RAISE, JAM } = VOV_ACTION;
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
  const hero = (part: Partial<PreflopDecision>) =>
    decision({ name: 'Hero', isHero: 1, position: 2, versus: 1, ...part });

  test('one 3-bet counts once, whatever the opponent does after the 4-bet', () => {
    const hand = [decision({}), hero({ spotType: 4, action: RAISE }), decision({ action: JAM })];
    expect(countConfrontations(hand).get('constructor')).toMatchObject({ threeBetYou: 1, you4Bet: 1, youFolded: 0 });
  });

  test('what happened twice is told', () => {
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
    expect(countConfrontations([decision({ position: 3 }), hero({ spotType: 4 })]).size).toBe(0);
  });
});

test('the pots that mattered are the largest, measured by the usual stacks', () => {
  const night = (...pots: [bb: number, stackBb: number | null, score?: number][]) =>
    handsWith(pots.map(([bb, effectiveStackBb, score = null]) => ({ bb, effectiveStackBb, score, isShowdown: true })));
  const found = (hands: NightHand[]) => findPivotalPots(hands).map(({ resultBb, kind }) => [resultBb, kind]);
  expect(found(night([-19.9, 100, 90], [-40, 100, 50], [-30, 100, 70], [21, 40]))).toEqual([
    [-40, 'punt'],
    [-30, 'cooler'],
    [21, 'won'],
  ]);
  // The last one was all that somebody had left.
  expect(found(night([6.3, 12], [-8, 12], [4, 12], [0.3, 0.5]))).toEqual([
    [-8, 'neutral'],
    [6.3, 'won'],
  ]);
  expect(found(night([-19.9, null], [-25, null]))).toEqual([[-25, 'neutral']]);
});

test('a battle of regulars is one with mostly regulars', () => {
  const tagsOf = (...opponents: [archetype: PlayerArchetype | null, hands: number][]) =>
    textureTagsOf({
      aGameDrift: { tiltSignature: false, cards: [] },
      arcShape: null,
      opponents: opponents.map(([archetype, hands]) => ({ archetype, hands })),
      tableCount: 1,
    }).map(({ id }) => id);
  expect(tagsOf(['TAG', 60], ['Shark', 50], ['Fish', 80], ['Fish', 49])).toEqual(['reg-battle']);
  expect(tagsOf(['TAG', 60], ['Calling Station', 50], ['Nit', 80])).toEqual([]);
  expect(tagsOf(['TAG', 49])).toEqual([]);
  expect(tagsOf([null, 300])).toEqual([]);
});

describe('signals', () => {
  test('a long run of folds, and what came after it', () => {
    const folds = times(12, { isVpip: false });
    const night = (...bbs: number[]) => handsWith([...folds, ...bbs.map(bb => ({ bb })), ...times(5, {}), ...folds]);
    const doubled = night(95, 20, -5);
    expect(readCardDead(doubled)).toMatchObject({ longestFoldRun: 12, fired: true });
    expect(readCardDead(doubled.slice(0, 19))).toBe(null);
    expect(readCardDeadChapter(doubled, 12)).toMatchObject({ run: 12, kind: 'doubled', pivot: { handId: 13, bb: 95 } });
    expect(readCardDeadChapter(doubled.slice(0, 14), 12)).toBe(null);
    expect(readCardDeadChapter(night(95, -200, -95), 12)).toMatchObject({ kind: 'collapsed', pivot: { bb: -200 } });
    expect(readCardDeadChapter(night(95, -90, -5), 12)).toBe(null);
  });

  test('a loss of 40 big blinds is followed by fifteen hands that may show tilt', () => {
    const night = (lossBb: number) =>
      handsWith([
        ...times(10, { score: 90 }),
        { bb: -lossBb },
        ...times(15, { score: 70 }),
        ...times(10, { score: 90 }),
      ]);
    expect(readTiltAfterLoss(night(40))).toMatchObject({ triggerCount: 1, postLossMeanScore: 70, fired: true });
    expect(readTiltAfterLoss(night(39.9))).toBe(null);
    const shortEvening = (decisions: number) =>
      handsWith([...times(10, { score: 90 }), { bb: -100 }, ...times(5, { score: 40, decisions })]);
    expect(readTiltAfterLoss(shortEvening(2))).toMatchObject({ postLossMeanScore: 40, fired: true });
    expect(readTiltAfterLoss(shortEvening(1))).toBe(null);
  });

  test('who is stuck for the last fifth of a long session has no stop-loss', () => {
    expect(readNoStopLoss(results(...times(104, 0), -55.6, ...times(95, 0)))).toEqual({
      fired: true,
      depthBb: 55,
      handsStuck: 96,
    });
    expect(readNoStopLoss(results(-45, ...times(198, 0))).fired).toBe(false);
    expect(readNoStopLoss(results(-45, ...times(198, 0), 6)).fired).toBe(false);
  });
});

describe('the story', () => {
  const facts = (parts: Partial<StoryFacts>): StoryFacts => ({
    hands: results(1),
    netBb: 0,
    arcShape: readArcShape({ peakBb: 0, troughBb: 0, drawdownBb: 0, climbBb: 0, keyPots: [] }, 0),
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
    const luck = { evHands: 2, avgEquity: 0.6, ranBb: -30 };
    expect(idsOf({ bucket: 'mtt', allIn, allInEv: luck })).toEqual(['allin-ev']);
    const heater = { hands: results(...times(5, -2), ...times(6, 2)) };
    expect(idsOf(heater)).toEqual(['session-shape', 'streak']);
    expect(idsOf({ ...heater, collection: true, allInEv: luck })).toEqual(['allin-ev']);
    expect(idsOf({ hands: results(...times(5, -2), ...times(5, 2)) })).toEqual(['session-shape']);
  });

  test('a night that is still played has not finished, and counts its hands as all screens do', () => {
    const arcShape = readArcShape({ peakBb: 1812, troughBb: 0, drawdownBb: 9, climbBb: 1812, keyPots: [] }, 1812);
    const bodyOf = (parts: Partial<StoryFacts>) => buildSessionStory(facts(parts)).beats[0]!.body;
    expect(bodyOf({ arcShape, isRunning: true })).toMatch(/^A clean grind up to \+1,812bb so far/);
    const hands = results(...times(1200, 0));
    expect(bodyOf({ hands })).toMatch(/^Finished essentially even across 1,200 hands/);
    expect(bodyOf({ hands, isRunning: true })).toMatch(/so far, essentially even across 1,200 hands/);
  });

  test.each([
    [[59, 0, 0], 'The opening third accounted for +59bb of a +59bb night; it flattened out after.'],
    [[59, 0, -16], 'The opening third brought +59bb; the rest took the night to +43bb.'],
    [[-10, 0, 40], 'The final third brought +40bb and took the night to +30bb.'],
  ])('thirds that brought %j are told so that they add up', (thirds, body) => {
    const hands = results(...thirds.flatMap(bb => [bb, ...times(49, 0)]));
    const allInEv = { evHands: 2, avgEquity: 0.6, ranBb: -30 }; // a quiet night has no such details
    const { beats } = buildSessionStory(facts({ hands, allInEv, netBb: thirds.reduce((sum, bb) => sum + bb) }));
    expect(beats.find(({ id }) => id === 'tempo')?.body).toBe(body);
  });

  test('the seat and the kind of pot where the money moved', () => {
    const hands = handsWith([...times(150, { bb: 1 }), ...times(150, { bb: -0.5, position: 'BB', potType: '3bp' })]);
    const { beats } = buildSessionStory(facts({ hands, netBb: 75, collection: true }));
    expect(beats.map(({ headline }) => headline)).toEqual([
      'Most of the swing came from the cutoff',
      expect.stringMatching(/single-raised pots/i),
    ]);
    expect(beats[0]?.body).toMatch(
      /^\+150bb of your result moved through the cutoff over 150 hands. Hand-picked hands,/,
    );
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
