/*
 * Splits the tags of a decision into a few to show first and the others. Repeated and hidden tags
 * drop out, the remaining ones are looked up with the seed, and if there are too many, a weighted
 * choice across groups picks the primary ones. The others are found by object identity, so the
 * choice must hand back the same objects that it was given.
 */
import { isPreflopTag, preflopTagRank } from './preflopTags';
import { lookupSolverTag, type SolverTagInfo } from './solverTagInfo';

export type VisibleTag = { tag: string; info: SolverTagInfo };

/** What a decision is about: up to four tags that matter most, and the others. */
export type KeyConcepts = { primary: VisibleTag[]; rest: VisibleTag[] };

const MOST_PRIMARY = 4;
/** The first ones come from groups that differ. */
const FROM_OTHER_GROUPS = 3;

export function keyConcepts(tags: readonly string[], seed: number): KeyConcepts {
  const visible = [...new Set(tags)].filter(isShown).map(tag => ({ tag, info: lookupSolverTag(tag, seed) }));
  const primary = visible.length > MOST_PRIMARY ? choosePrimary(visible) : visible;
  return { primary, rest: visible.filter(tag => !primary.includes(tag)) };
}

/** Figures, and what other parts of the screen tell better. */
const HIDDEN = /BEST_TURN|WORST_TURN|BEST_RIVER|WORST_RIVER|POTODDS:RATIO|BETSIZE:|RAISESIZE:|SPR:|HAND:ARCHETYPE:/;
const HIDDEN_WORDS = /(?:best|worst) (?:turn|river)/i;
/**
 * Takes "[SPR:DEEP:8.5]" but not "[MIX:FREQ:60/40]", where a slash stands before the last number.
 */
const ENDS_IN_NUMBER = /:\d+(?:\.\d+)?%?\]$/;

const isShown = (tag: string) => !HIDDEN.test(tag) && !HIDDEN_WORDS.test(tag) && !ENDS_IN_NUMBER.test(tag);

/** The most important first. A tag can belong to several, or to none. */
const GROUPS: { weight: number; has: RegExp }[] = [
  { weight: 5, has: /^\[?REASONING:/ },
  { weight: 4, has: /^\[?RANGE:/ },
  { weight: 3, has: /^\[?(?:STRAT|POSITION|CONCEPT|STRATEGY):|^(?:IP|OOP)$/ },
  { weight: 2, has: /^\[?HAND:|TYPE:|FEATURES:/ },
  { weight: 1, has: /^\[?ACTION:|(?:BET|CHECK|CALL|RAISE):/ },
];
const PREFLOP_WEIGHT = 6;

function choosePrimary(visible: readonly VisibleTag[]): VisibleTag[] {
  const preflop = visible
    .filter(({ tag }) => isPreflopTag(tag))
    .sort((a, b) => preflopTagRank(a.tag) - preflopTagRank(b.tag));
  const others = visible.filter(({ tag }) => !isPreflopTag(tag));
  const groups = [
    { weight: PREFLOP_WEIGHT, members: preflop },
    ...GROUPS.map(({ weight, has }) => ({ weight, members: others.filter(({ tag }) => has.test(tag)) })),
  ];
  // A later member of a group loses 0.1 for each place, so two preflop tags weigh 6 and 5.9, both
  // ahead of reasoning at 5.
  const ranked = groups
    .flatMap(({ weight, members }) =>
      members.map((member, place) => ({ member, group: weight, weight: weight - 0.1 * place })),
    )
    .sort((a, b) => b.weight - a.weight);

  const chosen: typeof ranked = [];
  // Until three are chosen, a candidate of a group already taken is passed over and not tried
  // again. Weights of 6, 5.9, 5.8, 3 and 2 therefore give three tags, not four.
  for (const candidate of ranked) {
    if (chosen.length === MOST_PRIMARY) break;
    // A tag that fits two groups is ranked twice and counts at its heavier place.
    if (chosen.some(({ member }) => member === candidate.member)) continue;
    const isOfNewGroup = chosen.every(({ group }) => group !== candidate.group);
    if (chosen.length >= FROM_OTHER_GROUPS || isOfNewGroup) chosen.push(candidate);
  }
  return chosen.map(({ member }) => member);
}
