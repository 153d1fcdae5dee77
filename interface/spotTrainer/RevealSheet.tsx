/*
 * Covers the lower part of a narrow window with the analysis once the spot is answered. Result and
 * conversation are two tabs here, since there is no room for both, and the choice of tab is local
 * state. Asking, by the nudge button or by the field, also switches to the chat, so that the reply
 * is seen. The way on to the next drill sits in the footer and is there under either tab.
 */
import { motion } from 'motion/react';
import { useState } from 'react';
import { useStore } from 'zustand';
import { Conversation } from '../coach';
import { DrillResultPanel, SpotSummaryBar } from '../drillSpots';
import { drawer } from '../look';
import { EmptyState } from '../pieces/EmptyState';
import { Tabs } from '../pieces/Tabs';
import { CoachField } from './coach/CoachField';
import { NextDrill } from './NextDrill';
import type { Trainer } from './trainer';

/** The same as `RevealPanel`, in a window that has no room beside the table. */
export function RevealSheet({ trainer }: { trainer: Trainer }) {
  const { spot, answer, session, nudge } = useStore(trainer.store);
  // The count is needed rather than a yes or no, because the tab shows it. Zero is turned into
  // undefined there, so an empty chat passes no count.
  const messageCount = useStore(trainer.chat.store, ({ messages }) => messages.length);
  // `SpotTrainer` keys the sheet by the spot's id, so each new spot starts on the result again.
  const [tab, setTab] = useState<'coach' | 'chat'>('coach');
  if (!spot || !answer) return null;
  const showChat = () => setTab('chat');
  return (
    <motion.section
      aria-label="Analysis"
      initial={{ y: '100%' }}
      animate={{ y: 0 }}
      transition={drawer}
      className="absolute inset-x-0 bottom-0 z-10 flex h-[82vh] flex-col rounded-t-card border-line-strong border-t bg-raised shadow-raised"
    >
      <SpotSummaryBar spot={spot} showBoard className="px-4 py-2.5" />
      <Tabs
        label="Analysis"
        value={tab}
        onChange={setTab}
        tabs={[
          { value: 'coach', label: 'Coach' },
          { value: 'chat', label: 'Chat', count: messageCount || undefined },
        ]}
        className="px-4"
      />
      {tab === 'coach' && (
        <div className="min-h-0 flex-1 overflow-y-auto p-4">
          <DrillResultPanel spot={spot} selectedAction={answer} session={session} />
        </div>
      )}
      {tab === 'chat' && (
        <div className="flex min-h-0 flex-1 flex-col p-4">
          {messageCount > 0 ? (
            <Conversation chat={trainer.chat} />
          ) : (
            <EmptyState title="Ask the coach a question" text="Replies appear here" />
          )}
        </div>
      )}
      <footer className="space-y-2 border-line border-t p-3">
        <div className="flex items-center justify-between gap-4">
          <NextDrill trainer={trainer} isInRow />
          {nudge && messageCount === 0 && (
            <button
              type="button"
              onClick={() => {
                // The nudge is sent word for word as the question. Its button goes as soon as the
                // chat has a message.
                trainer.askCoach(nudge);
                showChat();
              }}
              className="type-small h-8 shrink-0 rounded-full border border-line-strong px-3 text-text-2 hover:text-text"
            >
              {nudge}
            </button>
          )}
        </div>
        <CoachField trainer={trainer} placeholder="Ask coach..." onAsk={showChat} />
      </footer>
    </motion.section>
  );
}
