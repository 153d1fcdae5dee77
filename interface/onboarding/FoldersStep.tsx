/*
 * Lists the rooms picked earlier and lets the player set a folder for each before going on.
 * Folders and scan results belong to the parent; this step derives its heading line and the
 * Continue button from them, and keeps just which room's help is open.
 */
import { useState } from 'react';
import { FolderPickerRow } from './FolderPickerRow';
import { NO_FOLDER, type RoomConfigs } from './roomFolders';
import { ROOM_SETUP_GUIDES } from './roomSetupGuides';
import { StepButtons } from './StepButtons';
import { StepHeading } from './StepHeading';

type FoldersStepProps = {
  picked: string[];
  configs: RoomConfigs;
  onBrowse: (room: string) => void;
  onBack: () => void;
  onContinue: () => void;
};

/** Where the picked rooms write their hands. */
export function FoldersStep({ picked, configs, onBrowse, onBack, onContinue }: FoldersStepProps) {
  // One id for the whole list, so opening the help of one room closes that of another.
  const [helpRoom, setHelpRoom] = useState<string | null>(null);
  // Keeps the order of the guides, not that of picking. A picked id without a guide gets no row.
  const rooms = ROOM_SETUP_GUIDES.filter(room => picked.includes(room.id));
  const isScanning = rooms.some(room => configs[room.id]?.scanning);
  // One folder among the picked rooms is enough to continue; the others may stay without.
  const hasFolder = rooms.some(room => configs[room.id]?.folderPath);
  // True as soon as one room has a folder that the player did not choose, even if others were
  // chosen by hand.
  const isDetected = rooms.some(room => configs[room.id]?.folderPath && !configs[room.id]?.isChosen);

  return (
    <>
      <StepHeading mascotSize={52} title="Point Tovo at your hands">
        {lineOf({ isScanning, hasFolder, isDetected })}
      </StepHeading>
      <div className="flex min-h-32 w-full max-w-xl flex-col">
        <ul className="max-h-[420px] space-y-2 overflow-y-auto">
          {rooms.map(room => (
            <FolderPickerRow
              key={room.id}
              room={room}
              config={configs[room.id] ?? NO_FOLDER}
              onBrowse={() => onBrowse(room.id)}
              showHelp={helpRoom === room.id}
              onToggleHelp={() => setHelpRoom(helpRoom === room.id ? null : room.id)}
            />
          ))}
        </ul>
        <p className="type-small mt-4 text-center text-text-2">New sessions auto-import as they land.</p>
      </div>
      <StepButtons other="Back" onOther={onBack} disabled={!hasFolder} onClick={onContinue}>
        Continue
      </StepButtons>
    </>
  );
}

/**
 * The first case that fits wins. With one detected and one chosen folder the line speaks of
 * detected paths, and while any listed room is scanning it says so whatever is already known.
 */
function lineOf({ isScanning, hasFolder, isDetected }: Record<'isScanning' | 'hasFolder' | 'isDetected', boolean>) {
  if (isScanning) return 'Sniffing out hand-history folders…';
  if (isDetected) return 'Default paths auto-detected. Browse to change any.';
  return hasFolder ? 'Browse to change any.' : 'No default paths found. Browse to choose yours.';
}
