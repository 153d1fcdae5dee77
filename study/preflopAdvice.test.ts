import { expect, test } from 'vitest';
import type { HandRecord } from '../handHistory/handRecord';
import { readShortHand } from '../testing/shortHand';
import { whyUnchartedAt } from './preflop/chartAtTable';
import { preflopAdvice } from './preflopAdvice';

const lastOf = ({ actionScript, info }: HandRecord) =>
  actionScript.findLastIndex(entry => !entry.isNewStreet && entry.playerIndex === info.heroSeatIndex);

/** What the big blind or the small blind is told at his last decision, which he folded. */
test.each([
  ['AhAd', 'SB r3, BB f', 'The charts 3-bet AA here', '3-bet 100%'],
  ['AhAd', 'UTG r2.5, BB r11, UTG r24, BB f', 'The charts 5-bet AA here', '5-bet 100%'],
  ['KhKd', 'BTN r2.5, BB r11, BTN r24, BB f', 'The charts call or 5-bet KK here', 'call 50%, 5-bet 50%'],
  ['9h9d', 'SB r3, BB r10, SB f', 'The charts call 99 here', 'call 100%'],
  ['QhQd', 'UTG r2.5, BB f', 'The charts 3-bet QQ here', '3-bet 75%, call 25%'],
  ['AhQh', 'UTG r2.5, BB r11, UTG r24, BB f', 'The charts call or fold AQs here', 'call 50%, fold 50%'],
])('%s after %s', (cards, preflop, headline, shares) => {
  const hand = readShortHand({ hero: preflop.split(' ').at(-2)!, cards, preflop });
  const advice = preflopAdvice(hand, lastOf(hand))!;
  expect(advice.headline).toBe(headline);
  expect(advice.sentence).toContain(`the charts ${shares} of the time.`);
  const isBetweenBlinds = preflop.startsWith('SB');
  expect(advice.sentence.includes('those of an open on the button')).toBe(isBetweenBlinds);
});

const straddled = (hand: HandRecord): HandRecord => ({
  ...hand,
  posts: [...hand.posts, { ...hand.posts[0]!, type: 'straddle', playerIndex: 2, amount: 2 }],
});
const limited = (hand: HandRecord): HandRecord => ({ ...hand, header: { ...hand.header, limit: 'fixedlimit' } });

test.each([
  ['a straddle', straddled],
  ['a fixed limit', limited],
])('no chart knows a game with %s, but the best hands are raised there, too', (_name, change) => {
  const adviceWith = (cards: string) => {
    const hand = change(readShortHand({ hero: 'BB', cards, preflop: 'BTN r2.5, BB f' }));
    expect(whyUnchartedAt(hand, lastOf(hand))).toContain("don't know this decision");
    return preflopAdvice(hand, lastOf(hand))?.headline;
  };
  expect(['Kh9d', 'AhKd', 'KhKd'].map(adviceWith)).toEqual([undefined, 'Raise with AKo', 'Raise with KK']);
});

/** What he is told who folds or checks. */
test.each([
  ['a raise and a call', 'SB', 'CO r2.5, BTN c, SB f, BB f', 'Raise with AQo, Call with 77, Fold K9o'],
  ['the same with the best price', 'BB', 'CO r2.5, BTN c, BB f', 'Raise with JJ, Call with T8s, Fold K3o'],
  ['limpers', 'BTN', 'UTG c, MP c, BTN f, SB f, BB x', 'Raise with KQs, Call with 44, Fold K8o'],
  ['nothing to pay', 'BB', 'UTG c, CO c, SB c, BB x', 'Raise with AKo, Check with T5o, Check with 55'],
  ['an open and a 3-bet', 'BTN', 'UTG r2.5, MP r8, BTN f, SB f, BB f', 'Raise with KK, Fold AJo, Fold 22'],
  ['a raise after his limp', 'UTG', 'UTG c, CO r5, UTG f', 'Raise with AA, Call with 55, Fold A8o'],
  ['a 3-bet after his limp', 'UTG', 'UTG c, CO r5, BTN r16, UTG f', 'Raise with KK, Fold 55, Fold KQs'],
  ['a squeeze', 'UTG', 'UTG r2.5, BTN c, BB r13, UTG f', 'Raise with KK, Call with JJ, Fold KTs, Fold A9o'],
  ['a huge open', 'BB', 'BTN r10, BB f', 'Raise with QQ, Fold KTo, Fold 96s'],
  ['a dear open', 'BB', 'BTN r4, BB f', 'The charts 3-bet AA here, The charts call 22 here, Fold A4o'],
  ['the smallest 3-bet', 'CO', 'CO r2.5, BTN r5, CO f', 'The charts 4-bet AA here, Call with 44, Call with Q9s'],
])('%s', (_name, hero, preflop, headlines) => {
  const hand = readShortHand({ hero, cards: 'AhKd', preflop });
  const told = headlines.split(', ').map(headline => {
    const [handClass] = /\b[2-9TJQKA]{2}[so]?\b/.exec(headline)!;
    return preflopAdvice(hand, lastOf(hand), null, handClass)?.headline;
  });
  expect(told.join(', ')).toBe(headlines);
});

test.each([
  [
    'UTG r2.5, MP r8, BTN c, UTG f',
    /charts 4-bet or fold AQo from UTG\. A call needs 21\.6% equity, which is cheap enough for AQo\.$/,
  ],
  ['CO r2.5, BTN r8, BB c, CO f', /charts 4-bet AQo from the CO\.$/],
  ['UTG r2.5, MP r8, BTN f, SB f, BB f', /which is too dear for AQo with bets still to come\.$/],
])('the price of a call tells why AQo is called or folded after %s', (preflop, reason) => {
  const hand = readShortHand({ hero: preflop.split(' ').at(-2)!, cards: 'AhQd', preflop });
  expect(preflopAdvice(hand, lastOf(hand))?.sentence).toMatch(reason);
});
