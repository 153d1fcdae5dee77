export { formatSignedCompact } from './figures';
export { KeyLayer, type Keys, useKeyLayer, useKeys } from './keys';
export { useHasScreen } from './screens';
