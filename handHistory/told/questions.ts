/** What has to be asked before a hand can be written down. */
export type ToldQuestion = { status: 'question'; question: string; missingFields: string[] };

export const ask = (missing: string, question: string): ToldQuestion => ({
  status: 'question',
  question,
  missingFields: [missing],
});

export const askWhatHappened = () =>
  ask('actions', 'What happened in the hand? Tell who raised and called, and the flop if there was one.');
