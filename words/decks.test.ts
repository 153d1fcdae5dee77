/*
 * Runs the code that fills the decks on made-up facts, with a spy on the filling functions, and
 * then compares the recorded calls with the JSON files. The tell functions hand nothing back: what
 * they leave behind is the recorded calls, so their order is free, but they must all run before
 * the calls are read. Two checks follow, that the slots of a filled text had words and that the
 * deck texts with slots were filled at all. A text that the made-up facts don't reach fails the
 * second.
 */
import { expect, test, vi } from 'vitest';
import { ARCHETYPE_PERSONAS, buildArchetypeCard } from '../insights/archetypes/archetypeTables';
import { composeInsight, NARRATIVE_BUILDERS } from '../insights/findings/composeInsight';
import insightHeadlines from '../insights/findings/data/insightHeadlines.json';
import { buildInsightEvidence, buildInsightMetric, type InsightFinding } from '../insights/findings/finding';
import heroPatternRules from '../insights/hero/data/heroPatternRules.json';
import { synthesizeVerdict } from '../insights/hero/verdict';
import { synthesizeExploits } from '../insights/opponents/synthesizeExploits';
import { CORRELATION_PATTERNS, makePatternRules } from '../insights/patterns/correlationPatterns';
import type { PatternEvalContext, PatternTexts } from '../insights/patterns/patternRule';
import { POOL_HOTSPOTS } from '../insights/pool/hotspots';
import { lineStoryOf } from '../insights/pool/lineStories';
import storyTexts from '../insights/sessions/night/data/storyTexts.json';
import { buildSessionStory, type StoryFacts } from '../insights/sessions/night/sessionStory';
import chartScenarioTexts from '../poker/data/chartScenarioTexts.json';
import { chartLine } from '../poker/preflopCharts';
import { solverTagPhrase } from '../reads/annotations/tagPhrase';
import tagPhrases from '../reads/data/tagPhrases.json';
import { buildFiredReads } from '../reads/fired/firedReads';
import { MECHANISMS } from '../reads/mechanisms/composeLead';
import { mechanismContext } from '../reads/mechanisms/mechanism';
import { plainLead } from '../reads/mechanisms/plainLead';
import { buildReadOutlook } from '../reads/outlook/buildReadOutlook';
import { buildNextStreetChips } from '../reads/outlook/nextCards';
import { readDecision } from '../reads/readDecision';
import { classifyReadWord } from '../reads/readWord/readWord';
import { describeSolverTag } from '../reads/tags/describeSolverTag';
import { normalizeSolverTag } from '../reads/tags/solverTagInfo';
import { buildRangeReadContext } from '../reads/wholeRange/rangeContext';
import { lineIdentity, strategicIdentity } from '../reads/wholeRange/rangeIdentity';
import { evidenceFor, RANGE_MECHANISMS } from '../reads/wholeRange/rangeMechanisms';
import { buildRangeReads } from '../reads/wholeRange/rangeReads';
import { responseHeadline, responsePhrase, tierResponses } from '../reads/wholeRange/responses';
import type { SolverTag } from '../readWorker/tags/solverTag';
import { createRandom } from '../testing/hands/random';
import { writeChain } from '../testing/writtenChain';
import { writeNodeRead } from '../testing/writtenNodeRead';
import { fillKnownParts, fillText, slotsIn } from './fillText';

// With this option the real functions still run, and their calls are recorded beside. When
// fillKnownParts calls fillText inside their own module, the spy doesn't see it, so the calls of
// both have to be read below.
vi.mock('./fillText', { spy: true });

/** All data files but those of the main process, where braces stand for folders, and what players write for the tools to learn from. */
const files = import.meta.glob(['../**/*.json', '!../{build,desktop,tools}/**'], { eager: true, import: 'default' });

/**
 * On the screen a misspelt slot would show its name. So the code of each deck tells here all that it can, and what it filled is
 * compared with what the decks hold. Whoever adds a deck, or a text for other facts, has it told here too.
 */
