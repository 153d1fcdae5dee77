/*
 * Builds the column beside a replayed hand out of the replay store around it. One chat is kept for
 * the whole column, while its content changes between a waiting card, a pair of range tabs and the
 * usual tabs. Control also runs the other way: the column writes to the store whether the chat is
 * open, and a question left there as `pendingChatMessage` is taken out, the chat tab is opened and
 * the question is asked.
 */
import { type ReactNode, type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import type { StudyAnswer } from '../../study/studyAnswer';
import { classes } from '../look';
import { EmptyState } from '../pieces/EmptyState';
import { Tabs } from '../pieces/Tabs';
import { ShownNodeRead } from '../reads';
import { getHandStudyStage, isStudyAnalysis, useReplay, useReplayStore } from '../replay';
import { ActionHistoryList } from '../table';
import { HandSummaryCard } from './cards/HandSummaryCard';
import { SolverAnswerCard } from './cards/SolverAnswerCard';
import { SolvingStateCard } from './cards/SolvingStateCard';
import { useCoachPresence, useIsAsked } from './coachPresence';
import { ChatTab } from './conversation/ChatTab';
import { createHandChat, type HandChat } from './handChat';
import { FiltersTab } from './insight/FiltersTab';
import { InsightTab } from './insight/InsightTab';
import { SolverTab } from './insight/SolverTab';

type CoachInterfaceProps = {
  className?: string;
  /** For a hand that is only looked at: there is nobody to ask, and nothing to write. */
  readOnly?: boolean;
  /** The player's notes about the hand. Without them there is no such tab. */
  notes?: ReactNode;
  /** Puts the hand's score above the tabs. */
  showSessionSummary?: boolean;
};

type Tab = 'insight' | 'chat' | 'numbers' | 'timeline' | 'notes';

/** The column beside a replayed hand. It follows the replay around it, and talks about whatever that shows. */
export function CoachInterface({
  className,
  readOnly = false,
  notes,
  showSessionSummary = false,
}: CoachInterfaceProps) {
  // A hand that already has an analysis keeps its tabs while another study is pending.
  const isFirstStudy = useReplay(({ hand }) => Boolean(hand?.studyPending && !hand.analysis));
  const replay = useReplayStore();
  // Held in state here and not in the tabs, so the chat survives when the waiting card takes their
  // place.
  const [chat] = useState(() => createHandChat(replay));
  const column = useRef<HTMLElement>(null);
  // What `start` returns becomes the cleanup of the effect. A read-only column creates the chat
  // but doesn't start it.
  useEffect(() => (readOnly ? undefined : chat.start()), [chat, readOnly]);
  return (
    <section
      ref={column}
      tabIndex={-1}
      aria-label="Coach"
      data-coach-column
      className={classes('flex min-h-0 flex-col outline-none', className)}
    >
      {isFirstStudy ? (
        <SolvingStateCard showSummary={showSessionSummary} />
      ) : (
        <CoachTabs
          chat={chat}
          readOnly={readOnly}
          notes={notes}
          showSessionSummary={showSessionSummary}
          column={column}
        />
      )}
    </section>
  );
}

function CoachTabs({
  chat,
  readOnly,
  notes,
  showSessionSummary,
  column,
}: Omit<CoachInterfaceProps, 'className'> & { chat: HandChat; column: RefObject<HTMLElement | null> }) {
  const hand = useReplay(replay => replay.hand);
  const analysisData = useReplay(replay => replay.analysisData);
  // The hand's own analysis goes first, and the store's `analysisData` fills in when there is
  // none.
  const analysis = hand?.analysis ?? analysisData;
  const isRangeView = useReplay(({ viewMode }) => viewMode === 'range') && isStudyAnalysis(analysis);
  const stage = isStudyAnalysis(analysis) ? getHandStudyStage(analysis) : null;
  // Without a study analysis this depends on the snapshot, so the Solver tab can come and go as
  // the replay moves.
  const hasSolver = useReplay(replay => {
    const snapshot = replay.getCurrentSnapshot();
    return isStudyAnalysis(analysis) || Boolean(snapshot?.solver || snapshot?.solverRef);
  });
  const hasNotes = !readOnly && notes !== undefined;
  const [chosenTab, setTab] = useState<Tab>('insight');
  const [rangeTab, setRangeTab] = useState<'read' | 'filters'>('read');
  // The choice itself is left alone. If the solver data goes away, Insight stands in, and the
  // Solver tab is back as soon as there is data again.
  const tab = chosenTab === 'numbers' && !hasSolver ? 'insight' : chosenTab;
  // Range view shows no chat, so it counts as 'insight' even if the chat tab was chosen before.
  useCoachTab(tab === 'chat' && !readOnly && !isRangeView ? 'chat' : 'insight');
  useQuestionsBelowTable(readOnly ? null : chat, () => {
    // The chat tab is mounted only while it is chosen. Without `flushSync` its input wouldn't be
    // in the document yet when the lines below look for it.
    flushSync(() => setTab('chat'));
    // In a narrow window it lies below the table. And the player goes on writing here, since the other box is gone.
    column.current?.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
    // `preventScroll` keeps the focus from jumping ahead of the smooth scroll.
    column.current?.querySelector('input')?.focus({ preventScroll: true });
  });

  // This return has to stay below the hooks above, since React needs them in the same order on
  // each render.
  if (isRangeView) {
    return (
      <>
        <Tabs label="Range screen" value={rangeTab} onChange={setRangeTab} tabs={RANGE_TABS} className="shrink-0" />
        <Body isHidden={rangeTab !== 'read'}>
          <ShownNodeRead />
        </Body>
        {/* Hidden, not removed: the filters that are chosen there go on working. */}
        <Body isHidden={rangeTab !== 'filters'}>
          <FiltersTab />
        </Body>
      </>
    );
  }
  const tabs: { value: Tab; label: string; isThere: boolean; disabledHint?: string }[] = [
    { value: 'insight', label: 'Insight', isThere: true },
    { value: 'chat', label: 'Chat', isThere: !readOnly },
    {
      value: 'numbers',
      label: 'Solver',
      isThere: hasSolver,
      disabledHint: stage === 'solving' ? 'Opens once the hand is graded' : undefined,
    },
    { value: 'timeline', label: 'Timeline', isThere: true },
    { value: 'notes', label: 'Notes', isThere: hasNotes },
  ];
  return (
    <>
      <Tabs
        label="Coach"
        value={tab}
        onChange={setTab}
        tabs={tabs.filter(({ isThere }) => isThere)}
        isDense
        className="shrink-0"
      />
      <div className="shrink-0 space-y-3 empty:hidden [&>*]:mt-3">
        {showSessionSummary && analysisData && <HandSummaryCard analysisData={analysisData} stage={stage} />}
        <SolverAnswerCard answer={(analysis?.studyAnswer ?? analysisData?.studyAnswer) as StudyAnswer | undefined} />
      </div>
      <Body isHidden={tab === 'notes'}>
        {tab === 'insight' && <InsightTab analysis={analysis} stage={stage} onSwitchTab={setTab} />}
        {tab === 'chat' && <ChatTab chat={chat} />}
        {tab === 'numbers' && <SolverTab analysis={analysis} />}
        {tab === 'timeline' && <TimelineTab />}
      </Body>
      {/* What is being written stays there while the player looks at something else. */}
      {hasNotes && (
        <Body isHidden={tab !== 'notes'}>
          <div className="flex flex-col">{notes}</div>
        </Body>
      )}
    </>
  );
}

/**
 * `as const` keeps the values as literals, which the state of `rangeTab` asks for.
 */
const RANGE_TABS = [
  { value: 'read', label: 'Read' },
  { value: 'filters', label: 'Filters' },
] as const;

/**
 * `hidden` only takes the panel out of sight. Its children stay mounted and keep their state.
 */
const Body = ({ isHidden = false, children }: { isHidden?: boolean; children: ReactNode }) => (
  <div role="tabpanel" hidden={isHidden} className="-mx-2 min-h-0 flex-1 overflow-y-auto px-2 pt-4 [&>*]:h-full">
    {children}
  </div>
);

function TimelineTab() {
  const replay = useReplayStore();
  const currentActionIndex = useReplay(state => state.currentActionIndex);
  const hasScript = useReplay(({ hand }) => Boolean(hand?.actionScript));
  if (!hasScript) return <EmptyState title="No Hand Selected" text="Select a hand to view the action timeline" />;
  return (
    <ActionHistoryList
      currentActionIndex={currentActionIndex}
      onActionSelect={replay.getState().setCurrentActionIndex}
    />
  );
}

/** Below the table stands a box for questions, unless one can be written here. */
function useCoachTab(coachTab: 'insight' | 'chat') {
  const replay = useReplayStore();
  // A layout effect runs before the browser paints, so the store knows of the new tab before the
  // player sees it.
  useLayoutEffect(() => replay.setState({ coachTab }), [replay, coachTab]);
  // Apart from the effect above, so that it runs when the column goes away and not on each change
  // of tab.
  useEffect(() => () => replay.setState({ coachTab: 'insight' }), [replay]);
}

/** Answers what was asked there. */
function useQuestionsBelowTable(chat: HandChat | null, openChat: () => void) {
  // A null chat still passes through the hooks, and only the effect below ends early.
  const replay = useReplayStore();
  useCoachPresence(chat !== null);
  const isAsked = useIsAsked();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each question
  useEffect(() => {
    if (!chat || !isAsked) return;
    // The timer moves the work out of the effect, where `flushSync` can't flush. It also lets the
    // cleanup cancel a run that is repeated or outdated before anything is asked.
    const timer = setTimeout(() => {
      // Read when the timer fires, so it is the newest message. It is cleared before it is asked,
      // and the chat opens even when there is none.
      const { pendingChatMessage, clearPendingChatMessage } = replay.getState();
      clearPendingChatMessage();
      openChat();
      if (pendingChatMessage) chat.ask(pendingChatMessage, { source: 'hand_controls' });
    });
    return () => clearTimeout(timer);
  }, [replay, chat, isAsked]);
}
