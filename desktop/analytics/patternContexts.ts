/*
 * Puts together the pattern contexts of the hero and of his opponents from the counts in
 * `patterns`. The hero's decisions come from a shared source and can be cut to a period; an
 * opponent's are read by his name. Both contexts go through the patterns cache, the opponent's in
 * several steps that share one reading of his decisions. The single breakdowns further down read
 * and count anew on each call, without that cache.
 */
import type { VillainShowdownByLine } from '../../bridge/requests';
import { EMPTY_CONTEXT, type ShowdownByLine, type VillainPatternsContext } from '../../insights/patternsContext';
import type { Connection } from '../database/connection';
import { addDecisions, createDecisions, takeDecisions } from './decisionColumns';
import { type Decisions, selectDecisions } from './decisions';
import type { HeroDecisions } from './heroDecisions';
import {
  countBoardSlices,
  countBoards,
  countLines,
  countPlayerRows,
  countPositions,
  countPotFamilySlices,
  countRange,
  countShowdowns,
  countShownLines,
  countSizeSlices,
  countSpots,
  countStackSlices,
  countStreets,
} from './patterns';
import type { createPatternsCache } from './patternsCache';
import { prepareDecisions } from './queries/decisions';
import { type Dictionaries, prepareDictionaries } from './queries/dictionaries';
import { prepareFacts } from './queries/facts';
import type { AsyncRead, Read } from './reads';
import { findShowdownExamples } from './showdownExamples';
import { startOfPeriod } from './startOfPeriod';

/** From how many decisions on a line tells something. Opponents are met less often than the hero meets himself. */
const LEAST_OF_HERO = { line: 8, board: 5 };
const LEAST_OF_VILLAIN = { line: 5, board: 3 };
/** Asked for on its own, a breakdown of lines is a little shorter. */
const MOST_LINES_ALONE = 200;

