/** The lines of the performance chart, wherever they are named. */
export const PERFORMANCE_CHART_COLORS = {
  result: 'rgba(255, 255, 255, 0.92)',
  nonShowdown: 'rgba(232, 80, 59, 0.60)',
  showdown: 'rgba(238, 123, 48, 0.55)',
};
