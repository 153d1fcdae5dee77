import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { generateLibrary } from './library';
import { WRITTEN_ROOMS, type WrittenRoom } from './writers';

/**
 * Fills a folder with hand histories to import:
 * `npx tsx testing/hands/writeLibrary.ts FOLDER --hands 200000 --seed 1 --rooms pokerstars,ggpoker`
 * The `samples` folder was made with `samples --hands 300 --seed 3 --rooms pokerstars,ggpoker,winamax,ipoker`.
 */
const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: {
    hands: { type: 'string', default: '10000' },
    seed: { type: 'string', default: '1' },
    rooms: { type: 'string', default: 'pokerstars' },
  },
});
const [folder] = positionals;
const rooms = values.rooms.split(',') as WrittenRoom[];
const unknown = rooms.filter(room => !WRITTEN_ROOMS.includes(room));
if (!folder) throw new Error('Name the folder to write to');
if (unknown.length > 0) throw new Error(`Unknown room "${unknown[0]}"; there are ${WRITTEN_ROOMS.join(', ')}`);

mkdirSync(folder, { recursive: true });
let [files, hands] = [0, 0];
for (const file of generateLibrary({ seed: Number(values.seed), hands: Number(values.hands), rooms })) {
  writeFileSync(join(folder, file.name), file.text);
  files++;
  hands += file.hands.length;
}
console.log(`Wrote ${hands} hands in ${files} files to ${folder}`);
