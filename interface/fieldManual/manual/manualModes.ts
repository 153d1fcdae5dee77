import type { TellType } from '../../../insights/pool/showdownTells';
import { MANUAL_PALETTE } from '../../poolReads/palette';

/** What the manual answers: what the pool does when the player bets, or what it turns up with when it has bet. */
export type ManualMode = {
  id: 'attack' | 'respect' | 'snap';
  label: string;
  sub: string;
  lens: 'pressure' | 'showdown';
  accent: string;
  /** Only what is live can be chosen. */
  live: boolean;
  headline: [before: string, emphasized: string, after: string];
  lead: string;
  /** Of the showdown lens, those that the mode lists. */
  tells?: TellType[];
};

export const FIELD_MANUAL_MODES: ManualMode[] = [
  {
    id: 'attack',
    label: 'Attack',
    sub: 'When you bet',
    lens: 'pressure',
    accent: MANUAL_PALETTE.orange,
    live: true,
    headline: ['Where the pool ', 'misreads', ' your bets.'],
    lead: 'When you bet: the lines where the field folds too much (attack it) and where it calls too light (bet for value, not bluffs). The verdict on each row tells you which.',
  },
  {
    id: 'respect',
    label: 'Respect',
    sub: 'Their range is strong',
    lens: 'showdown',
    accent: MANUAL_PALETTE.red,
    live: false,
    tells: ['value_heavy', 'trap'],
    headline: ['When they show up ', 'strong', '.'],
    lead: 'Lines that reach showdown value-heavy — believe the aggression and let your bluff-catchers go.',
  },
  {
    id: 'snap',
    label: 'Snap',
    sub: 'Their range is weak',
    lens: 'showdown',
    accent: MANUAL_PALETTE.teal,
    live: false,
    tells: ['give_up', 'thin_value'],
    headline: ['When they show up ', 'weak', '.'],
    lead: 'Lines that reach showdown bluff-heavy — where you can call them down lighter.',
  },
];
