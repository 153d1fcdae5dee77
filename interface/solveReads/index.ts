export type { LedgerReadState } from './ledgerReader';
export { SolveReadingLoader } from './SolveReadingLoader';
export { useStudyRead } from './useStudyRead';
