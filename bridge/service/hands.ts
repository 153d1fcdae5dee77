/** Single hands, and what the coach says about them. */
export type HandsService = {
  'POST /v1/hands/desktop-sync': { body: { hand: unknown; localId: string }; answer: unknown };
  'POST /v1/hands/:id/analyze': { answer: unknown };
  'POST /v1/coach/chat': { body: { handId: string; message: string; chatId?: string }; answer: unknown };
  /** What was told on the channel of an analysis, for who has missed some of it. 0 is the first event. */
  'GET /v1/analysis-requests/:requestId/events': { query: { from: number }; answer: { data: EventLog } };
};

export type EventLog = {
  /** Somebody has told something on this channel. */
  found: boolean;
  events: { event: string; data: Record<string, unknown> }[];
  /** Where to go on reading. */
  next: number;
  /** Since the last event. */
  idleMs: number;
};
