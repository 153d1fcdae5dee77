export { analytics } from './analytics';
export { identifyAnalyticsUser, resetAnalytics } from './productAnalytics';
