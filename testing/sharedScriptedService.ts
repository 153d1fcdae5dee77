import { afterAll, beforeAll } from 'vitest';
import type { DesktopBridge } from '../bridge/desktopBridge';
import { outside } from '../interface/service';
import { realtimeUrlOf } from './localService';
import { givePageBridge } from './pageBridge';
import { startScriptedService } from './scriptedService';

/** A scripted service that all tests of a file use. Code of the page finds it, and a player who is signed in. */
export function shareScriptedService(db: Partial<DesktopBridge['db']> = {}) {
  const service = {} as Awaited<ReturnType<typeof startScriptedService>>;
  beforeAll(async () => {
    Object.assign(service, await startScriptedService());
    outside.serviceUrl = service.url;
    outside.realtimeUrl = realtimeUrlOf(service.url);
    const preferences = { getPreference: async () => null, setPreference: async () => ({ success: true as const }) };
    const auth = { getToken: async () => ({ success: true, token: 'secret' }) };
    givePageBridge({ auth, db: { ...preferences, ...db } });
  });
  afterAll(() => service.stop());
  return service;
}
