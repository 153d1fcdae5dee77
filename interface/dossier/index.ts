export { PlayerDossierDrawer, PlayerDossierHost } from './PlayerDossierDrawer';
export type { VillainProfileData } from './villainProfile';
