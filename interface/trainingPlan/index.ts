export { HandFunctionGlyph } from './HandFunctionGlyph';
export { type ReadPlanBlock, usePlanBlockForSignature } from './usePlanBlock';
