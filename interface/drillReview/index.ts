export { DrillPlayHandModal } from './hand/DrillPlayHandModal';
export { PendingHandCard, QueueHandCard } from './hand/QueueHandCard';
export { journeyEntriesOf } from './journey';
export { DrillRecapPage } from './recap/DrillRecapPage';
