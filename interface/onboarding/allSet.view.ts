/*
 * Chooses the words and figures of the last screen from the import results. New hands give a
 * summary with two tiles; without them textWithoutHands looks for the reason, and the order of its
 * checks decides.
 */
import { countOf } from '../../words/forms';
import type { ImportResults } from './importRooms';
import { countedFiles } from './phrases';

type Found = { importResults: ImportResults | null; totalFilesFound: number; watching: boolean };

/** What the last screen says. `failed` stands in the colour of failures. */
export function allSetView(found: Found) {
  const { importResults } = found;
  // Holds for no import at all as well as for one that brought 0 hands.
  if (!importResults?.hands) {
    return { text: textWithoutHands(found), failed: null, tiles: [], action: 'Get started' };
  }
  const hands = importResults.hands.toLocaleString();
  const files = importResults.successful.toLocaleString();
  return {
    text: `${countOf(importResults.hands, 'hand')} from ${countedFiles(importResults.successful)} are ready to review.`,
    failed: importResults.failed > 0 ? `${importResults.failed.toLocaleString()} failed` : null,
    tiles: [
      { label: 'Hands', value: hands },
      { label: 'Files', value: files },
    ],
    action: 'Open dashboard',
  };
}

function textWithoutHands({ importResults, totalFilesFound, watching }: Found) {
  if (importResults?.failed && !importResults.successful) {
    return `${countedFiles(importResults.failed)} could not be imported.`;
  }
  // No file failed here, or the check above would have answered: 0 imported and 2 failed ends
  // there, 0 and 0 comes here.
  if (importResults?.successful === 0)
    return `${countedFiles(totalFilesFound)} without Hold'em hands. Your next session comes in by itself.`;
  // Reached without an import, or when files were imported but gave no new hands.
  if (totalFilesFound > 0) return `${totalFilesFound.toLocaleString()} hand history files are ready to analyze.`;
  if (watching) return 'No hands yet. Play a session and Ostelvan picks it up automatically.';
  return 'Import your hand histories whenever you are ready — Tovo will take it from there.';
}
