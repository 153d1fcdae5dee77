/*
 * Lays out the screen on which a hand is told and lets the phase of the shown hand decide what
 * joins the table and the input card: the launch, the error dialog or a question from the service.
 * The list of examples is local state. It closes on a choice, on Escape, on a press outside and
 * when the text field gets the focus.
 */
import { AnimatePresence, motion } from 'motion/react';
import { useEffect, useRef, useState } from 'react';
import { AnalysisLaunchingState } from '../../handReview';
import { appear } from '../../look';
import { ClosesByEscape } from '../../pieces/ClosesByEscape';
import { PokerTable } from '../../table';
import { changeShown, useShownHand } from '../flow/handFlow';
import { ClarificationCard } from './ClarificationCard';
import { ErrorDialog } from './ErrorDialog';
import NL_EXAMPLE_HANDS from './exampleHands.json';
import { HandInputCard } from './HandInputCard';

/** An empty table, and below it the place where the player tells what happened. */
export function InputBody({ isUpright }: { isUpright: boolean }) {
  const phase = useShownHand(hand => hand.phase);
  const question = useShownHand(hand => hand.question);
  const [hasExamples, setHasExamples] = useState(false);
  const field = useRef<HTMLTextAreaElement>(null);
  const examples = useRef<HTMLDivElement>(null);
  const isIdle = phase === 'idle';
  // Derived from both, so the list disappears as soon as a hand is sent, without a separate reset.
  const isListed = hasExamples && isIdle;
  const closeExamples = () => setHasExamples(false);
  // Focuses on the first display and whenever the phase comes back to idle. In between the field
  // may have been disabled, and a disabled field loses the focus.
  useEffect(() => {
    if (isIdle) field.current?.focus();
  }, [isIdle]);
  // Listens on the window only while the list is open.
  useEffect(() => {
    if (!isListed) return;
    const onPress = ({ target }: PointerEvent) => {
      // The ref encloses the input card too. Otherwise a press on "Hide examples" would close the
      // list on pointerdown, and the click after it would find `isListed` false and open it again.
      if (!examples.current?.contains(target as Node)) setHasExamples(false);
    };
    addEventListener('pointerdown', onPress);
    return () => removeEventListener('pointerdown', onPress);
  }, [isListed]);

  // Replaces the typed text but keeps attached pictures.
  function choose(text: string) {
    changeShown({ text });
    // Not left to the field's onFocus, because focus() fires no event when the field already has
    // the focus.
    closeExamples();
    field.current!.focus();
  }

  return (
    <div className="flex h-full flex-col gap-4">
      <div className="relative min-h-0 flex-1">
        <PokerTable showControls={false} fitsHeight widePlayerPositions hideHeroPlaceholder forceVertical={isUpright} />
        <AnimatePresence>
          {phase === 'rocket' && (
            <div className="absolute inset-0 grid place-items-center">
              <AnalysisLaunchingState />
            </div>
          )}
        </AnimatePresence>
      </div>
      <ErrorDialog />
      {phase === 'clarification' && question && <ClarificationCard question={question.question} />}
      <div ref={examples} className="relative shrink-0">
        {isListed && <ClosesByEscape close={closeExamples} />}
        {isListed && (
          <motion.ul
            {...appear}
            aria-label="Examples"
            className="absolute inset-x-0 bottom-full z-10 mb-2 rounded-card border border-line-strong bg-raised p-2 shadow-raised"
          >
            {NL_EXAMPLE_HANDS.map(text => (
              <li key={text}>
                <button
                  type="button"
                  onClick={() => choose(text)}
                  className="type-small w-full rounded-lg p-3 text-left text-text-2 transition hover:bg-card-hover hover:text-text"
                >
                  <span className="line-clamp-3">{text}</span>
                </button>
              </li>
            ))}
          </motion.ul>
        )}
        <HandInputCard
          field={field}
          hasExamples={isListed}
          onToggleExamples={() => setHasExamples(!isListed)}
          onFocus={closeExamples}
        />
      </div>
    </div>
  );
}
