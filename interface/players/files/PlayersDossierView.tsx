/*
 * Passes the opponents on to the case files, still null while they load, or shows a screen with a
 * retry if reading them failed.
 */
import type { ReactNode } from 'react';
import { FailedScreen } from '../../pieces/FailedScreen';
import { usePlayers } from '../usePlayers';
import { PlayersCaseFiles } from './PlayersCaseFiles';

/** Reads the opponents for their case files. */
export function PlayersDossierView({ viewSwitch }: { viewSwitch: ReactNode }) {
  const { players, hasFailed, reread } = usePlayers();
  if (hasFailed) return <FailedScreen title="Your opponents can't be read right now" onRetry={reread} />;
  return <PlayersCaseFiles players={players} viewSwitch={viewSwitch} />;
}
