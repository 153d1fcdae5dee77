export { SolveReadingLoader } from './SolveReadingLoader';
export type { LedgerReadState } from './useLedgerRead';
export { useStudyRead } from './useStudyRead';
