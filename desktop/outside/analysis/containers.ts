import type { AnalysisContainer, ContainerOrId } from '../../../bridge/requests/analysis';
import type { SessionRow, SittingRow } from '../../../bridge/rows';
import type { DatabaseService } from '../../database/databaseService';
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

    /** In order of play. The index of a sitting's hand is its place in time, over all tables. */
    async getContainerHandsLightweight({ kind, id }: AnalysisContainer) {
      if (kind === 'session') return readWithQueryWorker(services, 'db', 'getHandsLightweight', id);
      const hands = await readWithQueryWorker(services, 'db', 'getSittingHandsLightweight', id);
      return hands.map((hand, index) => ({ ...hand, index_in_session: index }));
    },
  };
}
