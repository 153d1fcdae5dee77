export { TrainingPlanPage } from './TrainingPlanPage';
