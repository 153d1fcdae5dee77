/*
 * Shows one poker room in the folder step: its mark, the state of its hand history folder and a
 * button to pick another. The row keeps no state, so scanning, the result and the open help all
 * come from the parent. A folder that was found but has no files gets a box with advice, and there
 * the setup steps are always open; otherwise they sit behind a toggle. Rooms without steps show
 * neither.
 */
import { Check, FolderOpen, LoaderCircle } from 'lucide-react';
import { classes } from '../look/classes';
import { Button } from '../pieces/Button';
import { MiddleCut } from '../pieces/MiddleCut';
import { OpenMark } from '../pieces/OpenMark';
import { RoomMark } from '../sessions/RoomMark';
import { countedFiles } from './phrases';
import type { OnboardingRoomConfig } from './roomFolders';
import type { RoomSetupGuide, SetupStep } from './roomSetupGuides';

type FolderPickerRowProps = {
  room: RoomSetupGuide;
  config: OnboardingRoomConfig;
  /**
   * Called from the main button and also from the link in the box for an empty folder.
   */
  onBrowse: () => void;
  /** The steps by which the room saves hand histories are shown. */
  showHelp: boolean;
  /**
   * Has no use while the folder is empty, since the toggle is not drawn then.
   */
  onToggleHelp: () => void;
};

/** A room's folder, and the way to change it. */
export function FolderPickerRow({ room, config, onBrowse, showHelp, onToggleHelp }: FolderPickerRowProps) {
  const { folderPath, scanResult, scanning } = config;
  // True when a finished scan found the folder but no files in it. During a new scan the earlier
  // result may still be there, so `scanning` is ruled out first; a missing folder is left to
  // `FolderStatus`.
  const isEmpty = !scanning && folderPath !== null && scanResult?.exists === true && scanResult.fileCount === 0;
  const hasSteps = room.steps.length > 0;

  return (
    <li className="type-small rounded-card border border-line bg-card p-4">
      <div className="flex items-center gap-4">
        <RoomMark id={room.id} icon={room.icon || null} color={room.color} />
        <div className="min-w-0 flex-1">
          <p className="font-semibold text-[15px]">{room.name}</p>
          <FolderStatus config={config} />
        </div>
        <Button icon={FolderOpen} aria-label={`${folderPath ? 'Change' : 'Browse'} ${room.name}`} onClick={onBrowse}>
          {folderPath ? 'Change' : 'Browse'}
        </Button>
      </div>
      {isEmpty ? (
        <div className="mt-4 rounded-control bg-white/4 p-3">
          <p className="text-text-2">
            <b className="font-semibold text-text">No hands here yet.</b> Play a session and Ostelvan picks it up
            automatically, or{' '}
            <button
              type="button"
              onClick={onBrowse}
              className="rounded text-text underline decoration-white/30 underline-offset-4 transition hover:decoration-accent"
            >
              point us to another folder
            </button>
            .
          </p>
          {hasSteps && <SetupSteps room={room} />}
        </div>
      ) : (
        hasSteps && (
          <>
            <button
              type="button"
              aria-expanded={showHelp}
              onClick={onToggleHelp}
              className="-mb-2 mt-2 flex h-8 items-center gap-1 rounded text-text-2 transition hover:text-text"
            >
              <OpenMark isOpen={showHelp} isAside className="-ml-1" />
              How to find your files
            </button>
            {showHelp && <SetupSteps room={room} />}
          </>
        )
      )}
    </li>
  );
}

/**
 * The order of the cases matters: a running scan hides the earlier result, then an existing folder
 * is shown, and what remains is a folder that is missing or was never looked for.
 */
function FolderStatus({ config: { folderPath, scanResult, scanning } }: { config: OnboardingRoomConfig }) {
  if (scanning) {
    return (
      <p className="flex items-center gap-2 text-text-2">
        <LoaderCircle size={14} strokeWidth={1.75} className="animate-spin" aria-hidden />
        Scanning…
      </p>
    );
  }
  // A folder with 0 files still gets its tick and path, without a count. The box below it in the
  // row explains the rest.
  if (folderPath && scanResult?.exists) {
    return (
      <p className="flex items-center gap-2 text-text-2">
        <Check size={14} strokeWidth={2.5} className="shrink-0 text-good" aria-hidden />
        <MiddleCut text={folderPath} className="font-mono text-[12px]" />
        {scanResult.fileCount > 0 && <span className="shrink-0">{countedFiles(scanResult.fileCount)}</span>}
      </p>
    );
  }
  // A scan result at this point means that the search ended without a usable folder. Without one
  // nothing has been scanned yet, so the player is asked to choose.
  return <p className="text-text-2">{scanResult ? 'No default folder detected' : 'Select your hand history folder'}</p>;
}

/**
 * Numbers the steps by their place in the guide. `target` is the key, so two steps of one room
 * must not share it. The number is tinted with 69% of the room's colour and 31% white, which makes
 * dark room colours lighter.
 */
const SetupSteps = ({ room }: { room: RoomSetupGuide }) => (
  <div className="mt-3 text-text-2">
    <ol className="space-y-1">
      {room.steps.map((step, index) => (
        <li key={step.target} className="flex gap-3">
          <span
            className="w-3 shrink-0 text-right font-semibold"
            style={{ color: `color-mix(in oklab, ${room.color} 69%, white)` }}
          >
            {index + 1}
          </span>
          <span>
            {step.action} <StepTarget step={step} />
            {step.location && ` (${step.location})`}
          </span>
        </li>
      ))}
    </ol>
    {room.tip && <p className="mt-2 italic">{room.tip}</p>}
  </div>
);

/**
 * A path is drawn as code even if it is also marked as a highlight, because that case returns
 * first.
 */
function StepTarget({ step: { target, highlight, isPath } }: { step: SetupStep }) {
  if (isPath) return <code className="rounded bg-white/8 px-1.5 py-0.5 font-mono text-[12px] text-text">{target}</code>;
  return <b className={classes('font-semibold', highlight ? 'text-accent' : 'text-text')}>{target}</b>;
}
