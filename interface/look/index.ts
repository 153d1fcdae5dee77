export { classes } from './classes';
export { appear, drawer, fromRight } from './motion';
export { useIsLow } from './useMediaQuery';
export { useSize } from './useSize';
