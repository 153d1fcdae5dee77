export { PlayerArchetypesPage } from './archetypes/PlayerArchetypesPage';
export { FieldManualPage } from './FieldManualPage';
