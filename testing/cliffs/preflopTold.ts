import type { ScriptAction } from '../../handHistory/handRecord';
import { allInWork, knownEquities } from '../../localService/solving/allIns';
import type { ActionKind } from '../../poker/actionCodes';
import { handGridNames } from '../../poker/startingHands';
import type { AllInAnswer } from '../../study/allIn/allInAnswer';
import { allInSpotAt } from '../../study/allIn/allInSpot';
import { heldHands, jamGameAt } from '../../study/allIn/heldHands';
import { equitiesAgainst, type HeldRange, isGame, type JamSolution } from '../../study/allIn/jamOrFold';
import { beyondCharts } from '../../study/preflop/beyondCharts';
import { callPriceAt } from '../../study/preflop/callPrice';
import { offCharts, playedChartAt } from '../../study/preflop/chartAtTable';
import { depthBbOf, preflopTable, raisesBefore } from '../../study/preflop/table';
import { preflopAdvice } from '../../study/preflopAdvice';
import { handOf, type PreflopSpot } from './preflopSpot';

/** What a play wins more than a fold, in big blinds: nobody knows it better than so. */
export type Worth = readonly [least: number, most: number];
export type PreflopTold = {
  potBb: number;
  /** A call takes all his chips, or those of the others. */
  isForAll: boolean;
  /** The very advice that the application gives with each hand: none where a play depends on the others. */
  plays: Record<string, readonly ActionKind[]>;
  /** Null where nothing is known. */
  worthOf: (handClass: string, play: ActionKind) => Worth | null;
};

/** With more chips, the game of all-ins can't tell what several others go on with. */
const MOST_AGAINST_SEVERAL_BB = 40;
/** So much of the stacks a lucky flop may add to the worth of a call. */
const LUCKY_PART = 0.01;

export function tellPreflop(spot: PreflopSpot): PreflopTold {
  const { hand, turn } = handOf(spot);
  const { playerIndex } = hand.actionScript[turn] as ScriptAction;
  const table = preflopTable(hand, turn);
  const raises = raisesBefore(hand, turn);
  const remaining = table.players.filter(({ did }, player) => player !== playerIndex && did !== 'fold');
  const others = remaining.filter(({ did }) => did !== null);
  const allInSpot = allInSpotAt(hand, turn);
  const allIn = allInSpot && allInWork.answerAllIn(allInSpot);
  let solved: JamSolution['jams'] | null | undefined;
  let equities: number[] | undefined;

  return {
    potBb: table.potBb,
    isForAll: allIn?.play === 'call',
    plays: Object.fromEntries(handGridNames.map(name => [name, preflopAdvice(hand, turn, allIn, name)?.plays ?? []])),
    worthOf(handClass, play) {
      if (play === 'fold') return [0, 0];
      if (allIn?.play === 'call') return ofAllInCall(allIn, handClass);
      if (play === 'call' || play === 'check') return ofCall(handClass);
      const jamBb = jams()?.evBb[handGridNames.indexOf(handClass)];
      if (play === 'all-in') return jamBb === undefined ? null : [jamBb, jamBb];
      // Nobody knows how much more a small raise wins than an all-in or a call, but it is made for that.
      return [Math.max(0, jamBb ?? 0, ofCall(handClass)[0]), Number.POSITIVE_INFINITY];
    },
  };

  /** By the equity against the raiser, or anybody, and by what a hand is worth for the price of one raise. */
  function ofCall(handClass: string): Worth {
    // Nobody knows with what an open between two players is raised again.
    if (table.players.length === 2 && raises.length > 1) return [Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY];
    const needed = callPriceAt(hand, turn)?.needed ?? 0;
    const potBb = table.potBb / (1 - needed);
    equities ??= equitiesMet();
    const equity = equities[handGridNames.indexOf(handClass)]!;
    // Later bets bring a good hand much more than its share of the pot. Several others leave less of it, and a limp keeps nobody out.
    const against = raises.length > 0 ? others : remaining;
    const shares = [0.7 * equity ** against.length, 1.1 * equity, equity + 3 * (equity - 0.5)];
    const byPrice = raises.length < 2 ? beyondCharts(hand, turn, handClass)?.callWinsBb : undefined;
    const figuresBb = [...shares.map(share => (share - needed) * potBb), ...(byPrice === undefined ? [] : [byPrice])];
    const [least, most] = [Math.min(...figuresBb), Math.max(...figuresBb) + LUCKY_PART * depthBbOf(table, playerIndex)];
    const charts = playedChartAt(hand, turn);
    // Advice that leaves the charts can't call them to witness.
    if (!charts || offCharts(charts, handClass)) return [least, most];
    // They know more than its price: what they call is worth at least as much as an all-in, and what they don't is worth less.
    return charts.hands[handClass]!.call > 0 ? [least, Number.POSITIVE_INFINITY] : [Number.NEGATIVE_INFINITY, most];
  }

  function equitiesMet(): number[] {
    const raiser = raises.at(-1)?.playerIndex;
    const range = raiser === undefined ? null : rangeOf(raiser);
    const held = isGame(range) ? allInWork.solveJamOrFold(range).jams.range : range;
    return equitiesAgainst(held ?? ANY_TWO, knownEquities());
  }

  /** Also where the application asks for no all-in. */
  function jams() {
    if (solved !== undefined) return solved;
    const isKnown = others.length < 2 || depthBbOf(table, playerIndex) <= MOST_AGAINST_SEVERAL_BB;
    const game = isKnown ? jamGameAt(hand, turn, Number.POSITIVE_INFINITY) : null;
    solved = game && allInWork.solveJamOrFold(game).jams;
    return solved;
  }

  function rangeOf(player: number): HeldRange {
    const { did } = table.players[player]!;
    return did === null || did === 'fold' ? null : heldHands(hand, player, turn).widest;
  }
}

const ANY_TWO = Object.fromEntries(handGridNames.map(name => [name, 1]));

function ofAllInCall({ hands }: AllInAnswer, handClass: string): Worth | null {
  const { evBb, callsBb = [] } = hands[handClass]!;
  if (evBb !== null) return [evBb, evBb];
  return callsBb.length > 0 ? [Math.min(...callsBb), Math.max(...callsBb)] : null;
}
