import type { DrillPlaySessionConfig } from '../../bridge/service';
import { CONCEPT_SPOTS, type ConceptSpot } from '../../drills/conceptSpots';
import { DRILL_CONCEPTS, defaultDrillPool } from '../../drills/concepts';
import { dealHand } from '../../drills/dealHand';
import type { DrilledHand } from '../../drills/drilledHand';
import type { HandFunction } from '../../drills/handFunction';
import { handStart } from '../../drills/handStart';
import { dealOfSignature } from '../../drills/planSignature';
import type { DrillSignature } from '../../drills/trainingPlan';
import { FULL_DECK } from '../../poker/cards';
import type { Boards, Fits, SolvedBoard } from '../drills/boards';
import { anySuits, dealInTurn, fitsOf, freshBoards } from '../drills/dealing';
import { type DrillPlace, placesFor, type Wish } from '../drills/wishes';
import { RANK, type Rank, type Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';

type Parts = { boards: Boards; solves: Solves; calls: StudyCalls };
export type HandDealer = ReturnType<typeof createHandDealer>;

/** What a session deals. Its `startStreet` is where the player takes over, not where the decision of a concept lies. */
export type HandWish = { wish: Omit<Wish, 'excluded'>; startStreet: string | null; handFunction?: HandFunction };

/** Null when nothing can be dealt. */
export function handWishOf(config: DrillPlaySessionConfig): HandWish | null {
  if (config.seedSource === 'signature') return signatureWish(config.signature ?? {});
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

function signatureWish(signature: DrillSignature): HandWish | null {
  const deal = dealOfSignature(signature);
  if (!deal) return null;
  const { concepts, handFunction } = deal;
  const anything = { format: null, boardTexture: null, highCard: null, heroPos: null, villainPos: null };
  return { wish: { ...anything, concepts, stackDepth: null, startStreet: null }, startStreet: null, handFunction };
}

const isAnyFlop = (fits: Fits) =>
  FULL_DECK.some((high, i) =>
    FULL_DECK.slice(0, i).some((middle, j) => FULL_DECK.slice(0, j).some(low => fits([high, middle, low]))),
  );

/** How a board is found for a hand. */
type Finding = (place: ConceptSpot, fits: Fits, own: Wish) => SolvedBoard[] | Promise<SolvedBoard[]>;

/** A new board can lack the line of a concept. Then another one is solved. */
const TRIES = 4;

/** Who waits for his hand rather plays on a board that he knows than wait for a new one. Who only asks waits for none. */
type Haste = 'awaited' | 'asked' | 'ahead';

/** Deals whole hands, both players' cards by how often they get to where the player takes over. */
export function createHandDealer({ boards, solves, calls }: Parts) {
  const fresh: Finding = (place, fits, own) => freshBoards(boards.ready(place, fits), own);
  const known: Finding = (place, fits) => boards.ready(place, fits);
  const solved = (rank: Rank): Finding[] =>
    Array(TRIES).fill(async (place: ConceptSpot, fits: Fits) => (await boards.solveOne(place, fits, rank)) ?? []);
  /** All concepts are tried in one way before the next. What is dealt ahead takes them in turn, unless any will do. */
  const findingsFor = (haste: Haste, isAnyConcept: boolean): Finding[][] =>
    ({
      awaited: [[fresh], [known], solved(RANK.watched)],
      asked: [[known]],
      ahead: isAnyConcept ? [[fresh], solved(RANK.ahead)] : [[fresh, ...solved(RANK.ahead)]],
    })[haste];

  return async (
    { wish, startStreet, handFunction }: HandWish,
    before: readonly DrilledHand[],
    haste: Haste,
  ): Promise<DrilledHand | null> => {
    const own: Wish = { ...wish, excluded: before.map(({ boardSig }) => boardSig) };
    const concepts = placesFor(own).map(({ concept }) => concept);

    async function dealConcept(concept: string, isSecond: boolean, findings: Finding[]): Promise<DrilledHand | null> {
      const place = handStart(concept, startStreet, Math.random);
      const { played, does } = place;
      const fits = fitsOf(place, own);
      for (const find of findings) {
        const left = [await find(place, fits, own)].flat();
        while (left.length > 0) {
          const { board, codes, solveKeys } = left.splice(Math.floor(Math.random() * left.length), 1)[0]!;
          const { artifact } = solves.readArtifact(solveKeys.at(-1)!)!;
          const drawn = await calls.drawDeal(
            artifact,
            handFunction ? { played, handFunction } : { played, ...(isSecond && { does }) },
          );
          if (!drawn) continue; // this board lacks the line of the concept, or the hand
          const deal = { ...drawn, concept, board, codes: [...codes, ...drawn.codes] };
          return { ...dealHand(deal, anySuits(), Math.random), dealtAtMs: Date.now() };
        }
      }
      return null;
    }

    for (const findings of findingsFor(haste, handFunction !== undefined)) {
      const counts = new Map<string, number>();
      for (const { concept } of before) counts.set(concept, (counts.get(concept) ?? 0) + 1);
      const dealt = await dealInTurn(concepts, counts, (concept, isSecond) => dealConcept(concept, isSecond, findings));
      if (dealt) return dealt;
    }
    return null;
  };
}
