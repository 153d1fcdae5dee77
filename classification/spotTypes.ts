import { spotTypeId } from './spotIds';

/** What happened before the flop until the decision. Posting a blind is no action. */
export type PreflopFacts = {
  raises: number;
  /** Calls before the first raise. */
  limps: number;
  /** Calls between the first raise and the second. */
  openCallers: number;
  hasRaised: boolean;
  isBlind: boolean;
};

// The first rule that holds decides, so the order matters.
const PREFLOP_SPOTS: { spot: string; when: (facts: PreflopFacts) => boolean }[] = [
  { spot: 'PREFLOP_LIMP_OPP', when: f => f.raises === 0 && f.limps > 0 },
  { spot: 'PREFLOP_RFI_OPP', when: f => f.raises === 0 },
  { spot: 'PREFLOP_SQUEEZE_OPP', when: f => f.raises === 1 && !f.hasRaised && f.openCallers > 0 },
  { spot: 'PREFLOP_BLIND_DEFENSE', when: f => f.raises === 1 && !f.hasRaised && f.isBlind },
  { spot: 'PREFLOP_FACE_SQUEEZE', when: f => f.raises === 2 && !f.hasRaised && f.openCallers > 0 },
  { spot: 'PREFLOP_FACE_OPEN', when: f => f.raises <= 2 && !f.hasRaised },
  { spot: 'PREFLOP_FACE_3BET', when: f => f.raises === 2 },
  { spot: 'PREFLOP_FACE_4BET', when: f => f.raises >= 3 && f.hasRaised },
  { spot: 'PREFLOP_OTHER', when: () => true },
];

export type PostflopFacts = {
  street: 'flop' | 'turn' | 'river';
  isHeadsUp: boolean;
  /** Bets and raises on the street so far. */
  bets: number;
  hasChecked: boolean;
  hasBet: boolean;
  /** Who made the last bet had checked before it. */
  isBettorChecker: boolean;
  hasInitiative: boolean;
  /** On the street before, the player bet, called, or nobody bet at all. */
  hasBetBefore: boolean;
  hasCalledBefore: boolean;
  wasCheckedThrough: boolean;
};

// Again the first rule that holds decides.
const POSTFLOP_SPOTS: { spot: string; when: (facts: PostflopFacts) => boolean }[] = [
  { spot: 'CHECKRAISE_OPP', when: f => f.bets > 0 && f.hasChecked },
  { spot: 'FACING_CHECKRAISE', when: f => f.bets > 1 && f.hasBet && f.isBettorChecker },
  { spot: 'FACING_RAISE', when: f => f.bets > 1 },
  { spot: 'FACING_DONK', when: f => f.bets > 0 && f.hasInitiative },
  { spot: 'FACING_CBET', when: f => f.bets > 0 && f.street === 'flop' },
  { spot: 'FACING_DELAYED_CBET', when: f => f.bets > 0 && f.street === 'turn' && f.wasCheckedThrough },
  { spot: 'FACING_BARREL', when: f => f.bets > 0 && f.street === 'turn' },
  { spot: 'FACING_BET', when: f => f.bets > 0 },
  { spot: 'CBET_OPP', when: f => f.hasInitiative && f.street === 'flop' },
  { spot: 'BARREL_OPP', when: f => f.hasInitiative && f.hasBetBefore },
  { spot: 'DELAYED_CBET_OPP', when: f => f.hasInitiative && f.street === 'turn' },
  { spot: 'DELAYED_BET_OPP', when: f => f.hasInitiative },
  { spot: 'DONK_OPP', when: f => f.street === 'flop' || f.hasCalledBefore },
  { spot: 'PROBE_OPP', when: () => true },
];

export const preflopSpotType = (facts: PreflopFacts) => spotTypeId(PREFLOP_SPOTS.find(({ when }) => when(facts))!.spot);

export function postflopSpotType(facts: PostflopFacts): number {
  const { spot } = POSTFLOP_SPOTS.find(({ when }) => when(facts))!;
  return spotTypeId(`${facts.street.toUpperCase()}_${spot}_${facts.isHeadsUp ? 'HU' : 'MW'}`);
}
