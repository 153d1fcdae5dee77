import { roundTo } from '../../../figures/rounding';
import { meanOf, sumOf } from '../../../figures/sums';
import { type Card, rankOf } from '../../../poker/cards';
import { classifyCombo } from '../../../poker/comboClass';
import { handPercentile } from '../../../poker/relativeStrength';
import { CATEGORY_RANK } from '../../../poker/solvedHand';
import type { SolveSide } from '../../../poker/solverNode';
import type { StudyStreet } from '../../../study/solves';
import { BOARD_RANK_PAIR_KINDS, classWord, strategicBucketKey } from '../../nodes/handClassKeys';
import {
  classAt,
  isAggressive,
  mostPlayed,
  type NodeCombo,
  playedAs,
  type ReadNode,
  rangeAt,
  strengthOn,
} from '../../nodes/readNode';
import { childId, type SolveForest } from '../../nodes/solveForest';
import { byKey, heaviest, shareOf } from '../../nodes/sums';
import type { SpotFacts } from '../../spotFacts';
import type { Tier } from '../regionTable';
import {
  isVillainStep,
  keptOf,
  LISTED_COMBOS,
  type LineStep,
  ladderPath,
  rungOf,
  type StepTally,
  tallyStep,
} from './ladder';
import { type LineClass, type LineMember, lineClasses } from './lineClasses';

/** What the villain's actions have done to each class of his hands on the way to a decision. Reaches, not combos, are counted. */
export type LineFilter = {
  /** Told against the hero's hand, or for the range alone. */
  basis: 'showdown_vs_hero' | 'range_only';
  spot: SpotFacts | null;
  hero_class: string | null;
  /** How far the reaches of the solve are from what its frequencies say, at most. */
  consistency: number;
  /** Threats first, then customers. */
  classes: LineFilterClass[];
  /** Counted before the list was cut. */
  totals: { threat_share: number; customer_share: number; unassigned_share: number };
  /** Null on the flop. */
  last_card: LastCard | null;
  note: string;
};

/** How much of what arrives the last card has helped, how much beats the hero only since then, and how much with such a card. */
export type LastCard = { helped: number; overtakes: number; beatsWithIt: number };

export type LineFilterClass = {
  key: string;
  /** For a reader: "better sets". */
  word: string;
  role: LineFilterRole;
  base_key: string;
  made_tier: Tier;
  /** The last card has made it much stronger. */
  newly_strong: boolean;
  /** The last card, where the class pairs it. */
  scare_card: string | null;
  beats_hero: 0 | 1 | null;
  board_percentile: number | null;
  /** Its part of the range when it was first there, and now. */
  could_have: number;
  arrives: number;
  could_have_mass: number;
  arrives_mass: number;
  survival: number;
  /** 1 where the line has thinned it as much as the whole range. */
  relative_survival: number | null;
  /** One rung for each decision, the first one first. */
  ladder: LadderRung[];
  combos_arriving: string[];
  combos_filtered: string[];
  /** Places in the ladder, -1 for none. */
  biggest_filter: number;
  biggest_relative_filter: number;
  response: ClassResponse | null;
  refs_arriving: string[];
};

/** Those that beat the hero, that pay him, and that he beats all the same; without a hero the top, and who answers a bet. */
export type LineFilterRole = 'threat' | 'customer' | 'made_worse' | 'top' | 'responder';

export type LadderRung = {
  node_id: string;
  street: StudyStreet;
  actor: SolveSide;
  actor_is_villain: boolean;
  faced: string | null;
  took: string | null;
  was: Tier | null;
  was_class: string | null;
  was_class_share: number | null;
  /** How far the hands of the class are those that were called so then. 1 where its name says whom it means at any time. */
  same: number;
  class_top_kind: string | null;
  class_top_kind_share: number | null;
  class_top_action: string | null;
  class_top_share: number | null;
  mass_before: number;
  /** The part that took the line's action, and the part that took one of its kind, whatever the size. */
  kept: number;
  kind_kept: number;
  /** What the line's action is worth to the class, less its best other one. */
  ev_gap: number | null;
  pot: number | null;
  ev_known: number;
  range_kind_kept: number;
  mass_removed: number;
  range_mass_before: number;
  range_kept: number;
  refs_filtered: string[];
  combos_filtered: string[];
};