/** What the patterns of the hero and of his opponents are judged by, as a whole and part by part. */
export function createPatternContexts(
  db: Connection,
  { getHeroDecisions }: HeroDecisions,
  { readPatterns, readPatternsInSteps }: ReturnType<typeof createPatternsCache>,
) {
  const facts = prepareDecisions(db);
  const { readDictionaries } = prepareDictionaries(db);
  const { getHandsForClassification } = prepareFacts(db);

  const getHeroPatternsContext: AsyncRead<'getHeroPatternsContext'> = async startDate => {
    // Awaited before the cache is asked, because the function that counts is synchronous and
    // cannot wait for them itself.
    const all = await getHeroDecisions();
    // The start date is part of the key, so each period has its own entry and the whole time has
    // one with nothing after the colon.
    return readPatterns(`hero:${startDate ?? ''}`, () => {
      const since = startOfPeriod(startDate);
      // Without a start the columns are used as they are, and nothing has to be picked out of
      // them.
      const decisions = since === null ? all : takeDecisions(all, selectDecisions(all, { since }));
      const words = readDictionaries();
      return {
        ...EMPTY_CONTEXT,
        spots: countSpots(decisions, words),
        potFamilySlices: countPotFamilySlices(decisions, words),
        lineData: countLines(decisions, words, { least: LEAST_OF_HERO }),
        boardSlices: countBoardSlices(decisions, words),
      };
    });
  };

  // Reads from the database on each call. Whoever needs several counts should read once and hand
  // the result on, as the steps below do.
  function readDecisionsOf(name: string) {
    const decisions = createDecisions();
    addDecisions(decisions, facts.readDecisionsOf(name));
    return decisions;
  }

  function showdownsByLine(name: string, decisions: Decisions, words: Dictionaries) {
    return {
      aggregated: countShownLines(decisions, words),
      examples: findShowdownExamples(decisions, words, { name, readHands: getHandsForClassification }),
    };
  }

  const getVillainPatternsContext: AsyncRead<'getVillainPatternsContext'> = async (name, mode) => {
    let known: { decisions: Decisions; words: Dictionaries } | undefined;
    // Nothing is read until a step runs. The first one reads decisions and words, and the later
    // ones find them in `known`, so all parts of a context rest on the same decisions.
    const read = () => (known ??= { decisions: readDecisionsOf(name), words: readDictionaries() });
    /** A step of its own: others are answered in between. */
    const step =
      (count: (decisions: Decisions, words: Dictionaries) => Partial<VillainPatternsContext>) =>
      (): Partial<VillainPatternsContext> =>
        count(read().decisions, read().words);

    // These parts belong to both modes. They come first in the full context, too.
    const summary = [
      step((decisions, words) => ({ spots: countSpots(decisions, words) })),
      step((decisions, words) => ({
        streetAggression: countStreets(decisions),
        positionProfile: countPositions(decisions, words),
      })),
    ];
    // Only the full context has these. In a summary they keep the empty values they start with.
    const rest = [
      step((decisions, words) => ({ boardSlices: countBoardSlices(decisions, words) })),
      step((decisions, words) => ({
        sizeSlices: countSizeSlices(decisions, words),
        stackSlices: countStackSlices(decisions, words),
        potFamilySlices: countPotFamilySlices(decisions, words),
      })),
      step((decisions, words) => ({ lineData: countLines(decisions, words, { least: LEAST_OF_VILLAIN }) })),
      step((decisions, words) => ({
        showdownProfile: countShowdowns(decisions, words),
        showdownByLine: withoutDetails(showdownsByLine(name, decisions, words)),
      })),
    ];
    // Any mode but 'summary' is treated as full and shares its entry: a call without a mode and
    // one with 'full' both use a key that ends in `:full`.
    const isSummary = mode === 'summary';
    // `EMPTY_CONTEXT` is completed with the two lists that only an opponent has, so a reader finds
    // a list even where no step has filled it.
    return readPatternsInSteps<VillainPatternsContext>(
      `villain:${name}:${isSummary ? mode : 'full'}`,
      { ...EMPTY_CONTEXT, streetAggression: [], positionProfile: [] },
      isSummary ? summary : [...summary, ...rest],
    );
  };

  /** What the insights about a player are made of. */
  function countRowsOf(name: string, decisions: Decisions) {
    const words = readDictionaries();
    // Handed on as a function, so the hands are searched only when the showdowns are asked for.
    // The name serves this search alone; all counts come from the decisions passed in, which may
    // be just a part of his.
    const findExamples = () => findShowdownExamples(decisions, words, { name, readHands: getHandsForClassification });
    return countPlayerRows(decisions, words, { least: LEAST_OF_VILLAIN, findExamples });
  }

  const getVillainSpotBreakdown: Read<'getVillainSpotBreakdown'> = name =>
    countSpots(readDecisionsOf(name), readDictionaries());
  const getVillainPositionProfile: Read<'getVillainPositionProfile'> = name =>
    countPositions(readDecisionsOf(name), readDictionaries());
  const getVillainStreetAggression: Read<'getVillainStreetAggression'> = name => countStreets(readDecisionsOf(name));
  // Same limits as in the full context, but cut after 200 lines, where `countLines` would
  // otherwise keep 250.
  const getVillainLineBreakdown: Read<'getVillainLineBreakdown'> = name =>
    countLines(readDecisionsOf(name), readDictionaries(), { least: LEAST_OF_VILLAIN, mostLines: MOST_LINES_ALONE });
  const getVillainShowdownProfile: Read<'getVillainShowdownProfile'> = name =>
    countShowdowns(readDecisionsOf(name), readDictionaries());
  // Here the spot at the end of a line and examples without cards stay in; the full context takes
  // them out with `withoutDetails`.
  const getVillainShowdownByLine: Read<'getVillainShowdownByLine'> = name =>
    showdownsByLine(name, readDecisionsOf(name), readDictionaries());
  const getVillainBoardBreakdown: Read<'getVillainBoardBreakdown'> = name =>
    countBoards(readDecisionsOf(name), readDictionaries());
  // The only breakdown that needs more than a name: it covers what he did before the flop from one
  // position.
  const getVillainPositionRange: Read<'getVillainPositionRange'> = (name, positionId) =>
    countRange(readDecisionsOf(name), readDictionaries(), positionId);

  return {
    getHeroPatternsContext,
    getVillainPatternsContext,
    countRowsOf,
    readDecisionsOf,
    getVillainSpotBreakdown,
    getVillainPositionProfile,
    getVillainPositionRange,
    getVillainStreetAggression,
    getVillainBoardBreakdown,
    getVillainLineBreakdown,
    getVillainShowdownProfile,
    getVillainShowdownByLine,
  };
}

/** In a context a line does not say where it ended, and cards that were not found are missing. */
const withoutDetails = ({ aggregated, examples }: VillainShowdownByLine): ShowdownByLine => ({
  aggregated: aggregated.map(({ termSpotTypeId, ...line }) => line),
  examples: examples.map(({ villainCards, ...example }) => (villainCards ? { ...example, villainCards } : example)),
});
