/** What the villain does at a node, by hand class. */
export type VillainResponse = {
  /** The largest first. Small classes are together in "_other". */
  by_bucket: Record<string, ResponseBucket>;
  /** By the letter of the action. */
  aggregate: Record<string, number>;
};

export type ResponseBucket = {
  share: number;
  actions: Record<string, number>;
  currently_ahead: number;
  removed_share: number;
  refs: string[];
  removed_refs?: string[];
  hero_equity_vs?: number;
};
