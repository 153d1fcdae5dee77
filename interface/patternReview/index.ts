export { LeakPatternReview } from './LeakPatternReview';
