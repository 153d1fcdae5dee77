import { sumOf } from '../../../figures/sums';
import {
  actionKindOf,
  formatActionCode,
  inThirdPerson,
  isSizedAggression,
  sortActionMenu,
} from '../../../poker/actionCodes';
import { actionColor } from '../../../poker/actionColors';
import { chipsToBb, formatPctShort } from '../../../poker/numberFormats';

/** What a hand or a range does, as tiles. */
export type PolicyAction = { label: string; freq: number /** In solver chips. */; ev: number | null; combos?: number };
export type PolicyTile = {
  code: string;
  name: string;
  color: string;
  freq: number;
  freqLabel: string;
  evLabel: string | null;
  combosLabel: string | null;
  isPlayed: boolean;
};

const LEAST_FREQUENCY = 0.0005;
/** Who bets a hand less often checks it. */
const LEAST_BET = 0.05;
const SAME_EV_BB = 0.005;
/** Less would read as none. */
const LEAST_TOLD_BB = 0.05;

type PolicyOptions = {
  /** The actions are those of one hand, so that what they earn can be compared. A range takes each with other hands. */
  isOfHand?: boolean;
  /** The code of what the player did. */
  played?: string | null;
};

export function policyTiles(mix: readonly PolicyAction[], { isOfHand = false, played = null }: PolicyOptions = {}) {
  const codes = mix.map(({ label }) => label);
  const shown = sortActionMenu(codes)
    .map(code => mix.find(({ label }) => label === code)!)
    .filter(({ freq }) => freq > LEAST_FREQUENCY);
  const evs = shown.flatMap(({ ev }) => (ev === null ? [] : chipsToBb(ev)));
  const best = isOfHand && evs.length > 1 ? Math.max(...evs) : null;
  return shown.map(
    ({ label: code, freq, ev, combos }): PolicyTile => ({
      code,
      name: formatActionCode(code),
      color: actionColor(code, codes),
      freq,
      freqLabel: formatPctShort(freq),
      evLabel: ev === null ? null : evText(chipsToBb(ev), best),
      combosLabel: combos === undefined ? null : `${combos.toFixed(combos >= 100 ? 0 : 1)} combos`,
      isPlayed: code === played,
    }),
  );
}

/** "EV 1.2bb best", "EV 1.0bb −0.2". What is nearly the best has neither. */
function evText(ev: number, best: number | null): string {
  const own = `EV ${ev.toFixed(1).replace('-', '−')}bb`;
  if (best === null) return own;
  const lost = best - ev;
  if (lost <= SAME_EV_BB) return `${own} best`;
  return lost < LEAST_TOLD_BB ? own : `${own} −${lost.toFixed(1)}`;
}

/** "All-in and raise 9bb never happen here." Null where everything happens. */
export function silentActions(mix: readonly PolicyAction[]): string | null {
  const names = mix.flatMap(({ label, freq }) => (freq > LEAST_FREQUENCY ? [] : formatActionCode(label)));
  if (names.length === 0) return null;
  return `${names.join(' and ')} never ${names.length === 1 ? 'happens' : 'happen'} here.`;
}

/** What to say of something that the solver never does with the hand. Null for what it does. */
export function playedAgainstSolver(mix: readonly PolicyAction[], played: string | null): string | null {
  const shown = mix.filter(({ freq }) => freq > LEAST_FREQUENCY);
  if (!played || shown.some(({ label }) => label === played)) return null;
  const name = formatActionCode(played).toLowerCase();
  const kind = actionKindOf(played);
  const sameKind = shown.filter(({ label }) => actionKindOf(label) === kind);
  if (isSizedAggression(played) && sumOf(sameKind, ({ freq }) => freq) >= LEAST_BET) {
    const verb = `${inThirdPerson(kind)}${kind === 'all-in' ? ' with' : ''}`;
    return `The solver ${verb} this hand, but never at the size you chose (${name}).`;
  }
  return `You took ${name}, which the solver never takes with this hand here.`;
}

export const policyLabel = (who: string, tiles: readonly PolicyTile[]) =>
  `${who} policy: ${tiles.map(({ name, freqLabel }) => `${name} ${freqLabel}`).join(', ')}`;

export const filterHint = ({ name }: PolicyTile, isActive: boolean) =>
  isActive ? 'Clear the grid filter' : `Filter the grid to hands that ${name.toLowerCase()}`;
