/** What the `hands` table keeps of a hand in columns of its own, so that lists and totals never read the record. */
export type IndexedHandFields = {
  hand_id: string;
  room: string;
  timestamp: string;
  hero_position: string | null;
  hero_cards: string | null;
  hero_winning_bb: number;
  total_pot_bb: number;
  is_vpip: 0 | 1;
  is_pfr: 0 | 1;
  pot_type: string | null;
  effective_stack: number | null;
  is_showdown: 0 | 1;
  is_rainbow: 0 | 1;
  is_two_tone: 0 | 1;
  is_monotone: 0 | 1;
  is_broadway: 0 | 1;
  is_paired: 0 | 1;
  is_three_of_a_kind: 0 | 1;
  highest_card: string | null;
  tournament_id: string | null;
  cashout_hero: string | null;
  hero_tourney_won: number | null;
  hero_finished: 0 | 1 | null;
};
