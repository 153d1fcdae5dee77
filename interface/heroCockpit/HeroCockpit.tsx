/*
 * Chooses the decision that the replay stands at and shows either the coach's read with the
 * solver's evidence or the chat about it. The replay store drives it: cockpitDecision merges the
 * host's snapshots with the replay's, and its result feeds the header, the read, the evidence
 * cards and the focus of the next question. The chat is created once per mounted cockpit and looks
 * up its subject only when a question is asked. The typed question lives here rather than in the
 * chat, because both the suggestions and the field in the bar write to it.
 */
import { AnimatePresence, motion } from 'motion/react';
import { type ReactNode, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useStore } from 'zustand';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import { appear } from '../look';
import { useMediaQuery } from '../look/useMediaQuery';
import { Tabs } from '../pieces/Tabs';
import { type HandAnalysisRecord, useReplay, useReplayStore } from '../replay';
import { describeFacingSituation } from '../replay/analysis/facingSituation';
import { isBeforePlay } from '../replay/stepping';
import { CockpitBar, NewHandButton, QuestionField } from './CockpitBar';
import { CockpitMoves } from './CockpitMoves';
import { CockpitConversation } from './chat/CockpitConversation';
import { type CockpitSubject, createCockpitChat } from './chat/cockpitChat';
import { type CockpitDecision, cockpitDecision, streetOfDecision } from './cockpitDecision';
import { EvidenceCards } from './evidence/EvidenceCards';
import { hasSolverContent } from './evidence/evidence.view';
import { DecisionReadPanel } from './read/DecisionReadPanel';
import { CockpitTour } from './tour/CockpitTour';
import { tourTarget } from './tour/tourSteps';

type HeroCockpitProps = {
  /** The hero's decisions. */
  snapshots?: DecisionSnapshot[];
  /**
   * Only its chatId is read here; the decisions come from the analysis that the replay store
   * holds.
   */
  analysis?: HandAnalysisRecord;
  /** The decision to show while the replay has no analysis. */
  activeIndex?: number;
  /** The analysis is still being made. */
  isLoading?: boolean;
  /** Under which the service knows the hand. */
  handId?: string | null;
  /**
   * Handed on to the read panel as it is.
   */
  heroPos?: string | null;
  /** The chat that the hand has already. */
  chatId?: string | null;
  /** For a hand that is only looked at: there is nobody to ask. */
  isPublicView?: boolean;
  /**
   * Has an effect only in a public view in a narrow window, where it brings up the button for a
   * new hand.
   */
  onReset?: () => void;
  /** Before the player moves the replay. */
  onInteraction?: () => void;
};

/**
 * What stands below the table in a narrow window: it follows the replay around it, and tells decision by decision what the coach
 * says. Another hand begins anew, with a conversation of its own.
 */
export const HeroCockpit = (props: HeroCockpitProps) => <Cockpit key={props.handId} {...props} />;

/**
 * One shared array as the default, since a fresh [] on every render would change the dependencies
 * of the memo below and defeat it.
 */
const NO_SNAPSHOTS: DecisionSnapshot[] = [];

