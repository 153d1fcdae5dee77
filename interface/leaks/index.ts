export { Leaks } from './LeaksPage';
