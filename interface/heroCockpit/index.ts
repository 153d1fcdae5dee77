export { HeroCockpit } from './HeroCockpit';
