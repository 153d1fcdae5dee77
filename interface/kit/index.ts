export { formatSignedCompact } from './figures';
export { useHeldPlace } from './heldPlace';
export { giveKeysToScreen, KeyLayer, type Keys, takeKey, useKeyLayer, useKeys } from './keys';
export { leaveField } from './leaveField';
export { useIsOccupied, useOccupation } from './occupied';
export { standsAtRight } from './rightPanel';
export { useHasScreen } from './screens';
