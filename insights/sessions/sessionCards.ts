import type { BoardTexture, SpotStreet } from '../patternsContext';

/** What the hero did in a session, as the cards about it need it. */
export type SessionInsightData = {
  spotActions: {
    spotTypeId: number;
    displayName: string;
    street: SpotStreet;
    actionLabel: string;
    actionCount: number;
    /** Joined by commas. */
    handIds: string;
    /** Bets and raises above the size of the pot. */
    overbetCount: number;
  }[];
  handResults: {
    handId: number;
    heroResultBbX100: number;
    posLabel: string;
    potFamilyLabel: string;
    sawShowdown: 0 | 1;
    sawFlop: 0 | 1;
    effStackBbX10: number;
    boardTexture: BoardTexture | null;
  }[];
  streetPnl: { street: SpotStreet; decisions: number; netResultBb: number }[];
};

/** One statement about a session, with a figure that proves it. */
export type SessionInsightCard = {
  id: string;
  text: string;
  relevance: number;
  category: 'highlight' | 'pattern' | 'result' | 'street_trend';
  handIds: number[];
  /** As in "+12.5" "BB". */
  metric?: { value: string; label: 'BB' };
  ratio?: { num: number; den: number };
};
