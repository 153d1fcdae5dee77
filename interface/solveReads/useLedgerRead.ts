import { useEffect, useState } from 'react';
import { createLedgerClient, type Question } from './ledgerClient';
import {
  createLedgerReader,
  LEDGER_READ_IDLE,
  type LedgerRead,
  type LedgerReadState,
  questionKey,
  wholeQuestion,
} from './ledgerReader';

const client = createLedgerClient(
  // The bundler knows a worker by exactly these words, and makes a script file of it.
  () => new Worker(new URL('../../readWorker/ledgerWorker.ts', import.meta.url), { type: 'module' }),
);
const BUILDING: LedgerReadState = { ...LEDGER_READ_IDLE, status: 'building' };

/** Has a decision read. Null asks nothing. */
export function useLedgerRead(question: Question | null): LedgerReadState {
  const [read, setRead] = useState<LedgerRead>();
  const [ask] = useState(() => createLedgerReader(client, setRead));
  const whole = question && wholeQuestion(question);
  // biome-ignore lint/correctness/useExhaustiveDependencies: this text says all that makes it another question
  useEffect(() => (question ? ask(question) : undefined), [ask, whole]);

  if (!question) return LEDGER_READ_IDLE;
  return read?.key === questionKey(question) ? read.state : BUILDING;
}
