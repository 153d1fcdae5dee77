/*
 * Draws the bar above a hand's analysis out of the shared hand store. Each value comes through a
 * selector of its own, and the phase decides what is shown. While the phase is 'llm' the headline
 * is read from the stream, and once results are shown it comes from the analysis. Assumptions and
 * the original input open in dialogs built on one common shell, and a row of dots follows the
 * phase as long as work is in progress.
 */
import { X } from 'lucide-react';
import { motion } from 'motion/react';
import { type ReactNode, useState } from 'react';
import { countOf } from '../../../words/forms';
import { appear, classes } from '../../look';
import { Button, Dialog } from '../../pieces';
import { IconButton } from '../../pieces/IconButton';
import { useShownHand } from '../flow/handFlow';
import { resetHand } from '../flow/tellHand';
import { ANALYSIS_STAGE_LABELS, isInProgress, type NLInputPhase, workspaceContentOf } from '../flow/toldHand';
import { assumptionText } from '../review/assumedValue';
import { camelCaseToWords } from './camelCaseToWords';

/** What the hand is about, what it was told with, and how far its analysis is. */
export function WorkspaceHeader() {
  const phase = useShownHand(hand => hand.phase);
  const isBusy = useShownHand(isInProgress);
  const hasResults = useShownHand(hand => workspaceContentOf(hand) === 'results');
  // The selector also uses the phase and hasResults of this render, so it has to stand after them.
  // The closing `|| undefined` turns false and an empty headline into nothing, which leaves the
  // heading out.
  const headline = useShownHand(({ analysis, streamed }) =>
    phase === 'llm' ? streamed.headline : (hasResults && analysis?.headline) || undefined,
  );
  const parsedHand = useShownHand(hand => hand.parsedHand);
  // Only a missing list of assumptions falls back to missingInfo. An empty one is not nullish, so
  // it wins and the button stays away. With neither list the result is [].
  const assumed = parsedHand?.assumptions?.map(assumptionText) ?? parsedHand?.missingInfo?.map(camelCaseToWords) ?? [];
  // `||` lets an empty description fall back to the text as well, which `??` would not do.
  const written = useShownHand(({ hand, text }) => (hand as ToldReplayHand)?.nlInput?.originalDescription || text);

  return (
    <header className="flex h-12 shrink-0 items-center gap-2 border-line border-b px-4">
      {headline && (
        <motion.h2 key={headline} {...appear} title={headline} className="min-w-0 truncate font-semibold">
          {headline}
        </motion.h2>
      )}
      <span className="ml-auto" />
      {assumed.length > 0 && <Assumptions assumed={assumed} />}
      {hasResults && written && <OriginalInput text={written} />}
      {isBusy && <Stages phase={phase} />}
      <IconButton icon={X} label="New hand" onClick={resetHand} />
    </header>
  );
}

type ToldReplayHand = { nlInput?: { originalDescription?: string } } | null;

const Assumptions = ({ assumed }: { assumed: string[] }) => (
  <HeaderDialog
    button={countOf(assumed.length, 'assumption')}
    title="Assumptions Made"
    lead="Values not specified in your hand"
    close="Got it"
  >
    <ul className="space-y-1">
      {assumed.map(text => (
        <li key={text}>{text}</li>
      ))}
    </ul>
  </HeaderDialog>
);

const OriginalInput = ({ text }: { text: string }) => (
  <HeaderDialog button="Original input" title="Original Input" lead="What you submitted for analysis" close="Close">
    <p className="whitespace-pre-wrap break-words">{text}</p>
  </HeaderDialog>
);

type HeaderDialogProps = { button: string; title: string; lead: string; close: string; children: ReactNode };

/**
 * Each use holds its own open state, so the two dialogs open independently. What is left in
 * `content`, namely title, lead and children, goes to the Dialog unchanged, and its onClose and
 * the button in its actions end in the same handler.
 */
function HeaderDialog({ button, close, ...content }: HeaderDialogProps) {
  const [isOpen, setIsOpen] = useState(false);
  const onClose = () => setIsOpen(false);
  return (
    <>
      <Button look="quiet" className="h-8! shrink-0 px-3!" onClick={() => setIsOpen(true)}>
        {button}
      </Button>
      <Dialog
        isOpen={isOpen}
        onClose={onClose}
        actions={
          <Button onClick={onClose} data-first>
            {close}
          </Button>
        }
        {...content}
      />
    </>
  );
}

/**
 * The order is what counts here: a dot is lit by comparing its place in this list with that of the
 * current phase.
 */
const STAGES: NLInputPhase[] = ['parsing', 'hand_built', 'snapshots', 'solver', 'llm'];

function Stages({ phase }: { phase: NLInputPhase }) {
  // For 'snapshots' this is 2, so the first three dots are lit, the third pulses and the last two
  // stay pale. A phase that is not in the list gives -1 and lights none.
  const reached = STAGES.indexOf(phase);
  return (
    <p role="status" className="type-small flex shrink-0 items-center gap-3 text-text-2">
      <span className="flex gap-1.5" aria-hidden>
        {STAGES.map((stage, place) => (
          <span
            key={stage}
            className={classes(
              'size-1.5 rounded-full',
              place <= reached ? 'bg-accent' : 'bg-white/20',
              place === reached && 'animate-pulse',
            )}
          />
        ))}
      </span>
      {ANALYSIS_STAGE_LABELS[phase]}
    </p>
  );
}
