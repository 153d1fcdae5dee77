import { roundTo } from '../figures/rounding';
import { sumOf } from '../figures/sums';
import type { ChartScenario, ChartSeat } from '../poker/preflopCharts';
import type { ClassWeights } from '../poker/rangeText';
import { GRID_RANKS, gridCellClass, handClassOfCombo, liveCombosOfClass } from '../poker/startingHands';
import { allInSpotAt } from '../study/allIn/allInSpot';
import type { JamGame } from '../study/allIn/jamOrFold';
import { withOpenDecision } from '../study/openDecision';
import { borrowedPlay, type ChartPlay, familyOf, readCharts } from '../study/preflop/chartReading';
import { DRILL_CHIPS_PER_BB } from './actionTexts';
import type { ConceptSlug } from './conceptKinds';
import { drawItem } from './drawItem';
import type { DrillSpot, SpotAction } from './drillSpot';
import { preflopPresetsOf, preflopSizesFor } from './preflopSizes';
import { postflopSeatsOf } from './seats';
import { spotRecordOf } from './spotHand';
import { playSpot } from './spotPlay';

/** A decision before the flop that can be dealt, still without cards. */
export type PreflopPlace = {
  concept: string;
  scenario: string;
  hero: string;
  /** Null for the first to come in. */
  villain: string | null;
  stackBb: number;
  gameType: 'cash' | 'mtt';
};

const SEATS = ['UTG', 'HJ', 'CO', 'BTN', 'SB', 'BB'];
/** The charts have another name for the hijack. */
export const chartSeatOf = (seat: string) => (seat === 'HJ' ? 'MP' : seat) as ChartSeat;

export const JAM_STACKS_BB = [10, 15, 20];

/** Of each two seats the first one acts first before the flop. */
const PAIRS = SEATS.flatMap((first, i) => SEATS.slice(i + 1).map((second): [string, string] => [first, second]));
type ChartedPlace = Pick<PreflopPlace, 'hero' | 'villain'> & { scenario: ChartScenario };
const chartOf = ({ scenario, hero, villain }: ChartedPlace) =>
  readCharts({
    family: familyOf(scenario)!,
    seat: chartSeatOf(hero),
    versus: villain === null || scenario === 'RFI' ? null : chartSeatOf(villain),
  });

/** The seat must play so by the charts, and by its own ones: nobody practises with those of another seat. */
function hasChart(place: ChartedPlace): boolean {
  const reading = chartOf(place);
  if (!reading || borrowedPlay(reading)) return false;
  return Object.values(reading.charts).some(({ scenario }) => scenario === place.scenario);
}

const cash = (concept: ConceptSlug, scenario: ChartScenario, seats: [hero: string, villain: string | null][]) =>
  seats
    .filter(([hero, villain]) => hasChart({ scenario, hero, villain }))
    .map(([hero, villain]): PreflopPlace => ({ concept, scenario, hero, villain, stackBb: 100, gameType: 'cash' }));
const jams = (concept: ConceptSlug, scenario: string, seats: [hero: string, villain: string | null][]) =>
  JAM_STACKS_BB.flatMap(stackBb =>
    seats.map(([hero, villain]): PreflopPlace => ({ concept, scenario, hero, villain, stackBb, gameType: 'mtt' })),
  );
const answers = PAIRS.map(([opener, other]): [string, string] => [other, opener]);

export const PREFLOP_PLACES: readonly PreflopPlace[] = [
  ...cash(
    'preflop-rfi-open',
    'RFI',
    ['UTG', 'HJ', 'CO', 'BTN'].map(hero => [hero, null]),
  ),
  ...cash('preflop-sb-vs-bb', 'RFI', [['SB', 'BB']]),
  ...cash('preflop-3bet-vs-open', '3BET_VS_OPEN', answers),
  ...cash('preflop-flat-vs-open', 'FLAT_VS_OPEN', answers),
  ...cash('preflop-4bet-vs-3bet', '4BET_VS_3BET', PAIRS),
  // Under the gun 4-bets the big blind's 12 to 22 alone. At that price he calls far more than the charts do.
  ...cash(
    'preflop-facing-4bet',
    'FLAT_VS_4BET',
    answers.filter(seats => seats.join() !== 'BB,UTG'),
  ),
  ...jams(
    'preflop-shove',
    'SHOVE',
    SEATS.slice(0, -1).map(hero => [hero, null]),
  ),
  // The small blind opens larger than the others, and then is a caller himself.
  ...jams(
    'preflop-reshove-vs-open',
    'SHOVE_VS_OPEN',
    answers.filter(([, opener]) => opener !== 'SB'),
  ),
];

/** Who has raised before, and to what. */
function raisesBefore({ scenario, hero, villain, stackBb, gameType }: PreflopPlace): number[] {
  if (villain === null || scenario === 'RFI') return [];
  const isOpener = scenario.endsWith('VS_3BET');
  const [opener, other] = isOpener ? [hero, villain] : [villain, hero];
  const sizes = preflopSizesFor('4BP', opener, other, stackBb, gameType === 'mtt');
  if (sizes?.type !== '4bp') return [];
  const raises = [sizes.openSize, sizes.threeBetSize, sizes.fourBetSize];
  return raises.slice(0, scenario.endsWith('VS_OPEN') ? 1 : isOpener ? 2 : 3);
}

