import { createQuestion } from '../questions/question';

/** "v2" is the case file, "v1" the profile. */
export type DossierVariant = 'v1' | 'v2';

/** Everything about one opponent, asked for from any screen or seat. Without a host there is nothing to offer. */
export const playerDossier = createQuestion<{ playerName: string; variant?: DossierVariant }, void>(undefined);
