/*
 * Draws one room of the list as a row with its mark, name and switch, and below it the details of
 * its folder. What is visible follows from three things: whether the room is enabled, whether it
 * is expanded and how its watch stands. The card holds no state; each click goes to a callback,
 * and the new picture arrives as props. FolderDetails gets the remaining props passed through and
 * offers choosing a folder, then starting or stopping the watch.
 */
import { ChevronDown, Eye, EyeOff } from 'lucide-react';
import { classes } from '../look/classes';
import { Button } from '../pieces/Button';
import { IconButton } from '../pieces/IconButton';
import { MiddleCut } from '../pieces/MiddleCut';
import { Switch } from '../pieces/Switch';
import { RoomMark } from '../sessions/RoomMark';
import type { ImportSource } from './importSources';
import type { RoomWatchStatus, SettingsRoomConfig } from './settingsState';

/**
 * The callbacks take no arguments, because the list has already bound them to the room.
 */
type RoomFolderCardProps = {
  /**
   * Its id also goes into an element id in the details, so it must be unique in the list.
   */
  source: ImportSource;
  config: SettingsRoomConfig;
  /**
   * Idle, watching or error. The green sign appears only for watching, and the error is told in
   * the open details.
   */
  status: RoomWatchStatus;
  /** The folder that was found on this computer. */
  detectedPath: string | undefined;
  /**
   * What was asked for, not what is seen: a room that is switched off stays closed all the same.
   */
  isExpanded: boolean;
  /**
   * Carries no new value; the parent works it out from the config.
   */
  onToggle: () => void;
  onToggleExpanded: () => void;
  /**
   * Choosing a folder is possible whether or not one is set already.
   */
  onBrowse: () => void;
  onStart: () => void;
  onStop: () => void;
};

/** One room: whether its hands are wanted, and more about its folder once they are. */
export function RoomFolderCard({ source, config, status, isExpanded, ...rest }: RoomFolderCardProps) {
  // The rest of the source, its default path, is read by the details.
  const { id, name, icon, color } = source;
  const { enabled, folderPath } = config;
  // Both must hold. Switching a room off hides its folder without touching isExpanded, so the card
  // can open again as it was when the room comes back on.
  const isOpen = enabled && isExpanded;
  return (
    <li className="rounded-card border border-line bg-card">
      <div className="flex min-h-[72px] items-center gap-4 px-4 py-3">
        <RoomMark
          id={id}
          icon={icon}
          color={color}
          className={classes('size-10 transition', !enabled && 'opacity-40 grayscale')}
        />
        <div className="min-w-0 flex-1">
          <p className="flex items-center gap-3">
            <span className={classes('truncate font-semibold', !enabled && 'text-text-2')}>{name}</span>
            {enabled && status === 'watching' && (
              <span className="type-small flex shrink-0 items-center gap-1.5 text-good">
                <span className="size-1.5 rounded-full bg-good" />
                Watching
              </span>
            )}
          </p>
          {enabled && folderPath && (
            <MiddleCut text={folderPath} className="type-small font-mono text-[12px] text-text-2" />
          )}
        </div>
        {enabled && (
          <IconButton
            icon={ChevronDown}
            label={`Folder of ${name}`}
            aria-expanded={isOpen}
            onClick={rest.onToggleExpanded}
            className={classes(isOpen && 'rotate-180')}
          />
        )}
        <Switch label={name} isLabelHidden isOn={enabled} onChange={rest.onToggle} />
      </div>
      {isOpen && <FolderDetails source={source} folderPath={folderPath} status={status} {...rest} />}
    </li>
  );
}

/**
 * Just what the details use. The card spreads its remaining props into them, so the two toggles
 * arrive too and are ignored.
 */
type FolderDetailsProps = Pick<
  RoomFolderCardProps,
  'source' | 'status' | 'detectedPath' | 'onBrowse' | 'onStart' | 'onStop'
> &
  Pick<SettingsRoomConfig, 'folderPath'>;

/**
 * The button shows the chosen folder, or an invitation to choose one. The line below it prefers
 * the folder found on this computer to the usual default, and is left out when neither is known.
 * Start and stop appear only once a folder is set, as there is nothing to watch before. An error
 * counts as not watching: "Start Watching" stays beside the message, so the player can try again.
 */
const FolderDetails = ({ source, folderPath, status, detectedPath, onBrowse, onStart, onStop }: FolderDetailsProps) => (
  <div className="type-small border-line border-t px-4 py-4">
    <p className="font-medium" id={`${source.id}-folder`}>
      Hand History Folder
    </p>
    <button
      type="button"
      aria-describedby={`${source.id}-folder`}
      onClick={onBrowse}
      className="mt-1.5 flex h-9 w-full min-w-0 items-center rounded-control border border-line-strong bg-card px-3 text-left font-mono text-[12px] transition hover:border-white/20"
    >
      {folderPath ? <MiddleCut text={folderPath} /> : <span className="text-text-2">Click to select folder...</span>}
    </button>
    {(detectedPath || source.defaultPath) && (
      <p className="mt-1.5 text-text-2 [overflow-wrap:anywhere]">
        {detectedPath ? `Found on this computer: ${detectedPath}` : `Default: ${source.defaultPath}`}
      </p>
    )}
    {folderPath && (
      <div className="mt-4 flex items-center gap-4">
        {status === 'watching' ? (
          <Button icon={EyeOff} onClick={onStop}>
            Stop Watching
          </Button>
        ) : (
          <Button icon={Eye} onClick={onStart}>
            Start Watching
          </Button>
        )}
        {status === 'error' && (
          <span role="alert" className="text-bad">
            Error watching folder
          </span>
        )}
      </div>
    )}
  </div>
);
