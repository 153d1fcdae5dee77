import { countedFiles } from './counted';
import type { ImportResults } from './importRooms';

type AllSet = { importResults: ImportResults | null; totalFilesFound: number; watching: boolean };

/** What the last screen says. `failed` stands in the colour of failures. */
export function allSetView({ importResults, totalFilesFound, watching }: AllSet) {
  const { hands, successful, failed } = importResults ?? { hands: 0, successful: 0, failed: 0 };
  if (hands > 0) {
    return {
      text: `${hands.toLocaleString()} hands from ${successful.toLocaleString()} files are ready to review.`,
      failed: failed > 0 ? `${failed.toLocaleString()} failed` : null,
      tiles: [
        { label: 'Hands', value: hands.toLocaleString() },
        { label: 'Files', value: successful.toLocaleString() },
      ],
      action: 'Open dashboard',
    };
  }
  return { text: textWithoutHands(), failed: null, tiles: [], action: 'Get started' };

  function textWithoutHands() {
    if (failed > 0) return `${countedFiles(failed)} could not be imported.`;
    if (totalFilesFound > 0) return `${totalFilesFound.toLocaleString()} hand history files are ready to analyze.`;
    if (watching) return 'No hands yet. Play a session and Ostelvan picks it up automatically.';
    return 'Import your hand histories whenever you are ready — Tovo will take it from there.';
  }
}
