/*
 * Slides in from the right once a spot has been answered and shows either the drill's result or
 * the talk with the coach. The first chat message decides between them: the conversation then
 * takes the large area, and the result shrinks to a verdict card in the footer, where the question
 * chips were. Folding is left to the parent, which unmounts the panel through `onFold`.
 */
import { PanelRightClose } from 'lucide-react';
import { motion } from 'motion/react';
import { useStore } from 'zustand';
import { Conversation } from '../coach';
import { DrillResultPanel, SolverVerdictCard } from '../drillSpots';
import { drawer } from '../look';
import { IconButton } from '../pieces';
import { CoachField } from './coach/CoachField';
import { QuestionChips } from './coach/QuestionChips';
import type { Trainer } from './trainer';

/** What became of the answer, and the coach. It lies over the right side, so that the table keeps its place. */
export function RevealPanel({ trainer, onFold }: { trainer: Trainer; onFold: () => void }) {
  const { spot, answer, session } = useStore(trainer.store);
  // Selecting a boolean rather than the messages spares this panel a render for each change to a
  // message's text.
  const hasMessages = useStore(trainer.chat.store, ({ messages }) => messages.length > 0);
  // Must stay below the hooks, which React needs to run in the same order on each render.
  if (!spot || !answer) return null;
  return (
    <motion.aside
      aria-label="Analysis"
      initial={{ x: 40, opacity: 0 }}
      animate={{ x: 0, opacity: 1 }}
      transition={drawer}
      className="absolute inset-y-0 right-0 z-10 flex w-[400px] flex-col border-line-strong border-l bg-raised shadow-raised xl:w-[460px]"
    >
      <IconButton
        icon={PanelRightClose}
        label="Collapse panel"
        onClick={onFold}
        className="absolute! top-3 right-3 z-10"
      />
      {hasMessages ? (
        <div className="flex min-h-0 flex-1 flex-col p-5 pt-12">
          <Conversation chat={trainer.chat} />
        </div>
      ) : (
        <div className="min-h-0 flex-1 overflow-y-auto p-5">
          <DrillResultPanel spot={spot} selectedAction={answer} session={session} />
        </div>
      )}
      <footer className="space-y-3 border-line border-t p-4">
        {hasMessages ? (
          <SolverVerdictCard spot={spot} selectedAction={answer} session={session} />
        ) : (
          <QuestionChips trainer={trainer} />
        )}
        <CoachField trainer={trainer} />
      </footer>
    </motion.aside>
  );
}
