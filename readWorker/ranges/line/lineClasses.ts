/*
 * Sorts the hands met along a line into classes that can be told together. The hands are gathered
 * from every step, then named and measured on the board of the current node, so that a class keeps
 * the same members at each earlier decision. They are grouped by base key, then by word, then by
 * how they stand to the hero's hand. `buildLineFilter` follows the resulting classes down the
 * ladder.
 */
import { groupBy } from '../../../figures/groupBy';
import { classifyCombo } from '../../../poker/comboClass';
import { classWord, strategicBucketKey } from '../../nodes/handClassKeys';
import { holdsAny, type NodeCombo, type ReadNode, strengthOn } from '../../nodes/readNode';
import type { Tier } from '../regionTable';
import type { LineStep } from './ladder';

/** Hands that are told together. What they are now counts, also for the decisions before. */
export type LineClass = {
  /**
   * Unique among the classes of one call; `baseKey` may be shared by several.
   */
  key: string;
  baseKey: string;
  word: string;
  tier: Tier;
  /** How they stand against the hero's hand. Null without one. */
  relation: Relation | null;
  /** Where a class would hold better and weaker hands, it is two. */
  isSplit: boolean;
  members: LineMember[];
};
export type LineMember = Pick<NodeCombo, 'combo' | 'cards'>;
type Relation = 'higher' | 'lower' | 'tied';

/** Every hand that plays anywhere on the way, by classes. */
export function lineClasses(steps: readonly LineStep[], node: ReadNode, hero: NodeCombo | null): LineClass[] {
  const { board } = node;
  // Earlier nodes can still hold hands that a later card or the hero's own cards rule out.
  const dead = [...board, ...(hero?.cards ?? [])];
  // Keyed by combo, so a hand met at several steps counts once. Those the villain never reaches
  // also get in; `describeClass` drops a class made only of them.
  const members = new Map<string, LineMember>();
  for (const { node: passed } of steps) {
    for (const held of passed.combos) if (!holdsAny(held.cards, dead)) members.set(held.combo, held);
  }
  const heroClass = hero && strategicBucketKey(classifyCombo(hero.cards, board));
  const hands = [...members.values()].map(member => {
    const comboClass = classifyCombo(member.cards, board);
    const baseKey = strategicBucketKey(comboClass);
    return {
      member,
      baseKey,
      tier: comboClass.tier,
      word: classWord(baseKey, [member], board),
      relation: hero && relationOf(strengthOn(board, member.cards), hero.strength),
    };
  });

  return [...groupBy(hands, ({ baseKey }) => baseKey)].flatMap(([baseKey, ofKey]) => {
    const byWord = groupBy(ofKey, ({ word }) => word);
    return [...byWord].flatMap(([word, ofWord]) => {
      const key = byWord.size === 1 ? baseKey : `${baseKey}_${word}`;
      const byRelation = groupBy(ofWord, ({ relation }) => relation);
      // Against a flush of the hero, flushes are split even if all stand on one side of it, so the
      // key still says which, as in flush_higher. Without a hero every relation is null and
      // nothing is split.
      const isSplit = hero !== null && (byRelation.size > 1 || (baseKey === 'flush' && heroClass === 'flush'));
      return [...byRelation].map(([relation, some]) => ({
        key: isSplit ? `${key}_${relation}` : key,
        baseKey,
        word,
        tier: some[0]!.tier,
        relation,
        isSplit,
        members: some.map(({ member }) => member),
      }));
    });
  });
}

/**
 * Both strengths must come from the same board to be comparable.
 */
const relationOf = (strength: number, heroStrength: number): Relation =>
  strength > heroStrength ? 'higher' : strength < heroStrength ? 'lower' : 'tied';
