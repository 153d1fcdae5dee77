/** What a table asks of the desktop, with some statistics of every player. */
export const tableBridge = {
  platform: { isMac: false },
  db: { getPreference: async () => null, setPreference: async () => {} },
  vov: {
    isVovEnabled: async () => true,
    getPlayerStatsBatch: async (names: string[]) =>
      names.map((player_name, place) => ({ ...STATS, player_name, total_hands: 15 + 40 * place })),
  },
};

const STATS = {
  vpip_pct: 41.2,
  pfr_pct: 9.4,
  three_bet_pct: 6.1,
  cbet_flop_pct: 52,
  fold_to_cbet_pct: 38.5,
  wtsd_pct: null,
  aggression_factor: 1.4,
  bb_per_100: -12.3,
};
