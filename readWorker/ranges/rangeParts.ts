import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import type { SolveSide } from '../../poker/solverNode';
import type { CompositionGroup } from '../../study/nodePolicy';
import { classAt, type NodeCombo, playedAs, type ReadNode } from '../nodes/readNode';
import { shareOf } from '../nodes/sums';
import type { Tier } from './regionTable';

export const TIER_ORDER: readonly Tier[] = ['strong', 'pair', 'draw', 'air'];

export type MixedAction = { label: string; freq: number; played: number; won: number; meanEv: number };

/** What some combos of the player who acts do together, each by how often it gets here. */
export function mixOf({ menu, actor }: ReadNode, members: readonly NodeCombo[]): MixedAction[] {
  const total = reachOf(members, actor);
  return menu.map(({ label }, i) => {
    let [played, won, evs] = [0, 0, 0];
    for (const { reach, freqs, evs: ownEvs } of members) {
      played += reach[actor] * freqs[i]!;
      won += reach[actor] * freqs[i]! * ownEvs[i]!;
      evs += reach[actor] * ownEvs[i]!;
    }
    return { label, freq: played / total, played, won, meanEv: evs / total };
  });
}

export const reachOf = (members: readonly NodeCombo[], side: SolveSide) => sumOf(members, ({ reach }) => reach[side]);

/** The hand classes of a range, the largest first. */
export function classesOf(node: ReadNode, range: readonly NodeCombo[], side: SolveSide) {
  const total = reachOf(range, side);
  return [...groupBy(range, held => classAt(node, held).desc)]
    .map(([desc, members]) => ({ desc, members, mass: reachOf(members, side) }))
    .sort((a, b) => b.mass - a.mass)
    .map(({ desc, members, mass }) => {
      const { tier } = classAt(node, members[0]!);
      const combos = members.map(({ combo }) => combo);
      return { members, group: { desc, tier, share: shareOf(mass, total), combos } satisfies CompositionGroup };
    });
}

/** How often some hands of a player take the actions with these letters, each by how often it gets here. */
export const shareThatPlays = (node: ReadNode, side: SolveSide, members: readonly NodeCombo[], letters: string) =>
  shareOf(
    sumOf(members, held => held.reach[side] * playedAs(node, held, letters)),
    reachOf(members, side),
  );
