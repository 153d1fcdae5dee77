export { formatSignedCompact } from './figures';
export { KeyLayer, useKeyLayer, useKeys } from './keys';
export { useHasScreen } from './screens';
