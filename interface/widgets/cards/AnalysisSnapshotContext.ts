import { createContext } from 'react';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';

/** The decision that the text around explains. */
export const AnalysisSnapshotContext = createContext<DecisionSnapshot | null>(null);
