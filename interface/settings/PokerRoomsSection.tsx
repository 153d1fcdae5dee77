/*
 * Lists every import source as a card and says below how many rooms are enabled and how the import
 * works. The state is spread over several maps keyed by room id, and this component joins them
 * into the props of one card. Each card's callbacks are bound to its id here, so the card needn't
 * know which key it stands for. Nothing is kept locally.
 */
import { Info } from 'lucide-react';
import { Card } from '../pieces/Card';
import { PanelHeader } from './parts';
import { RoomFolderCard } from './RoomFolderCard';
import { NEW_ROOM, type SettingsState } from './settingsState';
import type { SettingsVisit } from './settingsVisit';

/**
 * Each line is also its own React key, so no two may be the same.
 */
const HOW_IT_WORKS = [
  'Poker clients write hand histories to text files during your session',
  'Ostelvan monitors your configured folders for new or updated files',
  'When detected, hands are automatically parsed and imported',
  'Configure the folder path then click "Start Watching" to begin',
];

/**
 * The maps may lack a room that was never touched; the defaults are filled in where the cards are
 * made.
 */
type RoomState = Pick<SettingsState, 'sources' | 'roomConfigs' | 'watcherStatus' | 'detectedPaths' | 'expandedRooms'>;
/**
 * The callbacks stay together in one rest object, as all of them are only passed on with a room
 * id.
 */
type RoomDeeds = Pick<
  SettingsVisit,
  'onToggleRoom' | 'onBrowseFolder' | 'onStartWatching' | 'onStopWatching' | 'onToggleExpanded'
>;

export function PokerRoomsSection({
  sources,
  roomConfigs,
  watcherStatus,
  detectedPaths,
  expandedRooms,
  ...deeds
}: RoomState & RoomDeeds) {
  // Counts the stored configs, so a room without one counts as not enabled. With one room on, one
  // off and a third never configured, the line below reads "1 of 3 rooms enabled".
  const enabled = Object.values(roomConfigs).filter(config => config?.enabled).length;
  return (
    <>
      <PanelHeader title="Poker" accent="Rooms">
        Enable rooms and tracker archives, and set their hand history folders for auto-import
      </PanelHeader>
      <ul className="space-y-2">
        {sources.map(source => {
          // The id is the key into all four maps, and the React key as well.
          const { id } = source;
          // The fallback gives a room without a config a full one, so the card and the toggle
          // below can read enabled without a check. The toggle sends the opposite of what is shown
          // now.
          const config = roomConfigs[id] ?? NEW_ROOM;
          return (
            <RoomFolderCard
              key={id}
              source={source}
              config={config}
              status={watcherStatus[id] ?? 'idle'}
              detectedPath={detectedPaths[id]}
              isExpanded={expandedRooms[id] ?? false}
              onToggle={() => deeds.onToggleRoom(id, !config.enabled)}
              onToggleExpanded={() => deeds.onToggleExpanded(id)}
              onBrowse={() => deeds.onBrowseFolder(id)}
              onStart={() => deeds.onStartWatching(id)}
              onStop={() => deeds.onStopWatching(id)}
            />
          );
        })}
      </ul>
      <p className="type-small text-text-2">
        {enabled} of {sources.length} rooms enabled
      </p>
      <Card dense className="type-small">
        <h3 className="flex items-center gap-2 font-medium">
          <Info size={16} strokeWidth={1.75} className="text-text-2" aria-hidden />
          How Auto-Import Works
        </h3>
        <ul className="mt-2 space-y-1 text-text-2">
          {HOW_IT_WORKS.map(line => (
            <li key={line}>• {line}</li>
          ))}
        </ul>
      </Card>
    </>
  );
}
