import { CONCEPT_SPOTS } from '../../drills/conceptSpots';
import type { SolveQueue } from '../solving/solveQueue';
import { RANK } from '../solving/solves';
import type { Boards, Fits } from './boards';
import { type DealtBefore, type DealtSpot, newFitsOf, newFlopFitsOf } from './dealing';
import { placesFor, type Wish } from './wishes';

/** A player who drills, and what he has had. */
export type Drill = DealtBefore & {
  name: string;
  wish: Wish;
  /** His next spot, while it is dealt and until he asks for it. */
  next: Promise<DealtSpot | null> | null;
  isOver: boolean;
  isWorking: boolean;
  /** What is being solved for it. */
  solveKey: string | null;
  rest?: NodeJS.Timeout;
};

/** Nobody says when a drill ends. Who has asked for nothing for so long has gone. */
const ENDS_AFTER_MS = 3 * 60_000;
/** So many boards of each concept are there before he needs them. */
const BOARDS_AHEAD = 8;
/** With fewer, flops that he knows get other turns and rivers first: that takes a tenth of the time. */
const BOARDS_AT_ONCE = 4;

/** Solves boards for the running drill while its player thinks, behind everything that somebody waits for. */
export function startSolvingAhead({ boards, queue }: { boards: Boards; queue: SolveQueue }) {
  let drill: Drill | null = null;

  async function work(own: Drill) {
    const barren = new Set<string>();
    while (!own.isOver) {
      const { wish } = own;
      const [poorest] = [...new Set(placesFor(wish).map(({ concept }) => concept))]
        .flatMap(concept => {
          const place = CONCEPT_SPOTS.get(concept);
          if (!place || barren.has(concept)) return [];
          const countOf = (fits: Fits) => boards.ready(place, fits).length;
          const isShort = countOf(newFitsOf(place, wish)) < BOARDS_AT_ONCE;
          const fits = (isShort ? newFitsOf : newFlopFitsOf)(place, wish);
          return [{ concept, place, fits, isShort, fresh: countOf(fits) }];
        })
        // A river takes longest for whoever has to wait: it may need a flop and a turn before.
        .sort(
          (a, b) =>
            Number(b.isShort) - Number(a.isShort) || a.fresh - b.fresh || b.place.before.length - a.place.before.length,
        );
      if (!poorest || poorest.fresh >= BOARDS_AHEAD) return;
      const { concept, place, fits } = poorest;
      const solved = await boards.solveOne(place, fits, RANK.ahead, key => {
        own.solveKey = key;
      });
      own.solveKey = null;
      if (!solved) barren.add(concept);
    }
  }

  function end() {
    if (!drill) return;
    clearTimeout(drill.rest);
    drill.isOver = true;
    if (drill.solveKey) queue.withdraw(drill.solveKey);
    drill = null;
  }

  return {
    /** The drill that asks for another spot. One with other concepts or filters is a new one. */
    follow(userId: string, wish: Wish): Drill {
      const name = JSON.stringify([userId, { ...wish, excluded: [] }]);
      if (drill?.name !== name) end();
      drill ??= {
        name,
        wish,
        counts: new Map(),
        boards: new Set(),
        next: null,
        isOver: false,
        isWorking: false,
        solveKey: null,
      };
      drill.wish = wish;
      clearTimeout(drill.rest);
      drill.rest = setTimeout(end, ENDS_AFTER_MS).unref();
      return drill;
    },
    /** He has his spot, and thinks about it. */
    goOn(own: Drill) {
      if (own.isOver || own.isWorking) return;
      own.isWorking = true;
      work(own)
        .catch(error => {
          if (!own.isOver) console.error('[LocalService] Boards for a drill could not be solved (non-fatal):', error);
        })
        .finally(() => {
          own.isWorking = false;
        });
    },
    stop: end,
  };
}
