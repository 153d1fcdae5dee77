import { roundTo } from '../../../figures/rounding';
import type { DecisionInput, DecisionSnapshot } from '../../../study/decisionSnapshot';

export type DecisionContext = {
  scenario: 'facing_bet' | 'facing_raise' | 'after_check' | 'preflop_decision' | 'action';
  /** "3.2" */
  spr: string | null;
  /** The price of the call in whole percent. */
  potOdds: string | null;
  /** In big blinds. */
  facingAmount: number;
  position: string | null;
  isIP: boolean;
  potType?: string;
  /** "FLOP" */
  street?: string;
  board: string[];
  /** In big blinds. */
  effectiveStack?: number;
};

/** What the hero is up against, in short. */
export function getDecisionContext(snapshot: DecisionSnapshot | null | undefined): DecisionContext | null {
  const input = snapshot?.snapshotInput;
  if (!input) return null;
  const { street, next_to_act: toAct, positions, pot_bb: potBb = 0, stack_bb: stackBb, board = [], pot_type } = input;
  const { scenario, facingAmount } = facedIn(input);
  return {
    scenario,
    spr: stackBb && potBb ? roundTo(stackBb / potBb, 1).toFixed(1) : null,
    potOdds: facingAmount > 0 ? String(roundTo((facingAmount / (potBb + facingAmount)) * 100, 0)) : null,
    facingAmount,
    position: positions?.[toAct as 'ip' | 'oop'] ?? null,
    isIP: toAct === 'ip',
    potType: pot_type,
    street,
    board,
    effectiveStack: stackBb,
  };
}

// The first word that was said decides.
const FACED = {
  preflop: [
    ['raise', 'facing_raise'],
    ['call', 'facing_bet'],
    ['bet', 'facing_bet'],
  ],
  later: [
    ['bet', 'facing_bet'],
    ['raise', 'facing_raise'],
    ['check', 'after_check'],
  ],
} as const;

function facedIn({
  street = '',
  streetActionsHistory,
}: DecisionInput): Pick<DecisionContext, 'scenario' | 'facingAmount'> {
  // The hero's own action stands last. Whoever folded before him changed nothing.
  const word = streetActionsHistory?.[street]?.slice(0, -1).findLast(action => action !== 'fold') ?? '';
  const isPreflop = street === 'PREFLOP';
  const [, scenario] = FACED[isPreflop ? 'preflop' : 'later'].find(([action]) => word.includes(action)) ?? [];
  return {
    scenario: scenario ?? (isPreflop ? 'preflop_decision' : 'action'),
    facingAmount: Number(/(?:call|bet|raise) ([\d.]+)/.exec(word)?.[1]) || 0,
  };
}
