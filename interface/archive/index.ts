export { ImportButton } from './ImportButton';
export { SessionsPage } from './SessionsPage';
