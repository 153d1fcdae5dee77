export { formatSignedCompact } from './figures';
export { KeyLayer, type Keys, useKeyLayer, useKeys } from './keys';
export { standsAtRight } from './rightPanel';
export { useHasScreen } from './screens';
