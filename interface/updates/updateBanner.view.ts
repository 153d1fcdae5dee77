import type { UpdateState } from './updateFollower';

/** Null while there is nothing to tell. `pct` is null when the new version can be started. `short` is for a small window. */
export function updateBannerView({ status, updateInfo, downloadProgress }: UpdateState) {
  if (status === 'downloading' && downloadProgress) {
    const version = updateInfo ? ` (${updateInfo.version})` : '';
    const { percent } = downloadProgress;
    const shown = `${Math.round(percent)}%`;
    return { text: `Downloading update${version}... ${shown}`, short: `Update ${shown}`, pct: percent };
  }
  if (status === 'downloaded' && updateInfo) {
    const { version } = updateInfo;
    return { text: `A new version (${version}) is ready.`, short: `v${version}`, pct: null };
  }
  return null;
}
