import { sumOf } from '../../figures/sums';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { CHART_SETTING } from '../../poker/preflopCharts';
import type { ClassWeights } from '../../poker/rangeText';
import { type CallPrice, callPriceAt } from './callPrice';
import { areUsualRaises, type ChartedDecision, depthFactor, ROUGH_FROM_FACTOR, whyUncharted } from './chartLimits';
import { type PreflopPlay, playName } from './chartPlays';
import { atPrice, type OffCharts, whyOffCharts } from './chartPrice';
import {
  borrowedPlay,
  CHART_FAMILIES,
  type ChartFamily,
  type ChartName,
  type ChartPlay,
  type ChartReading,
  type ChartSpot,
  rangeOf,
  readCharts,
} from './chartReading';
import { chartSpotOf, type NamedSeat, seatOf } from './chartSpot';
import { isBeforeCharts, readChartsAt } from './chartTables';
import { decisionsBefore, depthBbOf, preflopTable, raisersBefore, raisesBbBefore } from './table';

/** What the charts say at a decision of a played hand. */
export type PlayedChart = ChartReading & {
  /** As the table calls him, also where the charts have another name. */
  seat: string;
  /** Whose raise he answers. */
  versus: string | null;
  /** Where they are only the nearest ones, for the player to know. A `play` for which another chart serves matters to who plays so. */
  nearest: { note: string; play?: ChartPlay }[];
  /** What the charts themselves do, and why he plays some hands more or less. Null where he doesn't. */
  changed: ({ usual: ChartReading['hands'] } & Record<'more' | 'less', OffCharts>) | null;
  /** What can be played there, each with its hands. He folds the rest. */
  plays: { play: PreflopPlay; weights: ClassWeights }[];
};

/** At an action before the flop, for whoever takes it. Null where no chart knows it. */
export function playedChartAt(hand: HandRecord, actionIndex: number): PlayedChart | null {
  if (whyUnchartedAt(hand, actionIndex)) return null;
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const price = callPriceAt(hand, actionIndex);
  return chartBetween(...decisionOf(hand, raisersBefore(hand, actionIndex), playerIndex), {
    ...gameOf(hand, actionIndex),
    price,
  });
}

/**
 * What a call costs to whom the charts give a range there. A huge raise is made with fewer hands, and nobody knows with which: then they
 * serve as they are.
 */
export const chartPriceAt = (hand: HandRecord, actionIndex: number): CallPrice | null =>
  areUsualRaises(raisesBbBefore(hand, actionIndex)) ? callPriceAt(hand, actionIndex) : null;

/** Why no chart knows a decision. Null where one does. */
export function whyUnchartedAt(hand: HandRecord, actionIndex: number): string | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const raisers = raisersBefore(hand, actionIndex);
  return whyUncharted({
    ...gameOf(hand, actionIndex),
    raises: raisers.length,
    raisesBb: raisesBbBefore(hand, actionIndex),
    isCalled: decisionsBefore(hand, actionIndex).some(({ action }) => action.type === 'call'),
    hasOtherRaisers: !areInTurn(raisers, playerIndex),
  });
}

/** What holds for every decision that could come up there. */
export const gameOf = (hand: HandRecord, actionIndex: number) =>
  ({
    players: hand.playerChips.length,
    stackBb: stackBbAt(hand, actionIndex),
    isUsualGame: hand.header.limit === 'nolimit' && !hand.posts.some(({ type }) => type === 'straddle'),
  }) satisfies Partial<ChartedDecision>;

const stackBbAt = (hand: HandRecord, actionIndex: number) =>
  depthBbOf(preflopTable(hand, actionIndex), (hand.actionScript[actionIndex] as ScriptAction).playerIndex);

/** Two players have raised in turn, and he is one of them or comes in now. */
function areInTurn(raisers: readonly number[], player: number): boolean {
  const others = new Set(raisers.filter(raiser => raiser !== player));
  return others.size <= 1 && raisers.filter(raiser => raiser === player).length === Math.floor(raisers.length / 2);
}

/** What a player decides who comes to act after these raises, and against whom. */
function decisionOf(hand: HandRecord, raisers: readonly number[], player: number) {
  const raiser = raisers.findLast(index => index !== player);
  const versus = raiser === undefined ? null : seatOf(hand, raiser);
  return [CHART_FAMILIES[raisers.length]!, seatOf(hand, player), versus] as const;
}

