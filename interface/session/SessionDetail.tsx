/*
 * Shows one session or sitting under the id in the route. SessionDetail starts followSession,
 * which fills openSession and the replay store and empties them when the container changes or the
 * screen goes. Content picks the screen for the state of that reading: missing, failed, loading, a
 * study error or the session itself. HandsAndPane then sets the hand list beside one of three
 * panes, chosen by whether a hand is selected and whether an analysis runs.
 */
import { PanelLeftOpen, SearchX } from 'lucide-react';
import { motion } from 'motion/react';
import { useLayoutEffect } from 'react';
import { useNavigate, useParams } from 'react-router';
import { COMMANDS } from '../../bridge/commands';
import { SignInPrompt } from '../account/SignInPrompt';
import { useCommands } from '../commands/useCommands';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { MAIN_LIST, useMainList } from '../kit/mainList';
import { classes } from '../look/classes';
import { appear } from '../look/motion';
import { useSideListOpen } from '../look/useSideListOpen';
import { usePreparedNotes } from '../notes';
import { Button } from '../pieces/Button';
import { EmptyState } from '../pieces/EmptyState';
import { FailedScreen } from '../pieces/FailedScreen';
import { IconButton } from '../pieces/IconButton';
import { useReplay } from '../replay/replayStore';
import { chosenHandId } from './chosenHand';
import { followSession, readSession } from './followSession';
import { HandListSidebar } from './handList/HandListSidebar';
import { openSession, type SessionContainer, type ShownSession, useOpenSession } from './openSession';
import { SessionOverview } from './overview/SessionOverview';
import { SessionReplayerPane } from './replayer/SessionReplayerPane';
import { SessionLoading } from './SessionLoading';
import { useOpenStudy } from './study/openStudy';
import { SessionAnalysisOverlay } from './study/SessionAnalysisOverlay';
import { StudyPane } from './study/StudyPane';
import { useAutoAnalyze } from './study/useAutoAnalyze';
import { useSessionAnalysis } from './study/useSessionAnalysis';
import { useSkippedHandsNote } from './study/useSkippedHandsNote';
import { useRenameSession } from './useRenameSession';

/** One session or sitting: what it came to, its hands, and each of them on the table. */
export function SessionDetail({ kind }: { kind: SessionContainer['kind'] }) {
  // A route without an id gives NaN, and so does one that doesn't begin with a number. NaN equals
  // itself among the dependencies of an effect, so even then the session isn't opened anew on each
  // render.
  const id = Number.parseInt(useParams().id ?? '', 10);
  // Before anything is painted, or the session from before would be seen once more.
  useLayoutEffect(() => followSession({ kind, id }), [kind, id]);
  usePreparedNotes();
  useGlobalShortcuts();
  useAutoAnalyze();
  useSkippedHandsNote({ kind, id });

  return (
    <div className="flex h-full overflow-x-clip">
      <Content container={{ kind, id }} />
      <SignInPrompt
        isOpen={useOpenSession(state => state.isSignInAsked)}
        onClose={() => openSession.setState({ isSignInAsked: false })}
      />
    </div>
  );
}

function Content({ container }: { container: SessionContainer }) {
  const state = useOpenSession(open => open.state);
  const session = useOpenSession(open => open.session);
  const navigate = useNavigate();
  const error = useOpenStudy(study => study.error);
  // The ends without a session come before the check for loading. A missing session leaves the
  // store without one, so the loading shapes would otherwise stand forever.
  if (state === 'missing') return <SessionNotFound />;
  // This can replace a session that is already shown: when a later slice of its hands fails, the
  // state turns to failed while the session is set. A retry reads everything from the start.
  if (state === 'failed') {
    return <FailedScreen title="This session can't be read right now" onRetry={() => readSession(container)} />;
  }
  if (!session) return <SessionLoading />;
  // The error takes the place of the whole session, and closing it leads to the start page, not
  // back to the hands.
  if (error !== null) return <SessionAnalysisOverlay error={error} onClose={() => navigate('/')} />;
  return <HandsAndPane container={container} session={session} />;
}

function HandsAndPane({ container, session }: { container: SessionContainer; session: ShownSession }) {
  // This turns true as soon as a hand is chosen, before its row is read, so the replayer pane must
  // bear a moment without the hand.
  const hasHand = useReplay(chosenHandId) !== null;
  const areRangesShown = useReplay(({ viewMode }) => viewMode === 'range') && hasHand;
  const { isOpen: isListOpen, isOver, toggle: toggleList } = useSideListOpen({ stepsAside: areRangesShown });
  const { status } = useSessionAnalysis(session);
  // Both steps count as one, so going from uploading to analyzing keeps the key of the pane below
  // and doesn't mount it again.
  const isStudied = status === 'uploading' || status === 'analyzing';
  const rename = useRenameSession(container.id);
  useCommands(COMMANDS.session, { toggleHandList: toggleList });

  // A new key mounts the pane afresh and so plays its entrance: when a study ends without a chosen
  // hand, "false true" becomes "false false". Going from one hand to the next leaves the key as it
  // is. A chosen hand goes before a running study, and the overview comes last. A sitting gets no
  // title handler.
  return (
    <>
      <HandListSidebar session={session} isOpen={isListOpen} isOver={isOver} onClose={toggleList} />
      {isListOpen && isOver && <Cover onPress={toggleList} />}
      {!isListOpen && <ListHandle hasKeys={!hasHand} onPress={toggleList} />}
      <motion.div
        key={`${hasHand} ${isStudied}`}
        {...appear}
        className={classes('min-w-0 flex-1', !isListOpen && !hasHand && 'pl-4')}
      >
        {hasHand && <SessionReplayerPane />}
        {!hasHand && isStudied && <StudyPane />}
        {!hasHand && !isStudied && (
          <SessionOverview
            session={session}
            isSitting={container.kind === 'sitting'}
            onTitleChange={container.kind === 'session' ? rename : undefined}
          />
        )}
      </motion.div>
    </>
  );
}

/** Opens the list, and has the keyboard in its place. */
function ListHandle({ hasKeys, onPress }: { hasKeys: boolean; onPress: () => void }) {
  // The handle asks for the keys only while no hand is chosen.
  useMainList(hasKeys);
  return (
    <div {...MAIN_LIST}>
      <IconButton
        icon={PanelLeftOpen}
        label="Show the hands"
        onClick={onPress}
        tabIndex={0}
        className="-translate-y-1/2 absolute top-1/2 left-0 z-10 h-16! w-4! rounded-l-none! border border-line-strong border-l-0 bg-raised! *:size-3"
      />
    </div>
  );
}

/** Lies between the list and what is below it. */
function Cover({ onPress }: { onPress: () => void }) {
  // The cover is mounted only while the list is open and lies over the pane, so its close command
  // lasts just as long. The button stays out of the tab order.
  useCommands(COMMANDS.tableCover, { close: onPress });
  return (
    <button
      type="button"
      tabIndex={-1}
      aria-label="Close the hands"
      onClick={onPress}
      className="absolute inset-0 z-10 cursor-default bg-black/40"
    />
  );
}

/**
 * For a reading that worked but found no row. It offers no retry, unlike the screen for a failed
 * reading.
 */
function SessionNotFound() {
  const navigate = useNavigate();
  return (
    <div className="m-auto">
      <EmptyState
        picture={<SearchX size={20} strokeWidth={1.75} aria-hidden />}
        title="Session Not Found"
        text="This session may have been deleted or the link is invalid."
        action={<Button onClick={() => navigate('/sessions')}>Back to Sessions</Button>}
      />
    </div>
  );
}
