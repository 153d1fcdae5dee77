import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { COMMANDS } from '../../bridge/commands';
import { useAuth } from '../account/authStore';
import { SignInPrompt } from '../account/SignInPrompt';
import { useCommands } from '../commands/useCommands';
import { questionOf, type ReplayState, useReplayStore } from '../replay';
import { keepListening } from './flow/followAnalysis';
import { handFlow, useHandFlow, useShownHand } from './flow/handFlow';
import { applyCorrection, confirmCheck, resetHand, returnToInput, submitText } from './flow/tellHand';
import { bodyOf } from './flow/toldHand';
import { InputBody } from './input/InputBody';
import { HandReviewModal } from './review/HandReviewModal';
import { WorkspaceBody } from './workspace/WorkspaceBody';

type NLInputProps = {
  /** Was written on another screen, and is sent at once. */
  initialDescription?: string;
};

/** A hand in the player's own words: he tells it, checks how it was read, and sees what it cost him. */
export function NLInput({ initialDescription }: NLInputProps) {
  const body = useShownHand(bodyOf);
  const check = useShownHand(hand => hand.check);
  const isReparsing = useShownHand(hand => hand.isReparsing);
  const isSignInAsked = useHandFlow(flow => flow.isSignInAsked);
  const { isAuthenticated } = useAuth();
  const [isUpright, setUpright] = useState(false);
  useCommands(COMMANDS.toldHand, { toggleUpright: () => setUpright(!isUpright) });
  useHandOnTable();
  useEffect(keepListening, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each visit
  useEffect(() => {
    if (initialDescription) void submitText(initialDescription);
    return leaveHands;
  }, []);
  useEffect(() => {
    if (isAuthenticated) closeSignIn();
  }, [isAuthenticated]);

  return (
    <>
      {body === 'check' && (
        <HandReviewModal
          parsedData={check!}
          onConfirm={confirmCheck}
          onCancel={returnToInput}
          onApplyCorrection={applyCorrection}
          isReparsing={isReparsing}
        />
      )}
      {body === 'workspace' && <WorkspaceBody isUpright={isUpright} />}
      {body === 'input' && <InputBody isUpright={isUpright} />}
      <SignInPrompt isOpen={isSignInAsked} onClose={closeSignIn} />
    </>
  );
}

const closeSignIn = () => handFlow.setState({ isSignInAsked: false });

function leaveHands() {
  resetHand();
  closeSignIn();
}

/** A question with which the hand ends, or the last decision of one that was over before the flop. Null for all others. */
function spokenOf({ hand, analysisData }: Pick<ReplayState, 'hand' | 'analysisData'>): number | null {
  if (questionOf({ hand, analysisData })) return hand!.actionScript!.length;
  const last = analysisData?.studyUnsupported && analysisData.decisionPointIndices?.at(-1);
  return last && last.street === 'PREFLOP' ? last.actionIndex : null;
}

/**
 * Lays the hand that is talked about on the table around the screen, always with what is known of it by now. It stands where
 * its headline speaks of, so that the coach does, too.
 */
function useHandOnTable() {
  const replay = useReplayStore();
  const hand = useShownHand(shown => shown.hand);
  const analysis = useShownHand(shown => shown.analysis);
  const onTable = useMemo(() => hand && { ...hand, analysis }, [hand, analysis]);
  useEffect(() => {
    const before = replay.getState();
    const { hand: old, initializeWithHand, replaceHand, resetStore, seekToDecision } = before;
    if (!onTable) resetStore();
    else if (onTable._id && onTable._id === old?._id) replaceHand(onTable);
    else initializeWithHand(onTable, [onTable], analysis);
    const place = spokenOf(replay.getState());
    const isKnown = old?._id === onTable?._id && spokenOf(before) !== null;
    if (place !== null && !isKnown) seekToDecision(place);
  }, [replay, onTable, analysis]);
  // Clears the table before the next screen lays its own hands there.
  useLayoutEffect(() => replay.getState().resetStore, [replay]);
}
