export { GLOSSARY, type GlossaryEntry } from './coachText/glossary';
export { type GlossaryHit, linkGlossaryTerms } from './coachText/linkGlossaryTerms';
export { type HandCell, HandGrid, handAt } from './HandGrid';
export { RangeGrid, type RangeGridProps } from './RangeGrid';
export { RANGE_COLORS, rangeColor } from './rangeColors';
export { DEFAULT_RANGE_LEGENDS, type HandRange, quantizeFrequency, type RangeLegendEntry } from './rangeGrid.view';