/** What a class answers to the hero's most played bet. */
export type ClassResponse = {
  action: string;
  fold: number;
  call: number;
  raise: number;
  worse_share_of_calls: number | null;
};

const MAX_THREATS = 8;
const MAX_CUSTOMERS = 4;
/** With more, the solves of two streets don't belong together. */
const MOST_DEVIATION = 0.02;
const LEAST_ANSWERS = 0.4;
const NEWLY_STRONG_GAIN = 0.15;
const TOP_PERCENTILE = 0.9;
/** How much of a class must be there for its answer to count. */
const LEAST_COVERAGE = 0.98;
const LEAST_KEPT = 1e-9;

const NOTE =
  "membership fixed on the current board; could_have/arrives are shares of villain's live mass at the earliest and current node; survival is the product of kept down the ladder; range_kept is what the whole live range did at that rung, and relative_survival is survival divided by the product of range_kept, so 1 means the class was filtered exactly as hard as the range; totals are full-range shares (threat/customer/unassigned) computed before the cast was trimmed to MAX_THREATS/MAX_CUSTOMERS, so the closers can prove a majority or scarcity claim instead of bounding it from the shown cast alone";

/** Null where the villain has done nothing yet, or the solves don't fit together. Without a hero the range alone is told. */
export function buildLineFilter(
  forest: SolveForest,
  node: ReadNode,
  hero: NodeCombo | null = null,
  spot: SpotFacts | null = null,
): LineFilter | null {
  const { villain, board } = node;
  const steps = ladderPath(forest, node.id);
  if (!steps.some(step => isVillainStep(step, villain))) return null;
  const classes = lineClasses(steps, node, hero);
  const everything = classes.flatMap(({ members }) => members);
  const consistency = deviationOf(steps, villain, everything);
  if (consistency > MOST_DEVIATION) return null;

  const line: Line = {
    steps,
    node,
    hero,
    ranges: steps.map(step => tallyStep(step, villain, everything)),
    names: steps.map(step => namesAt(step, villain, classes)),
  };
  const answersOf = answersToMainBet(forest, line);
  const told = classes.flatMap(one => describeClass(one, line, answersOf(one)) ?? []);
  if (told.length === 0) return null;

  const isThreat = ({ role }: LineFilterClass) => role === 'threat' || role === 'top';
  const threats = told.filter(isThreat).sort(byWeight);
  const customers = told.filter(one => !isThreat(one)).sort(byWeight);
  const arriving = line.ranges.at(-1)!.mass;
  // From the hands themselves: on a rare line the rounded masses of the classes are nothing.
  const massNow = (some: LineFilterClass[]) => {
    const keys = new Set(some.map(({ key }) => key));
    return sumOf(classes, ({ key, members }) => (keys.has(key) ? tallyStep(steps.at(-1)!, villain, members).mass : 0));
  };
  const [threatMass, customerMass] = [massNow(threats), massNow(customers)];
  return {
    basis: hero ? 'showdown_vs_hero' : 'range_only',
    spot,
    hero_class: hero && strategicBucketKey(classifyCombo(hero.cards, board)),
    consistency: roundTo(consistency, 4),
    classes: [...threats.slice(0, MAX_THREATS), ...customers.slice(0, MAX_CUSTOMERS)],
    totals: {
      threat_share: shareOf(threatMass, arriving),
      customer_share: shareOf(customerMass, arriving),
      unassigned_share: shareOf(Math.max(0, arriving - threatMass - customerMass), arriving),
    },
    last_card: board.length > 3 ? lastCardOf(everything, line) : null,
    note: NOTE,
  };
}

