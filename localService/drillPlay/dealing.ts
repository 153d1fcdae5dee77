import type { DrillPlaySessionConfig } from '../../bridge/service';
import { CONCEPT_SPOTS, type ConceptSpot } from '../../drills/conceptSpots';
import { DRILL_CONCEPTS, defaultDrillPool } from '../../drills/concepts';
import { dealHand } from '../../drills/dealHand';
import type { WantedDecision } from '../../drills/drawFromSolve';
import type { DrilledHand } from '../../drills/drilledHand';
import { handStart } from '../../drills/handStart';
import { dealOfSignature, type SignatureDeal } from '../../drills/planSignature';
import { FULL_DECK } from '../../poker/cards';
import { canonicalBoard } from '../../solver/suits';
import type { Boards, Fits, SolvedBoard } from '../drills/boards';
import { anySuits, dealInTurn, fitsOf, freshBoards } from '../drills/dealing';
import { type DrillPlace, placesFor, type Wish } from '../drills/wishes';
import { RANK, type Rank, type Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';

type Parts = { boards: Boards; solves: Solves; calls: StudyCalls };
export type HandDealer = ReturnType<typeof createHandDealer>;

/** What a session deals. Its `startStreet` is where the player takes over, not where the decision of a concept lies. */
export type ConceptWish = { wish: Omit<Wish, 'excluded'>; startStreet: string | null };
export type HandWish = ConceptWish | SignatureDeal;

/** Null when nothing can be dealt. */
export function handWishOf(config: DrillPlaySessionConfig): HandWish | null {
  if (config.seedSource === 'signature') return dealOfSignature(config.signature ?? {});
  const choice = (value: unknown) => (typeof value === 'string' && value !== 'all' && value ? value : null);
  const asked = [config.conceptIds ?? [], config.conceptId ?? []].flat().filter(slug => slug !== 'random');
  const concepts = asked.length > 0 ? [...new Set(asked)] : defaultDrillPool('full-hand', new Set());
  const wish = {
    concepts: concepts.filter(slug => DRILL_CONCEPTS.get(slug)?.fullHandReady),
    format: choice(config.format),
    boardTexture: choice(config.boardTexture),
    highCard: choice(config.highCard),
    heroPos: choice(config.heroPos),
    villainPos: choice(config.villainPos),
    stackDepth: choice(config.stackDepth),
    startStreet: null,
  };
  const startStreet = choice(config.startStreet);
  const hasFlop = ({ concept }: DrillPlace) =>
    isAnyFlop(fitsOf(CONCEPT_SPOTS.get(concept)!, { ...wish, excluded: [] }));
  const isDealt = startStreet !== 'preflop' && placesFor({ ...wish, excluded: [] }).some(hasFlop);
  return isDealt ? { wish, startStreet } : null;
}

const isAnyFlop = (fits: Fits) =>
  FULL_DECK.some((high, i) =>
    FULL_DECK.slice(0, i).some((middle, j) => FULL_DECK.slice(0, j).some(low => fits([high, middle, low]))),
  );

/** How a board is found for a hand. */
type Finding = (place: ConceptSpot, fits: Fits, own: Wish) => SolvedBoard[] | Promise<SolvedBoard[]>;

/** A new board can lack the line of a concept. Then another one is solved. */
const TRIES = 4;

/** Who waits for his hand rather plays on a board that he knows than wait for a new one. */
type Haste = 'awaited' | 'ahead';

/** Deals whole hands, both players' cards by how often they get to where the player takes over. */
export function createHandDealer({ boards, solves, calls }: Parts) {
  const fresh: Finding = (place, fits, own) => freshBoards(boards.ready(place, fits), own);
  const known: Finding = (place, fits) => boards.ready(place, fits);
  const solved = (rank: Rank): Finding[] =>
    Array(TRIES).fill(async (place: ConceptSpot, fits: Fits) => (await boards.solveOne(place, fits, rank)) ?? []);
  /** All concepts are tried in one way before the next. What is dealt ahead takes them in turn. */
  const findingsFor = (haste: Haste): Finding[][] =>
    haste === 'awaited' ? [[fresh], [known], solved(RANK.watched)] : [[fresh, ...solved(RANK.ahead)]];

  /** Null where the board lacks the line of the place, or the hand. */
  async function dealOn(
    { board, codes, solveKeys }: SolvedBoard,
    place: ConceptSpot,
    wanted: Omit<WantedDecision, 'played'>,
  ): Promise<DrilledHand | null> {
    const { artifact } = solves.readArtifact(solveKeys.at(-1)!)!;
    const drawn = await calls.drawDeal(artifact, { played: place.played, ...wanted });
    if (!drawn) return null;
    const deal = { ...drawn, place, board, codes: [...codes, ...drawn.codes] };
    return { ...dealHand(deal, anySuits(), Math.random), dealtAtMs: Date.now() };
  }

  async function dealConcepts({ wish, startStreet }: ConceptWish, before: readonly DrilledHand[], haste: Haste) {
    const own: Wish = { ...wish, excluded: before.map(({ boardSig }) => boardSig) };
    const concepts = placesFor(own).map(({ concept }) => concept);

    async function dealConcept(concept: string, isSecond: boolean, findings: Finding[]): Promise<DrilledHand | null> {
      const place = handStart(concept, startStreet, Math.random);
      const fits = fitsOf(place, own);
      for (const find of findings) {
        for (const solved of inAnyOrder([await find(place, fits, own)].flat())) {
          const hand = await dealOn(solved, place, isSecond ? { does: place.does } : {});
          if (hand) return hand;
        }
      }
      return null;
    }

    for (const findings of findingsFor(haste)) {
      const counts = new Map<string, number>();
      for (const { concept } of before) counts.set(concept, (counts.get(concept) ?? 0) + 1);
      const dealt = await dealInTurn(concepts, counts, (concept, isSecond) => dealConcept(concept, isSecond, findings));
      if (dealt) return dealt;
    }
    return null;
  }

  /** Each kind lies on boards that are solved, though on few: so flops take turns, then boards, whatever the place. */
  async function dealKind({ places, handFunction, does }: SignatureDeal, before: readonly DrilledHand[]) {
    const timesDealt = (start: string) => before.filter(({ boardSig }) => boardSig.startsWith(start)).length;
    const ready = places.flatMap(place =>
      boards
        .ready(place, () => true)
        .map(solved => {
          const signature = canonicalBoard(solved.board).board.join('');
          return { place, solved, onFlop: timesDealt(signature.slice(0, 6)), onBoard: timesDealt(signature) };
        }),
    );
    // Some flops have no hand of the kind with which that is right.
    const wishes = before.length % 2 === 1 ? [{ handFunction, does }, { handFunction }] : [{ handFunction }];
    const tries = wishes.flatMap((wanted, rank) => inAnyOrder(ready).map(board => ({ ...board, wanted, rank })));
    tries.sort((a, b) => a.onFlop - b.onFlop || a.rank - b.rank || a.onBoard - b.onBoard);
    for (const { place, solved, wanted } of tries) {
      const hand = await dealOn(solved, place, wanted);
      if (hand) return hand;
    }
    return null;
  }

  return (wish: HandWish, before: readonly DrilledHand[], haste: Haste): Promise<DrilledHand | null> =>
    'places' in wish ? dealKind(wish, before) : dealConcepts(wish, before, haste);
}

const inAnyOrder = <Item>(items: readonly Item[]): Item[] =>
  items
    .map(item => ({ item, at: Math.random() }))
    .sort((a, b) => a.at - b.at)
    .map(({ item }) => item);
