import type { Handlers } from '../../bridge/requests';
import { joinParts } from '../joinParts';
import type { Services } from '../services';
import { analysisHandlers } from './analysis';
import { authHandlers } from './auth';
import { contextMenuHandlers } from './contextMenu';
import { dbHandlers } from './db';
import { dialogHandlers } from './dialog';
import { parserHandlers } from './parser';
import { sessionIntelHandlers } from './sessionIntel';
import { sessionsHandlers } from './sessions';
import { shellHandlers } from './shell';
import { updaterHandlers } from './updater';
import { vovHandlers } from './vov';
import { vovHeroHandlers } from './vovHero';
import { vovPlayersHandlers } from './vovPlayers';
import { vovSessionsHandlers } from './vovSessions';
import { vovSpotsHandlers } from './vovSpots';
import { watcherHandlers } from './watcher';
import { windowHandlers } from './window';

/** Answers every request of the page, from the first moment on. */
export const createHandlers = (services: Services): Handlers =>
  joinParts(
    dbHandlers(services),
    parserHandlers,
    watcherHandlers(services),
    dialogHandlers(services),
    authHandlers(services),
    analysisHandlers(services),
    vovHandlers(services),
    vovHeroHandlers(services),
    vovPlayersHandlers(services),
    vovSpotsHandlers(services),
    vovSessionsHandlers(services),
    sessionIntelHandlers(services),
    updaterHandlers(services),
    sessionsHandlers(services),
    windowHandlers(services),
    shellHandlers,
    contextMenuHandlers(services),
  );