test('every text of every deck has a word for each of its slots', () => {
  // The names come from the tables themselves, so a new scenario or persona is told without a
  // change here.
  for (const scenario of Object.keys(chartScenarioTexts)) chartLine(scenario, 'BB', 'BTN');
  for (const name of ARCHETYPE_PERSONAS.keys()) buildArchetypeCard(name);
  tellLines();
  tellVerdicts();
  tellFindings();
  tellPatterns();
  tellNights();
  tellReads();
  tellRanges();
  tellTags();

  // Sets, since the same text is filled again and again, and a failure should name an open slot
  // once.
  const [told, open] = [new Set<string>(), new Set<string>()];
  const note = (text: string, hasWord: (slot: string) => boolean) => {
    told.add(text);
    for (const slot of slotsIn(text)) if (!hasWord(slot)) open.add(`{${slot}} in "${text}"`);
  };
  // For fillText null is a missing word, as it would print the name of the slot. "Ran {n} tables"
  // passes with an n of 0 or '', and is reported with null.
  for (const [text, words] of vi.mocked(fillText).mock.calls) note(text, slot => words[slot] != null);
  // A part counts as told even if it was left out of the result. Only a slot that isn't among the
  // keys of the words is reported, because fillKnownParts keeps such a part and prints the name.
  for (const [parts, words] of vi.mocked(fillKnownParts).mock.calls) {
    for (const part of parts) note(part, slot => slot in words); // null is a word here: it leaves the part out
  }
  expect([...open]).toEqual([]);

  // The code may join a deck text with others before it is filled, so it is enough that a filled
  // text contains it. "Folds {rate}" is told by "Folds {rate} on the river", but not the other way
  // round.
  const isTold = (text: string) => [...told].some(each => each.includes(text));
  // A text without slots has no name to show, so nobody needs to tell it.
  const untold = Object.entries(files).flatMap(([file, deck]) =>
    textsOf(deck).flatMap(text => (slotsIn(text).length === 0 || isTold(text) ? [] : `"${text}" of ${file}`)),
  );
  expect(untold).toEqual([]);
});

/**
 * Goes down through lists and records alike and collects the values, not the keys. Numbers,
 * booleans and null have no values of their own and give nothing. It may stand below the test as a
 * const, since the test runs only after the module has loaded.
 */
const textsOf = (data: unknown): string[] =>
  typeof data === 'string' ? [data] : Object.values(data ?? {}).flatMap(textsOf);

function tellLines() {
  // A copy of the first hotspot, turned into a turn barrel, is told along with the real ones, so
  // that this line has its turn whatever the hotspots hold.
  const [row] = POOL_HOTSPOTS;
  const turnBarrel = { pressure_family: 'turn_barrel', street: 'turn', line_key: 'PFR>cbet' } as const;
  for (const each of [...POOL_HOTSPOTS, { ...row!, ...turnBarrel }]) lineStoryOf(each);
}

function tellVerdicts() {
  // The lists start empty and each call below fills one of them, so the verdict has a single kind
  // of evidence to speak of.
  const known = { opps: 40, outlierShare: 0, winsorGapBb: 0, boards: [], positions: [], lines: [] };
  // Two entries that differ only in their average, one losing 9 bb and the other breaking even.
  const [worst, best] = [-9, 0].map(avgBb => ({
    opps: 900,
    avgBb,
    tier: 'A' as const,
    label: 'SB',
    linePrefix: '1:5',
  }));
  synthesizeVerdict('leak', { ...known, lines: [worst!], spot: { display_name: 'C-Bet', street: 'FLOP' } });
  synthesizeVerdict('leak', { ...known, boards: [worst!, best!] });
  synthesizeVerdict('leak', { ...known, positions: [worst!, best!] });
}

/**
 * A finding in short. The places are dimensions for the slices that support it or speak against
 * it, and the rates are the keys of the metrics on those slices. Any field of a finding can be set
 * beside them.
 */
