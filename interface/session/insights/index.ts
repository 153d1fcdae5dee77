export { HandStudyStatusMark } from './HandStudyMarks';
export { SessionHighlights } from './highlights/SessionHighlights';
export { SessionInsights } from './SessionInsights';
export { SessionStory } from './SessionStory';
