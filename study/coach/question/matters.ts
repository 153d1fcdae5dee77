import type { SaidSubject } from './questionWords';
import type { SaidPlay, SaidQuestion } from './saidQuestions';

/** What players want to know, in the words in which it is said to them. Each has an answer that tells the whole picture of it. */
export const MATTERS = {
  play: 'what to play',
  sizes: 'how much to bet',
  price: 'what price you get',
  strength: 'how good your hand is',
  hisHands: 'what he can have',
  hisPlay: 'how he plays his hands',
  myRange: 'what you play with your other hands',
  nextCards: 'what the next card does',
  board: 'whom this board helps',
  ownCards: 'whether your cards matter',
  charts: 'which hands are played before the flop',
  wholeHand: 'how you played the hand',
  figures: 'where the figures come from',
  habits: 'how to play against such a player',
  remark: '',
  foreign: '',
} as const;
export type Matter = keyof typeof MATTERS;

/** The trained reader tells many kinds of questions apart. The picture that answers them is one of these. */
const OF_SUBJECT: Record<Exclude<SaidSubject, 'again'>, Matter> = {
  choice: 'play',
  comparison: 'play',
  options: 'play',
  frequency: 'play',
  callWorth: 'play',
  asGood: 'play',
  turningPoint: 'play',
  verdict: 'play',
  mistakes: 'play',
  review: 'play',
  sizing: 'sizes',
  neededFolds: 'sizes',
  odds: 'price',
  pot: 'price',
  neededBluffs: 'price',
  commitment: 'price',
  impliedOdds: 'price',
  equity: 'strength',
  standing: 'strength',
  opponentRange: 'hisHands',
  reply: 'hisPlay',
  replyHands: 'hisPlay',
  hisVerdict: 'hisPlay',
  bluffs: 'myRange',
  valueBets: 'myRange',
  bettingRange: 'myRange',
  defence: 'myRange',
  nextCards: 'nextCards',
  board: 'board',
  rangeAdvantage: 'board',
  rangeDuel: 'board',
  threeBet: 'board',
  blockers: 'ownCards',
  ownCards: 'ownCards',
  preflopRange: 'charts',
  luck: 'wholeHand',
  lesson: 'wholeHand',
  cheaper: 'wholeHand',
  winMore: 'wholeHand',
  dearest: 'wholeHand',
  givenUp: 'wholeHand',
  source: 'figures',
  unknown: 'habits',
  nothing: 'remark',
  foreign: 'foreign',
};

/** What the same word asks of the other player. */
const OF_HIS: Partial<Record<SaidSubject, Matter>> = {
  comparison: 'hisPlay',
  sizing: 'hisPlay',
  bluffs: 'hisHands',
  valueBets: 'hisHands',
  preflopRange: 'hisHands',
};

const OF_SIZE: readonly SaidSubject[] = ['mistakes', 'verdict', 'comparison'];

/** "And on the turn?" asks the same as before. */
export function matterOf(said: SaidQuestion, before: Matter | undefined): Matter {
  const { subject, isHis, deeds, streets, size, hasHands } = said;
  // Behind a play, a size is asked about in itself.
  if (subject === 'again') {
    // "He's a nit." "And with tens?"
    if (before === 'habits' && hasHands) return 'play';
    return size !== undefined && before === 'play' ? 'sizes' : (before ?? 'play');
  }
  // "Did I play it well?" "What did I do wrong?" These are about all streets.
  const isOfAll = streets.includes('all-streets') || (subject === 'mistakes' && streets.length + deeds.length === 0);
  if (isOfAll && size === undefined && OF_SUBJECT[subject] === 'play') return 'wholeHand';
  // "Was 3bb too much?", "Why so small?"
  const isOfBet = !deeds.some(deed => deed === 'call' || deed === 'fold' || deed === 'check');
  if (size !== undefined && isOfBet && OF_SIZE.includes(subject) && !isHis) return 'sizes';
  return (isHis && OF_HIS[subject]) || OF_SUBJECT[subject];
}

/** Only what was played can be right or wrong. */
export const JUDGING: readonly SaidSubject[] = ['verdict', 'mistakes'];

/** "Does worse call?" supposes that he calls. */
export const SUPPOSING: Partial<Record<SaidSubject, SaidPlay['who']>> = { standing: 'he' };
