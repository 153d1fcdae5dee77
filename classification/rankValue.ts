import { RANKS } from '../poker/cards';

/** 2 to 14 for the ranks from the deuce to the ace, 0 for anything else. */
export const rankValue = (rank: string) => (rank !== '' && RANKS.includes(rank) ? RANKS.indexOf(rank) + 2 : 0);
