export { classes } from './classes';
export { appear, drawer } from './motion';
