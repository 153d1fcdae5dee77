export { type HandCell, HandGrid, handAt } from './HandGrid';
