export { Settings } from './SettingsPage';
