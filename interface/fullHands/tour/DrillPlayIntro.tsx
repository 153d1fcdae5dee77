/*
 * Shows a tour of three numbered steps in a modal and reports when the player is done with it.
 * `DrillPlayIntro` only wires the modal, while `TourCard` draws the dialog from `STEPS` and
 * listens for the space key. Closing by the modal, by the key or by the button ends in the same
 * `onDismiss`. Whether the tour is open is decided by the owner, as no state is kept here.
 */
import { ArrowRight, Flag } from 'lucide-react';
import { motion } from 'motion/react';
import { type ReactNode, useId } from 'react';
import { CoachMascot } from '../../coach/CoachMascot';
import { useKeys } from '../../kit';
import { Button, KeyCaps } from '../../pieces';
import { Modal } from '../../pieces/Modal';
import { PlayingCard } from '../../table';

/**
 * `onDismiss` has to lead to `isOpen` becoming false. Nothing here closes the tour by itself, so a
 * callback without that effect would leave it standing.
 */
type DrillPlayIntroProps = { isOpen: boolean; onDismiss: () => void };

/** What will happen at the table, before the first hand. Its pictures show a made-up hand. */
export const DrillPlayIntro = ({ isOpen, onDismiss }: DrillPlayIntroProps) => (
  <Modal
    isOpen={isOpen}
    onClose={onDismiss}
    className="bg-[rgba(10,9,8,0.88)] backdrop-blur-[20px] backdrop-saturate-[1.2]"
  >
    <TourCard onDismiss={onDismiss} />
  </Modal>
);

/**
 * The order is the order on the card, and the number in front of a step is its place plus one:
 * "Your turn" is at place 1 and shows 2. Labels serve as React keys, so two steps must not share
 * one. The pictures are hidden from screen readers and take no pointer events, so whatever a
 * player has to know belongs in `text`, and a button drawn in a picture is a plain span. They are
 * built once, when the module loads, and so can't depend on props or state.
 */
const STEPS: { label: string; text: string; picture: ReactNode }[] = [
  {
    label: 'The spot',
    text: "You'll see your cards, position, stack, and the kind of spot you're playing.",
    picture: (
      <div className="flex items-center gap-4">
        <span className="flex gap-1">
          <PlayingCard card="As" size="md" variant="review" />
          <PlayingCard card="Kh" size="md" variant="review" />
        </span>
        <span>
          <span className="block font-semibold">LJ vs CO</span>
          <span className="text-text-2">100bb · 3-bet pot</span>
        </span>
      </div>
    ),
  },
  {
    label: 'Your turn',
    text: 'Pick an action from the buttons. Tovo posts a short read in a bubble next to him.',
    picture: (
      <div className="flex flex-col items-end gap-2">
        <span className="flex items-center gap-2">
          <span className="rounded-xl bg-[#f4efe6] px-3 py-1.5 text-[12px] text-ink">
            Whose range hits this harder?
          </span>
          <CoachMascot variant="compact" tone="dark" size={44} animate={false} />
        </span>
        <span className="flex gap-1.5 font-medium text-[12px]">
          <span className="rounded-lg border border-line-strong px-2.5 py-1 text-text-2">Fold</span>
          <span className="rounded-lg bg-text px-2.5 py-1 text-ground">Check</span>
          <span className="rounded-lg bg-accent px-2.5 py-1 text-on-accent">Bet 3.5</span>
        </span>
      </div>
    ),
  },
  {
    label: 'After the hand',
    text: 'Quick recap shows up with mistakes or blunders. The full breakdown appears in the analysis queue shortly after.',
    picture: (
      <>
        <span className="flex justify-between">
          <span className="font-semibold text-caution">Mixed</span>
          <span className="text-text-2">
            Won <span className="font-semibold text-good">1.8bb</span>
          </span>
        </span>
        <span className="mt-2 flex items-center gap-1.5">
          <span className="type-caption mr-1 text-text-2">Decisions</span>
          {[0, 1, 2, 3].map(place => (
            <span key={place} className="size-1.5 rounded-full bg-white/25" />
          ))}
        </span>
      </>
    ),
  },
];

/** It reaches to the edges, so that a press beside the card closes nothing. */
function TourCard({ onDismiss }: { onDismiss: () => void }) {
  // Ties the dialog to its heading, which gives it its accessible name. A generated id can't
  // collide with another one on the page, as a fixed string could.
  const titleId = useId();
  // The key is bound in the card and not in `DrillPlayIntro`, so the hook runs only where the
  // modal renders its children. The footer names the same key in `KeyCaps`, and the two have to be
  // changed together.
  useKeys({ ' ': onDismiss });
  // The outer grid fills the modal and keeps 24px of padding on each side, which is why the card's
  // height is capped at the window less 48px: in a window 600px high it gets at most 552px. Only
  // the middle part scrolls. Its `min-h-0` lets it shrink below its content, without which a low
  // window would push the footer and its button out of the card. The `exit` values take effect
  // only under an `AnimatePresence` that holds the card while it leaves.
  return (
    <div className="grid size-full place-items-center p-6">
      <motion.div
        role="dialog"
        aria-modal
        aria-labelledby={titleId}
        initial={{ y: 12, scale: 0.98 }}
        animate={{ y: 0, scale: 1 }}
        exit={{ y: 8, scale: 0.98 }}
        transition={{ duration: 0.32, ease: [0.25, 0.1, 0.25, 1] }}
        className="flex max-h-[calc(100vh-48px)] w-full max-w-[440px] flex-col rounded-card border border-line-strong bg-raised shadow-raised"
      >
        <h2 id={titleId} className="type-title px-6 pt-5 pb-3">
          Full Hand Drill
        </h2>
        <div className="min-h-0 flex-1 space-y-4 overflow-y-auto px-6 pb-4">
          {STEPS.map(({ label, text, picture }, place) => (
            <section key={label} className="type-small flex gap-3">
              <span className="grid size-5 shrink-0 place-items-center rounded-full bg-[#f4efe6] font-semibold text-[11px] text-ink">
                {place + 1}
              </span>
              <div className="min-w-0 flex-1">
                <h3 className="font-semibold text-[15px]">{label}</h3>
                <p className="text-text-2">{text}</p>
                <div className="pointer-events-none mt-2 rounded-xl border border-line bg-card p-3" aria-hidden>
                  {picture}
                </div>
              </div>
            </section>
          ))}
          <p className="type-small pointer-events-none flex items-start gap-3 text-text-2" aria-hidden>
            <span className="flex shrink-0 items-center gap-1.5 rounded-full bg-bad/15 px-2.5 py-1 font-medium text-[#ff8d80] text-[12px]">
              <Flag size={12} strokeWidth={2} />
              End & review
            </span>
            End the session anytime to get a coach overview across every hand you played in this run.
          </p>
        </div>
        <footer className="flex items-center justify-between border-line border-t px-6 py-4">
          <span className="type-small flex items-center gap-1.5 text-text-2">
            <KeyCaps keys={[' ']} /> to close
          </span>
          <Button look="main" onClick={onDismiss} data-first>
            Deal me in
            <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
          </Button>
        </footer>
      </motion.div>
    </div>
  );
}
