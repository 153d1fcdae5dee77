import type { DrillMode } from '../../drills/concepts';
import type { DrillSignature } from '../../drills/trainingPlan';
import { writeLocal } from '../kit/localStore';

/** The drill that was started last. Without concepts it dealt from all, or the hands of its signature. */
export type LastDrill = {
  mode: DrillMode;
  conceptIds: string[];
  format: string;
  at?: number;
  signature?: DrillSignature;
};

export const LAST_DRILL_KEY = 'drill-last-session';
export const writeLastDrill = (drill: LastDrill) => writeLocal(LAST_DRILL_KEY, JSON.stringify(drill));
