import type { ConceptSlug } from '../../drills/conceptKinds';

/** For titles with little room. Others have their full name there. */
export const CONCEPT_SHORT_LABELS = {
  'cbet-ip': 'C-Bet IP',
  'cbet-oop': 'C-Bet OOP',
  'facing-cbet': 'Facing C-Bet',
  'facing-cbet-ip': 'Facing C-Bet IP',
  'double-barrel': 'Double Barrel',
  'triple-barrel': 'Triple Barrel',
  'check-raise-flop': 'Check-Raise Flop',
  'facing-check-raise': 'Facing Check-Raise',
  'delayed-cbet': 'Delayed C-Bet',
  'facing-double-barrel': 'Facing Double Barrel',
  'facing-river-bet': 'Facing River Bet',
  'turn-after-cbet-called': 'Turn After C-Bet Called',
  'turn-after-xr-called': 'Turn After X/R Called',
  '3bp-oop-aggressor': '3BP OOP Aggressor',
  '3bp-ip-aggressor': '3BP IP Aggressor',
  '3bp-called-ip': '3BP Called IP',
  '3bp-called-oop': '3BP Called OOP',
} satisfies Partial<Record<ConceptSlug, string>>;
