import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { StakeContext } from '../../../bridge/service';
import { readLocal, writeLocal } from '../../kit/localStore';

export const ANALYSIS_MODES = [
  { id: 'fast', label: 'Fast', description: 'Quick analysis for standard spots', depth: 3, speed: 5 },
  { id: 'detailed', label: 'Detailed', description: 'Deep reasoning for complex decisions', depth: 5, speed: 2 },
] as const;

export const STAKE_OPTIONS: Record<StakeContext['type'], readonly string[]> = {
  cash: ['NL2', 'NL5', 'NL10', 'NL25', 'NL50', 'NL100', 'NL200', 'NL500', 'NL1000'],
  mtt: ['$5', '$10', '$25', '$50', '$100', '$215', '$500', '$1000'],
};

const MODE_KEY = 'ov_modelMode';
const STAKE_KEY = 'ov_stakeContext';
const REVIEW_BEFORE_ANALYZING_KEY = 'ov_reviewBeforeAnalyzing';

export type AnalysisOptions = {
  /** The id of a mode. A stored one that is no longer offered still goes to the service as it is. */
  modelMode: string;
  stakeContext: StakeContext | null;
  /** Whether the player checks how his words were read before the hand is analysed. */
  isReviewed: boolean;
};

/** What the player chose for every hand that he tells. It outlives the page. */
export const analysisOptions = createStore<AnalysisOptions>(readOptions);

export const useAnalysisOptions = () => useStore(analysisOptions);

function readOptions(): AnalysisOptions {
  return {
    modelMode: readLocal(MODE_KEY) ?? 'fast',
    stakeContext: readStake(readLocal(STAKE_KEY)),
    isReviewed: (readLocal(REVIEW_BEFORE_ANALYZING_KEY) ?? 'true') === 'true',
  };
}

function readStake(text: string | null): StakeContext | null {
  try {
    const stake = JSON.parse(text ?? 'null') as StakeContext | null;
    return stake && STAKE_OPTIONS[stake.type].includes(stake.label) ? stake : null;
  } catch {
    return null; // damaged
  }
}

export const chooseOption = {
  mode(modelMode: string) {
    writeLocal(MODE_KEY, modelMode);
    analysisOptions.setState({ modelMode });
  },
  stake(stakeContext: StakeContext | null) {
    writeLocal(STAKE_KEY, stakeContext && JSON.stringify(stakeContext));
    analysisOptions.setState({ stakeContext });
  },
  review(isReviewed: boolean) {
    writeLocal(REVIEW_BEFORE_ANALYZING_KEY, String(isReviewed));
    analysisOptions.setState({ isReviewed });
  },
};