type Shape = Partial<InsightFinding> & {
  metric?: string;
  places?: string[];
  counterPlaces?: string[];
  rates?: string[];
};

function findingOf({
  metric = 'fold_pct',
  places = [],
  counterPlaces = [],
  rates = [],
  ...more
}: Shape): InsightFinding {
  const metrics = rates.map(key => buildInsightMetric(key, '', 70, 9));
  // Each dimension gives two slices, "One" and "Two", with the same metrics: the places board_tier
  // and position make four slices. Without places the list is empty.
  const slicesOf = (dimensions: string[]) =>
    dimensions.flatMap(dimension =>
      ['One', 'Two'].map(bucketLabel => ({ dimension, bucketKey: bucketLabel, bucketLabel, opps: 9, metrics })),
    );
  // What the shape sets itself is spread last and replaces these defaults. A target is replaced as
  // a whole, so one without isFacing leaves the finding without it.
  return {
    key: '',
    subject: 'villain',
    family: '',
    kind: 'tendency',
    assertionTier: '',
    score: 1,
    target: { spotTypeId: 0, spotLabel: 'C-Bet', street: 'FLOP', isFacing: true },
    evidence: {
      ...buildInsightEvidence(buildInsightMetric(metric, '', 60, 9), 9),
      supportingSlices: slicesOf(places),
      counterSlices: slicesOf(counterPlaces),
    },
    ...more,
  };
}

function tellFindings() {
  const [board, rates] = [['board_tier'], ['fold_pct', 'raise_pct', 'avg_result_bb']];
  const spot = { spotTypeId: 22, spotLabel: 'C-Bet', street: 'FLOP' };
  // The shapes vary the key, the dimensions on either side, the rates, the main metric and the
  // target. There are 14 of them, and with two subjects and two kinds a family is told 56 times. A
  // new text that depends on some other combination needs a shape of its own.
  const shapes: Shape[] = [
    {},
    ...['cross-', 'showdown-weak', 'preflop-range-wide', 'limp-trap'].map(key => ({ key })),
    { places: board },
    { places: ['position'], counterPlaces: board },
    { places: board, counterPlaces: board },
    { places: board, counterPlaces: board, rates: ['fold_pct'] },
    { places: board, counterPlaces: board, rates },
    { places: board, counterPlaces: board, rates, metric: 'raise_spread' },
    { places: [...board, 'position', 'facing_size'], counterPlaces: board, key: '-cond-', target: spot },
    { target: { ...spot, spotLabel: 'C-Bet multiway' } },
    { places: board, counterPlaces: board, rates: ['fold_pct'], target: spot },
  ];
  // Families are taken from the builders and from the headlines, as one may be named in only one
  // of the two. A headline without a family adds the empty name, and the set removes the doubles.
  const families = new Set([...NARRATIVE_BUILDERS.keys(), ...insightHeadlines.map(({ family = '' }) => family)]);
  for (const family of families) {
    for (const subject of ['hero', 'villain'] as const) {
      for (const kind of ['leak', 'strength'] as const) {
        for (const shape of shapes) composeInsight(findingOf({ family, subject, kind, ...shape }));
      }
    }
  }
  const boards = findingOf({ family: 'board_texture', places: board, counterPlaces: board });
  // The board finding goes in together with a second one, for a text may need both. Each call gets
  // its own copy.
  for (const family of ['barrel_drop', 'cross_fold']) synthesizeExploits([{ ...boards }, findingOf({ family })]);
}

