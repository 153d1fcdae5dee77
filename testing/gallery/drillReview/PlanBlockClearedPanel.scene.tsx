/*
 * Draws the panel for a cleared block of a training plan, once with a block after it and once at
 * the end of the plan, then a row for each block.
 */
import type { PlanBlock, PlanBlockMatch } from '../../../drills/trainingPlan';
import { PlanBlockClearedPanel } from '../../../interface/drillReview/report/PlanBlockClearedPanel';
import { PlanBlockRow } from '../../../interface/trainingPlan';

export const room = 'width';

/**
 * The label is also the key, so labels must differ within a plan. With 24 hands to complete, the
 * blocks below are exactly full, past full, started and untouched.
 */
const blockOf = (handLabel: string, handFunction: string, street: string, handsPlayed: number): PlanBlock => ({
  key: handLabel,
  handLabel,
  handFunction,
  street,
  handsPlayed,
  handsToComplete: 24,
  answers: { correct: 'call', mistake: 'fold' },
});
const blocks = [
  blockOf('solid bluff catchers', 'stable_bluff_catcher', 'turn', 24),
  blockOf('pairs with a draw', 'pair_with_draw', 'flop', 26),
  blockOf('big made hands', 'premium_value', 'river', 3),
  blockOf('missed draws', 'bluff_candidate', 'any', 0),
];
/**
 * The index must lie within the plan. Index 1 of four blocks has the third as next; of the first
 * two it has none, so next is null.
 */
const match = (index: number, plan: PlanBlock[]): PlanBlockMatch => ({
  block: plan[index]!,
  index,
  total: plan.length,
  next: plan[index + 1] ?? null,
  plan: { blocks: plan },
});
const actions = { onStartNext: () => {}, onOpenPlan: () => {} };

export const Scene = () => (
  <>
    <PlanBlockClearedPanel {...match(1, blocks)} {...actions} />
    <PlanBlockClearedPanel {...match(1, blocks.slice(0, 2))} nextPlan={{ title: 'Betting rivers' }} {...actions} />
    {blocks.map((block, index) => (
      <PlanBlockRow key={block.key} block={block} index={index} total={blocks.length} onOpenPlan={actions.onOpenPlan} />
    ))}
  </>
);
