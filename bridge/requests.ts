/*
 * Ties the page and the main process together through types, with almost nothing left at run time.
 * The keys of `REQUESTS` are the real data; each value is an empty object from `request` whose
 * type carries a function signature. `Requests` takes those signatures out, `Answer` reads what
 * they return, and `Handlers` turns them into promise-returning functions with the same
 * parameters. A changed line therefore shows up as a type error wherever a handler or caller no
 * longer fits. The remaining types are the records that travel in the answers, many of them cut
 * from the database rows so that column types stay in step.
 */
import type { PlayerStatsRow } from '../classification/playerStatsRow';
import type { LoginAnswer, TokenAnswer, UserAnswer } from './account';
import type { HandLibraryFilter, PerformanceFilter, SessionFilter } from './filters';
import type { BulkImportResult, ClassificationProgress, ImportFileResult, WatchResult } from './imports';
import type { ParseResult } from './parsing';
import type { HandAnalysisRow, HandRow, ListedHandRow, RoomConfigRow, SessionRow, SittingRow } from './rows';
import type { DetectedSource, SourceFolderMatch } from './sources';

/**
 * Every request that the page can make, in one list. A line gives the channel, what the request takes and what it
 * answers. The page's `window.ostelvan`, the main process's handlers and the tests all follow from it: the member
 * `getSessions` of `db` is the channel "db:getSessions".
 */
