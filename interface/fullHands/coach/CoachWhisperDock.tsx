/*
 * Puts the live coach in the corner of the table, or a button to wake him when he is off. His
 * comment and his modes come from the session store, while whether a whisper is hidden is local to
 * the dock. A whisper hides after a set time, and pressing the coach brings it back; when there is
 * nothing to bring back, the same press opens or closes his menu. Turning him off in the menu
 * changes the store, which swaps the dock for the wake button.
 */
import { BellRing, MoonStar, X } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { useEffect, useState } from 'react';
import { CoachMascot } from '../../coach/CoachMascot';
import { drillSessionStore, useDrillSession } from '../../drillPlay';
import type { WhisperMode } from '../../drillPlay/session/sessionState';
import { classes } from '../../look';
import { SegmentedControl } from '../../pieces/SegmentedControl';

/**
 * Fifteen seconds, counted anew each time a whisper comes into view.
 */
const SHOWN_MS = 15_000;
/**
 * Control points of a cubic Bézier curve. The tuple type is needed, because a plain array of
 * numbers would be inferred as `number[]`.
 */
const EASE: [number, number, number, number] = [0.25, 0.1, 0.25, 1];

/** The coach in his corner. A whisper of his goes by itself, and comes back when he is pressed. `isQuiet`: something lies there. */
export function CoachWhisperDock({ isQuiet }: { isQuiet: boolean }) {
  const isLive = useDrillSession(({ coachMode }) => coachMode === 'live');
  return isLive ? <Dock isQuiet={isQuiet} /> : <WakeButton />;
}

/**
 * Shared by the wake button and the dock, so the coach stays in the same place when he is turned
 * on or off.
 */
const CORNER = 'fixed right-6 bottom-6 z-20 sm:right-8 sm:bottom-8';

const WakeButton = () => (
  <button
    type="button"
    aria-label="Turn on live coach"
    onClick={() => drillSessionStore.getState().setCoachMode('live')}
    className={classes(
      CORNER,
      'group grid size-12 place-items-center rounded-full border border-line-strong bg-raised text-text-2 shadow-raised transition hover:text-text',
    )}
  >
    <BellRing size={20} strokeWidth={1.75} aria-hidden />
    <span className="type-caption pointer-events-none absolute right-0 bottom-full mb-2 whitespace-nowrap rounded-md bg-raised-2 px-2 py-1 opacity-0 transition group-hover:opacity-100">
      wake up tovo
    </span>
  </button>
);

/**
 * The bubble is keyed by the place in the hand: a whisper from another place waits until the old
 * bubble has left, while new text for the same place changes inside the open bubble.
 */
function Dock({ isQuiet }: { isQuiet: boolean }) {
  const comment = useDrillSession(({ coachCommentary }) => coachCommentary);
  const whisperMode = useDrillSession(({ coachWhisperMode }) => coachWhisperMode);
  // With no comment the text is empty, and that alone keeps both the bubble and the replay from
  // being offered.
  const { text = '', actionIndex = 0 } = comment ?? {};
  /** Another place in the hand is another whisper, and so is the same one once whispers open in another way. */
  const whisper = `${actionIndex} ${whisperMode} ${text}`;
  // The last hiding or replaying, stored with the whisper it was meant for. It lapses by itself
  // once the whisper changes, so no effect has to reset it.
  const [turned, setTurned] = useState<{ whisper: string; isHidden: boolean } | null>(null);
  // In 'auto' a new whisper matches no stored turn and is shown. After the timer the stored turn
  // matches with `isHidden` true, and it is hidden. The next whisper differs and is shown again.
  // In 'tap' each new one starts hidden until the coach is pressed.
  const isHidden = turned?.whisper === whisper ? turned.isHidden : whisperMode === 'tap';
  const [isMenuOpen, setMenuOpen] = useState(false);
  // `isQuiet` only covers the whisper and does not mark it as hidden, so it returns by itself when
  // the quiet ends, with its full time.
  const isShown = text !== '' && !isHidden && !isQuiet;
  const canReplay = text !== '' && isHidden;

  useEffect(() => {
    if (!isShown) return;
    // `setTimeout` hands its third argument to `setTurned`. The cleanup drops the timer when the
    // whisper changes or goes out of view, so an old timer cannot hide a newer whisper.
    const timer = setTimeout(setTurned, SHOWN_MS, { whisper, isHidden: true });
    return () => clearTimeout(timer);
  }, [whisper, isShown]);

  return (
    <div className={classes(CORNER, 'pointer-events-none flex items-end gap-3 *:pointer-events-auto lg:flex-col')}>
      <AnimatePresence mode="wait">{isShown && <WhisperBubble key={actionIndex} text={text} />}</AnimatePresence>
      <div className="relative">
        <AnimatePresence>
          {isMenuOpen && <CoachMenu whisperMode={whisperMode} onClose={() => setMenuOpen(false)} />}
        </AnimatePresence>
        <button
          type="button"
          aria-label={canReplay ? 'Replay last whisper' : 'Coach settings'}
          aria-expanded={canReplay ? undefined : isMenuOpen}
          onClick={() => (canReplay ? setTurned({ whisper, isHidden: false }) : setMenuOpen(!isMenuOpen))}
          className="relative block rounded-full"
        >
          <CoachAvatar active={isShown || canReplay} />
          {canReplay && <span className="absolute top-2 right-2 size-2.5 rounded-full bg-accent" />}
        </button>
      </div>
    </div>
  );
}