/** All of the spot but the cards and what to do with them. */
function placeFacts(place: PreflopPlace): Omit<DrillSpot, '_id'> {
  const { concept, scenario, hero, villain, stackBb, gameType } = place;
  const raises = raisesBefore(place);
  const facts: Omit<DrillSpot, '_id'> = {
    concept,
    street: 'PREFLOP',
    board: [],
    heroPosition: hero,
    villainPosition: villain,
    ...(villain && { heroPositionRelative: postflopSeatsOf(hero, villain).heroIsIP ? 'ip' : 'oop' }),
    potType: { 2: '3BP', 3: '4BP' }[raises.length] ?? 'SRP',
    gameType,
    effectiveStackBB: stackBb,
    bbSizeChips: DRILL_CHIPS_PER_BB,
    actionHistory: raises.map(size => `raise ${Math.round(size * DRILL_CHIPS_PER_BB)}`),
    solverTags: [`[PREFLOP:SCENARIO:${scenario}]`],
  };
  const { steps, hero: heroPlace } = playSpot({ ...facts, _id: '' });
  const own = steps.findLast(step => step.place === heroPlace);
  return { ...facts, potBB: steps.at(-1)!.potBB, stackBB: own?.stackBB ?? stackBb };
}

/**
 * Each play with how often a starting hand that comes here chooses it, and which hands do, each as often as it is dealt. What is
 * left is folded.
 */
type Menu = { plays: { action: string; weights: ClassWeights; evBb?: ClassWeights }[]; reach: ClassWeights | null };

/** Deals one of the hands of a place. `chance` gives numbers from 0 to 1. */
export function dealPreflopSpot(place: PreflopPlace, jam: JamPlays | null, chance: () => number) {
  const { candidates, spotWith } = preflopSpots(place, jam);
  return spotWith(drawItem(candidates, chance()).combo);
}

/** The hands that are played at a place, or nearly, each as often as it is dealt; and the spot of each. */
export function preflopSpots(place: PreflopPlace, jam: JamPlays | null) {
  const facts = placeFacts(place);
  const { plays, reach }: Menu = jam
    ? { plays: [{ action: 'all-in', weights: jam.shares, evBb: jam.evBb }], reach: null }
    : chartMenu(place, facts);
  const isPlayed = (handClass: string | null) =>
    handClass !== null && plays.some(({ weights }) => (weights[handClass] ?? 0) > 0.05);
  const candidates = GRID_RANKS.flatMap((_, row) =>
    GRID_RANKS.flatMap((_, column) => {
      const handClass = gridCellClass(row, column);
      const isNear = [-1, 0, 1].some(down => [-1, 0, 1].some(right => isPlayed(cellAt(row + down, column + right))));
      const weight = reach ? (reach[handClass] ?? 0) : 1;
      return isNear && weight > 0 ? liveCombosOfClass(handClass, []).map(combo => ({ combo, weight })) : [];
    }),
  );
  return { candidates, spotWith: (heroCards: string) => ({ ...facts, ...answerFor(heroCards, plays) }) };
}

const cellAt = (row: number, column: number) =>
  row < 0 || column < 0 || row >= GRID_RANKS.length || column >= GRID_RANKS.length ? null : gridCellClass(row, column);

function chartMenu(place: PreflopPlace, facts: Omit<DrillSpot, '_id'>): Menu {
  const { spot, charts, hands } = chartOf(place as ChartedPlace)!;
  // Against a 4-bet the question is whether to call or to fold. Who would raise once more isn't asked.
  const canRaise = spot.family !== '4bet';
  const dealt = Object.entries(hands).filter(([, { reach, raise }]) => reach > 0 && (canRaise || raise === 0));
  const raiseTo = preflopPresetsOf({ ...facts, _id: '' }).defaultSize * DRILL_CHIPS_PER_BB;
  const playOf = (action: string, play: ChartPlay) => ({
    action,
    weights: Object.fromEntries(dealt.map(([handClass, hand]) => [handClass, hand[play]])),
  });
  return {
    plays: [
      ...(charts.call ? [playOf('call', 'call')] : []),
      ...(canRaise ? [playOf(`raise ${raiseTo}`, 'raise')] : []),
    ],
    reach: Object.fromEntries(dealt.map(([handClass, { reach }]) => [handClass, reach])),
  };
}

function answerFor(heroCards: string, plays: Menu['plays']) {
  const handClass = handClassOfCombo(heroCards);
  const pctOf = (weights: ClassWeights) => roundTo((weights[handClass] ?? 0) * 100, 1);
  const played = plays.map(
    ({ action, weights, evBb }): SpotAction => ({
      action,
      freq: pctOf(weights),
      ev: evBb ? roundTo(evBb[handClass] ?? 0, 2) : null,
    }),
  );
  const folded = roundTo(Math.max(0, 100 - sumOf(played, ({ freq }) => freq!)), 1);
  const topActions = [...played, { action: 'fold', freq: folded, ev: 0 }].sort((a, b) => b.freq! - a.freq!);
  return {
    heroCards,
    comboStrategy: { topActions },
    optimalStrategy: { recommendedAction: topActions[0]!, actionFrequencies: topActions },
    handFeatures: { handNotation: handClass },
  };
}

/** How the jam-or-fold game is played, by starting hand. */
export type JamPlays = { shares: ClassWeights; evBb: ClassWeights };

/** The same game that a played hand gets there. */
export function jamGameAtPlace(place: PreflopPlace): JamGame {
  const hand = withOpenDecision(spotRecordOf({ ...placeFacts(place), _id: '' }), 'preflop');
  return allInSpotAt(hand, hand.actionScript.length - 1)!.game!;
}
