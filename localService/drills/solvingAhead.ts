import { CONCEPT_SPOTS } from '../../drills/conceptSpots';
import type { SolveQueue } from '../solving/solveQueue';
import { RANK } from '../solving/solves';
import type { Boards } from './boards';
import { fitsOf, freshBoards, newFitsOf } from './dealing';
import { placesFor, type Wish } from './wishes';

/** A player who drills, and what he has had. */
type Drill = {
  name: string;
  wish: Wish;
  /** How many spots of each concept were dealt. */
  counts: Map<string, number>;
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
          const fits = fitsOf(place, wish);
          return [{ concept, place, fresh: freshBoards(boards.ready(place, fits), wish).length }];
        })
        // A river takes longest for whoever has to wait: it may need a flop and a turn before.
        .sort((a, b) => a.fresh - b.fresh || b.place.before.length - a.place.before.length);
      if (!poorest || poorest.fresh >= BOARDS_AHEAD) return;
      const { concept, place } = poorest;
      const solved = await boards.solveOne(place, newFitsOf(place, wish), RANK.ahead, key => {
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
    follow(userId: string, wish: Wish): Pick<Drill, 'counts'> {
      const name = JSON.stringify([userId, { ...wish, excluded: [] }]);
      if (drill?.name !== name) end();
      drill ??= { name, wish, counts: new Map(), isOver: false, isWorking: false, solveKey: null };
      drill.wish = wish;
      clearTimeout(drill.rest);
      drill.rest = setTimeout(end, ENDS_AFTER_MS).unref();
      return drill;
    },
    /** He has his spot, and thinks about it. */
    goOn() {
      const own = drill;
      if (!own || own.isWorking) return;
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
