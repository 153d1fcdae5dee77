import { randomBytes } from 'node:crypto';
import type { DrillSpot } from '../../bridge/service';
import { CONCEPT_SPOTS, type ConceptSpot } from '../../drills/conceptSpots';
import { boardKeyOf } from '../../drills/grading';
import { dealPreflopSpot } from '../../drills/preflopSpots';
import { drawnFacts } from '../../drills/solvedSpot';
import { flopFits } from '../../drills/spotFilters';
import { SUITS } from '../../poker/cards';
import { canonicalBoard, type SuitMap } from '../../solver/suits';
import { RANK, type Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import { anyOf, type Boards, type Fits, type SolvedBoard } from './boards';
import type { StoredSpot } from './drillStorage';
import type { Jams } from './jams';
import type { SpotStudy } from './spotStudy';
import { type DrillPlace, placesFor, type Wish } from './wishes';

type Parts = { boards: Boards; solves: Solves; calls: StudyCalls; jams: Jams; study: SpotStudy };
export type Dealer = ReturnType<typeof createDealer>;

/** A new spot, and what is stored of it. */
export type DealtSpot = { spot: DrillSpot; stored: StoredSpot };

/** What a drill has had since it began. */
export type DealtBefore = {
  /** How many spots of each concept. */
  counts: Map<string, number>;
  /** Boards in the suits in which they were shown. */
  boards: Set<string>;
};

/** A board can lack the line or the hand that a concept is about. Then another one is tried. */
const TRIES = 8;

export function createDealer({ boards, solves, calls, jams, study }: Parts) {
  async function dealBefore(
    preflop: NonNullable<DrillPlace['preflop']>,
    { excluded }: Wish,
  ): Promise<DealtSpot | null> {
    const jam = await jams(preflop);
    for (let tried = 0; tried < TRIES; tried++) {
      const spot = { ...dealPreflopSpot(preflop, jam, Math.random), _id: newId() };
      if (!excluded.includes(boardKeyOf(spot))) return { spot, stored: { facts: spot, solveKeys: [] } };
    }
    return null;
  }

  async function dealAfter(
    concept: string,
    wish: Wish,
    isSecond: boolean,
    before: DealtBefore,
  ): Promise<DealtSpot | null> {
    const place = CONCEPT_SPOTS.get(concept)!;
    const fits = fitsOf(place, wish);
    const useless = new Set<string>();
    for (let tried = 0; tried < TRIES; tried++) {
      const ready = boards.ready(place, fits).filter(({ board }) => !useless.has(board.join('')));
      const known = leastKnownBoards(ready, wish);
      const solved =
        known.length > 0 ? anyOf(known) : await boards.solveOne(place, newFitsOf(place, wish), RANK.watched);
      if (!solved) return null;
      const { board, codes, solveKeys } = solved;
      const { artifact } = solves.readArtifact(solveKeys.at(-1)!)!;
      const { played, does } = place;
      const drawn = await calls.drawDecision(artifact, { played, ...(isSecond && { does }) });
      if (drawn) {
        const { combo } = drawn;
        const spot = { place, board, codes: [...codes, ...drawn.codes], combo };
        const inSuits = Array.from({ length: TRIES }, () => drawnFacts(spot, anySuits()));
        const made = inSuits.find(({ board }) => !before.boards.has(board!.join(''))) ?? inSuits[0]!;
        before.boards.add(made.board!.join(''));
        const facts = { ...made, _id: newId() };
        const studied = await study(facts, solveKeys);
        if (studied) return { spot: studied.spot, stored: { facts, solveKeys } };
      }
      useless.add(board.join(''));
    }
    return null;
  }

  function isReady({ concept, preflop }: DrillPlace, wish: Wish): boolean {
    if (preflop) return true;
    const place = CONCEPT_SPOTS.get(concept)!;
    return leastKnownBoards(boards.ready(place, fitsOf(place, wish)), wish).length > 0;
  }

  /** Null when none is left. */
  return async (wish: Wish, before: DealtBefore): Promise<DealtSpot | null> => {
    const places = placesFor(wish);
    const dealFrom = (from: readonly DrillPlace[]) =>
      dealInTurn(
        from.map(({ concept }) => concept),
        before.counts,
        (concept, isSecond) => {
          const { preflop } = anyOf(places.filter(place => place.concept === concept));
          return preflop ? dealBefore(preflop, wish) : dealAfter(concept, wish, isSecond, before);
        },
      );
    // Nobody waits for a board of one concept while another has some. It is solved meanwhile, and its turn comes.
    return (await dealFrom(places.filter(place => isReady(place, wish)))) ?? dealFrom(places);
  };
}

/** Deals what was dealt least, and something else where nothing is left of it. `counts` has how often each concept was. */
export async function dealInTurn<Dealt>(
  concepts: readonly string[],
  counts: Map<string, number>,
  deal: (concept: string, isSecond: boolean) => Promise<Dealt | null>,
): Promise<Dealt | null> {
  const countOf = (concept: string) => counts.get(concept) ?? 0;
  const left = new Set(concepts);
  while (left.size > 0) {
    const fewest = Math.min(...[...left].map(countOf));
    const concept = anyOf([...left].filter(slug => countOf(slug) === fewest));
    const isSecond = countOf(concept) % 2 === 1;
    counts.set(concept, countOf(concept) + 1);
    const dealt = await deal(concept, isSecond);
    if (dealt) return dealt;
    left.delete(concept);
  }
  return null;
}

/** Some concepts have flops of their own. */
export const fitsOf =
  ({ texture }: ConceptSpot, wish: Wish): Fits =>
  flop =>
    flopFits(flop, wish) && flopFits(flop, { boardTexture: texture ?? null, highCard: null });

/** What is solved now is nothing that the player has just had, also with other players at the table. */
export const newFitsOf = (place: ConceptSpot, wish: Wish): Fits => {
  const fits = fitsOf(place, wish);
  return board => fits(board) && !wish.excluded.includes(canonicalBoard([...board]).board.join(''));
};

const signatureOf = ({ board }: SolvedBoard) => canonicalBoard(board).board.join('');
const FLOP_LENGTH = 6;

/** After so many spots a board may come back: in other suits and with another hand, nobody knows it again. */
const COMES_BACK_AFTER = 8;
/** After so many the flop of a new turn or river bothers nobody. */
const FLOP_RESTS_FOR = 4;

/**
 * Those that the player knows least: with a new flop, else with a new turn or river, else the one that he had longest ago. So he
 * never waits for a new board while a known one will do.
 */
export function leastKnownBoards(ready: SolvedBoard[], { excluded }: Wish): SolvedBoard[] {
  const spotsSince = (start: string) => {
    const last = excluded.findLastIndex(seen => seen.startsWith(start));
    return last === -1 ? Number.POSITIVE_INFINITY : excluded.length - last;
  };
  const rated = ready
    .map(solved => {
      const signature = signatureOf(solved);
      const sinceFlop = spotsSince(signature.slice(0, FLOP_LENGTH));
      return {
        solved,
        since: spotsSince(signature),
        sinceFlop: Number.isFinite(sinceFlop) ? Math.min(sinceFlop, FLOP_RESTS_FOR) : sinceFlop,
      };
    })
    .filter(({ since }) => since >= COMES_BACK_AFTER)
    .sort((a, b) => compare(b.sinceFlop, a.sinceFlop) || compare(b.since, a.since));
  const [best] = rated;
  return rated
    .filter(({ since, sinceFlop }) => since === best!.since && sinceFlop === best!.sinceFlop)
    .map(({ solved }) => solved);
}

/** Two infinite numbers are equal here: their difference is no number. */
const compare = (a: number, b: number) => (a === b ? 0 : a - b);

/** No flop that the player has just had, also with other cards behind it. */
export const newFlopFitsOf = (place: ConceptSpot, wish: Wish): Fits => {
  const fits = fitsOf(place, wish);
  return board => fits(board) && isNewFlop(canonicalBoard([...board]).board.join(''), wish);
};
const isNewFlop = (signature: string, { excluded }: Wish) =>
  !excluded.some(seen => seen.startsWith(signature.slice(0, FLOP_LENGTH)));

/** Boards that the player has not just had. Whoever has seen the flop alone knows half of a turn. */
export function freshBoards(ready: SolvedBoard[], wish: Wish): SolvedBoard[] {
  const fresh = ready.filter(solved => !wish.excluded.includes(signatureOf(solved)));
  const newFlops = fresh.filter(solved => isNewFlop(signatureOf(solved), wish));
  return newFlops.length > 0 ? newFlops : fresh;
}

const newId = () => randomBytes(12).toString('hex');

export function anySuits(): SuitMap {
  const left = [...SUITS];
  return Object.fromEntries(
    SUITS.map(suit => [suit, left.splice(Math.floor(Math.random() * left.length), 1)[0]!]),
  ) as SuitMap;
}
