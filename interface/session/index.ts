export { SessionDetail } from './SessionDetail';
export { SessionTitleBar } from './SessionTitleBar';
