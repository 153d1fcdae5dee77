import { groupBy } from '../../../figures/groupBy';
import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';
import type { SolveSide } from '../../../poker/solverNode';
import { streetOfBoard } from '../../../study/solves';
import { strategicBucketKey } from '../../nodes/handClassKeys';
import { classAt, mostPlayed, playedAs, type ReadNode } from '../../nodes/readNode';
import type { SolveForest } from '../../nodes/solveForest';
import { heaviest, shareOf, type Weighted } from '../../nodes/sums';
import type { Tier } from '../regionTable';
import type { LineMember } from './lineClasses';
import type { LadderRung } from './lineFilter';

/** A decision on the way, and the place of the action that was taken there. Null for the last one. */
export type LineStep = { node: ReadNode; took: number | null };

/** The decisions that lead to one, itself last. */
export function ladderPath(forest: SolveForest, id: string): LineStep[] {
  const parts = id === 'root' ? [] : id.split('-');
  return [...parts.keys(), parts.length].flatMap(depth => {
    const node = forest.nodeAt(parts.slice(0, depth).join('-') || 'root');
    const next = parts[depth];
    return node ? { node, took: next !== undefined && /^\d+$/.test(next) ? Number(next) : null } : [];
  });
}

/** What a part of the villain's range does at one step. */
export type StepTally = {
  isVillains: boolean;
  /** How much of it is there, takes the line's action, and takes one of its kind. */
  mass: number;
  keptMass: number;
  kindMass: number;
};

/** Whether the villain acts there and the line goes on. */
export const isVillainStep = ({ node, took }: LineStep, villain: SolveSide) => node.actor === villain && took !== null;

export function tallyStep(step: LineStep, villain: SolveSide, members: readonly LineMember[]): StepTally {
  const { node, took } = step;
  const isVillains = isVillainStep(step, villain);
  const letters = isVillains ? lettersLike(node.menu[took!]?.letter ?? '') : '';
  const tally = { isVillains, mass: 0, keptMass: 0, kindMass: 0 };
  for (const { combo } of members) {
    const held = node.byCombo.get(combo);
    const reach = held?.reach[villain] ?? 0;
    if (!held || reach === 0) continue;
    tally.mass += reach;
    tally.keptMass += isVillains ? reach * (held.freqs[took!] ?? 0) : reach;
    tally.kindMass += isVillains ? reach * playedAs(node, held, letters) : reach;
  }
  return tally;
}

/** An all-in is one more size of a bet or raise. */
const lettersLike = (letter: string) => ('BRA'.includes(letter) ? 'BRA' : letter);

export const keptOf = ({ mass, keptMass }: StepTally) => (mass > 0 ? keptMass / mass : 1);
const kindKeptOf = ({ mass, kindMass }: StepTally) => (mass > 0 ? kindMass / mass : 1);

/** A combo list names no more than these. */
export const LISTED_COMBOS = 80;
const TIERS: readonly Tier[] = ['strong', 'pair', 'draw', 'air'];

/** A class at one step of the line, beside the whole range. `faced` is the action before. */
export function rungOf(
  step: LineStep,
  villain: SolveSide,
  members: readonly LineMember[],
  { own, range, faced, same }: { own: StepTally; range: StepTally; faced: string | null; same: number },
): LadderRung {
  const { node, took } = step;
  const { menu } = node;
  const { isVillains, mass } = own;
  const held = members.flatMap(({ combo }) => {
    const there = node.byCombo.get(combo);
    return there && there.reach[villain] > 0 ? there : [];
  });

  const tiers = new Map<Tier, number>();
  const classes = new Map<string, number>();
  const byAction = menu.map(() => 0);
  const filtered: Weighted[] = [];
  let [gaps, knownMass] = [0, 0];
  for (const there of held) {
    const { combo, freqs, evs } = there;
    const reach = there.reach[villain];
    const comboClass = classAt(node, there);
    const key = strategicBucketKey(comboClass);
    tiers.set(comboClass.tier, (tiers.get(comboClass.tier) ?? 0) + reach);
    classes.set(key, (classes.get(key) ?? 0) + reach);
    if (!isVillains) continue;
    for (const [place, freq] of freqs.entries()) byAction[place]! += reach * freq;
    const leaving = reach * (1 - (freqs[took!] ?? 0));
    if (leaving > 0) filtered.push({ combo, weight: leaving });
    if (freqs.length < 2 || evs.every(ev => ev === 0)) continue;
    gaps += reach * (evs[took!]! - Math.max(...evs.filter((_, place) => place !== took)));
    knownMass += reach;
  }

  const tier = largest(TIERS.map(one => [one, tiers.get(one) ?? 0] as const));
  const strategic = largest([...classes]);
  const action = isVillains && mass > 0 ? mostPlayed(byAction, () => true) : -1;
  const kinds = groupBy([...menu.keys()], place => lettersLike(menu[place]!.letter));
  const kind = largest(
    isVillains ? [...kinds.values()].map(places => [menu[places[0]!]!.letter, sumOf(places, i => byAction[i]!)]) : [],
  );
  const combosFiltered = heaviest(filtered, LISTED_COMBOS);
  const kept = keptOf(own);
  return {
    node_id: node.id,
    street: streetOfBoard(node.board),
    actor: node.actor,
    actor_is_villain: isVillains,
    faced,
    took: took === null ? null : (menu[took]?.label ?? null),
    was: tier?.[0] ?? null,
    was_class: strategic?.[0] ?? null,
    was_class_share: strategic && shareOf(strategic[1], mass),
    same: roundTo(same, 4),
    class_top_kind: kind?.[0] ?? null,
    class_top_kind_share: kind && shareOf(kind[1], mass),
    class_top_action: menu[action]?.label ?? null,
    class_top_share: action < 0 ? null : shareOf(byAction[action]!, mass),
    mass_before: roundTo(mass, 4),
    kept: roundTo(kept, 4),
    kind_kept: roundTo(kindKeptOf(own), 4),
    ev_gap: knownMass > 0 ? roundTo(gaps / knownMass, 3) : null,
    pot: node.pot,
    ev_known: mass > 0 ? roundTo(knownMass / mass, 3) : 0,
    range_kind_kept: roundTo(kindKeptOf(range), 4),
    mass_removed: roundTo(mass * (1 - kept), 4),
    range_mass_before: roundTo(range.mass, 4),
    range_kept: roundTo(keptOf(range), 4),
    refs_filtered: combosFiltered.slice(0, 3),
    combos_filtered: combosFiltered,
  };
}

/** The key with the largest mass; if several are equal, the first one. Null where none has any. */
function largest<Key extends string>(masses: readonly (readonly [Key, number])[]) {
  const best = masses.reduce<readonly [Key, number] | null>(
    (most, one) => (one[1] > (most?.[1] ?? 0) ? one : most),
    null,
  );
  return best;
}
