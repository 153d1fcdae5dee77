import type { VovGate } from './analytics/vovGate';
import type { VovService } from './analytics/vovService';
import type { DatabaseService } from './database/databaseService';
import type { preparePlayerEntries } from './database/queries/playerEntries';
import type { SessionEndDetector } from './main/sessionEnds';
import type { Updater } from './main/updater';
import type { OutsideWorld } from './outside/addresses';
import type { AnalysisService } from './outside/analysis';
import type { AuthService } from './outside/authService';
import type { TitleDetection } from './outside/titleDetection';
import type { ApplicationWindow } from './platform/window';
import type { ImportWorkerClient } from './processes/importWorkerClient';
import type { QueryWorkerClient } from './processes/queryWorkerClient';

/**
 * What the handlers work with. The start-up fills it in step by step, by plain assignments that the compiler checks. While a
 * part is missing, or for good when it could not be made, the handlers answer what a screen can show as "nothing there".
 */
export type Services = {
  window?: ApplicationWindow;
  entries?: ReturnType<typeof preparePlayerEntries>;
  db?: DatabaseService;
  vov?: VovService;
  gate?: VovGate;
  imports?: ImportWorkerClient;
  queries?: QueryWorkerClient;
  /** Our own service, if it is needed, may still be starting. */
  outside?: Promise<OutsideWorld>;
  /** Ready once the key store of the system has opened, or has not. */
  auth?: Promise<AuthService>;
  titles?: TitleDetection;
  /** Missing in development. */
  updater?: Updater;
  sessionEnds?: SessionEndDetector;
  analysis?: AnalysisService;
};