export const REQUESTS = {
  'db:getSessions': request<(filter?: SessionFilter) => SessionRow[]>(),
  'db:getSittings': request<() => SittingRow[]>(),
  'db:getTournamentBuyIns': request<(sessionIds: number[]) => Record<string, string>>(),
  'db:getSessionSittingLinks': request<() => SessionSittingLink[]>(),
  'db:getSitting': request<(sittingId: number) => SittingRow | null>(),
  'db:getSession': request<(sessionId: number) => SessionRow | null>(),
  'db:insertSession': request<(session: Partial<SessionRow>) => number>(),
  'db:updateSession': request<(sessionId: number, changes: Partial<SessionRow>) => Done>(),
  'db:deleteSession': request<(sessionId: number) => Done>(),
  'db:deleteSessions': request<(sessionIds: number[]) => Done>(),
  'db:setSessionCollection': request<(sessionId: number, isCollection: boolean) => Done>(),
  'db:getHands': request<(filter?: HandLibraryFilter) => HandRow[]>(),
  'db:getListedHands': request<(filter?: HandLibraryFilter) => ListedHandRow[]>(),
  'db:getHand': request<(handId: number) => HandRow | null>(),
  'db:insertHand': request<(hand: Partial<HandRow>) => number>(),
  'db:insertHandsBatch': request<(hands: Partial<HandRow>[]) => DoneCount>(),
  'db:updateHand': request<(handId: number, changes: Partial<HandRow>) => Done>(),
  'db:deleteHand': request<(handId: number) => Done>(),
  'db:deleteHands': request<(handIds: number[]) => DoneCount>(),
  'db:getHandNotes': request<(handId: number) => { success: true; notes: string | null }>(),
  'db:updateHandNotes': request<(handId: number, notes: string) => Done>(),
  'db:getPerformanceData': request<(filter?: PerformanceFilter) => PerformanceHandRow[]>(),
  'db:getSessionPerformanceData': request<(filter?: PerformanceFilter) => SessionPerformanceRow[]>(),
  'db:getDashboardStats': request<() => DashboardStats>(),
  'db:getCashoutHeroes': request<() => string[]>(),
  'db:getAnalysis': request<(handId: number) => HandAnalysisRow | null>(),
  'db:insertAnalysis': request<(analysis: Partial<HandAnalysisRow>) => number>(),
  'db:updateAnalysis': request<(handId: number, changes: Partial<HandAnalysisRow>) => Done>(),
  'db:getRoomConfigs': request<() => RoomConfigRow[]>(),
  'db:getRoomConfig': request<(roomName: string) => RoomConfigRow | null>(),
  'db:upsertRoomConfig': request<(config: Partial<RoomConfigRow> & { room_name: string }) => Done>(),
  'db:getPreference': request<(key: string) => string | null>(),
  'db:setPreference': request<(key: string, value: unknown) => Done>(),
  'db:getAllPreferences': request<() => Record<string, unknown>>(),
  'db:updateSettings': request<(settings: Record<string, unknown>) => Done>(),
  'db:clearAllData': request<() => Done>(),
  'db:resetDatabase': request<() => Done>(),

  'parser:parseFile': request<(filePath: string) => ParseResult>(),
  'parser:parseContent': request<(text: string) => ParseResult>(),

  'watcher:start': request<(room: string, folderPath: string) => WatchResult>(),
  'watcher:stop': request<(room: string) => { success: boolean; room: string; error?: string }>(),
  'watcher:stopAll': request<() => { success: boolean; error?: string }>(),
  'watcher:scan': request<(folderPath: string) => FolderScan>(),
  'watcher:detectSources': request<() => DetectedSource[]>(),
  'watcher:findSourceFolder': request<(sourceId: string) => SourceFolderMatch | null>(),
  'watcher:import': request<(filePath: string, room: string) => ImportFileResult>(),
  'watcher:importBulk': request<(paths: string[], room: string) => BulkImportResult>(),
  'watcher:getActive': request<() => { success: boolean; watchers: string[]; error?: string }>(),
  'watcher:isWatching':
    request<(room: string) => { success: boolean; isWatching: boolean; room: string; error?: string }>(),
  'watcher:detectTitle': request<(sessionId: number) => TitleAnswer>(),
  'watcher:getClassificationProgress': request<() => ClassificationProgress>(),

  'dialog:selectFolder': request<(room?: string) => Picked>(),
  'dialog:selectFile': request<(options?: { filters?: FileFilter[]; allowFolders?: boolean }) => Picked>(),

  'window:minimize': request<() => void>(),
  'window:maximize': request<() => void>(),
  'window:close': request<() => void>(),
  'window:isMaximized': request<() => boolean>(),

  'context-menu:show': request<(items: ContextMenuItem[]) => void>(),

  'auth:login': request<(options?: { forceLogin?: boolean }) => LoginAnswer>(),
  'auth:cancelLogin': request<() => { success: boolean; error?: string }>(),
  'auth:logout': request<() => { success: boolean; error?: string }>(),
  'auth:getToken': request<() => TokenAnswer>(),
  'auth:isAuthenticated': request<() => { success: boolean; isAuthenticated: boolean }>(),
  'auth:getUser': request<() => UserAnswer>(),
  'auth:refreshToken': request<() => TokenAnswer>(),

  'analysis:analyzeSession': request<(sessionId: number) => unknown>(),
  'analysis:analyzeSitting': request<(sittingId: number) => unknown>(),
  'analysis:isSessionAnalyzed': request<(sessionId: number) => unknown>(),
  'analysis:analyzeHand': request<(handId: number) => unknown>(),
  'analysis:isHandAnalyzed': request<(handId: number) => unknown>(),
  'analysis:getAnalysis': request<(handId: number) => unknown>(),
  'analysis:cancel': request<(realtimeChannel: string) => unknown>(),
  'analysis:getMilestones': request<(sessionId: number) => unknown>(),
  'analysis:getSessionAnalysis': request<(sessionId: number) => unknown>(),
  'analysis:storeSessionAnalysis': request<(sessionId: number, analysis: unknown) => unknown>(),
  'analysis:reconcileSession': request<(sessionId: number) => unknown>(),
  'analysis:reconcileSitting': request<(sittingId: number) => unknown>(),
  'analysis:followStudy': request<(container: AnalysisContainer) => unknown>(),
  'analysis:hasGrown': request<(container: AnalysisContainer) => unknown>(),
  'analysis:syncStudyHand': request<(...args: unknown[]) => unknown>(),

  'vov:getHeroPlayerStats': request<() => unknown>(),
  'vov:getVillainProfileSummary': request<(playerName: string) => PlayerStatsRow | null>(),
  'vov:getDashboardHeadlines': request<(startDate?: string) => unknown>(),
  'vov:getHeroPatternsContext': request<(startDate?: string) => unknown>(),
  'vov:getExampleHandsForInsight': request<(options: unknown) => unknown>(),
  'vov:getVillainPositionRange': request<(playerName: string, positionId: number) => unknown>(),
  'vov:getHeroSpotRange': request<(...filters: unknown[]) => unknown>(),
  'vov:getHeroSpotBoardBreakdown': request<(...filters: unknown[]) => unknown>(),
  'vov:getHeroSpotCounts': request<(...filters: unknown[]) => unknown>(),
  'vov:getHeroSpotAnalytics': request<(...filters: unknown[]) => unknown>(),
  'vov:getHeroSpotHands': request<(...filters: unknown[]) => unknown>(),
  'vov:getVillainPatternsContext': request<(playerName: string, mode?: string) => unknown>(),
  'vov:getAllPlayerStats': request<(options?: { minHands?: number; limit?: number }) => unknown>(),
  'vov:getPopulationStats': request<(minHands?: number) => unknown>(),
  'vov:getPlayerStatsBatch': request<(playerNames: string[], roomId?: number) => PlayerStatsRow[]>(),
  'vov:getHeadToHeadResults': request<(playerName: string) => unknown>(),
  'vov:getPlayerIntelligence': request<(playersPerList?: number) => unknown>(),
  'vov:getGateStatus': request<() => VovStatus>(),
  'vov:rebuildMaterializedStats': request<() => StatsRebuild>(),
  'vov:enableVov': request<() => BulkClassification>(),
  'vov:disableVov': request<() => void>(),
  'vov:getSpotFrequencies': request<(options?: unknown) => unknown>(),
  'vov:getPositionMatrix': request<(options?: unknown) => unknown>(),
  'vov:getMatrixData': request<(options?: unknown) => unknown>(),
  'vov:getDrillDownData': request<(options?: unknown) => unknown>(),
  'vov:getHeroStatsSummary': request<(options?: unknown) => unknown>(),
  'vov:getSpotTypes': request<() => unknown>(),
  'vov:getAvailableSpots': request<(options?: unknown) => unknown>(),
  'vov:getPlayerStats': request<(playerName: string, roomId?: number) => unknown>(),
  'vov:getHandClassDistribution': request<(options?: unknown) => unknown>(),
  'vov:getBoardClasses': request<() => unknown>(),
  'vov:getSpotInsights': request<(options?: unknown) => unknown>(),
  'vov:getTendencyReport': request<(options?: unknown) => unknown>(),
  'vov:scanExploits': request<(options?: unknown) => unknown>(),
  'vov:getDbStats': request<() => unknown>(),
  'vov:mineHotSpotLines': request<(cohort?: string) => unknown>(),
  'vov:getSessionInsights': request<(options?: unknown) => unknown>(),
  'vov:getSessionSpotSummary': request<(options?: unknown) => unknown>(),
  'vov:getCrossSessionSpotSummary': request<(options?: unknown) => unknown>(),
  'vov:getHandIdsForSpot': request<(...filters: unknown[]) => unknown>(),
  'vov:getPopulationSpotProfile': request<(options?: unknown) => unknown>(),
  'vov:getCrossSessionSpotDetails': request<(options?: unknown) => unknown>(),
  'vov:getHeroLineInsights': request<(options?: unknown) => unknown>(),
  'vov:enrichInsights': request<(options: { keys: unknown[]; startDate?: string }) => unknown>(),
  'vov:getPopulationBaselines': request<(options?: unknown) => unknown>(),
  'vov:getActionConditionalStats': request<(options?: unknown) => unknown>(),
  'vov:getWinningPlayerBaselines': request<(options?: unknown) => unknown>(),
  'vov:getVillainSpotBreakdown': request<(playerName: string) => unknown>(),
  'vov:getVillainPositionProfile': request<(playerName: string) => unknown>(),
  'vov:getHeroSpotSummary': request<(...filters: unknown[]) => unknown>(),
  'vov:getVillainStreetAggression': request<(playerName: string) => unknown>(),
  'vov:getVillainBoardBreakdown': request<(playerName: string) => unknown>(),
  'vov:getVillainShowdownProfile': request<(playerName: string) => unknown>(),
  'vov:getVillainLineBreakdown': request<(playerName: string) => unknown>(),
  'vov:getVillainShowdownByLine': request<(playerName: string) => unknown>(),
  'vov:getNotableHands': request<(playerName: string, options?: unknown) => unknown>(),
  'vov:analyzeVillain': request<(playerName: string) => unknown>(),
  'vov:isVovEnabled': request<() => boolean>(),
  'vov:getClassificationStatus': request<() => Omit<VovStatus, 'enabled'>>(),

  'sessionIntel:getGlobal': request<() => unknown>(),
  'sessionIntel:getLocal': request<(sessionId: number, options?: unknown) => unknown>(),

  'updater:checkForUpdates': request<() => unknown>(),
  'updater:quitAndInstall': request<() => void>(),
  'updater:getVersion': request<() => string>(),
  'updater:checkMinVersion': request<() => VersionSupport>(),

  'sessions:getLive': request<() => number[]>(),

  'shell:openExternal': request<(url: string) => void>(),
};

