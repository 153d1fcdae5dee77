export { AttackableLinesList } from './AttackableLinesList';