function tellPatterns() {
  const rates = { foldPct: 60, callPct: 40, checkPct: 40, betPct: 60, raisePct: 60, betRaisePct: 60 };
  // One profile stands for every spot that a rule asks about. Only the initiative makes a
  // difference, in the context below.
  const profile = { ...rates, spotTypeId: 22, hasInitiative: null, isIP: null, opps: 20, avgResultBbX100: 0 };
  for (const rule of [...CORRELATION_PATTERNS, ...makePatternRules(heroPatternRules as PatternTexts[])]) {
    // Whether he folds more with the initiative than without chooses between two texts.
    for (const foldPct of [60, 90]) {
      // Holds just the members that the rules are given here, and the cast hides from the compiler
      // what is absent. A rule that calls something else would throw, and then it has to be added.
      const context = {
        profiles: Object.fromEntries(rule.spots.map(({ alias }) => [alias, profile])),
        allProfiles: {
          get: () => profile,
          // Only the side with the initiative gets the changed figure. At 60 both sides fold
          // equally often, at 90 he folds more with the initiative.
          getByInitiative: (_: number, hasInitiative: boolean) => (hasInitiative ? { ...profile, foldPct } : profile),
          getByPosition: () => profile,
        },
        getShowdownProfile: () => [],
        findShowdownLines: () => [],
        findLines: () => [{ opps: 20, betRaiseCount: 20 }],
        getPotFamilySlices: () => [],
      } as unknown as PatternEvalContext;
      // The three ways a rule can speak are called directly, without asking first whether the rule
      // applies. One that a rule doesn't have is skipped.
      for (const tell of [rule.metric, rule.llmTendency, rule.detail]) tell?.(context);
    }
  }
}

function tellNights() {
  const cards = { heroCards: ['Ah', 'Ad'], villainCards: ['Kh', 'Kd'], heroHand: 'a set', villainHand: 'a flush' };
  const collision = { ...cards, handId: 1, clashWord: null, premiumPair: null, lost: false, bb: 50 };
  // A night without bluffs. The entries below spread it and set only the counts that their story
  // needs.
  const bluff = { shoveBluffs: 0, shoveBluffsThrough: 0, bluffs: 0, value: 0, example: null };
  const example = { handId: 1, heroCards: ['Ah', 'Ad'], gotThrough: true, isShove: true };
  const missed = { ...example, gotThrough: false };
  const shoves = { ...bluff, shoveBluffs: 3, example };
  // The result of each hand, first on the button and then in the big blind.
  const course = (...results: [number, number]) => ({
    hands: results.flatMap((bb, part) =>
      Array.from({ length: 150 }, () => ({ bb, position: part ? 'BB' : 'BU', potType: part ? '3bp' : 'srp' })),
    ),
    netBb: (results[0] + results[1]) * 150,
  });
  // Each entry names only the facts of its own story. The arc shapes and the kinds of card-dead
  // stretches are read from the deck, so new ones are told by themselves. course(1, 0.1) plays 150
  // hands at 1 bb and 150 at 0.1 bb, about 165 bb in all, and the position and pot type change
  // together with the result.
  const nights = [
    ...Object.keys(storyTexts.arc).flatMap(shape =>
      [true, false].map(isRunning => ({ isRunning, arcShape: { shape, peakBb: 9, troughBb: -9, finalBb: 5 } })),
    ),
    ...Object.keys(storyTexts.cardDead).flatMap(kind =>
      [
        { pivot: null },
        { pivot: { ...example, bb: 99 }, doubleUps: 1 },
        { pivot: { ...example, bb: 99 }, doubleUps: 2 },
      ].map(more => ({ cardDead: { chapter: { kind, run: 12, windowHands: 9, netBb: 99, ...more } } })),
    ),
    ...['cracked', 'behind'].map(premiumPair => ({ collision: { ...collision, lost: true, premiumPair } })),
    ...[true, false].flatMap(lost =>
      [null, 'set'].map(clashWord => ({ collision: { ...collision, lost, clashWord } })),
    ),
    ...[0, 1, 3].map(shoveBluffsThrough => ({ bluff: { ...shoves, shoveBluffsThrough } })),
    { bluff: { ...shoves, example: missed } },
    ...[example, null].map(example => ({
      bluff: { ...bluff, bluffs: 2, bluffsThrough: 1, value: 3, valuePaid: 1, example },
    })),
    { bluff: { ...bluff, riverBets: 2, gotThrough: 1 } },
    { allIn: { pots: 2, won: 1, lost: 1, netBb: 9 }, allInEv: { evHands: 2, avgEquity: 0.5, ranBb: 9 } },
    { tiltAfterLoss: { fired: true, scoreDrop: 9, triggerCount: 1 }, tableCount: 4 },
    course(1, 0.1),
    course(0.1, -1),
    course(-0.6, 1),
    course(1, -0.3),
  ];
  // What a night leaves out is filled from here. The night is spread after it, so the hands and
  // the net result of a course replace the single hand and the zero.
  const quiet = { hands: [{ bb: 0 }], netBb: 0, allInEv: { evHands: 0 }, tableCount: null, bucket: 'cash' };
  for (const night of nights) {
    // Enough to choose each wording once.
    for (let seed = 0; seed < 20; seed++) buildSessionStory({ ...quiet, ...night, seed } as unknown as StoryFacts);
  }
}

