/*
 * Lists the tools used for a reply, each with a sign for its status and a label. The list is
 * memoized, so a changed step has to arrive in a new array; one altered in place would not be
 * drawn again.
 */
import { Sparkles, X } from 'lucide-react';
import { motion } from 'motion/react';
import { memo } from 'react';
import type { CoachToolStep } from '../../chat/toolSteps';
import { classes } from '../../look';
import { TOOL_STATUS_CHIPS } from '../../widgets';

/** What the coach does for a reply, step by step. */
export const CoachToolSteps = memo(({ tools }: { tools: readonly CoachToolStep[] }) =>
  tools.length === 0 ? null : (
    <ol aria-label="Steps" className="mb-3">
      {tools.map((tool, place) => (
        <CoachToolStepRow key={tool.id} tool={tool} isLast={place === tools.length - 1} />
      ))}
    </ol>
  ),
);

/**
 * Rows are keyed by the tool's id, so a new status updates the row instead of fading it in again.
 * All but the last draw the thin line towards the next sign.
 */
function CoachToolStepRow({ tool, isLast }: { tool: CoachToolStep; isLast: boolean }) {
  const { status, type } = tool;
  // Shown once the step is completed; until then a spinner turns, and an error gets a cross. Types
  // without an entry fall back to Sparkles.
  const Icon = TOOL_STATUS_CHIPS.get(type)?.icon ?? Sparkles;
  return (
    <motion.li initial={{ opacity: 0 }} animate={{ opacity: 1 }} className="relative flex h-7 items-center gap-2.5">
      {!isLast && <span className="absolute top-5 bottom-[-8px] left-2 w-px bg-line-strong" />}
      <span className="grid size-4 shrink-0 place-items-center text-text-2">
        {status === 'processing' && (
          <span className="size-3.5 animate-spin rounded-full border-2 border-line-strong border-t-accent" />
        )}
        {status === 'error' && <X size={14} strokeWidth={1.75} className="rounded-full bg-white/8 p-0.5" aria-hidden />}
        {status === 'completed' && (
          <motion.span initial={{ scale: 0.4 }} animate={{ scale: 1 }}>
            <Icon size={14} strokeWidth={1.75} aria-hidden />
          </motion.span>
        )}
      </span>
      <span className={classes('type-small truncate text-text-2', status === 'error' && 'line-through opacity-60')}>
        {coachToolLabel(tool)}
      </span>
    </motion.li>
  );
}

/**
 * The step's own label goes first, and an empty one counts as missing. An unknown type borrows the
 * label of strategy_engine, so that entry must stay in TOOL_STATUS_CHIPS or this throws.
 */
export const coachToolLabel = ({ label, type }: Pick<CoachToolStep, 'label' | 'type'>): string =>
  label || (TOOL_STATUS_CHIPS.get(type) ?? TOOL_STATUS_CHIPS.get('strategy_engine')!).label;
