/*
 * Draws a still chat for the guide out of plain markup: a bubble with grey bars for words, the
 * player's question, a bubble with pulsing dots, and an input row that is only text and icons.
 * Both bubbles go through CoachMessage, so the mascot stands beside them in the same way. Nothing
 * here takes props or reacts to a click.
 */
import { MessageCircle, SendHorizontal } from 'lucide-react';
import { motion } from 'motion/react';
import type { ReactNode } from 'react';
import { CoachMascot } from '../../coach/CoachMascot';

/** A question about a hand, and the coach who is about to answer it. */
export const CoachChatPicture = () => (
  <div className="type-small flex w-80 flex-col gap-3 rounded-card border border-line-strong bg-card p-4">
    <CoachMessage>
      <span className="block h-2 w-40 rounded-full bg-white/20" />
      <span className="block h-2 w-28 rounded-full bg-white/12" />
    </CoachMessage>
    <p className="self-end rounded-2xl rounded-br-md bg-accent px-3 py-1.5 font-medium text-on-accent">
      Why is betting better here?
    </p>
    <CoachMessage>
      <span className="flex gap-1">
        {[0, 1, 2].map(dot => (
          <motion.span
            key={dot}
            animate={{ opacity: [0.3, 1, 0.3] }}
            transition={{ duration: 1, repeat: Number.POSITIVE_INFINITY, delay: dot * 0.2 }}
            className="size-1.5 rounded-full bg-text"
          />
        ))}
      </span>
    </CoachMessage>
    <p className="flex items-center gap-2 rounded-control border border-line-strong px-3 py-1.5 text-text-2">
      <MessageCircle size={14} strokeWidth={1.75} />
      <span className="flex-1 text-left">Ask anything…</span>
      <SendHorizontal size={14} strokeWidth={1.75} className="text-accent" />
    </p>
  </div>
);

/**
 * The caller gives just the inside of the bubble. In the second one the dots start 0, 0.2 and 0.4
 * seconds late, so the pulse travels from left to right.
 */
const CoachMessage = ({ children }: { children: ReactNode }) => (
  <div className="flex items-center gap-2">
    <CoachMascot variant="compact" tone="dark" size={28} />
    <span className="space-y-1.5 rounded-2xl rounded-bl-md bg-white/6 px-3 py-2.5">{children}</span>
  </div>
);