function lastCardOf(members: readonly LineMember[], { node, hero }: Line): LastCard {
  const { board, villain, byCombo } = node;
  const before = board.slice(0, -1);
  const heroBefore = hero && strengthOn(before, hero.cards);
  const reachOf = ({ combo }: LineMember) => byCombo.get(combo)?.reach[villain] ?? 0;
  const live = members.filter(member => reachOf(member) > 0);
  const partThat = (holds: (member: LineMember) => boolean) =>
    shareOf(sumOf(live.filter(holds), reachOf), sumOf(live, reachOf));
  return {
    helped: partThat(({ cards }) => isHelpedBy(board, cards)),
    overtakes: partThat(
      ({ cards }) =>
        hero !== null && strengthOn(board, cards) > hero.strength && strengthOn(before, cards) < heroBefore!,
    ),
    beatsWithIt: partThat(
      ({ cards }) => hero !== null && holdsRank(cards, board.at(-1)!) && strengthOn(board, cards) > hero.strength,
    ),
  };
}

/** The last card pairs the hand, or completes at least a straight. */
function isHelpedBy(board: readonly Card[], cards: readonly Card[]): boolean {
  if (holdsRank(cards, board.at(-1)!)) return true;
  const [now, then] = [board, board.slice(0, -1)].map(seen => CATEGORY_RANK[classifyCombo(cards, seen).cls]);
  return now! >= CATEGORY_RANK.straight && now! > then!;
}

const holdsRank = (cards: readonly Card[], wanted: Card) => cards.some(card => rankOf(card) === rankOf(wanted));

type Line = {
  steps: LineStep[];
  node: ReadNode;
  hero: NodeCombo | null;
  ranges: StepTally[];
  names: Names[];
};

/** What each hand was called at a step, and how much of the range was called so. */
type Names = { wordOf: Map<string, string>; massOf: Map<string, number> };

function namesAt({ node }: LineStep, villain: SolveSide, classes: readonly LineClass[]): Names {
  const names: Names = { wordOf: new Map(), massOf: new Map() };
  for (const { members, relation } of classes) {
    for (const { combo } of members) {
      const held = node.byCombo.get(combo);
      const reach = held?.reach[villain] ?? 0;
      if (!held || reach === 0) continue;
      const word = classWord(strategicBucketKey(classAt(node, held)), [held], node.board);
      names.wordOf.set(combo, word);
      // Better and weaker ones may be two classes.
      for (const name of [word, `${relation} ${word}`]) names.massOf.set(name, (names.massOf.get(name) ?? 0) + reach);
    }
  }
  return names;
}

/** How far the reaches at a step are from what the step before should have left, at most. */
function deviationOf(steps: readonly LineStep[], villain: SolveSide, members: readonly LineMember[]): number {
  let worst = 0;
  for (const [i, step] of steps.slice(0, -1).entries()) {
    const next = steps[i + 1]!.node;
    let [expectedMass, actualMass, largest] = [0, 0, 0];
    for (const { combo } of members) {
      const held = step.node.byCombo.get(combo);
      const taken = isVillainStep(step, villain) ? (held?.freqs[step.took!] ?? 0) : 1;
      const expected = (held?.reach[villain] ?? 0) * taken;
      const actual = next.byCombo.get(combo)?.reach[villain] ?? 0;
      expectedMass += expected;
      actualMass += actual;
      largest = Math.max(largest, Math.abs(expected - actual));
    }
    if (expectedMass > 0)
      worst = Math.max(worst, Math.max(largest, Math.abs(expectedMass - actualMass)) / expectedMass);
  }
  return worst;
}

