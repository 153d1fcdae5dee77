import type { ActionKind } from '../../../poker/actionCodes';
import type { SaidDeed } from './questionWords';

/** What such a play is called in a solve. */
export const kindOf = (deed: SaidDeed): ActionKind =>
  /^(?:open|\d-bet)$/.test(deed) ? 'raise' : deed === 'limp' ? 'call' : (deed as ActionKind);

export const SIZED: readonly ActionKind[] = ['bet', 'raise', 'all-in'];