/** Whoever sits there. `versus` is whose raise is answered, and `price` what that costs, where it is known. */
export function chartBetween(
  family: ChartFamily,
  own: NamedSeat,
  versus: NamedSeat | null,
  { players, stackBb, price = null }: { players: number; stackBb: number; price?: CallPrice | null },
): PlayedChart | null {
  const spot = chartSpotOf(family, own, versus);
  const charted = spot && readChartsAt(spot, own, players);
  if (!charted) return null;
  const isEarlier = family === 'rfi' && isBeforeCharts(own);
  const reading = atPrice(charted, price, players);
  const changed = reading === charted ? null : whyOffCharts(charted, price!);
  const [seat, other] = [own.name, versus?.name ?? null];
  const play = borrowedPlay(reading);
  const borrowed = play && borrowedChartNote(reading.charts[play]!, seat, other);
  return {
    ...reading,
    seat,
    versus: other,
    nearest: [
      ...(borrowed ? [{ note: borrowed, play }] : []),
      ...(isEarlier ? [{ note: `The charts are for ${CHART_SETTING.players} players.` }] : []),
      ...(depthFactor(stackBb) > ROUGH_FROM_FACTOR ? [{ note: ROUGH_NOTE }] : []),
    ],
    changed: isEarlier
      ? { usual: readCharts(spot)!.hands, more: changed?.more ?? MANY_BEHIND, less: MANY_BEHIND }
      : changed && { usual: charted.hands, ...changed },
    plays: (['call', 'raise'] as const)
      .filter(
        play => play === 'raise' || reading.charts.call || Object.values(reading.hands).some(({ call }) => call > 0),
      )
      .map(play => ({ play: playName(family, play), weights: rangeOf(reading, play) })),
  };
}
const MANY_BEHIND: OffCharts = { because: 'With so many players behind', note: null };
const ROUGH_NOTE = `The charts are for ${CHART_SETTING.stackBb}bb, so read this as a rough guide.`;

/** What speaks against charts that are only the nearest: for a hand, or for all of them. */
export const nearestNotes = ({ nearest, hands }: PlayedChart, handClass?: string): string[] =>
  nearest.flatMap(({ note, play }) => (play && handClass && hands[handClass]![play] === 0 ? [] : note));

/** All that the player has to know of the charts, or of what they do with a hand. */
export function notesOn(charts: PlayedChart, handClass?: string): string[] {
  const note = offCharts(charts, handClass)?.note;
  return [...nearestNotes(charts, handClass), ...(note ? [note] : [])];
}

/** Why a hand, or the whole of them, is played otherwise than the charts do. Null where it isn't. */
export function offCharts({ hands, changed }: PlayedChart, handClass?: string): OffCharts | null {
  if (!changed) return null;
  const folded = (all: ChartReading['hands']) =>
    handClass ? all[handClass]!.fold : sumOf(Object.values(all), ({ fold }) => fold);
  const [was, is] = [folded(changed.usual), folded(hands)];
  return was === is ? null : changed[is < was ? 'more' : 'less'];
}

/** The decision as charts know it. Null where a third player has raised too. */
export const playedSpot = (hand: HandRecord, raisers: readonly number[], player: number): ChartSpot | null =>
  raisers.length < CHART_FAMILIES.length && areInTurn(raisers, player)
    ? chartSpotOf(...decisionOf(hand, raisers, player))
    : null;

/** Says so when a chart is that of another seat. Null when it is the player's own. */
export function borrowedChartNote(
  { scenario, seat, versus }: ChartName,
  own: string,
  others: string | null,
): string | null {
  if (scenario === 'FLAT_VS_OPEN' && seat === 'BTN' && own !== 'BTN') {
    return 'There is no chart for a call from this seat, so the range is that of a call on the button.';
  }
  const isButtonForSmallBlind = (seat === 'BTN' && own === 'SB') || (versus === 'BTN' && others === 'SB');
  return isButtonForSmallBlind
    ? 'There are no charts for a 3-bet between the blinds, so the nearest serve: those of an open on the button.'
    : null;
}
