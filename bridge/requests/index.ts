import { analysisRequests } from './analysis';
import { authRequests } from './auth';
import { dbRequests } from './db';
import { dialogRequests } from './dialog';
import { parserRequests } from './parser';
import { sessionIntelRequests } from './sessionIntel';
import { sessionsRequests } from './sessions';
import { updaterRequests } from './updater';
import { vovRequests } from './vov';
import { vovHeroRequests } from './vovHero';
import { vovPlayersRequests } from './vovPlayers';
import { vovSessionsRequests } from './vovSessions';
import { vovSpotsRequests } from './vovSpots';
import { watcherRequests } from './watcher';
import { windowRequests } from './window';

export type * from './analysis';
export type * from './auth';
export type * from './db';
export type * from './dialog';
export type * from './parser';
export type * from './sessionIntel';
export type * from './sessions';
export type * from './updater';
export type * from './vov';
export type * from './vovHero';
export type * from './vovPlayers';
export type * from './vovSessions';
export type * from './vovSpots';
export type * from './watcher';
export type * from './window';

/**
 * Every request that the page can make, joined from one file for each family. A line there gives the channel, what the request
 * takes and what it answers. The page's `window.ostelvan`, the main process's handlers and the tests all follow from it: the
 * member `getSessions` of `db` is the channel "db:getSessions".
 */
export const REQUESTS = {
  ...dbRequests,
  ...parserRequests,
  ...watcherRequests,
  ...dialogRequests,
  ...windowRequests,
  ...authRequests,
  ...analysisRequests,
  ...vovRequests,
  ...vovHeroRequests,
  ...vovPlayersRequests,
  ...vovSpotsRequests,
  ...vovSessionsRequests,
  ...sessionIntelRequests,
  ...updaterRequests,
  ...sessionsRequests,
};

export type RequestChannel = keyof typeof REQUESTS;

/** The same list as types: the function that each channel stands for. */
export type Requests = { [Channel in RequestChannel]: NonNullable<(typeof REQUESTS)[Channel]['signature']> };
export type Answer<Channel extends RequestChannel> = ReturnType<Requests[Channel]>;

/** What the main process owes the page: one function for each line above. */
export type Handlers = {
  [Channel in RequestChannel]: (
    ...args: Parameters<Requests[Channel]>
  ) => Promise<Answer<Channel> | JsonText<Answer<Channel>>>;
};

/**
 * An answer that is already JSON text, for instance from the query process. It reaches the page without being read and
 * written again on the way, which for a large answer would hold up the whole main process.
 */
export class JsonText<Value> {
  declare readonly value: Value;
  constructor(readonly json: string | Uint8Array) {}
}
