/** What the pieces ask of the desktop. It keeps nothing, and has some statistics of every player. */
const nothing = async () => null;
/**
 * Assigned to `window` when this module is evaluated, so it must be imported before code that
 * reads it.
 */
const bridge = {
  platform: { isMac: false },
  // Subscribing returns a function that does nothing, so callers can still unsubscribe.
  on: () => () => {},
  db: { getPreference: nothing, setPreference: nothing, getAnalysis: nothing },
  vov: {
    isVovEnabled: async () => true,
    // Hand counts grow with the place in the request: 15, 55, 95.
    getPlayerStatsBatch: async (names: string[]) =>
      names.map((player_name, place) => ({ ...STATS, player_name, total_hands: 15 + 40 * place })),
    getVillainProfileSummary: async (name: string) => (name === 'Nobody' ? null : { player_name: name }),
    getHeadToHeadResults: nothing,
    // Rejects on every call, to show how callers cope with failure.
    getVillainPatternsContext: () => Promise.reject(new Error('No patterns here')),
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

Object.assign(window, { ostelvan: bridge });

export {};
