export { classes } from './classes';
export { appear, drawer } from './motion';
export { useIsLow } from './useMediaQuery';
export { useSize } from './useSize';
