import type { Card } from '../poker/cards';
import { type ComboClass, classifyCombo } from '../poker/comboClass';
import type { SolveSide } from '../poker/solverNode';
import { handClassOfCombo } from '../poker/startingHands';
import type { StreetNode } from '../solver/street';
import { cardsOf } from './archetype';

/** What the player to act ("hero") does at a node with his whole range, and what both ranges are made of. Values in chips. */
export type NodePolicy = {
  /** In the order of the menu. */
  mix: PolicyAction[];
  /** What the range wins from here on. */
  heroEvMean: number | null;
  /** The largest class first. */
  fineComp: { hero: HeroGroup[]; villain: CompositionGroup[] };
};

/** `label` is the action's code. */
export type PolicyAction = { label: string; freq: number; ev: number | null };

/** The combos of one hand class. */
export type CompositionGroup = {
  desc: string;
  tier: ComboClass['tier'];
  /** Its part of the range. */
  share: number;
  combos: string[];
};
export type HeroGroup = CompositionGroup & {
  /** How often the class takes each action, and what that is worth to it. */
  act: Record<string, number>;
  ev: Record<string, number>;
};

export function nodePolicyOf(node: StreetNode): NodePolicy {
  const { menu, board, actor } = node;
  const combos = Object.values(node.combos)
    .flat()
    .filter(({ input_weight }) => input_weight > 0)
    .sort((a, b) => (a.combo < b.combo ? -1 : 1));
  const range = combos.map(({ combo, input_weight }) => ({ combo, weight: input_weight }));
  const byCombo = new Map(combos.map(combo => [combo.combo, combo]));
  const total = sum(range, ({ weight }) => weight);

  /** Some combos, each by how often it gets here. */
  const mixOf = (members: string[]) => {
    const own = members.map(combo => byCombo.get(combo)!);
    const weight = sum(own, combo => combo.input_weight);
    return menu.map((label, i) => {
      const played = sum(own, combo => combo.input_weight * combo.frequencies[i]!);
      const won = (share: (combo: (typeof own)[number]) => number) =>
        sum(own, combo => share(combo) * (combo.action_ev?.[i] ?? 0));
      return {
        label,
        freq: weight > 0 ? played / weight : 0,
        playedEv: played > 0 ? won(combo => combo.input_weight * combo.frequencies[i]!) / played : null,
        meanEv: weight > 0 ? won(combo => combo.input_weight) / weight : 0,
      };
    });
  };

  const whole = mixOf(range.map(({ combo }) => combo));
  const hero = compositionOf(range, board).map(group => {
    const mix = mixOf(group.combos);
    return {
      ...group,
      act: Object.fromEntries(mix.map(({ label, freq }) => [label, freq])),
      ev: Object.fromEntries(mix.map(({ label, meanEv }) => [label, meanEv])),
    };
  });
  return {
    mix: whole.map(({ label, freq, playedEv }) => ({ label, freq, ev: playedEv })),
    heroEvMean: total > 0 ? sum(whole, ({ freq, playedEv }) => freq * (playedEv ?? 0)) : null,
    fineComp: { hero, villain: compositionOf(reachOf(node, actor === 'oop' ? 'ip' : 'oop'), board) },
  };
}

/** What the solve knows of one combo of the player to act. */
export const findCombo = ({ combos }: StreetNode, combo: string) =>
  combos[handClassOfCombo(combo)]?.find(entry => entry.combo === combo);

/** The combos that a player can still hold at a node. */
export const reachOf = (node: StreetNode, side: SolveSide) =>
  node[`range_${side}`].flatMap(({ combo, reach }) => (reach > 0 ? [{ combo, weight: reach }] : []));

function compositionOf(range: { combo: string; weight: number }[], board: readonly Card[]): CompositionGroup[] {
  const total = sum(range, ({ weight }) => weight);
  const groups = new Map<string, CompositionGroup>();
  for (const { combo, weight } of range) {
    const { desc, tier } = classifyCombo(cardsOf(combo), board);
    const group = groups.get(desc) ?? { desc, tier, share: 0, combos: [] };
    groups.set(desc, group);
    group.share += weight / total;
    group.combos.push(combo);
  }
  return [...groups.values()].sort((a, b) => b.share - a.share);
}

const sum = <Item>(items: readonly Item[], amountOf: (item: Item) => number) =>
  items.reduce((total, item) => total + amountOf(item), 0);
