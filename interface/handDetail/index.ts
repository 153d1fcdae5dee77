export { HandDetailPage } from './HandDetailPage';
