/*
 * Leads through the first-run screens with one flow object. Its store holds the current step and
 * what has been collected on the way; Onboarding draws the frame, and CurrentStep picks the screen
 * that belongs to the step. The screens get their values from the store, and calls to the flow's
 * methods change it and so bring the next render. Mounting starts the flow and unmounting stops
 * it.
 */
import { useCallback, useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { useStore } from 'zustand';
import { sumOf } from '../../figures/sums';
import { classes } from '../look/classes';
import { CoachLanguageStep } from './CoachLanguageStep';
import { FoldersStep } from './FoldersStep';
import { FoundHandsStep } from './FoundHandsStep';
import { ImportProgressStep } from './ImportProgressStep';
import { UNKNOWN_ROOM } from './importRooms';
import { OnboardingAllSetStep } from './OnboardingAllSetStep';
import { OnboardingBackground } from './OnboardingBackground';
import { OnboardingScanningStep } from './OnboardingScanningStep';
import { OnboardingTitleStep } from './OnboardingTitleStep';
import { createOnboardingFlow, type OnboardingFlow, STEPS } from './onboardingFlow';
import { RoomPickerStep } from './RoomPickerStep';
import { filesByRoom } from './roomFolders';
import { CUSTOM_ROOM } from './roomSetupGuides';
import { SignInStep } from './SignInStep';

/** The first run: finds the user's hands, imports them and watches their folders from then on. */
export function Onboarding() {
  // The function itself is passed, not its result, so React calls it for the first state only and
  // the same flow lasts through later renders.
  const [flow] = useState(createOnboardingFlow);
  const { step, isLeaving, importProgress } = useStore(flow.store);
  // The arrow hands back what start returns, and React calls that as the cleanup.
  useEffect(() => flow.start(), [flow]);

  return (
    <main className="fixed inset-0 flex flex-col bg-ground">
      <OnboardingBackground showSweep={step === STEPS.scan} />
      <div
        className={classes(
          'relative min-h-0 flex-1 overflow-y-auto transition-opacity duration-500 starting:opacity-0',
          isLeaving && 'opacity-0',
        )}
      >
        <div
          key={step}
          className="mx-auto flex h-full max-w-3xl flex-col items-center justify-center-safe gap-6 px-8 py-4"
        >
          <CurrentStep flow={flow} />
        </div>
      </div>
      <footer className="type-small relative flex h-10 shrink-0 items-center justify-center gap-2 text-text-2">
        {step >= STEPS.rooms && step <= STEPS.scan && <StepDots step={step} />}
        {step === STEPS.import && importProgress && `File ${importProgress.current} of ${importProgress.total}`}
      </footer>
    </main>
  );
}

function CurrentStep({ flow }: { flow: OnboardingFlow }) {
  const state = useStore(flow.store);
  const { step, detectedSources, pickedRooms, roomConfigs, importProgress, importResults } = state;
  // Splits the folders step into two screens without a step of its own in the flow. The key in
  // Onboarding remounts this component when the step changes, so the folders come first each time
  // that step is entered.
  const [asksForLanguage, setAsksForLanguage] = useState(false);
  const navigate = useNavigate();
  // SignInStep has this function among the dependencies of an effect that calls it. A new function
  // with each render would run that effect again.
  const leaveSignIn = useCallback(() => flow.goTo(STEPS.allSet), [flow]);
  const nameOf = (room: string) => flow.roomDisplayOf(room)?.name ?? room;
  // A file that two rooms reach counts once here, so the total can be smaller than the sum of the
  // counts beside the rooms.
  const totalFound = sumOf(filesByRoom(pickedRooms, roomConfigs), ({ files }) => files.length);

  if (step === STEPS.title) return <OnboardingTitleStep />;

  if (step === STEPS.rooms) {
    // A missing list means that the search still runs. An empty one is an answer and falls through
    // to the room picker.
    if (!detectedSources) return <p className="text-text-2">Looking for your hand histories…</p>;
    if (detectedSources.length > 0 && !state.choosesManually) {
      return (
        <FoundHandsStep
          sources={detectedSources}
          selected={state.selectedSources}
          onToggle={flow.toggleSource}
          onImport={flow.importDetectedSources}
          onChooseManually={flow.chooseManually}
        />
      );
    }
    return (
      <RoomPickerStep
        picked={pickedRooms}
        onToggle={flow.toggleRoom}
        onContinue={() => flow.goTo(STEPS.folders)}
        onSkip={flow.skipRooms}
      />
    );
  }

  // Has to stand before the plain check for the folders step, which would match first and hide the
  // language screen.
  if (step === STEPS.folders && asksForLanguage) {
    return (
      <CoachLanguageStep
        language={state.coachLanguage}
        onChoose={flow.saveCoachLanguage}
        onBack={() => setAsksForLanguage(false)}
        onContinue={() => {
          // Saves the shown language too, for a user who goes on without choosing one.
          flow.saveCoachLanguage(state.coachLanguage);
          flow.goTo(STEPS.scan);
        }}
      />
    );
  }
  if (step === STEPS.folders) {
    return (
      <FoldersStep
        picked={pickedRooms}
        configs={roomConfigs}
        onBrowse={flow.browseRoomFolder}
        onBack={() => flow.goTo(STEPS.rooms)}
        onContinue={() => setAsksForLanguage(true)}
      />
    );
  }

  if (step === STEPS.scan) {
    // The custom entry gets no row in the list, while totalFound is still taken from all picked
    // rooms.
    const rooms = pickedRooms.filter(room => room !== CUSTOM_ROOM);
    return (
      <OnboardingScanningStep
        totalFound={totalFound}
        rooms={rooms.map(id => ({
          id,
          name: nameOf(id),
          fileCount: roomConfigs[id]?.scanResult?.fileCount ?? 0,
          lit: !state.pendingRooms.includes(id),
        }))}
      />
    );
  }
  if (step === STEPS.import) {
    const room = importProgress?.room;
    // An unknown room gives null, which leaves the line about the room empty.
    const roomName = room && room !== UNKNOWN_ROOM ? nameOf(room) : null;
    return <ImportProgressStep progress={importProgress} roomName={roomName} />;
  }
  if (step === STEPS.signIn) return <SignInStep onDone={leaveSignIn} />;
  return (
    <OnboardingAllSetStep
      importResults={importResults}
      totalFilesFound={totalFound}
      watching={pickedRooms.some(room => roomConfigs[room]?.folderPath)}
      onComplete={async () => {
        // The route changes only after this has settled; if it rejects, the user stays here.
        // Replacing the history entry keeps the back button from leading into the first run again.
        await flow.finishOnboarding();
        navigate('/', { replace: true });
      }}
    />
  );
}

/**
 * Step 2 lights the first two dots and leaves the third dim. The dots fit the steps only while
 * those from rooms to scan are numbered 1 to 3.
 */
const StepDots = ({ step }: { step: number }) =>
  [1, 2, 3].map(dot => (
    <span
      key={dot}
      className={classes('size-1.5 rounded-full transition', step >= dot ? 'bg-accent' : 'bg-white/15')}
    />
  ));