/**
 * Only the glow and the mascot's own animation depend on `active`; the bobbing goes on either way.
 */
const CoachAvatar = ({ active }: { active: boolean }) => (
  <span className="relative grid size-24 place-items-center">
    <span
      aria-hidden
      className={classes(
        'absolute inset-0 rounded-full bg-[radial-gradient(circle,rgb(255_255_255/8%),transparent_65%)]',
        active ? 'animate-[coach-glows_3.2s_ease-in-out_infinite]' : 'opacity-50',
      )}
    />
    <CoachMascot
      variant="compact"
      tone="dark"
      size={84}
      animate={active}
      className="relative animate-[coach-bobs_3.6s_ease-in-out_infinite]"
    />
  </span>
);

/** In a narrow window it fits below the answer buttons. */
const WhisperBubble = ({ text }: { text: string }) => (
  <motion.p
    role="status"
    initial={{ opacity: 0, x: 8, scale: 0.97, filter: 'blur(2px)' }}
    animate={{ opacity: 1, x: 0, scale: 1, filter: 'blur(0px)' }}
    exit={{ opacity: 0, x: 4, scale: 0.98, filter: 'blur(2px)' }}
    transition={{ duration: 0.32, ease: EASE }}
    className="relative max-w-[280px] rounded-2xl max-lg:-mb-5 max-lg:max-w-[380px] border border-black/8 bg-[#f4efe6] px-3.5 py-2.5 text-[13px] text-ink leading-[18px] shadow-raised"
  >
    {text}
    <span
      aria-hidden
      className="absolute size-2.5 rotate-45 bg-[#f4efe6] max-lg:-right-1 max-lg:top-1/2 max-lg:-mt-1.5 lg:-bottom-1 lg:right-[42px]"
    />
  </motion.p>
);

type CoachMenuProps = { whisperMode: WhisperMode; onClose: () => void };

/**
 * The two setters are read once without subscribing, and the mode comes in as a prop, so the dock
 * above is what renders the menu again after a change.
 */
function CoachMenu({ whisperMode, onClose }: CoachMenuProps) {
  const { setCoachMode, setCoachWhisperMode } = drillSessionStore.getState();
  const entry = 'flex h-9 w-full items-center gap-2 rounded-lg px-2.5 transition hover:bg-card-hover';
  return (
    <motion.div
      initial={{ opacity: 0, y: 6, scale: 0.96 }}
      animate={{ opacity: 1, y: 0, scale: 1 }}
      exit={{ opacity: 0, y: 6, scale: 0.96 }}
      transition={{ duration: 0.18 }}
      className="type-small absolute right-0 bottom-full mb-2 w-60 rounded-card border border-line-strong bg-raised p-2 shadow-raised"
    >
      <div className="flex items-center justify-between px-2.5 pb-2">
        <span className="type-caption text-text-2">Whispers</span>
        <SegmentedControl
          label="Whispers"
          value={whisperMode}
          onChange={setCoachWhisperMode}
          options={[
            { value: 'auto', label: 'Auto' },
            { value: 'tap', label: 'On tap' },
          ]}
        />
      </div>
      <div className="space-y-0.5 border-line border-t pt-2">
        <button
          type="button"
          className={entry}
          onClick={() => {
            // Also takes the whole dock away, and its local state with it: when he is woken later,
            // the menu is closed and no whisper counts as turned.
            setCoachMode('off');
            onClose();
          }}
        >
          <MoonStar size={16} strokeWidth={1.75} aria-hidden />
          Silence Tovo
        </button>
        <button type="button" className={entry} onClick={onClose}>
          <X size={16} strokeWidth={1.75} aria-hidden />
          Close
        </button>
      </div>
    </motion.div>
  );
}
