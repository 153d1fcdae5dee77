import type { ComboClass } from '../../poker/comboClass';

export type Tier = ComboClass['tier'];

/** A range by what it does and how strong it is: "fold:air", "call:pair". */
export type RegionTable = {
  /** How much of the range can be there. */
  villain_reach_live: number;
  regions: RegionRow[];
};

export type RegionRow = {
  tag: RegionTag;
  /** Its part of what can be there. */
  share: number;
  /** The part of the region that the dead cards take out. */
  removed_share: number;
  /** The heaviest combos. */
  refs: string[];
  /** Only where there are some. */
  removed_refs?: string[];
};
export type RegionTag = `${Response}:${Tier}`;

/** What somebody can answer to a bet, a raise or a check. */
export type Response = 'fold' | 'call' | 'raise' | 'reraise' | 'stab' | 'checkback';
