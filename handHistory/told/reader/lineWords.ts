/**
 * The words in which the model says a line of play. Cards and figures are none of them: for these it points at the text, so that
 * it can't invent any.
 */
export const LINE_WORDS = [
  'end',
  // What is played
  'cash',
  'tournament',
  'players2',
  'players3',
  'players4',
  'players5',
  'players6',
  'players7',
  'players8',
  'players9',
  'players10',
  'blinds',
  'stake',
  'bigBlind',
  // Who
  'hero',
  'UTG',
  'UTG+1',
  'UTG+2',
  'LJ',
  'HJ',
  'CO',
  'BU',
  'SB',
  'BB',
  'EP',
  'MP',
  'somebody',
  'all',
  // What the figure behind it counts
  'money',
  'cents',
  'thousands',
  'bb',
  'pot',
  'times',
  'more',
  // His cards
  'seat',
  'cards',
  'suited',
  'offsuit',
  'stack',
  // The play
  'preflop',
  'flop',
  'turn',
  'river',
  'fold',
  'check',
  'call',
  'bet',
  'raise',
  'all-in',
  // How it ends
  'asks',
  'over',
  // A stack as it is when the bets are in
  'left',
] as const;

export type LineWord = (typeof LINE_WORDS)[number];
