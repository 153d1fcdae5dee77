import { sumOf } from '../../figures/sums';
import { importedHands, lostFiles } from '../imports/bulkResult';
import { runBulkImport } from '../imports/runBulkImport';

/** How many files were imported, how many with hands could not be, and the new hands. */
export type ImportResults = { successful: number; failed: number; hands: number };

/** For files that may be of any room. */
export const UNKNOWN_ROOM = 'unknown';

export const addResults = (before: ImportResults | null, added: ImportResults): ImportResults =>
  before
    ? {
        successful: before.successful + added.successful,
        failed: before.failed + added.failed,
        hands: before.hands + added.hands,
      }
    : added;

/** Files of the rooms before and after the one that is being imported. */
export type OtherFiles = { before: number; after: number };

/** Imports one room after another. A room that fails doesn't keep the others from theirs. */
export async function importRooms(
  rooms: { room: string; files: string[] }[],
  onRoom: (others: OtherFiles) => void = () => {},
): Promise<ImportResults> {
  const results = { successful: 0, failed: 0, hands: 0 };
  for (const [index, { room, files }] of rooms.entries()) {
    onRoom({ before: countFiles(rooms.slice(0, index)), after: countFiles(rooms.slice(index + 1)) });
    console.log(`[Onboarding] Importing ${files.length} files from ${room}`);
    try {
      const result = await runBulkImport(files, room, 'onboarding');
      console.log('[Onboarding] Import complete:', result);
      results.successful += result.successfulImports;
      results.failed += lostFiles(result).length;
      results.hands += importedHands(result);
    } catch (error) {
      console.error(`[Onboarding] Failed to import from ${room}:`, error);
      results.failed += files.length;
    }
  }
  return results;
}

const countFiles = (rooms: { files: string[] }[]) => sumOf(rooms, ({ files }) => files.length);
