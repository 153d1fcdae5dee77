/*
 * Picks the hands that illustrate a finding. The board tier of a question is turned into ids of
 * board classes; then the hero's decisions are filtered and ranked in memory, while those of
 * opponents are fetched page by page from a query. Both ways keep one example for a hand and
 * action together, and stop at the limit.
 */
import type { ExampleHand, ExampleQuestion } from '../../bridge/requests';
import type { Connection } from '../database/connection';
import { selectDecisions } from './decisions';
import type { HeroDecisions } from './heroDecisions';
import { prepareDictionaries } from './queries/dictionaries';
import { prepareExampleHands } from './queries/exampleHands';
import type { AsyncRead } from './reads';
import { startOfPeriod } from './startOfPeriod';

/** The hands that show a finding best: those in which most was won or lost. */
export function createInsightExamples(db: Connection, { getHeroDecisions }: HeroDecisions) {
  const { readDictionaries } = prepareDictionaries(db);
  const { findLargestResults, readExampleHands, readHands } = prepareExampleHands(db);

  const getExampleHandsForInsight: AsyncRead<'getExampleHandsForInsight'> = async insight => {
    const { boardTier, limit } = insight;
    const boards = boardTier
      ? [...readDictionaries().boardClasses.values()].filter(({ high_card_tier }) => high_card_tier === boardTier)
      : null;
    // Null means that no tier was asked for, an empty list that no board class has this tier. The
    // second has to end here: further on it would give a null firstBoard and lastBoard, the same
    // as no tier at all.
    if (boards?.length === 0) return [];
    const boardIds = boards?.map(({ id }) => id) ?? null;
    const read = (insight.actorIsHero ?? true) ? examplesOfHero : examplesOfOpponents;
    return read(insight, boardIds, limit ?? 3);
  };

  async function examplesOfHero(insight: ExampleQuestion, boardIds: number[] | null, limit: number) {
    const { actions } = readDictionaries();
    const decisions = await getHeroDecisions();
    const { action, handId, lineNumbers, resultBbX100 } = decisions;
    const rows = selectDecisions(decisions, {
      line: insight.linePrefix ? (lineNumbers.get(insight.linePrefix) ?? []) : null,
      spotType: insight.spotTypeId,
      action: insight.takenActionId,
      boardClass: boardIds,
      since: startOfPeriod(insight.startDate),
    });
    const examples = new Map<string, number>();
    for (const row of largestFirst(rows, resultBbX100)) {
      if (examples.size === limit) break;
      // One hand can appear twice with different actions, but not with the same one. Since the
      // largest come first, the row kept is the one with the larger result.
      const key = `${handId[row]} ${action[row]}`;
      if (!examples.has(key)) examples.set(key, row);
    }
    const found = [...examples.values()];
    const hands = readHands(found.map(row => handId[row]!));
    return found.flatMap((row): ExampleHand | [] => {
      const hand = hands.get(handId[row]!);
      if (!hand) return [];
      return {
        ...hand,
        resultBb: resultBbX100[row]! / 100,
        actionLabel: actions.get(action[row]!) ?? 'UNKNOWN',
        boardCards: null,
      };
    });
  }

  async function examplesOfOpponents(insight: ExampleQuestion, boardIds: number[] | null, limit: number) {
    const { spotTypeId, takenActionId } = insight;
    const filter = {
      spotTypeId: spotTypeId ?? null,
      actionIds: takenActionId ? JSON.stringify([takenActionId].flat()) : null,
      firstBoard: boardIds?.[0] ?? null,
      lastBoard: boardIds?.at(-1) ?? null,
    };
    // A hand may hold the decision twice, or be gone: then the next ones count.
    const examples = new Map<string, ExampleHand>();
    for (let offset = 0; examples.size < limit; offset += EXAMPLES_PER_STEP) {
      const factIds = findLargestResults(filter, offset, EXAMPLES_PER_STEP);
      if (factIds.length === 0) break;
      for (const example of readExampleHands(factIds)) {
        // Setting a key again replaces the example but leaves it in its first place. A page can
        // overshoot the limit, hence the slice below.
        examples.set(`${example.handId} ${example.actionLabel}`, example);
      }
    }
    return [...examples.values()].slice(0, limit);
  }

  return { getExampleHandsForInsight };
}

const EXAMPLES_PER_STEP = 100;

/** The place and the size in one number: plain numbers are sorted ten times as quickly as by a comparison. */
function largestFirst(rows: Uint32Array, results: Int32Array): number[] {
  // With 4 rows, a result of -250 at place 2 gives 250 * 4 + 2 = 1002, and 1002 % 4 leads back to
  // place 2. The place only decides between equal sizes, the later row first. Doubles are exact up
  // to 2^53, enough for about four million rows even with the largest Int32 results.
  const keys = Float64Array.from(rows, (row, place) => Math.abs(results[row]!) * rows.length + place);
  return Array.from(keys.sort().reverse(), key => rows[key % rows.length]!);
}
