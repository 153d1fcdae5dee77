/** What the solver says about one decision, as the service delivers it. */
export type SolverBlock = {
  heroRange?: SolverRange;
  villainRange?: SolverRange;
  nextToAct?: 'ip' | 'oop';
  positions?: Partial<Record<'ip' | 'oop', string>>;
  board?: string[];
  /** In big blinds. */
  pot?: number;
  rangeGrid?: { actor: ClassGrid; other: ClassGrid };
};

/** A range, told only by groups of starting hands. */
export type SolverRange = { categories?: RangeCategory[]; totalCombos?: number };
export type RangeCategory = {
  /** "AKs", "AKo", "QQ" ... */
  hands?: string[];
  /** Of the whole group, and those of them that are in the range. */
  comboCount?: number;
  frequency?: number;
  strategyActions?: { action: string; frequency: number }[];
};

/** A range by starting hands, as the 13 x 13 grid shows it. */
export type ClassGrid = {
  classes: Record<string, ClassCell>;
  /** The actions that every `mix` is about. */
  menu: string[];
  /** How often the whole range takes each action. */
  shareOfRange: number[] | null;
  combos: number;
};
export type ClassCell = {
  /** The part of the live combos that is in the range. */
  weight: number;
  combos: number;
  mix: number[] | null;
};
