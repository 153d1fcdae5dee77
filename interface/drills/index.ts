export { DrillsPage } from './DrillsPage';
export { SignInGate } from './SignInGate';
