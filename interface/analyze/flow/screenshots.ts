/*
 * Holds the pictures attached to the told hand and turns them into text. Adding and removing
 * replace the `screenshots` list in the shared hand state. On submit, readScreenshots sends the
 * files to the service one after another, joins the answers with the typed words and writes
 * progress or failure into the run. The first picture that fails ends the reading, so no partial
 * text is returned.
 */
import type { ImageReading } from '../../../bridge/service';
import { apiClient } from '../../service';
import { changeShown, handFlow, type Run, shownHand } from './handFlow';
import type { ToldHand } from './toldHand';

export const addScreenshots = (files: File[]) => changeShown({ screenshots: [...attached(), ...files] });
/**
 * Compares by object, so an equal picture that was attached as another File stays.
 */
export const removeScreenshot = (file: File) => changeShown({ screenshots: attached().filter(one => one !== file) });
const attached = () => shownHand(handFlow.getState()).screenshots;

/** Puts the text of all pictures below what the player wrote. Null when one of them can't be read. */
export async function readScreenshots(run: Run, typed: string, files: File[]): Promise<string | null> {
  run.change({ isReadingImages: true });
  const texts: string[] = [];
  for (const [place, file] of files.entries()) {
    const { text, ...failure } = await readScreenshot(file);
    if (run.signal.aborted) return null;
    if (text === undefined) {
      run.change({ isReadingImages: false, ...failure });
      return null;
    }
    // With two files the first text begins "Screenshot 1 of 2 from the same hand:"; a single file
    // gets no title.
    const title = `Screenshot ${place + 1} of ${files.length} from the same hand:\n`;
    texts.push(files.length > 1 ? title + text : text);
  }
  const shown = texts.join('\n\n');
  const text = typed.trim() ? `${typed.trim()}\n\nScreenshots from the same hand:\n${shown}` : shown;
  // The joined text takes the place of the pictures, so confirmCheck sends it as the description
  // and a new try doesn't read them again.
  run.change({ isReadingImages: false, text, screenshots: [] });
  return text;
}

/**
 * Told apart by `text`: undefined means failure, while an empty string still counts as read.
 */
type Reading = { text: string } | ({ text?: undefined } & Pick<ToldHand, 'phase' | 'error'>);

async function readScreenshot(file: File): Promise<Reading> {
  try {
    const image = await base64Of(file);
    const request = { image, mimeType: file.type || 'image/png' };
    const reading: ImageReading = (await apiClient.post('/v1/hands/analyze-image', request)).data;
    if (reading.status === 'success') return { text: reading.data.extractedDescription };
    if (reading.status === 'not_a_hand') {
      const error = reading.data.suggestion || 'Could not identify poker hand information in this image.';
      return { phase: 'not_a_hand', error };
    }
    return { phase: 'error', error: 'Failed to extract hand from image.' };
  } catch (error) {
    console.error('[Image OCR] Error:', error);
    return {
      phase: 'error',
      error: 'Failed to extract hand from image. Please try again or describe the hand manually.',
    };
  }
}

const base64Of = (file: File) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    // A data URL looks like "data:image/png;base64,AAAA"; the part after the comma is what gets
    // sent.
    reader.onload = () => resolve(String(reader.result).split(',')[1] ?? '');
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
