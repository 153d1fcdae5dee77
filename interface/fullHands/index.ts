export { DrillPlayPage } from './DrillPlayPage';
