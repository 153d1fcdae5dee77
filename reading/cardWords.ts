/** The words for ranks. */
export const RANK_WORDS: Record<string, string> = {
  ace: 'A',
  king: 'K',
  queen: 'Q',
  jack: 'J',
  ten: 'T',
  nine: '9',
  eight: '8',
  seven: '7',
  six: '6',
  five: '5',
  four: '4',
  three: '3',
  trey: '3',
  two: '2',
  deuce: '2',
};
