import type { SpotStreet } from '../../classification/spotIds';
import type { BoardTier } from '../../insights/patternsContext';
import type { SessionInsightCard } from '../../insights/sessions/sessionCards';
import { request } from './request';

/** Analytics of sessions, and of all play since a day. */
export const vovSessionsRequests = {
  'vov:getDashboardHeadlines': request<(startDate: string) => DashboardHeadlines>(),
  'vov:getSessionInsights': request<(sessionId: number) => SessionInsightCard[]>(),
  'vov:getSessionSpotSummary': request<(sessionId: number) => SpotActionSummary[]>(),
  'vov:getHandIdsForSpot': request<(sessionId: number, spotTypeId: number, actionId?: number | null) => number[]>(),
  'vov:getCrossSessionSpotSummary': request<(period?: Period | null) => SpotActionSummary[]>(),
  'vov:getCrossSessionSpotDetails': request<(startDate: string) => SpotDetails[]>(),
};

export type DashboardHeadlines = {
  totalHands: number;
  totalSessions: number;
  biggestWin: { spotDisplayName: string; resultBb: number } | null;
  mostCommonSpot: { spotDisplayName: string; opps: number } | null;
};

/** `limit` counts pairs of spot and action. */
export type Period = { startDate?: string | null; endDate?: string | null; limit?: number | null };

/** What the hero did in a spot, his most frequent action first. */
export type SpotActionSummary = {
  spotTypeId: number;
  spotDisplayName: string;
  street: SpotStreet;
  opps: number;
  actions: { actionLabel: string; count: number; pct: number }[];
  avgResultBbX100: number;
};

/** `activePct` is the share of bets and raises. Without a flop class the lists about boards are null or empty. */
export type SpotDetails = SpotActionSummary & {
  byPosition: { posLabel: string; opps: number; foldPct: number; avgResultBb: number }[];
  byVsPosition: { vsPosLabel: string; opps: number; foldPct: number; avgResultBb: number }[];
  byBoardTier: { tier: BoardTier; opps: number; foldPct: number; avgResultBb: number }[] | null;
  byBoardArchetype: { label: string; opps: number; foldPct: number; activePct: number; avgResultBb: number }[] | null;
  byStackBucket: { label: string; opps: number; avgResultBb: number }[];
  byFacingSize: { sizeLabel: string; opps: number; foldPct: number; activePct: number; avgResultBb: number }[];
  byPotFamily: { potFamilyLabel: string; opps: number; avgResultBb: number }[];
  byPositionBoard: { posLabel: string; boardLabel: string; opps: number; foldPct: number; avgResultBb: number }[];
};
