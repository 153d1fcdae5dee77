/*
 * Four fixed decisions for the drills, from a flop bet to an all-in before the flop. Two are
 * written out in full, and the other two spread one of them and replace what differs, so a change
 * to cbetSpot also reaches riverSpot, and one to threeBetSpot reaches shoveSpot. Inherited fields
 * that must not show are overwritten, as riverSpot does with the explanation. Sizes within actions
 * are in chips at 10 to the big blind: "bet 18" is 1.8bb, and "all-in 784" is the whole stack of
 * 78.4bb. The frequencies of each spot's actions add up to 100.
 */
import type { DrillSpot } from '../../../drills/drillSpot';

/**
 * Each delta is hero's number less villain's: 56.2 - 43.8 = 12.4 for equity and 24.1 - 15.3 = 8.8
 * for value, so change them together. Only the spots after the flop carry these, cbetSpot directly
 * and riverSpot through its spread.
 */
const ranges = {
  rangeAdvantage: {
    heroEquity: 56.2,
    villainEquity: 43.8,
    equityDelta: 12.4,
    delta: 12.4,
    heroValuePct: 24.1,
    villainValuePct: 15.3,
    valueDelta: 8.8,
  },
};

/** Second pair in position, after a check. */
export const cbetSpot: DrillSpot = {
  _id: 'a1f0c2d3e4b5a697',
  concept: 'cbet-ip',
  street: 'FLOP',
  board: ['Ks', '8h', '3d'],
  boardSig: 'K83r',
  heroCards: 'Ah8c',
  heroPosition: 'BTN',
  villainPosition: 'BB',
  heroPositionRelative: 'ip',
  potType: 'SRP',
  gameType: 'cash',
  effectiveStackBB: 100,
  stackBB: 97.5,
  potBB: 5.5,
  bbSizeChips: 10,
  actionHistory: ['check'],
  comboStrategy: {
    topActions: [
      { action: 'bet 18', freq: 71, ev: 3.1 },
      { action: 'check', freq: 25, ev: 3.0 },
      { action: 'bet 41', freq: 4, ev: 2.8 },
      { action: 'all-in', freq: 0, ev: -4 },
    ],
  },
  optimalStrategy: { recommendedAction: { action: 'bet 18', freq: 64 } },
  coachExplanation: {
    explanation:
      'You bet small with most of your range here.\n\n**Ranges:** Your range holds more strong kings, since the big blind would have 3-bet most of his. A small bet charges everything that missed.\n\n**Math:** A third of the pot has to work one time in four, and it folds out six out of ten hands.\n\n**Blockers:** The ace takes away some of the ace-highs that would call.\n\n---\n\n> **Takeaway:** On dry king-high boards bet small, and bet often.',
    glossaryHits: [{ slug: 'range', name: 'range' }],
  },
  handFeatures: { equityVsRange: 62.4, handNotation: 'A8o' },
  ...ranges,
};

/** A long way to the river, where villain moves all-in. */
export const riverSpot: DrillSpot = {
  ...cbetSpot,
  _id: '07b1c2d3e4b5a697',
  concept: 'facing-river-bet',
  street: 'RIVER',
  board: ['Ks', '8h', '3d', 'Tc', '2s'],
  heroCards: 'KdJd',
  heroPosition: 'BB',
  villainPosition: 'BTN',
  heroPositionRelative: 'oop',
  stackBB: 78.4,
  potBB: 123.1,
  actionHistory: ['check', 'bet 36', 'call', 'check', 'bet 155', 'call', 'check', 'all-in 784'],
  comboStrategy: {
    topActions: [
      { action: 'call', freq: 58, ev: 1.2 },
      { action: 'fold', freq: 42, ev: 0 },
    ],
  },
  optimalStrategy: { recommendedAction: { action: 'fold', freq: 55 } },
  coachExplanation: undefined,
};

/** The first decision against an open. */
export const threeBetSpot: DrillSpot = {
  _id: '5cb1c2d3e4b5a697',
  concept: 'preflop-3bet-vs-open',
  street: 'PREFLOP',
  board: [],
  heroCards: 'AsQs',
  heroPosition: 'BB',
  villainPosition: 'BTN',
  heroPositionRelative: 'oop',
  potType: 'SRP',
  gameType: 'cash',
  effectiveStackBB: 100,
  stackBB: 99,
  potBB: 4,
  bbSizeChips: 10,
  actionHistory: ['raise 25'],
  solverTags: ['[PREFLOP:SCENARIO:3BET_VS_OPEN]'],
  comboStrategy: {
    topActions: [
      { action: 'raise 100', freq: 82 },
      { action: 'call', freq: 18 },
      { action: 'fold', freq: 0 },
    ],
  },
  optimalStrategy: { recommendedAction: { action: 'raise 100', freq: 82 } },
};

/** Nobody has anything smaller than all his chips. */
export const shoveSpot: DrillSpot = {
  ...threeBetSpot,
  _id: '93b1c2d3e4b5a697',
  concept: 'preflop-shove',
  heroCards: 'Kc9c',
  heroPosition: 'CO',
  villainPosition: null,
  gameType: 'mtt',
  effectiveStackBB: 12,
  stackBB: 12,
  potBB: 2.5,
  actionHistory: [],
  solverTags: ['[PREFLOP:SCENARIO:SHOVE]'],
  comboStrategy: {
    topActions: [
      { action: 'all-in', freq: 100 },
      { action: 'fold', freq: 0 },
    ],
  },
  optimalStrategy: { recommendedAction: { action: 'all-in', freq: 100 } },
};

/**
 * The order counts, since the drill service deals by place in this list and starts again at its
 * end. The number in its query is such a place: 0 begins with cbetSpot and 2 with threeBetSpot.
 */
export const drillSpots = [cbetSpot, riverSpot, threeBetSpot, shoveSpot];
