/*
 * Prepares the statements for the room_configs table once per connection and returns functions
 * that read, write and delete its rows. Rows are read by id or by name, but written by name: the
 * upsert looks up room_name and passes on to the shared update or insert of rowWrites. Either way
 * the caller gets the id of the row.
 */
import type { RoomConfigRow } from '../../../bridge/rows';
import type { Connection } from '../connection';
import { prepareInsert, prepareUpdate } from './rowWrites';

export type RoomConfig = Partial<Omit<RoomConfigRow, 'id' | 'created_at'>> & Pick<RoomConfigRow, 'room_name'>;

/** The folders that the poker rooms write their hands to. */
export function prepareRoomConfigs(db: Connection) {
  const readAll = db.prepare<[], RoomConfigRow>('SELECT * FROM room_configs ORDER BY room_name');
  const byId = db.prepare<[id: number], RoomConfigRow>('SELECT * FROM room_configs WHERE id = ?');
  const byName = db.prepare<[roomName: string], RoomConfigRow>('SELECT * FROM room_configs WHERE room_name = ?');
  const remove = db.prepare<[id: number]>('DELETE FROM room_configs WHERE id = ?');
  const insert = prepareInsert<Omit<RoomConfigRow, 'id' | 'created_at'>>(db, 'room_configs', [
    'room_name',
    'display_name',
    'icon_name',
    'folder_path',
    'enabled',
    'auto_watch',
    'last_scanned_at',
    'files_found',
    'hands_imported',
  ]);
  const update = prepareUpdate<RoomConfigRow>(db, {
    operation: 'upsertRoomConfig',
    table: 'room_configs',
    key: 'room_name',
  });

  return {
    getRoomConfigs: () => readAll.all(),
    getRoomConfig: (id: number) => byId.get(id) ?? null,
    getRoomConfigByName: (roomName: string) => byName.get(roomName) ?? null,

    /** Changes what the configuration names, or makes the room's row. Answers its id. */
    upsertRoomConfig: (config: RoomConfig) =>
      db.transact(() => {
        // The key is taken out because prepareUpdate throws when its own key column is among the
        // changes.
        const { room_name, ...changes } = config;
        const stored = byName.get(room_name);
        if (stored) {
          // Only the keys present are written: { room_name, enabled: 0 } leaves folder_path as it
          // was.
          update(room_name, changes);
          return stored.id;
        }
        // The insert names every column, so each needs a value. The numbers use ?? to keep a given
        // 0: with ||, enabled: 0 would be stored as 1.
        return insert({
          room_name,
          display_name: config.display_name!, // the table refuses a room without one
          icon_name: config.icon_name || null,
          folder_path: config.folder_path || null,
          enabled: config.enabled ?? 1,
          auto_watch: config.auto_watch ?? 0,
          last_scanned_at: config.last_scanned_at || null,
          files_found: config.files_found ?? 0,
          hands_imported: config.hands_imported ?? 0,
        });
      }),

    deleteRoomConfig: (id: number) => void remove.run(id),
  };
}
