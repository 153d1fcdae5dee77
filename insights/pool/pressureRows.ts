import type { BoardArchetype } from './boardArchetypes';
import pressureRows from './data/pressureRows.json';
import type { Facing, PostflopStreet, PotType, SizeToken } from './hotspots';
import type { TablePlace } from './poolRead';

/**
 * One line that puts pressure on the pool, and how often it folds to it: by bet size, by flop and by what came later. The line is
 * what the bettor does on each street, "x>xc>b". Rates are fractions, and each list has the highest first.
 */
export type PressureRow = {
  pot_type: PotType;
  player_line: string;
  street: PostflopStreet;
  facing: Facing;
  role: 'the raiser' | 'the caller' | 'the defender';
  pos: TablePlace;
  /** What the line ends with: "c-bet half". */
  term_label: string;
  card_type: 'attack' | 'get_paid';
  /** The size that the headline speaks of. */
  lead_size: SizeToken;
  n: number;
  fold: number;
  headline: string;
  /** The flops or later cards that the headline speaks of. */
  salient_texture: { dim: TextureDimension; value: string } | null;
  size_breakdown: { size: SizeToken; fold: number }[];
  texture_breakdowns: Partial<Record<TextureDimension, { value: string | BoardArchetype; n: number; fold: number }[]>>;
};

export type TextureDimension = 'runout' | 'board' | 'suit' | 'paired' | 'archetype' | 'arch_runout';

export const POOL_TEXTURE_TENDENCIES = pressureRows as PressureRow[];
