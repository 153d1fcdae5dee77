/** Sessions as the service sees them. */
export type SessionsService = {
  'POST /v1/sessions/detect-title': {
    body: { rawHand: string; fileName: string };
    answer: { status: 'success'; data: { title: string; confidence: number } };
  };
};
