/*
 * Times what one more piece of text costs a streamed reply, at its start and near its end. The
 * page offers say, measurePieces is sent there to call it with ever longer texts, and its median
 * comes back. The time at the end is reported with the time at the start as its floor. A first run
 * is thrown away.
 */
import { reportBench } from '../benchmark';
import { openGallery } from '../gallery/openGallery';

/** What another piece of a long reply costs, beside the first line of one. The coach streams some twenty pieces a second. */
const SECTION = `## The turn

You hold **top pair** with the [second best kicker](range://hero:top_pair), and \`Board: Ks 7d 2c 5h\` changes little. He
[fires again](glossary://double-barrel) with most of his value and too few bluffs.

1. Call with every top pair.
2. Raise sets and two pair, since the river can't help you.
   Smaller pairs fold.

- Your equity is 41%, the price asks for 28%.
- Blockers matter little here.

> **Takeaway:** go on with what beats a bluff.

`;
const reply = SECTION.repeat(Math.ceil(6000 / SECTION.length)).slice(0, 6000);
/**
 * The last run starts at 6000 - 90 = 5910. measurePieces is serialized into the page and can't see
 * this constant, so its own 90 has to change together with it.
 */
const FIRST_LINE = 90;

const gallery = await openGallery({ isBuilt: true });
try {
  await gallery.open('widgets/StreamedReply');
  await gallery.page.waitForFunction('window.say');
  const pieceMs = (from: number) => gallery.page.evaluate(measurePieces, reply, from);
  await pieceMs(0); // warms up
  const [firstMs, lastMs] = [await pieceMs(0), await pieceMs(reply.length - FIRST_LINE)];
  reportBench('another piece of a reply of 6,000 characters', {
    value: lastMs,
    floor: firstMs,
    unit: 'ms a piece',
    floorName: 'a piece of its first line',
  });
} finally {
  await gallery.close();
}

/** Runs in the page: 90 characters in pieces of 5, time and again. */
async function measurePieces(reply: string, from: number) {
  const { say } = window as unknown as { say: (text: string) => void };
  const times: number[] = [];
  for (let round = 0; round < 40; round++) {
    // Puts the text back to its starting length before the clock starts.
    say(reply.slice(0, from));
    const startedMs = performance.now();
    for (let length = 5; length <= 90; length += 5) say(reply.slice(0, from + length));
    // 90 characters in steps of 5 are 18 calls.
    times.push((performance.now() - startedMs) / 18);
    await new Promise(requestAnimationFrame);
  }
  // Of 40 sorted times this takes the one at index 20, so a few slow rounds hardly matter.
  return times.sort((a, b) => a - b)[Math.floor(times.length / 2)]!;
}
