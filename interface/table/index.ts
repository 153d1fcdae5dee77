export { PlayingCard } from './cards/PlayingCard';
export { TableMark } from './TableMark';
