/*
 * Stacks the training plan above the leak patterns in one column of limited width; neither section
 * gets any props.
 */
import { LeakPatternsSection } from '../../../interface/dashboard/patterns/LeakPatternsSection';
import { TrainingPlanSection } from '../../../interface/dashboard/plan/TrainingPlanSection';

export const room = 'width';

/** As they stand on the dashboard. */
export const Scene = () => (
  <div className="max-w-[1040px] space-y-12">
    <TrainingPlanSection />
    <LeakPatternsSection />
  </div>
);
