import type { ConceptSpot } from '../../drills/conceptSpots';
import { type DrillLine, flopOfLine } from '../../drills/drillLines';
import { type Card, FULL_DECK } from '../../poker/cards';
import type { StreetProblem } from '../../solver/street';
import { canonicalBoard } from '../../solver/suits';
import type { State } from '../ground/state';
import type { SolveQueue } from '../solving/solveQueue';
import type { Rank, Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import { lineNameOf, readStock } from './stock';

export type Boards = ReturnType<typeof openBoards>;

/** A solved street on which spots can be dealt, in the suits of its solves. */
export type SolvedBoard = {
  board: Card[];
  /** Of all actions since the flop. */
  codes: string[];
  /** One for each street. The last is that of the board. */
  solveKeys: string[];
};

type BoardPlace = Pick<ConceptSpot, 'line' | 'before'>;
/** What the drill wants of a flop. */
export type Fits = (board: readonly Card[]) => boolean;
type Parts = { state: State; solves: Solves; queue: SolveQueue; calls: StudyCalls };

/** What is to be solved, and what leads there. */
type NextBoard = { problem: StreetProblem; codes: string[]; parents: string[] };

/** A line that is hardly ever played leads to no next street, so another board is tried. */
const TRIES = 5;

/** The stock, and everything that was solved for drills since. */
export function openBoards({ state, solves, queue, calls }: Parts) {
  const insert = state.prepare(
    'INSERT OR IGNORE INTO drill_boards (solve_key, line, played, drawn) VALUES (?, ?, ?, ?)',
  );
  const read = state.prepare<[line: string, played: string], { drawn: string }>(
    'SELECT drawn FROM drill_boards WHERE line = ? AND played = ?',
  );
  /** What is being solved, by line and streets. */
  const underWay = new Map<string, { problem: StreetProblem; solved: Promise<SolvedBoard | null> }>();
  const names = new Map<DrillLine, { flop: string; later: string }>();

  const problemOn = (line: DrillLine, flop: Card[]) => flopOfLine(line, flop).problem;

  function nameOf({ line, before }: BoardPlace): string {
    const { flop, later } = names.get(line) ?? openLine(line);
    return before.length === 0 ? flop : later;
  }

  /** Takes over what the stock has of a line. */
  function openLine(line: DrillLine) {
    const opened = { flop: lineNameOf(line, []), later: lineNameOf(line, ['later']) };
    names.set(line, opened);
    for (const stocked of readStock().filter(board => Object.values(opened).includes(board.line))) {
      const { board, codes, solveKeys, before, flopName, stackChips } = stocked;
      const solveKey = solveKeys.at(-1)!;
      if (solves.find(solveKey)?.status !== 'ready') solves.keep(solveKey, stocked);
      if (flopName) solves.nameFlop(flopName, stackChips, solveKey);
      store({ line, before }, { board, codes, solveKeys });
    }
    return opened;
  }

  const store = (place: BoardPlace, solved: SolvedBoard) =>
    void insert.run(solved.solveKeys.at(-1), nameOf(place), place.before.join('/'), JSON.stringify(solved));

  const ready = (place: BoardPlace, fits: Fits): SolvedBoard[] =>
    read
      .all(nameOf(place), place.before.join('/'))
      .map(({ drawn }): SolvedBoard => JSON.parse(drawn))
      .filter(({ board }) => fits(board));

  /**
   * Solves one board more, or waits for one that is under way. `tellKey` hears what the queue is asked for. Null where nothing
   * fits or the solve was withdrawn.
   */
  async function solveOne(
    place: BoardPlace,
    fits: Fits,
    rank: Rank,
    tellKey: (key: string) => void = () => {},
  ): Promise<SolvedBoard | null> {
    const name = [place.line, ...place.before].join('/');
    const running = underWay.get(name);
    if (running && fits(running.problem.board)) {
      tellKey(queue.request(running.problem, rank));
      return running.solved;
    }
    const next = place.before.length === 0 ? newFlop(place, fits) : await nextStreet(place, fits, rank, tellKey);
    if (!next) return null;
    const key = queue.request(next.problem, rank);
    tellKey(key);
    const solved = finish(place, next, key);
    underWay.set(name, { problem: next.problem, solved });
    try {
      return await solved;
    } finally {
      if (underWay.get(name)?.solved === solved) underWay.delete(name);
    }
  }

  async function finish(place: BoardPlace, { problem, codes, parents }: NextBoard, key: string) {
    await queue.finished(key);
    const { artifact } = solves.readArtifact(key) ?? {};
    if (!artifact) return null;
    // Spots are dealt from what is kept, so that they read the same ever after.
    solves.keep(key, await calls.packSolve(artifact));
    const solved = { board: problem.board, codes, solveKeys: [...parents, key] };
    store(place, solved);
    return solved;
  }

  function newFlop({ line }: BoardPlace, fits: Fits): NextBoard | null {
    const known = new Set(ready({ line, before: [] }, fits).map(({ board }) => board.join('')));
    for (let tried = 0; tried < 5000; tried++) {
      const flop = [anyOf(FULL_DECK), anyOf(FULL_DECK), anyOf(FULL_DECK)];
      const isNew = new Set(flop).size === 3 && fits(flop) && !known.has(canonicalBoard(flop).board.join(''));
      if (isNew) return { problem: problemOn(line, flop), codes: [], parents: [] };
    }
    return null;
  }

  async function nextStreet(
    { line, before }: BoardPlace,
    fits: Fits,
    rank: Rank,
    tellKey: (key: string) => void,
  ): Promise<NextBoard | null> {
    const earlier: BoardPlace = { line, before: before.slice(0, -1) };
    for (let tried = 0; tried < TRIES; tried++) {
      const known = ready(earlier, fits);
      const parent = known.length > 0 ? anyOf(known) : await solveOne(earlier, fits, rank, tellKey);
      if (!parent) return null;
      const { artifact } = solves.readArtifact(parent.solveKeys.at(-1)!)!;
      const drawn = await calls.drawNextStreet(artifact, before.at(-1)!);
      if (drawn) return { ...drawn, codes: [...parent.codes, ...drawn.codes], parents: parent.solveKeys };
    }
    return null;
  }

  return { ready, solveOne };
}

export const anyOf = <Item>(items: readonly Item[]) => items[Math.floor(Math.random() * items.length)]!;
