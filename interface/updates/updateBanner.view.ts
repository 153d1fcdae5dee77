import type { UpdateState } from './updateFollower';

/** Null while there is nothing to tell. `pct` is null when the new version can be started. */
export function updateBannerView({ status, updateInfo, downloadProgress }: UpdateState) {
  if (status === 'downloading' && downloadProgress) {
    const version = updateInfo ? ` (${updateInfo.version})` : '';
    const { percent } = downloadProgress;
    return { text: `Downloading update${version}... ${Math.round(percent)}%`, pct: percent };
  }
  if (status === 'downloaded' && updateInfo) {
    return { text: `A new version (${updateInfo.version}) is ready.`, pct: null };
  }
  return null;
}
