export { AnalysisGate } from './AnalysisGate';
export { AFTER_CLASSIFICATION } from './afterClassification';
export { CaseRate, isWinning, signedRate } from './CaseRate';
export { CaseStamp } from './CaseStamp';
export { archetypeChipColors, CASE_INK, FRAME_BLACK } from './caseFileColors';
export { HeightChartStrip, HeightRules } from './HeightChartStrip';
