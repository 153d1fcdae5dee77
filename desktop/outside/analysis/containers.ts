import type { AnalysisContainer, ContainerOrId } from '../../../bridge/requests/analysis';
import type { SessionRow, SittingRow } from '../../../bridge/rows';
import type { ServerSessionRecord } from '../../../bridge/service';
import { playedHandOf } from '../../../handHistory/playedHand';
import type { DatabaseService } from '../../database/databaseService';
import type { LightHandRow } from '../../database/queries/hands';
import { readWithQueryWorker } from '../../processes/runWithQueryWorker';
import type { Services } from '../../services';

export type Containers = ReturnType<typeof createContainers>;

/** What both kinds have for their analysis. */
type ContainerRow = SessionRow | SittingRow;
type ContainerChanges = Partial<
  Pick<
    ContainerRow,
    | 'remote_id'
    | 'uploaded_hand_count'
    | 'sync_status'
    | 'synced_at'
    | 'analysis_summary'
    | 'analysis_complete'
    | 'milestones'
    | 'results_due'
  >
>;

export const toContainer = (container: ContainerOrId): AnalysisContainer =>
  typeof container === 'number' ? { kind: 'session', id: container } : container;

/** Names a stored hand as the service does. */
export const nameOf = ({ room, tournament_id, hand_id }: Pick<LightHandRow, 'room' | 'tournament_id' | 'hand_id'>) =>
  playedHandOf({
    room: room ?? '',
    gametype: tournament_id === null ? 'cashgame' : 'tournament',
    gameno: tournament_id ?? undefined,
    handid: hand_id ?? '',
  });

/** Sessions and sittings, as far as an analysis treats them alike. */
export function createContainers(services: Services) {
  function db(): DatabaseService {
    if (!services.db) throw new Error('Database service not initialized');
    return services.db;
  }

  return {
    db,
    getContainerRow: ({ kind, id }: AnalysisContainer): ContainerRow | null =>
      kind === 'sitting' ? db().getSitting(id) : db().getSession(id),

    updateContainerRow({ kind, id }: AnalysisContainer, changes: ContainerChanges) {
      if (kind === 'sitting') db().updateSitting(id, changes);
      else db().updateSession(id, changes);
    },

    /**
     * Whether a session of the service has the hands of this one of ours. Some of them may be deleted here. A file that is not read
     * yet has none to compare.
     */
    isOurs(container: AnalysisContainer, { playedHands = [] }: Pick<ServerSessionRecord, 'playedHands'>): boolean {
      const ours = playedHands.filter(name => {
        const hand = db().findHandIn(container, 'hand_id', name.slice(name.lastIndexOf(' ') + 1));
        return hand !== null && nameOf(hand) === name;
      });
      return playedHands.length === 0 || ours.length * 2 > playedHands.length;
    },

    /** In order of play. The index of a sitting's hand is its place in time, over all tables. */
    async getContainerHandsLightweight({ kind, id }: AnalysisContainer) {
      if (kind === 'session') return readWithQueryWorker(services, 'db', 'getHandsLightweight', id);
      const hands = await readWithQueryWorker(services, 'db', 'getSittingHandsLightweight', id);
      return hands.map((hand, index) => ({ ...hand, index_in_session: index }));
    },
  };
}
