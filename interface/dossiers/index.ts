export { PlayerDossierDrawer } from './PlayerDossierDrawer';
