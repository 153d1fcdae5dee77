export { TrainingPlanPage as Scene } from '../../../interface/planPage';

/**
 * The page itself is the scene, with no wrapper to give it a size.
 */
export const room = 'window';