/**
 * A union of the literal keys, such as 'db:getHand'. It stays exact because `REQUESTS` has no type
 * annotation: declared as a `Record<string, ...>`, its keys would widen to `string`, and a
 * misspelt channel would pass the compiler.
 */
export type RequestChannel = keyof typeof REQUESTS;

/** The same list as types: the function that each channel stands for. */
export type Requests = { [Channel in RequestChannel]: NonNullable<(typeof REQUESTS)[Channel]['signature']> };
/**
 * The plain answer, without a promise: `Answer<'db:getSitting'>` is `SittingRow | null`.
 * `Handlers` adds the promise. `Requests` has to strip `undefined` from the optional `signature`
 * first, or `ReturnType` would not accept it.
 */
export type Answer<Channel extends RequestChannel> = ReturnType<Requests[Channel]>;

/** What the main process owes the page: one function for each line above. */
export type Handlers = {
  /**
   * For 'db:getSession' this comes to a function that takes `sessionId: number` and promises
   * `SessionRow | null`, or a `JsonText` of the same. `Parameters` keeps optional arguments
   * optional, so a handler for 'db:getSessions' must cope with a missing filter. Requests that
   * answer `void` owe a promise too.
   */
  [Channel in RequestChannel]: (
    ...args: Parameters<Requests[Channel]>
  ) => Promise<Answer<Channel> | JsonText<Answer<Channel>>>;
};

