export { SpotTrainerPage } from './SpotTrainerPage';
