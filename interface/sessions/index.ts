export { ImportButton } from './ImportButton';
export { importHands } from './importHands';
export { SessionsPage } from './SessionsPage';
