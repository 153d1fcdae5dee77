export { MySpotsPage } from './SpotsPage';
