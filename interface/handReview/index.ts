export { AnalysisLaunchingState, HandAnalysisWorkspace, HandInfoHeader } from './HandAnalysisWorkspace';
export { HandDrawer } from './HandDrawer';
export { HandPreviewPanel } from './HandPreviewPanel';
export { HandLoading, HandReviewDrawer } from './HandReviewDrawer';
export { FloatingStatusMessage } from './share/FloatingStatusMessage';
export { HandScoreBadge, scoreColor } from './share/HandScoreBadge';
export { ShareHandModal } from './share/ShareHandModal';
export { useStoredHand } from './useStoredHand';
