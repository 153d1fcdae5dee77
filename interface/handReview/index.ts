export { HandDrawer } from './HandDrawer';
export { HandPreviewPanel } from './HandPreviewPanel';
export { HandLoading, HandReviewDrawer } from './HandReviewDrawer';
export { useStoredHand } from './useStoredHand';
