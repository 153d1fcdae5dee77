import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import type { SpotStreet } from '../../classification/spotIds';
import type { Card } from '../../handHistory/parsedHand';
import type { StatColumn } from '../../insights/opponents/population';
import type { VillainInsight } from '../../insights/opponents/villainInsights';
import type {
  ActionShares,
  BoardTexture,
  BoardTier,
  LineBreakdown,
  PatternsMode,
  PositionRow,
  ShowdownCategory,
  ShowdownExample,
  ShowdownLine,
  SpotRow,
  StreetRow,
  VillainPatternsContext,
} from '../../insights/patternsContext';
import type { HotSpotLine } from '../../insights/spots/hotSpotLines';
import type { OverfoldExploit } from '../../insights/spots/overfolds';
import { request } from './request';

/** Analytics of his opponents. A name stands for the player of that name in every room. */
export const vovPlayersRequests = {
  'vov:getPlayerStats': request<(playerName: string, roomId: number) => PlayerStatsRow | null>(),
  'vov:getPlayerStatsBatch': request<(playerNames: string[], roomId?: number) => PlayerStatsRow[]>(),
  'vov:getAllPlayerStats':
    request<(options?: { minHands?: number | null; limit?: number | null } | null) => PlayerStatsRow[]>(),
  /** The rooms of all hands, as their ids are made from: "pokerstars". */
  'vov:getPlayerRooms': request<() => string[]>(),
  /** Over all players of at least so many hands, 100 unless told otherwise. */
  'vov:getPopulationStats': request<(minHands?: number | null) => PopulationStats | null>(),
  'vov:getPlayerIntelligence': request<(playersPerList?: number | null) => PlayerIntelligence>(),
  'vov:getHeadToHeadResults': request<(playerName: string) => HeadToHeadResults | null>(),
  'vov:getNotableHands': request<(playerName: string, limit?: number | null) => NotableHand[]>(),

  'vov:getVillainProfileSummary': request<(playerName: string) => PlayerStatsRow | null>(),
  'vov:getVillainPatternsContext':
    request<(playerName: string, mode?: PatternsMode | null) => VillainPatternsContext>(),
  /** What he does wrong, the worst first. */
  'vov:getVillainInsights': request<(playerName: string) => VillainInsight[]>(),
  'vov:getVillainSpotBreakdown': request<(playerName: string) => SpotRow[]>(),
  'vov:getVillainPositionProfile': request<(playerName: string) => PositionRow[]>(),
  'vov:getVillainPositionRange': request<(playerName: string, positionId: number) => VillainRangeRow[]>(),
  'vov:getVillainStreetAggression': request<(playerName: string) => StreetRow[]>(),
  'vov:getVillainBoardBreakdown': request<(playerName: string) => VillainBoardRow[]>(),
  'vov:getVillainLineBreakdown': request<(playerName: string) => LineBreakdown>(),
  'vov:getVillainShowdownProfile': request<(playerName: string) => ShowdownCategory[]>(),
  'vov:getVillainShowdownByLine': request<(playerName: string) => VillainShowdownByLine>(),
  'vov:analyzeVillain': request<(playerName: string) => { exploits: OverfoldExploit[]; lines: HotSpotLine[] }>(),
};

/** The mean and the standard deviation of each statistic over so many players. One that nobody has is missing. */
export type PopulationStats = Record<'avg' | 'stddev', Partial<Record<StatColumn, number>>> & { sampleSize: number };

/** Who won most from the hero and who lost most to him, in hands in which both put money in, and whom he met most. */
export type PlayerIntelligence = Record<'topAdversaries' | 'topDonators' | 'mostEncountered', MetPlayer[]>;
export type MetPlayer = { actor_name: string; hands: number; hero_net_bb_x100: number };

/** Hands in which both put money in. */
export type HeadToHeadResults = { hands_played: number; hero_result_bb_x100: number };

export type NotableHand = {
  hand_id: number;
  hero_result_bb_x100: number;
  /** The last street on which the opponent put money in. */
  last_street: number;
  hero_cards: string | null;
  total_pot_bb: number | null;
  hero_position: string | null;
};

/** How often he showed a starting hand at this position, and what he had done with it before the flop. */
export type VillainRangeRow = {
  handLabel: string;
  total: number;
  rfi: number;
  threeBet: number;
  coldCall: number;
  limp: number;
};

/** `activePct`: neither fold nor check. */
export type VillainBoardRow = Pick<ActionShares, 'foldPct' | 'callPct' | 'raisePct'> & {
  spotTypeId: number;
  displayName: string;
  street: SpotStreet;
  boardTier: BoardTier;
  texture: BoardTexture;
  paired: 0 | 1;
  opps: number;
  activePct: number;
  avgResultBb: number;
};

/** `termSpotTypeId` is one of the spots in which the line ended. `villainCards` is null when his cards were not found. */
export type VillainShowdownByLine = {
  aggregated: (ShowdownLine & { termSpotTypeId: number })[];
  examples: (ShowdownExample & { villainCards: Card[] | null })[];
};
