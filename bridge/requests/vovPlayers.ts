import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import { request } from './request';

/** Analytics of his opponents. */
export const vovPlayersRequests = {
  'vov:getVillainProfileSummary': request<(playerName: string) => PlayerStatsRow | null>(),
  'vov:getVillainPositionRange': request<(playerName: string, positionId: number) => unknown>(),
  'vov:getVillainPatternsContext': request<(playerName: string, mode?: string) => unknown>(),
  'vov:getAllPlayerStats': request<(options?: { minHands?: number; limit?: number }) => unknown>(),
  'vov:getPopulationStats': request<(minHands?: number) => unknown>(),
  'vov:getPlayerStatsBatch': request<(playerNames: string[], roomId?: number) => PlayerStatsRow[]>(),
  'vov:getHeadToHeadResults': request<(playerName: string) => unknown>(),
  'vov:getPlayerIntelligence': request<(playersPerList?: number) => unknown>(),
  'vov:getPlayerStats': request<(playerName: string, roomId?: number) => unknown>(),
  'vov:getVillainSpotBreakdown': request<(playerName: string) => unknown>(),
  'vov:getVillainPositionProfile': request<(playerName: string) => unknown>(),
  'vov:getVillainStreetAggression': request<(playerName: string) => unknown>(),
  'vov:getVillainBoardBreakdown': request<(playerName: string) => unknown>(),
  'vov:getVillainShowdownProfile': request<(playerName: string) => unknown>(),
  'vov:getVillainLineBreakdown': request<(playerName: string) => unknown>(),
  'vov:getVillainShowdownByLine': request<(playerName: string) => unknown>(),
  'vov:getNotableHands': request<(playerName: string, options?: unknown) => unknown>(),
  'vov:analyzeVillain': request<(playerName: string) => unknown>(),
};