/** What is said of a decision depends on hundreds of figures, so chance finds the texts. */
function tellReads() {
  // The seed is fixed, so that a text found on one run is found on the next. If a new text stays
  // untold, the count may be too small or the written chains may lack the figures it needs.
  const random = createRandom(1);
  for (let count = 0; count < 4000; count++) {
    const { chain, context } = writeChain(random);
    const { read } = buildReadOutlook(chain, context);
    buildFiredReads(chain, { cls: classifyReadWord(chain)?.cls, mech: read.mech });

    // Every story that holds, also where another one speaks first.
    const decision = readDecision(chain, context);
    // Built once for a decision and shared by all the stories that are tried on it.
    const it = mechanismContext(decision, buildNextStreetChips(context.nextStreet, decision.board));
    for (const { when, isTrue, voice, close, evidence } of MECHANISMS) {
      // A story without isTrue counts as true, as the missing call gives undefined and not false.
      // The close and the evidence may be absent too.
      if (when(it) && isTrue?.(it) !== false) for (const tell of [voice, close, evidence]) tell?.(it);
    }
    plainLead(decision);
  }
}

/** Every story about a whole range that holds, also where another one speaks first. */
function tellRanges() {
  // Told directly, so that this wording doesn't depend on what the random reads contain.
  responsePhrase({ stab: 0.1 }, 'check');
  const random = createRandom(1);
  for (let count = 0; count < 1500; count++) {
    const it = buildRangeReadContext(writeNodeRead(random), 'BTN', 'BB');
    for (const { when, tell, evidence } of RANGE_MECHANISMS) {
      if (!when(it)) continue;
      // Both wordings are told whether or not the range is really close, as long as the story
      // itself holds.
      for (const isClose of [false, true]) tell(it, isClose);
      evidenceFor(evidence, it);
    }
    strategicIdentity(it);
    lineIdentity(it);
    buildRangeReads(it, '');
    // The functions above speak of the range as a whole. What is said of a single response needs a
    // call for each one in the read.
    for (const response of it.read.responses) {
      responseHeadline(response);
      tierResponses(it.read, response);
    }
  }
}

function tellTags() {
  // A star in a key stands for any word, so one is put in its place: a key "A:*" is told as
  // "[A:OTHER:0.5]". The keys come from the deck, and new phrases are told too.
  for (const key of Object.keys(tagPhrases))
    solverTagPhrase(`[${key.replaceAll('*', 'OTHER')}:0.5]` as SolverTag, 'BTN', 'BB');

  const composition = '[REASONING:RANGE:COMPOSITION';
  // These tags carry figures such as 35% or 60/40, which normalizeSolverTag splits off as the
  // dynamic part that the description takes.
  for (const tag of [`${composition}:DRAW_HEAVY:35%]`, `${composition}:AIR_HEAVY:35%]`, '[MIX:FREQ:60/40]']) {
    describeSolverTag(tag, normalizeSolverTag(tag).dynamic);
  }
}
