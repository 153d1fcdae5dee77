/*
 * Lists the onboarding tasks that can be done here and counts those still open. Which are done,
 * and whether the list is folded, comes from the progress store, so a click ticks nothing off by
 * itself: it leads to the task's screen, or starts an import where the task has no route. The
 * number, the words beside it and the list all follow from the same filtered entries.
 */
import { ArrowRight, Check } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { useNavigate } from 'react-router';
import { useHasScreen } from '../kit/screens';
import { classes } from '../look/classes';
import { OpenMark } from '../pieces/OpenMark';
import { ONBOARDING_CHECKLIST } from '../progress/checklist';
import { useProgress } from '../progress/progressStore';

/** What a new player can try here. Each entry ticks itself off when he first does it, wherever that is. */
export function GettingStartedChecklist({ onImport }: { onImport: () => void }) {
  const { tasks, isHydrated, checklistCollapsed, toggleChecklist } = useProgress(state => state);
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  // It has to stay below the hooks, since React needs the same hooks in the same order at each
  // render. Without it the tasks would be counted before the stored progress is there.
  if (!isHydrated) return null;

  // A task without a route needs no screen and stays. The others go when their screen isn't there,
  // and then they don't count as left either: of 8 tasks with one screen absent and 3 of the rest
  // done, 7 are listed and 4 are left.
  const entries = ONBOARDING_CHECKLIST.filter(({ route }) => !route || hasScreen(route));
  // A key that `tasks` doesn't have counts as not done.
  const left = entries.filter(({ key }) => !tasks[key]).length;
  // The list grows and shrinks when it is toggled, but one that is open from the start stands
  // there at once, because AnimatePresence skips the first entrance.
  return (
    <section className="rounded-card border border-line bg-card">
      <button
        type="button"
        aria-expanded={!checklistCollapsed}
        onClick={toggleChecklist}
        className="flex w-full items-center gap-4 rounded-card px-6 py-4 text-left transition hover:bg-card-hover"
      >
        <span className="type-figure">{left}</span>
        <span className="flex-1 text-text-2">{leftText(left)}</span>
        <OpenMark isOpen={!checklistCollapsed} size={20} className="text-text-2" />
      </button>
      <AnimatePresence initial={false}>
        {!checklistCollapsed && (
          <motion.div
            initial={{ height: 0, opacity: 0 }}
            animate={{ height: 'auto', opacity: 1 }}
            exit={{ height: 0, opacity: 0 }}
            transition={{ duration: 0.2, ease: 'easeInOut' }}
            className="overflow-hidden"
          >
            <ul className="grid grid-cols-2 gap-1 px-3 pb-3">
              {entries.map(({ key, label, color, icon: Icon, route }, place) => {
                // A finished task stays in the list, struck through, and its button is disabled,
                // so it leads nowhere from here.
                const isDone = tasks[key];
                // The entries fade in one after the other, 0.02 s apart: the sixth has place 5 and
                // starts after 0.1 s.
                return (
                  <motion.li
                    key={key}
                    initial={{ opacity: 0 }}
                    animate={{ opacity: 1 }}
                    transition={{ delay: place * 0.02 }}
                  >
                    <button
                      type="button"
                      disabled={isDone}
                      onClick={() => (route ? navigate(route) : onImport())}
                      className={classes(
                        'type-small group flex h-10 w-full items-center gap-3 rounded-control px-3 text-left transition',
                        isDone ? 'text-text-2 opacity-60' : 'hover:bg-card-hover',
                      )}
                    >
                      {isDone ? (
                        <Check size={16} strokeWidth={2.5} className="shrink-0 text-good" aria-label="Done" />
                      ) : (
                        <Icon size={16} strokeWidth={1.75} color={color} className="shrink-0" aria-hidden />
                      )}
                      <span className={classes('min-w-0 flex-1 truncate font-medium', isDone && 'line-through')}>
                        {label}
                      </span>
                      {!isDone && (
                        <ArrowRight
                          size={14}
                          strokeWidth={1.75}
                          className="shrink-0 text-text-2 opacity-0 transition group-hover:opacity-100 group-focus-visible:opacity-100"
                          aria-hidden
                        />
                      )}
                    </button>
                  </motion.li>
                );
              })}
            </ul>
          </motion.div>
        )}
      </AnimatePresence>
    </section>
  );
}

/**
 * Gives the words without the number, which stands before them in a larger type: 1 reads "1 thing
 * left to try", 4 reads "4 things left to try", and 0 reads "0 all explored".
 */
function leftText(left: number): string {
  if (left === 0) return 'all explored';
  return left === 1 ? 'thing left to try' : 'things left to try';
}
