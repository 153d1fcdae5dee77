export { SessionDetail } from './SessionDetail';
