/*
 * Announces that a block of the training plan has been played through and offers the way on.
 * `clearedBlockView` turns the matched block and its plan into the texts and the tiers of the
 * medallion, and the panel lays them out. Finishing the block and finishing the whole plan share
 * this layout but differ in wording and in which button stands out.
 */
import { motion } from 'motion/react';
import {
  type PlanBlock,
  type PlanBlockMatch,
  planBlockProgress,
  planBlockStreet,
  planBlockTitle,
  planCorrectionPhrase,
  planProgress,
  planStillWrong,
} from '../../../drills/trainingPlan';
import { appear } from '../../look';
import { Button } from '../../pieces';
import { TonePill } from '../../pieces/TonePill';
import { PlanAscentMedallion } from '../../trainingPlan';

type PlanBlockClearedPanelProps = PlanBlockMatch & { onStartNext: (block: PlanBlock) => void; onOpenPlan: () => void };

/** The hands of this session were the last that a block of the plan asked for. */
export function PlanBlockClearedPanel({ onStartNext, onOpenPlan, ...match }: PlanBlockClearedPanelProps) {
  // `next` brings the start button and `nextPlan` the line on the next focus; either may be
  // missing.
  const { block, next, nextPlan } = match;
  const { isComplete, eyebrow, tiers, told } = clearedBlockView(match);
  // With the plan complete and another one ready, the plan button becomes the main one and its
  // label points to that next plan.
  const leadsOn = isComplete && Boolean(nextPlan);
  return (
    <motion.section
      {...appear}
      aria-label="Training plan"
      className="flex flex-wrap items-center gap-x-8 gap-y-4 rounded-card border border-line bg-card p-6"
    >
      <motion.div initial={{ scale: 0.94 }} animate={{ scale: 1 }} transition={{ duration: 0.6 }}>
        <PlanAscentMedallion tiers={tiers} width={148} />
      </motion.div>
      <div className="min-w-0 flex-1 basis-72">
        <p className="type-caption text-accent">{eyebrow}</p>
        <h2 className="type-title mt-1 flex flex-wrap items-center gap-3">
          {planBlockTitle(block)}
          <TonePill tone="street">{planBlockStreet(block)}</TonePill>
        </h2>
        <p className="type-small mt-1 text-text-2">{told}</p>
        {isComplete && nextPlan?.title && (
          <p className="type-small mt-1 text-text-2">
            Next focus: <b className="font-semibold text-text">{nextPlan.title}</b>.
          </p>
        )}
        <div className="mt-4 flex flex-wrap gap-3">
          {next && (
            <Button look="main" onClick={() => onStartNext(next)}>
              Start {planBlockTitle(next).toLowerCase()}
            </Button>
          )}
          <Button look={leadsOn ? 'main' : 'plain'} onClick={onOpenPlan}>
            {leadsOn ? 'See your next plan' : isComplete ? 'See your plan' : 'Back to plan'}
          </Button>
        </div>
      </div>
    </motion.section>
  );
}

/**
 * A plan without blocks still gives one done tier, so the medallion is never handed an empty list.
 */
export function clearedBlockView({ block, index, total, next, plan: { blocks = [] } }: PlanBlockMatch) {
  const { done, doneKeys, complete } = planProgress(blocks);
  const stateOf = ({ key }: PlanBlock, place: number) =>
    place === index || doneKeys.has(key) ? 'done' : key === next?.key ? 'active' : 'todo';
  const phrase = planCorrectionPhrase(block);
  const correction = phrase ? ` · ${inSentence(phrase)}` : '';
  // `own` speaks of this block, `others` of the whole plan and only once that is complete. Either
  // of them turns the eyebrow to "played" in place of "cleared" or "complete". `own` also replaces
  // the whole text, while `others` merely takes the place of the closing sentence.
  const [own, others] = [planStillWrong([block]), complete ? planStillWrong(blocks) : null];
  const behind = complete ? 'Every block on this plan is behind you.' : `${done} of ${total} blocks behind you.`;
  const rest = others ? `Elsewhere in this plan, ${inSentence(others)}` : behind;
  return {
    isComplete: complete,
    eyebrow: `${complete ? 'Plan' : 'Block'} ${(own ?? others) ? 'played' : complete ? 'complete' : 'cleared'}`,
    tiers:
      blocks.length > 0
        ? blocks.map((one, place) => ({ state: stateOf(one, place) }) as const)
        : [{ state: 'done' as const }],
    told: own ?? `${planBlockProgress(block).played} reps done${correction}. ${rest}`,
  };
}

/**
 * Lowers the first letter alone, so a phrase can follow other words: "Folding too often" becomes
 * "folding too often". An empty text stays empty.
 */
const inSentence = (text: string) => text.charAt(0).toLowerCase() + text.slice(1);