/**
 * An answer that is already JSON text, for instance from the query process. It reaches the page without being read and
 * written again on the way, which for a large answer would hold up the whole main process.
 */
export class JsonText<Value> {
  /**
   * Exists for the compiler alone: `declare` creates no property, so reading it gives `undefined`.
   * TypeScript compares classes by their members, and without one that uses `Value`, a
   * `JsonText<HandRow[]>` would pass where a `JsonText<SessionRow[]>` is due.
   */
  declare readonly value: Value;
  /**
   * The text is kept as given, neither parsed nor checked, so whoever creates it vouches that it
   * is valid JSON for `Value`. An answer of null must be the four letters `null`, not an empty
   * text, which is no JSON. `Value` can't be inferred from the argument; name it, or let the
   * expected return type supply it.
   */
  constructor(readonly json: string | Uint8Array) {}
}

/**
 * There is no failing variant, so a handler that answers with this can report a failure only by
 * rejecting its promise. Callers have to catch that; testing `success` tells them nothing.
 */
export type Done = { success: true };
/**
 * Answers 'db:insertHandsBatch' and 'db:deleteHands'. 'db:deleteSessions' takes a list as well but
 * answers with `Done`, so no number can be read from it.
 */
export type DoneCount = { success: true; count: number };

/** The part of a session that fell into one sitting: its hands, their result, and when the first and last were played. */
export type SessionSittingLink = { session_id: number; sitting_id: number } & Pick<
  SittingRow,
  'hand_count' | 'hero_win_loss_bb' | 'session_start' | 'session_end'
>;

/**
 * One row for each hand, joined with the `game_type` of its session. `id` is the hand's own and
 * `session_id` leads to the session. Picking from the row types makes a renamed column fail here
 * at compile time.
 */
export type PerformanceHandRow = Pick<
  HandRow,
  'id' | 'local_id' | 'session_id' | 'hero_winning_bb' | 'total_pot_bb' | 'hero_cards' | 'timestamp' | 'is_showdown'
> &
  Pick<SessionRow, 'game_type'>;
/**
 * One row for each session, so `id` is the session's, unlike in `PerformanceHandRow`. Both
 * requests take the same `PerformanceFilter`, but their rows can't be mixed or matched by `id`.
 */
export type SessionPerformanceRow = Pick<
  SessionRow,
  'id' | 'session_start' | 'game_type' | 'hand_count' | 'hero_win_loss_bb' | 'red_line_bb' | 'showdown_count'
>;

