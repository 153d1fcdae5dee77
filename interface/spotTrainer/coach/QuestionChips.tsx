/*
 * Offers questions about the spot as buttons that send their text to the coach. The suggestions
 * come from the spot, and the store's nudge, if there is one, takes the place of the first of
 * them, so their number stays the same.
 */
import { MessageCircle } from 'lucide-react';
import { useStore } from 'zustand';
import type { Trainer } from '../trainer';
import { suggestDrillQuestions } from './suggestedQuestions';

type QuestionChipsProps = { trainer: Trainer; onAsk?: () => void };

/** What one may want to ask. For a new player a question about his mistake takes the first place. */
export function QuestionChips({ trainer, onAsk }: QuestionChipsProps) {
  const { spot, nudge } = useStore(trainer.store);
  if (!spot) return null;
  // At least one suggestion is counted on, since the first is used without a check when there is
  // no nudge.
  const suggested = suggestDrillQuestions(spot);
  return (
    <div className="flex flex-wrap gap-1.5">
      {[nudge ?? suggested[0]!, ...suggested.slice(1)].map((question, place) => (
        <button
          key={question}
          type="button"
          onClick={() => {
            // The label itself is the question sent.
            trainer.askCoach(question);
            onAsk?.();
          }}
          className="flex h-8 animate-[arrive_0.25s_backwards] items-center gap-1.5 rounded-full border border-line-strong px-3 text-[12px] text-text-2 transition hover:bg-card-hover hover:text-text"
          style={{ animationDelay: `${place * 50}ms` }}
        >
          {question === nudge && <MessageCircle size={14} strokeWidth={1.75} className="text-accent" aria-hidden />}
          {question}
        </button>
      ))}
    </div>
  );
}
