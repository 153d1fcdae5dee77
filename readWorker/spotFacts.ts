/** How the pot came about. The villain is whoever doesn't act. */
export type SpotFacts = {
  /** Null where the raiser can't be told. */
  villain_pfr: boolean | null;
  villain_ip: boolean;
  pot_type: string | null;
};