/** Null for a class that was never there, or that means nothing to the hero. */
function describeClass(one: LineClass, line: Line, response: ClassResponse | null): LineFilterClass | null {
  const { steps, node, hero, ranges } = line;
  const { villain, board } = node;
  const { key, baseKey, members, relation } = one;
  const tallies = steps.map(step => tallyStep(step, villain, members));
  const start = tallies.findIndex(({ mass }) => mass > 0);
  const isFiltered = start >= 0 && tallies.slice(start).some(({ isVillains }) => isVillains);
  const percentile = hero ? null : meanOf(members, ({ cards }) => handPercentile(cards, board));
  const role = isFiltered && roleOf(one, percentile, response);
  if (!role) return null;

  const sameAt = (place: number) => {
    const at = steps[place]!.node;
    if (/^.x$/.test(one.word) && !at.board.some(card => card[0] === one.word[0])) return 1;
    const { wordOf, massOf } = line.names[place]!;
    const stayed = members.filter(({ combo }) => wordOf.get(combo) === one.word);
    const named = massOf.get(one.isSplit ? `${relation} ${one.word}` : one.word) ?? 0;
    return shareOf(
      sumOf(stayed, ({ combo }) => at.byCombo.get(combo)!.reach[villain]),
      Math.max(named, tallies[place]!.mass),
    );
  };
  const ladder = steps.slice(start).map((step, i) => {
    const faced = steps.slice(0, start + i).findLast(({ took }) => took !== null);
    return rungOf(step, villain, members, {
      own: tallies[start + i]!,
      range: ranges[start + i]!,
      faced: faced ? (faced.node.menu[faced.took!]?.label ?? null) : null,
      same: sameAt(start + i),
    });
  });
  const survivalOf = (some: readonly StepTally[]) =>
    some.slice(start).reduce((product, tally) => product * keptOf(tally), 1);
  const [survival, rangeSurvival] = [survivalOf(tallies), survivalOf(ranges)];
  const placeOfMost = (scoreOf: (own: StepTally, range: StepTally) => number) => {
    const scores = tallies.slice(start).map((own, i) => (own.isVillains ? scoreOf(own, ranges[start + i]!) : -1));
    const most = Math.max(...scores);
    return most < 0 ? -1 : scores.indexOf(most);
  };
  const biggestRelative = placeOfMost((own, range) =>
    keptOf(range) > 0 ? own.mass * Math.abs(Math.log(Math.max(keptOf(own), LEAST_KEPT) / keptOf(range))) : -1,
  );
  const [before, now] = [tallies[start]!.mass, tallies.at(-1)!.mass];
  const arriving = heaviest(
    members
      .map(({ combo }) => ({ combo, weight: node.byCombo.get(combo)?.reach[villain] ?? 0 }))
      .filter(({ weight }) => weight > 0),
    LISTED_COMBOS,
  );
  const lastCard = board.length > 3 ? board.at(-1)! : null;
  const isScare = lastCard !== null && BOARD_RANK_PAIR_KINDS.includes(baseKey) && one.word === `${lastCard[0]}x`;
  return {
    key,
    word: wordOf(one),
    role,
    base_key: baseKey,
    made_tier: one.tier,
    newly_strong: (meanPercentileGain(members, board) ?? 0) >= NEWLY_STRONG_GAIN,
    scare_card: isScare ? lastCard : null,
    beats_hero: hero && (relation === 'higher' ? 1 : 0),
    board_percentile: percentile === null ? null : roundTo(percentile, 4),
    could_have: shareOf(before, ranges[start]!.mass),
    arrives: shareOf(now, ranges.at(-1)!.mass),
    could_have_mass: roundTo(before, 4),
    arrives_mass: roundTo(now, 4),
    survival: roundTo(survival, 4),
    relative_survival: rangeSurvival === 0 ? null : roundTo(survival / rangeSurvival, 4),
    ladder,
    combos_arriving: arriving,
    combos_filtered: ladder[biggestRelative]?.combos_filtered ?? [],
    biggest_filter: placeOfMost(own => own.mass * (1 - keptOf(own))),
    biggest_relative_filter: biggestRelative,
    response,
    refs_arriving: arriving.slice(0, 3),
  };
}

