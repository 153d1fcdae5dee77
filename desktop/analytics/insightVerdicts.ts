/*
 * Works out what each insight rests on. Its key is parsed into a target, the hero's decisions are
 * narrowed to that target and the period, and what remains is tallied as a whole and by board
 * tier, position and line. This evidence goes to synthesizeVerdict, and the answers are gathered
 * by key. Decisions and dictionaries are fetched once and shared by the insights of a call.
 */
import {
  type InsightEvidence,
  type InsightRef,
  type InsightVerdict,
  parseInsightKey,
  synthesizeVerdict,
} from '../../insights/hero/verdict';
import type { Connection } from '../database/connection';
import { takeDecisions } from './decisionColumns';
import { type Decisions, groupDecisions, selectDecisions } from './decisions';
import type { HeroDecisions } from './heroDecisions';
import { type Dictionaries, prepareDictionaries } from './queries/dictionaries';
import { startOfPeriod } from './startOfPeriod';
import { avgResultBb, avgWinsorizedBb, type Tally } from './tally';

const LEAST_OF_SLICE = 5;
const MOST_LINES = 5;
/** From 30 big blinds on a result stands out. */
const OUTLIER_BB_X100 = 3000;

/** Tells of each insight what it rests on, from the hero's own decisions behind it. */
export function createInsightVerdicts(db: Connection, { getHeroDecisions }: HeroDecisions) {
  const { readDictionaries } = prepareDictionaries(db);

  return {
    /** By the keys of the insights. One whose key says nothing is missing. */
    async enrichInsights(insights: InsightRef[], startDate: string): Promise<Record<string, InsightVerdict>> {
      const decisions = await getHeroDecisions();
      const dictionaries = readDictionaries();
      const since = startOfPeriod(startDate);
      const verdicts = insights.flatMap(({ key, kind }) => {
        // Caught for one insight at a time, so a key that fails is logged and left out while the
        // others still get their verdicts.
        try {
          const evidence = findEvidence(decisions, dictionaries, key, since);
          return evidence ? [[key, synthesizeVerdict(kind, evidence)] as const] : [];
        } catch (error) {
          console.error(`[VOV Enrich] Error enriching insight ${key}:`, error);
          return [];
        }
      });
      return Object.fromEntries(verdicts);
    },
  };
}

function findEvidence(
  all: Decisions,
  { spotTypes, positions, boardTiers }: Dictionaries,
  key: string,
  since: number | null,
): InsightEvidence | null {
  const target = parseInsightKey(key);
  if (!target) return null;
  // The target can be the plain string 'all', and the in operator throws on a string, so that case
  // is tested first.
  const spotType = target !== 'all' && 'spotTypeId' in target ? target.spotTypeId : null;
  // An unknown line prefix gives an empty list, not null, since null stands for no restriction by
  // line.
  const line = target !== 'all' && 'linePrefix' in target ? (all.lineNumbers.get(target.linePrefix) ?? []) : null;
  const decisions = takeDecisions(all, selectDecisions(all, { spotType, line, since }));

  // Strictly more: a result of exactly 30 big blinds does not count. With 2 outliers in 40
  // decisions outlierShare is 0.05.
  const outliers = decisions.resultBbX100.filter(result => Math.abs(result) > OUTLIER_BB_X100).length;
  const [total] = groupDecisions(decisions, {});
  return {
    opps: decisions.count,
    outlierShare: decisions.count === 0 ? 0 : outliers / decisions.count,
    winsorGapBb: total ? Math.abs(avgResultBb(total) - avgWinsorizedBb(total)) : 0,
    // All his decisions together have no flop or position of their own.
    boards:
      target === 'all'
        ? []
        : worstFirst(groupDecisions(decisions, { by: ['boardTier'] }), ({ boardTier }) => ({
            tier: boardTiers.get(boardTier)!,
          })),
    positions:
      target === 'all'
        ? []
        : worstFirst(groupDecisions(decisions, { by: ['position'] }), ({ position }) => ({
            label: positions.get(position) ?? '',
          })),
    lines: spotType === null ? [] : frequentLines(decisions),
    spot: spotTypes.get(spotType ?? 0),
  };
}

const sliceOf = (tally: Tally) => ({ opps: tally.opps, avgBb: avgWinsorizedBb(tally) });

/**
 * Groups with fewer than 5 decisions are left out. The rest go from the lowest average up, so -1.2
 * stands before 0.4.
 */
const worstFirst = <Group extends Tally, Key>(groups: Group[], keyOf: (group: Group) => Key) =>
  groups
    .filter(({ opps }) => opps >= LEAST_OF_SLICE)
    .map(group => ({ ...keyOf(group), ...sliceOf(group) }))
    .sort((a, b) => a.avgBb - b.avgBb);

/**
 * Ordered by how often a line occurs, unlike the groups above. The tally holds the number of the
 * line, which is the index of its prefix in decisions.lines.
 */
const frequentLines = (decisions: Decisions) =>
  groupDecisions(decisions, { by: ['line'] })
    .filter(({ opps }) => opps >= LEAST_OF_SLICE)
    .sort((a, b) => b.opps - a.opps)
    .slice(0, MOST_LINES)
    .map(group => ({ linePrefix: decisions.lines[group.line]!, ...sliceOf(group) }));
