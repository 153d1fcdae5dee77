export { formatSignedCompact } from './figures';
export { useHeldPlace } from './heldPlace';
export { KeyLayer, type Keys, useKeyLayer, useKeys } from './keys';
export { leaveField } from './leaveField';
export { standsAtRight } from './rightPanel';
export { useHasScreen } from './screens';