function roleOf(
  { relation, tier }: LineClass,
  percentile: number | null,
  response: ClassResponse | null,
): LineFilterRole | null {
  const goesOn = response !== null && response.call + response.raise >= LEAST_ANSWERS;
  if (percentile !== null) return percentile >= TOP_PERCENTILE ? 'top' : goesOn ? 'responder' : null;
  if (relation === 'higher') return 'threat';
  if (relation === 'tied') return null;
  return goesOn ? 'customer' : tier === 'strong' ? 'made_worse' : null;
}

function wordOf({ isSplit, relation, baseKey, word }: LineClass): string {
  if (!isSplit) return word;
  if (baseKey === 'flush' || baseKey === 'straight')
    return `${relation} ${baseKey === 'flush' ? 'flushes' : 'straights'}`;
  if (relation === 'tied') return `${word} like yours`;
  return `${relation === 'higher' ? 'better' : 'weaker'} ${word}`;
}

/** How much stronger the last card has made some hands. Null on the flop. */
function meanPercentileGain(members: readonly LineMember[], board: readonly Card[]): number | null {
  if (board.length < 4) return null;
  const before = board.slice(0, -1);
  return meanOf(members, ({ cards }) => handPercentile(cards, board) - handPercentile(cards, before));
}

/** What each class answers to the bet that the hero, or his range, makes most. */
function answersToMainBet(forest: SolveForest, { node, hero }: Line) {
  const { menu, actor, villain } = node;
  const range = hero ? [hero] : rangeAt(node, actor);
  const played = menu.map((_, i) => sumOf(range, ({ freqs, reach }) => (hero ? 1 : reach[actor]) * freqs[i]!));
  const bet = mostPlayed(played, place => isAggressive(menu[place]!));
  const child = bet >= 0 && played[bet]! > 0 ? forest.nodeAt(childId(node.id, bet)) : null;

  return ({ members, relation }: LineClass): ClassResponse | null => {
    if (child?.actor !== villain) return null;
    const held = members.flatMap(({ combo }) => child.byCombo.get(combo) ?? []);
    const mass = sumOf(held, ({ reach }) => reach[villain]);
    const arriving = sumOf(members, ({ combo }) => node.byCombo.get(combo)?.reach[villain] ?? 0);
    if (mass === 0 || mass < LEAST_COVERAGE * arriving) return null;
    const massThat = (letters: string) => sumOf(held, one => one.reach[villain] * playedAs(child, one, letters));
    const calls = massThat('C');
    return {
      action: menu[bet]!.label,
      fold: shareOf(massThat('F'), mass),
      call: shareOf(calls, mass),
      raise: shareOf(massThat('RA'), mass),
      // The members of a class stand alike to the hero's hand.
      worse_share_of_calls: hero && calls > 0 ? (relation === 'lower' ? 1 : 0) : null,
    };
  };
}

// What a player is afraid of first.
const KEY_WEIGHTS: Partial<Record<string, number>> = {
  straight_flush: 9,
  four_of_a_kind: 8,
  full_house: 7,
  flush: 6,
  straight: 5,
  three_of_a_kind: 4,
  two_pair: 3,
};

function weightOf({ scare_card, relative_survival, base_key, made_tier, beats_hero }: LineFilterClass): number {
  if (beats_hero === null) return 0;
  if (scare_card && (relative_survival ?? 0) <= 0.5) return 10;
  return KEY_WEIGHTS[base_key] ?? (made_tier === 'pair' ? 2 : 0);
}

const byWeight = (a: LineFilterClass, b: LineFilterClass) =>
  weightOf(b) - weightOf(a) || b.could_have_mass - a.could_have_mass || byKey([a.key], [b.key]);
