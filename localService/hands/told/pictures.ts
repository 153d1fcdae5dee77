import type { ImageReading } from '../../../bridge/service';
import { scriptBeside, startThread } from '../../ground/thread';
import { isAboutHand } from './isAboutHand';
import { mendPictureText } from './mendPictureText';
import type { ReadText } from './textReader';

const SCRIPT = scriptBeside(import.meta.filename, 'pictureThread');
const SUGGESTION =
  'No poker hand could be read in this picture. Take a screenshot of the hand history as text, or describe the hand.';

const MOST_KNOWN = 100;

/** Reads the text of pictures in a thread of its own, one after the other: each of them takes a whole core. */
export function createPictureReader(readText: ReadText) {
  const running = new Set<ReturnType<typeof startThread>>();
  let last: Promise<unknown> = Promise.resolve();
  /** What the last ones told of hands. */
  const texts: string[] = [];

  const textOf = (picture: Uint8Array) =>
    new Promise<string>((resolve, reject) => {
      const thread = startThread(SCRIPT, picture);
      running.add(thread);
      thread.once('message', (text: string) => {
        resolve(text);
        void thread.terminate();
      });
      thread.once('error', reject);
      thread.once('exit', () => {
        running.delete(thread);
        reject(new Error('The thread has ended'));
      });
    });

  return {
    async read(picture: Uint8Array): Promise<ImageReading> {
      const reading = last.then(() => textOf(picture));
      last = reading.catch(() => {}); // the next one has its turn all the same
      const text = await reading.catch(error => {
        // Anything can be sent as a picture.
        console.warn('[LocalService] A picture could not be read:', error);
        return '';
      });
      const extractedDescription = mendPictureText(text);
      if (!(await isAboutHand(extractedDescription, readText))) {
        return { status: 'not_a_hand', data: { suggestion: SUGGESTION } };
      }
      texts.push(extractedDescription);
      if (texts.length > MOST_KNOWN) texts.shift();
      return { status: 'success', data: { extractedDescription } };
    },
    /** The player has written no word of it, and hasn't even seen it before he looks at the hand that was read. */
    hasTextOf: (description: string) => texts.some(text => description.includes(text)),
    async stop() {
      await Promise.all([...running].map(thread => thread.terminate()));
    },
  };
}
