export { DrillActionButtons } from './answer/DrillActionButtons';
export { readSpot } from './readSpot';
export { DrillResultPanel, type DrillScore } from './result/DrillResultPanel';
export { GivenResult } from './result/GivenResult';
export { SolverVerdictCard } from './result/SolverVerdictCard';
export { SpotStory } from './story/SpotStory';
export { SpotSummaryBar } from './story/SpotSummaryBar';
export { SpotSummaryCard } from './story/SpotSummaryCard';
export { displaySeat } from './story/spotStory.view';
