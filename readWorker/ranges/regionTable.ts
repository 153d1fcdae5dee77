import { roundTo } from '../../figures/rounding';
import type { Card } from '../../poker/cards';
import type { ComboClass } from '../../poker/comboClass';
import type { SolveSide } from '../../poker/solverNode';
import { classAt, holdsAny, playedAs, type ReadNode, rangeAt } from '../nodes/readNode';
import { byKey, heaviest, massOf, shareOf, type Weighted } from '../nodes/sums';

export type Tier = ComboClass['tier'];

/** A range by what it does and how strong it is: "fold:air", "call:pair". */
export type RegionTable = {
  /** How much of the range can be there. */
  villain_reach_live: number;
  regions: RegionRow[];
};

export type RegionRow = {
  tag: RegionTag;
  /** Its part of what can be there. */
  share: number;
  /** The part of the region that the dead cards take out. */
  removed_share: number;
  /** The heaviest combos. */
  refs: string[];
  /** Only where there are some. */
  removed_refs?: string[];
};
export type RegionTag = `${Response}:${Tier}`;

/** What somebody can answer to a bet, a raise or a check. */
export type Response = 'fold' | 'call' | 'raise' | 'reraise' | 'stab' | 'checkback';

/** What counts as each answer, by the letters of the actions. */
export const ANSWERS = {
  toBet: { fold: 'F', call: 'C', raise: 'RA' },
  toRaise: { fold: 'F', call: 'C', reraise: 'RA' },
  toCheck: { stab: 'BRA', checkback: 'X' },
} satisfies Record<string, Partial<Record<Response, string>>>;

/** `heroCards` take combos out of the range; without them all of it is live. */
export function regionTable(
  node: ReadNode,
  side: SolveSide,
  heroCards: readonly Card[],
  answers: Partial<Record<Response, string>>,
): RegionTable {
  const regions = new Map<RegionTag, { live: Weighted[]; removed: Weighted[] }>();
  let liveReach = 0;
  for (const held of rangeAt(node, side)) {
    const { combo, cards, reach } = held;
    const isRemoved = holdsAny(cards, heroCards);
    const { tier } = classAt(node, held);
    if (!isRemoved) liveReach += reach[side];
    for (const [response, letters] of Object.entries(answers) as [Response, string][]) {
      const weight = reach[side] * playedAs(node, held, letters);
      if (weight === 0) continue;
      const tag: RegionTag = `${response}:${tier}`;
      const region = regions.get(tag) ?? { live: [], removed: [] };
      regions.set(tag, region);
      region[isRemoved ? 'removed' : 'live'].push({ combo, weight });
    }
  }
  const rows = [...regions].sort(byKey).map(([tag, { live, removed }]): RegionRow => {
    const [liveMass, removedMass] = [massOf(live), massOf(removed)];
    return {
      tag,
      share: shareOf(liveMass, liveReach),
      removed_share: shareOf(removedMass, liveMass + removedMass),
      refs: heaviest(live, 3),
      ...(removed.length > 0 && { removed_refs: heaviest(removed, 3) }),
    };
  });
  return {
    villain_reach_live: roundTo(liveReach, 3),
    regions: rows.filter(({ share, removed_share }) => share > 0.0005 || removed_share > 0.05),
  };
}
