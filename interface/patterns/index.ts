export * from './actionWords';
export * from './leakPattern';
export { MistakeKindIcon } from './MistakeKindIcon';
export * from './mistakeKinds';
export { BetaTag, PatternColumnHeading, PatternPill, PatternReviewedCount } from './PatternPieces';
export * from './patternContext';
export * from './patternHealth';