/** Each hand counts once, however often it is stored. Only the four figures are there when the database is not. */
export type DashboardStats = {
  /**
   * This and the other three fields without a question mark are the figures that are there in any
   * case. For the rest, a reader has to tell a missing value from 0.
   */
  totalHands: number;
  totalSessions: number;
  /** Won in cash games, or in tournaments when that is all there is. */
  totalProfitBB: number;
  bb100: number;
  /**
   * Its two values match the two cases of `totalProfitBB`, so a label beside that figure should
   * depend on this field rather than assume cash games.
   */
  basis?: 'cash' | 'mtt';
  cashHands?: number;
  cashoutHands?: number;
  /** Null unless all of it is in one currency. */
  totalProfitMoney?: number | null;
  /**
   * Optional independently of `totalProfitMoney`: the type does not promise a currency wherever
   * there is an amount, so check both before showing money.
   */
  currency?: string;
  /** The currency of the most hands first. */
  profitByCurrency?: { currency: string; amount: number }[];
  /**
   * Empty in two ways: missing, as in the answer without a database, or null. A test for `===
   * null` alone lets the missing case through.
   */
  tournaments?: TournamentStats | null;
};

/** About the tournaments of one currency, the one that most were bought into with. Rooms with more of them stand first. */
export type TournamentStats = {
  currency: string;
  /** The average buy-in. */
  abi: number;
  /**
   * Kept apart from `roiTournaments` because `roi` covers finished tournaments only. The two
   * figures can rest on different numbers of tournaments, so one count must not be shown for both.
   */
  abiTournaments: number;
  abiRooms: string[];
  /** Return on investment in percent, over the finished tournaments. */
  roi: number | null;
  /**
   * When no tournament has finished, there is no return to work out. That is why `roi` may be
   * null: a 0 would read as having broken even.
   */
  roiTournaments: number;
  roiRooms: string[];
  roiBuyins: number;
  roiWon: number;
  /**
   * Not part of the figures above, which hold a single currency because amounts in different ones
   * can't be added. With 12 tournaments in EUR and 3 in USD, `currency` is EUR and this is 3.
   */
  otherCurrencyTournaments: number;
};

/**
 * There is no `success` flag: look at `exists` and `error`. The other fields are present even
 * then, so `files` can be read without a check for undefined.
 */
export type FolderScan = { path: string; exists: boolean; fileCount: number; files: string[]; error?: string };
/**
 * `success` alone does not promise a title. Test for `title` or `pending` as well, which the
 * compiler enforces, since `title` is missing from the pending variant. The event
 * 'session-title-detected' carries a title together with its session id.
 */
export type TitleAnswer =
  { success: true; title: string; cached: true } | { success: true; pending: true } | { success: false; error: string };

export type FileFilter = { name: string; extensions: string[] };
/**
 * A list even when one folder is asked for. Look at `canceled` before taking the first path: the
 * type allows an empty list, whose first element is undefined.
 */
export type Picked = { canceled: boolean; filePaths: string[] };

/**
 * `type?: undefined` lets code read `type` on both variants and tell them apart by it; without
 * that line, `item.type` would not compile for an ordinary entry. `enabled` may be missing, which
 * is not the same as false. 'context-menu:show' answers `void`, so the player's choice is not in
 * its answer.
 */
export type ContextMenuItem =
  { type: 'separator' } | { type?: undefined; id?: string; label: string; accelerator?: string; enabled?: boolean };

/** What a remote analysis is about. */
export type AnalysisContainer = number | { kind: 'session' | 'sitting'; id: number };

/** How far the hands are classified. All zeros while hand analytics are off. */
export type VovStatus = { enabled: boolean; total: number; classified: number; pending: number };
/**
 * An `error` is the sign of failure, and the counts are still there beside it: `{ processed: 300,
 * total: 1000, error }` can describe a run that stopped partway.
 */
export type BulkClassification = { processed: number; total: number; error?: string };
/**
 * Check `success` before reading the counts. The failing variant has none, so it can't say how
 * much was deleted or written before the error.
 */
export type StatsRebuild =
  | {
      success: true;
      spotFactsDeleted: number;
      handFactsDeleted: number;
      playerStatsRows: number;
      heroVillainRows: number;
    }
  | { success: false; error: string };

/**
 * Only `supported` is certain. Even when it is false, the message and the download address may be
 * missing, so the page needs words of its own to fall back on.
 */
export type VersionSupport = { supported: boolean; message?: string; minVersion?: string; downloadUrl?: string };

/** A line of the list: at run time only its channel matters, the signature is a type. */
function request<Signature extends (...args: never[]) => unknown>(): { signature?: Signature } {
  // Satisfies the return type only because `signature` is optional, and nothing ever fills it:
  // reading `signature` at run time gives undefined. This has to remain a function declaration,
  // which is hoisted; `REQUESTS` calls it while the module loads, and a `const` down here would
  // throw at that moment.
  return {};
}
