export { DrillActionButtons } from './answer/DrillActionButtons';
export { DrillResultPanel, type DrillScore } from './result/DrillResultPanel';
export { QuickTake } from './result/QuickTake';
export { SolverVerdictCard } from './result/SolverVerdictCard';
export { facingBetBB } from './result/spotSnapshot';
export { SpotStory } from './story/SpotStory';
export { SpotSummaryBar } from './story/SpotSummaryBar';
export { SpotSummaryCard } from './story/SpotSummaryCard';
export { displaySeat } from './story/spotStory.view';
