export { classes } from './classes';
export { appear, drawer } from './motion';
export { useSize } from './useSize';
