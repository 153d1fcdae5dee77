export { PlayersPage } from './PlayersPage';
