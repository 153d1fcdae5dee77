import type { DrillPlaySessionConfig } from '../../bridge/service';
import { CONCEPT_SPOTS } from '../../drills/conceptSpots';
import { DRILL_CONCEPTS, defaultDrillPool } from '../../drills/concepts';
import { dealHand } from '../../drills/dealHand';
import type { DrilledHand } from '../../drills/drilledHand';
import { handStart } from '../../drills/handStart';
import { FULL_DECK } from '../../poker/cards';
import { anyOf, type Boards, type Fits, type SolvedBoard } from '../drills/boards';
import { anySuits, dealInTurn, fitsOf, freshBoards } from '../drills/dealing';
import { type DrillPlace, placesFor, type Wish } from '../drills/wishes';
import type { Rank, Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';

type Parts = { boards: Boards; solves: Solves; calls: StudyCalls };
export type HandDealer = ReturnType<typeof createHandDealer>;

/** What a session deals. Its `startStreet` is where the player takes over, not where the decision of a concept lies. */
export type HandWish = { wish: Omit<Wish, 'excluded'>; startStreet: string | null };

/** A board can lack the line of a concept. Then another one is tried. */
const TRIES = 8;

/** Null when nothing can be dealt. */
export function handWishOf(config: DrillPlaySessionConfig): HandWish | null {
  if (config.seedSource === 'signature') return null; // hands are drawn by concepts alone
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

/** Deals whole hands, both players' cards by how often they get to where the player takes over. */
export function createHandDealer({ boards, solves, calls }: Parts) {
  return ({ wish, startStreet }: HandWish, before: readonly DrilledHand[], rank: Rank): Promise<DrilledHand | null> => {
    const counts = new Map<string, number>();
    for (const { concept } of before) counts.set(concept, (counts.get(concept) ?? 0) + 1);
    const own: Wish = { ...wish, excluded: before.map(({ boardSig }) => boardSig) };

    async function dealConcept(concept: string, isSecond: boolean): Promise<DrilledHand | null> {
      const place = handStart(concept, startStreet, Math.random);
      const { played, does } = place;
      const fits = fitsOf(place, own);
      const keyOf = ({ solveKeys }: SolvedBoard) => solveKeys.at(-1)!;
      const useless = new Set<string>();
      for (let tried = 0; tried < TRIES; tried++) {
        const fresh = freshBoards(boards.ready(place, fits), own).filter(board => !useless.has(keyOf(board)));
        const solved = fresh.length > 0 ? anyOf(fresh) : await boards.solveOne(place, fits, rank);
        if (!solved) return null;
        const { artifact } = solves.readArtifact(keyOf(solved))!;
        const drawn = await calls.drawDeal(artifact, { played, ...(isSecond && { does }) });
        if (drawn) {
          const { board, codes } = solved;
          const hand = dealHand(
            { ...drawn, concept, board, codes: [...codes, ...drawn.codes] },
            anySuits(),
            Math.random,
          );
          return { ...hand, dealtAtMs: Date.now() };
        }
        useless.add(keyOf(solved));
      }
      return null;
    }

    const concepts = placesFor(own).map(({ concept }) => concept);
    return dealInTurn(concepts, counts, dealConcept);
  };
}
