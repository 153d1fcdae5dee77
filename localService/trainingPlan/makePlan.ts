import { HAND_FUNCTION_LABELS, type HandFunction, handFunctionOf } from '../../drills/handFunction';
import { canBeHeld, MISTAKE_ANSWERS } from '../../drills/planSignature';
import {
  type BlockCitation,
  type DrillSignature,
  type MistakeSource,
  type PlanBlock,
  planBlockKey,
  type TrainingPlan,
} from '../../drills/trainingPlan';
import { groupBy, sumOf } from '../../insights/findings/groupBy';
import type { MistakeKind } from '../../study/mistakeKind';
import type { FoundMistakes } from '../patterns';
import { handsOf, lossOf, MISTAKE_TITLES } from '../patterns/findPatterns';
import type { GradedMistake } from '../patterns/gradedMistake';

const SOURCES: MistakeSource[] = ['session', 'drill', 'spot-drill'];
const STREETS = ['flop', 'turn', 'river'];
/** One mistake may be an accident, and one block is no plan. */
const FEWEST_HANDS = 2;
const FEWEST_BLOCKS = 2;
const MOST_BLOCKS = 5;
const HANDS_TO_COMPLETE = 10;

type Mistake = GradedMistake & { source: MistakeSource };
/** The same kind of mistake on one street, with hands that are for the same. */
type Surface = { street: string; handFunction: HandFunction; mistakes: Mistake[] };

/** A plan against the kind of mistake that costs the most. `isNews` says which hands and spots it may be made of. */
export function makePlan(found: FoundMistakes, isNews: (id: string) => boolean): TrainingPlan {
  const mistakes = SOURCES.flatMap(source =>
    found[source].mistakes
      .filter(({ id, street }) => STREETS.includes(street) && isNews(id))
      .map((mistake): Mistake => ({ ...mistake, source })),
  );
  const kinds = [...groupBy(mistakes, ({ kind }) => kind)].sort(([, a], [, b]) => byCost(a, b)).map(([kind]) => kind);
  let shown: { kind: MistakeKind; surfaces: Surface[] } | null = null;
  for (const kind of kinds) {
    const surfaces = surfacesOf(mistakes.filter(mistake => mistake.kind === kind));
    if (surfaces.length >= FEWEST_BLOCKS) return planOf(kind, surfaces.slice(0, MOST_BLOCKS), found, kinds);
    if (surfaces.length > 0) shown ??= { kind, surfaces };
  }
  return {
    eligible: false,
    reason: shown ? 'not_enough_blocks' : 'no_drillable_signatures',
    bestThemeTitle: shown && MISTAKE_TITLES[shown.kind],
    blocksAvailable: shown?.surfaces.length ?? 0,
  };
}

/** What cost the most stands first. Answers to drilled spots cost nothing, so their number decides. */
const byCost = (a: readonly GradedMistake[], b: readonly GradedMistake[]) =>
  sumOf(b, lossOf) - sumOf(a, lossOf) || b.length - a.length;

function surfacesOf(mistakes: readonly Mistake[]): Surface[] {
  const functionOf = ({ heroCards, board }: Mistake) => handFunctionOf(heroCards, board.match(/../g)!);
  return [...groupBy(mistakes, mistake => `${mistake.street} ${functionOf(mistake)}`)]
    .map(([name, group]) => {
      const [street, handFunction] = name.split(' ') as [string, HandFunction];
      return { street, handFunction, mistakes: group };
    })
    .filter(
      ({ street, handFunction, mistakes }) => handsOf(mistakes).size >= FEWEST_HANDS && canBeHeld(handFunction, street),
    )
    .sort((a, b) => byCost(a.mistakes, b.mistakes));
}

function planOf(
  kind: MistakeKind,
  surfaces: readonly Surface[],
  found: FoundMistakes,
  kinds: readonly MistakeKind[],
): TrainingPlan {
  const cited = surfaces.map(surface => patternsBehind(kind, surface, found));
  const blocks = surfaces.map(({ street, handFunction }, place): PlanBlock => {
    const signature: DrillSignature = { axis: kind, handFunction, context: { street } };
    return {
      ...{ key: planBlockKey(signature)!, order: place + 1, street, handFunction, signature },
      handLabel: HAND_FUNCTION_LABELS[handFunction],
      handsToComplete: HANDS_TO_COMPLETE,
      answers: MISTAKE_ANSWERS[kind],
      citation: citationOf(cited[place]!),
    };
  });
  const patterns = SOURCES.flatMap(source => found[source].patterns).filter(({ street }) => STREETS.includes(street));
  const repeated = new Set(patterns.map(({ behavior }) => behavior));
  return {
    eligible: true,
    title: MISTAKE_TITLES[kind],
    axis: kind,
    blocks,
    otherThemes: kinds
      .filter(other => other !== kind && repeated.has(other))
      .map(axis => ({ title: MISTAKE_TITLES[axis], axis })),
    evidence: {
      confirmed: new Set(cited.flatMap(({ patterns }) => patterns.map(({ pattern }) => pattern.groupId))).size,
      provisional: sumOf(cited, ({ singleCount }) => singleCount),
    },
  };
}

/** The patterns that the mistakes of a block belong to, and how many of them belong to none. */
function patternsBehind(kind: MistakeKind, { street, mistakes }: Surface, found: FoundMistakes) {
  const patterns = SOURCES.flatMap(source => {
    const pattern = found[source].patterns.find(one => one.behavior === kind && one.street === street);
    return pattern && mistakes.some(mistake => mistake.source === source) ? { source, pattern } : [];
  });
  const singles = mistakes.filter(mistake => !patterns.some(({ source }) => source === mistake.source));
  return { patterns, singleCount: singles.length };
}

const citationOf = ({ patterns, singleCount }: ReturnType<typeof patternsBehind>): BlockCitation => ({
  confirmed: patterns.map(({ source, pattern: { title, counts, health } }) => ({
    title,
    examples: counts.examples,
    health: health.state,
    sources: [source],
  })),
  provisionalCount: singleCount,
  strength: patterns.length > 0 ? 'confirmed' : 'provisional',
});