function Cockpit({
  snapshots = NO_SNAPSHOTS,
  analysis,
  activeIndex = 0,
  isLoading = false,
  handId = null,
  heroPos = null,
  chatId = null,
  isPublicView = false,
  onReset,
  onInteraction,
}: HeroCockpitProps) {
  // At 1023 px the bar with the question field and the tour are rendered, at 1024 px neither is.
  const isNarrow = useMediaQuery('(max-width: 1023px)');
  // The store itself, not its state: showEvidence calls an action on it without subscribing to
  // anything.
  const replay = useReplayStore();
  const analysisData = useReplay(state => state.analysisData);
  const currentPlace = useReplay(state => state.getCurrentSnapshotIndex());
  const isUntouched = useReplay(isBeforePlay);
  // cockpitDecision builds a new object on each call, so the memo keeps the decision identical
  // while, for example, a question is being typed.
  const shown = useMemo(
    () => cockpitDecision({ snapshots, activeIndex, analysisData, currentPlace }),
    [snapshots, activeIndex, analysisData, currentPlace],
  );
  const { decision, place, actionIndex } = shown;

  // A chatId given by the host wins over the one in the analysis. The focus is rebuilt on each
  // render; isAtStart is added only before play and when the script position is known, and an
  // unknown position is left undefined instead of null.
  const chat = useCockpitChat({
    handId,
    chatId: chatId ?? analysis?.chatId ?? null,
    focus: {
      index: place,
      street: decision.street,
      actionIndex: actionIndex ?? undefined,
      ...(isUntouched && actionIndex !== null && { isAtStart: true }),
    },
  });
  // Messages without text don't count, so a question whose reply is still empty makes 1, not 2.
  // The selector returns a number, so a growing reply doesn't render the cockpit again for each
  // piece.
  const messageCount = useStore(chat.store, ({ messages }) => messages.filter(({ text }) => text).length);
  const [question, setQuestion] = useState('');
  const [chosenTab, setTab] = useState<'coach' | 'chat'>('coach');
  // A public view has no tabs to switch back with, so it is held on the coach.
  const tab = isPublicView ? 'coach' : chosenTab;

  const cockpit = useRef<HTMLElement>(null);
  const evidence = useRef<HTMLDivElement>(null);
  const { marker, isAtTop } = useTopMarker();
  // Fills the field without sending. The focus goes to the first input within the section, and
  // preventScroll keeps the page where it is; without an input only the text is set.
  function suggest(text: string) {
    setQuestion(text);
    cockpit.current?.querySelector('input')?.focus({ preventScroll: true });
  }
  const hasSolver = !isLoading && hasSolverContent(decision);
  function showEvidence() {
    replay.getState().setAutoPlay(false); // or the next decision would take its place
    // The evidence is in the document only on the coach tab. Coming from the chat, the tab must be
    // rendered at once, or the ref would still be null on the next line and nothing would scroll.
    flushSync(() => setTab('coach'));
    evidence.current?.scrollIntoView({ behavior: 'smooth', block: 'start' });
  }

  return (
    <section ref={cockpit} aria-label="Decision" className="px-4">
      <span ref={marker} aria-hidden className="block h-px" />
      <header className="sticky top-0 z-10 -mx-4 bg-ground px-4 pt-2">
        <CockpitMoves decision={decision} isLineShown={!isAtTop} onInteraction={onInteraction} />
        {!isPublicView && (
          <Tabs
            label="Coach"
            value={tab}
            onChange={setTab}
            tabs={[
              { value: 'coach', label: 'Coach' },
              { value: 'chat', label: 'Chat', count: (tab !== 'chat' && messageCount) || undefined },
            ]}
          />
        )}
      </header>
      <div className="pt-4">
        {tab === 'chat' && <CockpitConversation chat={chat} decision={decision} onSuggest={suggest} />}
        {tab === 'coach' && isLoading && !decision.streetComment && <Placeholder />}
        {tab === 'coach' && !isLoading && (
          <>
            <div {...tourTarget('coach')} className="scroll-mt-60">
              <Exchanged id={`${decision.index ?? place} ${streetOfDecision(decision)}`}>
                <Read shown={shown} heroPos={heroPos} onOpenFull={showEvidence} />
              </Exchanged>
            </div>
            <div ref={evidence} className="mt-6 scroll-mt-40">
              <EvidenceCards decision={decision} />
            </div>
          </>
        )}
      </div>
      <div aria-hidden className="h-[140px]" />
      {isNarrow && (
        <>
          <CockpitBar onSolver={hasSolver ? showEvidence : null}>
            {!isPublicView && <QuestionField chat={chat} value={question} onChange={setQuestion} />}
            {isPublicView && onReset && <NewHandButton onReset={onReset} />}
          </CockpitBar>
          <CockpitTour cockpit={cockpit} isReady={!isLoading} hasSolver={hasSolver} />
        </>
      )}
    </section>
  );
}

/**
 * Gives one chat for the life of the component, though the subject changes with every step of the
 * replay. The chat gets a function that reads the ref, so a question takes the subject of the
 * latest render.
 */
function useCockpitChat(subject: CockpitSubject) {
  const latest = useRef(subject);
  // Without a dependency list this runs after every commit, before the player can ask about what
  // is newly on screen.
  useLayoutEffect(() => {
    latest.current = subject;
  });
  // The initializer runs for the first render only; calling createCockpitChat in the body would
  // start an empty conversation each time.
  const [chat] = useState(() => createCockpitChat(() => latest.current));
  // Closes the chat on unmount, which also happens when another handId changes the key.
  useEffect(() => chat.close, [chat]);
  return chat;
}

/** Whether the marker lies along the upper edge of the window. It counts as there until somebody has looked. */
function useTopMarker() {
  const marker = useRef<HTMLSpanElement>(null);
  const [isAtTop, setAtTop] = useState(true);
  useEffect(() => {
    // The bottom margin of -100% shrinks the watched area to a line of no height: in a window 800
    // px high it reaches from 0 to 0. The marker therefore intersects only while it touches the
    // upper edge.
    const observer = new IntersectionObserver(([entry]) => setAtTop(entry!.isIntersecting), {
      rootMargin: '0px 0px -100% 0px',
    });
    observer.observe(marker.current!);
    return () => observer.disconnect();
  }, []);
  return { marker, isAtTop };
}

type ReadProps = { shown: CockpitDecision; heroPos: string | null; onOpenFull: () => void };

/**
 * The situation needs both the hand and a known place in the script. The index is compared with
 * null because 0 is a valid position.
 */
function Read({ shown: { decision, actionIndex }, ...rest }: ReadProps) {
  const hand = useReplay(state => state.hand);
  const situation = hand && actionIndex !== null ? describeFacingSituation(hand, actionIndex, decision) : null;
  return <DecisionReadPanel decision={decision} situation={situation} {...rest} />;
}

/** The old one goes before the new one comes. */
const Exchanged = ({ id, children }: { id: string; children: ReactNode }) => (
  <AnimatePresence mode="wait" initial={false}>
    <motion.div key={id} {...appear} transition={{ ...appear.transition, duration: 0.22 }}>
      {children}
    </motion.div>
  </AnimatePresence>
);

const Placeholder = () => (
  <div role="status" aria-label="Loading" className="space-y-3">
    {['w-full', 'w-[90%]', 'w-[70%]'].map(width => (
      <span key={width} className={`block h-3 animate-loading rounded bg-white/8 ${width}`} />
    ))}
  </div>
);
