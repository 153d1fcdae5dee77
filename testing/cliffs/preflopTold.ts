import type { ScriptAction } from '../../handHistory/handRecord';
import { allInWork, knownEquities } from '../../localService/solving/allIns';
import { handGridNames } from '../../poker/startingHands';
import { allInSpotAt } from '../../study/allIn/allInSpot';
import { heldHands } from '../../study/allIn/heldHands';
import { jamGameOf } from '../../study/allIn/jamGame';
import { equitiesAgainst, type HeldRange, isGame, type JamSolution } from '../../study/allIn/jamOrFold';
import { type PreflopAdvice, preflopAdvice } from '../../study/preflop/advice';
import { beyondCharts } from '../../study/preflop/beyondCharts';
import { callPriceAt } from '../../study/preflop/callPrice';
import { depthBbOf, preflopTable, raisesBefore } from '../../study/preflop/table';
import { handOf, type PreflopSpot } from './preflopSpot';

export type Play = 'fold' | 'check' | 'call' | 'raise' | 'all-in';
export type PreflopTold = {
  potBb: number;
  /** The very advice that the application gives with each hand: none where a play depends on the others. */
  plays: Record<string, Play[]>;
  /**
   * What a play wins more than a fold, roughly: by the game of all-ins, and by the price of a call. Null where nobody knows. A raise is
   * worth what an all-in or a call is at least, or else nobody would make it.
   */
  worthBb: (handClass: string, play: Play) => number | null;
};

/** With more chips, the game of all-ins can't tell what several others go on with. */
const MOST_AGAINST_SEVERAL_BB = 40;
/** After the flop a hand wins so many times its equity: the least and the most that can be hoped for. */
const WON_LATER = [0.8, 1.1] as const;

export function tellPreflop(spot: PreflopSpot): PreflopTold {
  const { hand, turn } = handOf(spot);
  const { playerIndex } = hand.actionScript[turn] as ScriptAction;
  const table = preflopTable(hand, turn);
  const raises = raisesBefore(hand, turn);
  const allInSpot = allInSpotAt(hand, turn);
  const allIn = allInSpot && allInWork.answerAllIn(allInSpot);
  let known: JamSolution['jams'] | null | undefined;

  return {
    potBb: table.potBb,
    plays: Object.fromEntries(handGridNames.map(name => [name, playsOf(preflopAdvice(hand, turn, allIn, name))])),
    worthBb(handClass, play) {
      if (play === 'fold') return 0;
      if (play === 'check') return figureOf(jams()?.checksBb, handClass) ?? callBb(handClass);
      if (play === 'call') return callBb(handClass);
      if (play === 'all-in') return jamBb(handClass);
      const least = [jamBb(handClass), callBb(handClass)].filter(bb => bb !== null);
      return least.length > 0 ? Math.max(0, ...least) : null;
    },
  };

  function callBb(handClass: string): number | null {
    if (allIn?.play === 'call') {
      const { evBb, callsBb = [] } = allIn.hands[handClass]!;
      return evBb ?? surelyWon(callsBb);
    }
    const needed = callPriceAt(hand, turn)?.needed;
    // What a hand is worth beside its price is known for one raise alone.
    if (raises.length < 2 || !needed) return beyondCharts(hand, turn, handClass)?.callWinsBb ?? null;
    const range = rangeOf(raises.at(-1)!.playerIndex);
    if (!range || isGame(range)) return null;
    const equity = figureOf(equitiesAgainst(range, knownEquities()), handClass)!;
    return surelyWon(WON_LATER.map(times => (equity * times - needed) * (table.potBb / (1 - needed))));
  }

  function jamBb(handClass: string): number | null {
    return allIn?.play === 'call' ? callBb(handClass) : figureOf(jams()?.evBb, handClass);
  }

  /** Also where the application asks for no all-in. */
  function jams() {
    if (known !== undefined) return known;
    const others = table.players.filter(({ did }, player) => player !== playerIndex && did !== null && did !== 'fold');
    const isKnown = others.length < 2 || depthBbOf(table, playerIndex) <= MOST_AGAINST_SEVERAL_BB;
    const ranges = table.players.map((_, player) => rangeOf(player));
    const game = isKnown ? jamGameOf(table, playerIndex, ranges) : null;
    known = game && allInWork.solveJamOrFold(game).jams;
    return known;
  }

  function rangeOf(player: number): HeldRange {
    const { did } = table.players[player]!;
    return did === null || did === 'fold' ? null : heldHands(hand, player, turn).widest;
  }
}

const figureOf = (values: ArrayLike<number> | null | undefined, handClass: string) =>
  values?.[handGridNames.indexOf(handClass)] ?? null;

/** What lies between two figures is known where both say the same. */
const surelyWon = (figuresBb: readonly number[]) =>
  Math.max(0, Math.min(...figuresBb)) + Math.min(0, Math.max(...figuresBb));

function playsOf(advice: PreflopAdvice | null): Play[] {
  if (!advice) return [];
  const { headline, play } = advice;
  if (/^It's close/.test(headline)) return ['fold', 'check', 'call', 'all-in'];
  if (/^Check/.test(headline)) return ['check'];
  const words = play ?? /^Rather (call|fold)/.exec(headline)?.[1] ?? '';
  return words
    .split(/, | or /)
    .filter(Boolean)
    .map(word => (/raise|-bet/.test(word) ? 'raise' : (word as Play)));
}
