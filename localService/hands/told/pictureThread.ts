import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { parentPort, workerData } from 'node:worker_threads';
import { createWorker, OEM, PSM } from 'tesseract.js';
import { enlarge } from './enlarge';

/** Answers the text of one picture. What it knows of letters lies in a package: nothing is fetched. */
const letters = dirname(createRequire(import.meta.url).resolve('@tesseract.js-data/eng/package.json'));
const reader = await createWorker('eng', OEM.LSTM_ONLY, {
  langPath: join(letters, '4.0.0_best_int'),
  cacheMethod: 'none',
  errorHandler: error => console.warn('[LocalService] The reader of pictures:', error),
});
// Hand histories are one block of lines. Looked at as a page, their longest lines would be cut in two.
await reader.setParameters({ tessedit_pageseg_mode: PSM.SINGLE_BLOCK });
const picture = Buffer.from(workerData as Uint8Array);
const { data } = await reader.recognize(enlarge(picture) ?? enlarge(await asPng(picture)) ?? picture);
parentPort!.postMessage(data.text);

/** The reader opens more kinds of pictures than we do, and gives them back as one that we know. */
async function asPng(other: Buffer): Promise<Buffer> {
  const { data } = await reader.recognize(other, {}, { text: false, imageGrey: true });
  return Buffer.from(data.imageGrey?.split(',')[1] ?? '', 'base64');
}
