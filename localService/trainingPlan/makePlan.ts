/*
 * Turns a user's priced mistakes into a training plan of two to five blocks, or into the reason
 * why there is none yet. Mistakes are grouped by kind, the dearest kind first, and each kind is
 * split into surfaces, that is a street together with what the hand is good for there. The first
 * kind with enough surfaces wins, and each surface it keeps becomes a block that cites the
 * patterns behind its mistakes. Nothing is stored here; the caller decides by its filter which
 * mistakes may count.
 */
import { HAND_FUNCTION_LABELS, type HandFunction, handFunctionOf } from '../../drills/handFunction';
import { canBeHeld, MISTAKE_ANSWERS } from '../../drills/planSignature';
import {
  type BlockCitation,
  type DrillSignature,
  type PlanBlock,
  planBlockKey,
  type TrainingPlan,
} from '../../drills/trainingPlan';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import type { MistakeKind } from '../../study/mistakeKind';
import type { FoundMistakes } from '../patterns';
import { costOf, handsOf, MISTAKE_TITLES, type PricedMistake } from '../patterns/findPatterns';

const STREETS = ['flop', 'turn', 'river'];
/** One mistake may be an accident, and one block is no plan. */
const FEWEST_HANDS = 2;
const FEWEST_BLOCKS = 2;
const MOST_BLOCKS = 5;
const HANDS_TO_COMPLETE = 10;

/** The same kind of mistake on one street, with hands that are for the same. */
type Surface = { street: string; handFunction: HandFunction; mistakes: PricedMistake[] };

/** A plan against the kind of mistake that costs the most. `isNews` says which hands and spots it may be made of. */
export function makePlan(found: FoundMistakes, isNews: (id: string) => boolean): TrainingPlan {
  const mistakes = found.mistakes.filter(({ id, street }) => STREETS.includes(street) && isNews(id));
  const kinds = [...groupBy(mistakes, ({ kind }) => kind)].sort(([, a], [, b]) => byCost(a, b)).map(([kind]) => kind);
  let shown: { kind: MistakeKind; surfaces: Surface[] } | null = null;
  // The dearest kind doesn't win if it has a single surface: a cheaper one with two is taken
  // instead.
  for (const kind of kinds) {
    const surfaces = surfacesOf(mistakes.filter(mistake => mistake.kind === kind));
    if (surfaces.length >= FEWEST_BLOCKS) return planOf(kind, surfaces.slice(0, MOST_BLOCKS), found, kinds);
    // Set once, so a refusal names the dearest kind that had a surface at all.
    if (surfaces.length > 0) shown ??= { kind, surfaces };
  }
  return {
    eligible: false,
    reason: shown ? 'not_enough_blocks' : 'no_drillable_signatures',
    bestThemeTitle: shown && MISTAKE_TITLES[shown.kind],
    blocksAvailable: shown?.surfaces.length ?? 0,
  };
}

/** What cost the most stands first. */
const byCost = (a: readonly PricedMistake[], b: readonly PricedMistake[]) =>
  costOf(b) - costOf(a) || b.length - a.length;

function surfacesOf(mistakes: readonly PricedMistake[]): Surface[] {
  // The board is one string with two characters a card: 'Ks7d2c' becomes Ks, 7d and 2c.
  const functionOf = ({ heroCards, board }: PricedMistake) => handFunctionOf(heroCards, board.match(/../g)!);
  // Street and hand function travel in one key, as in 'turn weak_bluff_catcher', and are split at
  // the space again, so neither may contain one.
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
      key: planBlockKey(signature)!,
      order: place + 1,
      street,
      handFunction,
      signature,
      handLabel: HAND_FUNCTION_LABELS[handFunction],
      handsToComplete: HANDS_TO_COMPLETE,
      answers: MISTAKE_ANSWERS[kind],
      citation: citationOf(cited[place]!),
    };
  });
  // Taken from all patterns, not just from the news: another theme is named if its kind is among
  // the new mistakes and has a pattern on one of these streets.
  const patterns = [...found.played, ...found.practised].filter(({ street }) => STREETS.includes(street));
  const repeated = new Set(patterns.map(({ behavior }) => behavior));
  // Blocks on the same street can cite the same pattern, so confirmed counts distinct groups: two
  // turn blocks with one pattern give 1, not 2.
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
  const [own, drilled] = [true, false].map(isOwn => mistakes.filter(({ source }) => (source === 'session') === isOwn));
  const patterns = [
    { mistakes: own!, found: found.played },
    { mistakes: drilled!, found: found.practised },
  ].flatMap(({ mistakes, found }) => {
    // Hand function plays no part here: a pattern is looked up for the whole street, so its
    // examples may outnumber the mistakes of the block.
    const pattern = found.find(one => one.behavior === kind && one.street === street);
    return pattern && mistakes.length > 0 ? { mistakes, pattern } : [];
  });
  // With three played mistakes under a pattern and one drilled mistake without, 4 - 3 leaves 1.
  return { patterns, singleCount: mistakes.length - sumOf(patterns, ({ mistakes }) => mistakes.length) };
}

const citationOf = ({ patterns, singleCount }: ReturnType<typeof patternsBehind>): BlockCitation => ({
  confirmed: patterns.map(({ mistakes, pattern: { title, counts, health } }) => ({
    title,
    examples: counts.examples,
    health: health.state,
    sources: [...new Set(mistakes.map(({ source }) => source))],
  })),
  provisionalCount: singleCount,
  strength: patterns.length > 0 ? 'confirmed' : 'provisional',
});
