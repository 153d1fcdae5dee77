export { formatSignedCompact } from './figures';
export { useHeldPlace } from './heldPlace';
export { KeyLayer, type Keys, useKeyLayer, useKeys } from './keys';
export { standsAtRight } from './rightPanel';
export { useHasScreen } from './screens';
