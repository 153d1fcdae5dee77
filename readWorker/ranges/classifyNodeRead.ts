import type { TextureBand } from '../../study/boardSummary';
import type { NodePrice } from './nodeRead';
import type { Tier } from './regionTable';

/** A node read in fourteen words. The bands are those by which the texts choose what to say. */
export type NodeReadClassification = {
  advantage: Axis<
    'advantage',
    'strong_hero' | 'slight_hero' | 'neutral' | 'slight_villain' | 'strong_villain',
    Record<'heroEq' | 'heroNut' | 'villNut', number | null> & Record<'heroStrong' | 'villStrong', number>
  >;
  advantageReason: Axis<
    'advantage_reason',
    'nut' | 'value' | 'none',
    { heroNut: number | null; villNut: number | null; strongAdv: number }
  >;
  lean: Axis<'lean', 'attack' | 'pressure' | 'balanced' | 'cautious' | 'defend'>;
  polarity: Axis<'polarity', 'polar' | 'merged' | 'flat', Partial<Record<Tier, number>>>;
  sorting: Axis<'sorting', 'committed' | 'mixed', { tier: Tier; action: string; share: number }>;
  /** Null, like the next, where the read has no such answer. */
  betPressure: Axis<
    'bet_pressure',
    'raise_live' | 'fold_heavy' | 'sticky' | 'quiet',
    Record<'fold' | 'raise' | 'call', number>
  > | null;
  checkPressure: Axis<'check_pressure', 'stab_heavy' | 'balanced' | 'passive'> | null;
  slowplay: Axis<'slowplay', 'real' | 'token' | 'none', { strongShare: number }>;
  composition: Axis<
    'composition',
    'value_heavy' | 'draw_heavy' | 'marginal_heavy' | 'air_heavy' | 'balanced',
    RangeValueShares
  >;
  villainShape: Axis<'villain_shape', 'capped' | 'polar' | 'condensed' | 'balanced', RangeValueShares>;
  sizing: Axis<'sizing', 'none' | 'small' | 'medium' | 'pot' | 'overbet', { label: string }>;
  price: Axis<'price', 'overfolds' | 'over_defends' | 'at_price', NodePrice> | null;
  spr: Axis<'spr', 'shallow' | 'medium' | 'deep' | 'very_deep'> | null;
  texture: BoardTexture | null;
};

/** `value` is what the band was chosen by, `detail` what is behind it. */
export type Axis<Id extends string, Band extends string, Detail = never> = {
  id: Id;
  band: Band;
  value: number | null;
  detail?: Detail;
};
export type BoardTexture = Axis<'texture', TextureBand, { paired: 0 | 1; connected: 0 | 1 }>;
export type RangeValueShares = Record<'value' | 'draw' | 'marginal' | 'air', number>;
