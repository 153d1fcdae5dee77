import { otherSide, type SolveSide } from '../poker/solverNode';
import type { SolveForest } from './nodes/solveForest';

/** How the pot came about. The villain is whoever doesn't act. */
export type SpotFacts = {
  /** Null where the raiser can't be told. */
  villain_pfr: boolean | null;
  villain_ip: boolean;
  pot_type: string | null;
};

/** Earliest first. Solves write "UTG+1", others "UTG1". */
const POSITION_ORDER = ['UTG', 'UTG1', 'UTG2', 'MP', 'MP1', 'LJ', 'HJ', 'CO', 'BTN', 'SB', 'BB'];

export function spotFacts(spot: SolveForest['spot'], actor: SolveSide): SpotFacts | null {
  if (!spot) return null;
  const villain = otherSide(actor);
  const raiser = raiserOf(spot.positions, spot.preset ?? '');
  return {
    villain_pfr: raiser && raiser === villain,
    villain_ip: villain === 'ip',
    pot_type: spot.preset,
  };
}

/** Who raised last before the flop. */
function raiserOf({ oop, ip }: Record<SolveSide, string>, preset: string): SolveSide | null {
  const isBlind = (position: string) => position === 'SB' || position === 'BB';
  const placeOf = (position: string) => POSITION_ORDER.indexOf(position.replace('+', ''));
  if (/srp|single/i.test(preset)) {
    if (oop === 'BB' && ip !== 'BB') return 'ip';
    if (ip === 'BB') return 'oop';
    if (isBlind(oop) && !isBlind(ip)) return 'ip';
    return placeOf(ip) < placeOf(oop) ? 'ip' : 'oop';
  }
  if (/3bet|3-bet|3bp/i.test(preset)) {
    if (isBlind(oop) !== isBlind(ip)) return isBlind(oop) ? 'oop' : 'ip';
    return placeOf(ip) > placeOf(oop) ? 'ip' : 'oop';
  }
  return null;
}
