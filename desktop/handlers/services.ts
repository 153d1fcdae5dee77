import type { VovGate } from '../main/vovGate';
import type { ApplicationWindow } from '../platform/window';
import type { ImportWorkerClient } from '../processes/importWorkerClient';
import type { QueryWorkerClient } from '../processes/queryWorkerClient';
import type { AuthService } from '../services/authService';
import type { DatabaseService } from '../services/database';
import type { OutsideWorld } from '../services/outside';
import type { preparePlayerEntries } from '../services/queries/playerEntries';
import type { TitleDetection } from '../services/titleDetection';
import type { VovService } from '../services/vovService';

/**
 * What the handlers work with. The start-up fills it in step by step: while a part is missing, or for good when it could not
 * be made, the handlers answer what a screen can show as "nothing there".
 */
export type Services = {
  window?: ApplicationWindow;
  entries?: ReturnType<typeof preparePlayerEntries>;
  db?: DatabaseService;
  vov?: VovService;
  gate?: VovGate;
  imports?: ImportWorkerClient;
  queries?: QueryWorkerClient;
  /** Known once our own service, if it is needed, has started. */
  outside?: Promise<OutsideWorld>;
  /** Ready once the key store of the system has opened, or has not. */
  auth?: Promise<AuthService>;
  titles?: TitleDetection;
};
