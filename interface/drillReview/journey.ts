import type { DrillPlaySessionConfig } from '../../bridge/service';
import { getConceptName } from '../../drills/concepts';
import { drilledConcepts } from '../drillPlay/drilledConcepts';
import type { CompletedAnalysis, DrillTable } from '../drillPlay/drillTable';

/** A graded hand of the session. Its number on every screen is its place among all of them. */
export type JourneyEntry = CompletedAnalysis;

export type SessionTables = { tables: ReadonlyMap<string, DrillTable>; tableOrder: readonly string[] };

/** In the order in which they were graded. Those without a time come first. */
export const journeyEntriesOf = (session: SessionTables): JourneyEntry[] =>
  tablesOf(session)
    .flatMap(({ completedAnalyses }) => completedAnalyses ?? [])
    .sort((a, b) => (a.completedAt ?? 0) - (b.completedAt ?? 0));

export const tablesOf = ({ tables, tableOrder }: SessionTables): DrillTable[] =>
  tableOrder.flatMap(tableId => tables.get(tableId) ?? []);

/** What the session drilled: "Facing C-Bet (Blind) · Double Barrel". */
export const conceptLabelOf = (config: DrillPlaySessionConfig | null) =>
  drilledConcepts(config ?? {})
    .map(getConceptName)
    .filter(Boolean)
    .join(' · ');

export const finiteOr = <Otherwise>(value: unknown, otherwise: Otherwise) =>
  typeof value === 'number' && Number.isFinite(value) ? value : otherwise;

export const sumOf = (values: readonly unknown[]) => values.reduce<number>((sum, value) => sum + finiteOr(value, 0), 0);

/** What was won or lost over some hands, in big blinds. */
export const netBbOf = (entries: readonly JourneyEntry[]) => sumOf(entries.map(({ evDeltaBB }) => evDeltaBB));
