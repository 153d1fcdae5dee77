import type { Handlers } from '../../bridge/requests';
import { answering } from './missing';

export const sessionIntelHandlers = {
  'sessionIntel:getGlobal': answering({
    totalHands: 0,
    sufficient: false,
    trueWinRate: null,
    tableCountRoi: null,
    schedule: null,
    regsLedger: null,
  }),
  'sessionIntel:getLocal': async sessionId => ({
    sessionId,
    sufficient: false,
    meta: { room: null, stakes: null, handCount: 0, durationLabel: null, title: null },
    decisionQuality: null,
    aGameDrift: null,
    sessionArc: null,
    textureTags: [],
    opponents: [],
    pivotalPots: [],
    story: {
      redLine: null,
      tiltAfterLoss: null,
      arcShape: null,
      cardDead: null,
      stackOff: null,
      narrative: { beats: [], quiet: true },
    },
    tableCount: null,
  }),
} satisfies Partial<Handlers>;
