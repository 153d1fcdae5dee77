/*
 * Turns the state of the updater into one line of text and the class for its color, by looking the
 * status up in a table.
 */
import type { UpdateState } from '../updates';

const QUIET = 'text-text-2';

/** What is said of the search for a new version. */
export function updateStatusView({ status, updateInfo, downloadProgress }: UpdateState): {
  text: string;
  tone: string;
} {
  const version = updateInfo ? ` (v${updateInfo.version})` : '';
  // Until progress is known, the version stands in for it. A percent of 41.6 gives "Downloading
  // (42%)...".
  const downloading = downloadProgress
    ? `Downloading (${Math.round(downloadProgress.percent)}%)...`
    : `Update available${version}`;
  return {
    idle: { text: '', tone: QUIET },
    checking: { text: 'Checking...', tone: QUIET },
    downloading: { text: downloading, tone: QUIET },
    downloaded: { text: `Ready to install${version}`, tone: QUIET },
    'not-available': { text: 'Up to date', tone: 'text-good' },
    error: { text: 'Update check failed', tone: 'text-bad' },
  }[status];
}
