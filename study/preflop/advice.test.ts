import { expect, test } from 'vitest';
import type { HandRecord } from '../../handHistory/handRecord';
import { readShortHand } from '../../testing/shortHand';
import { preflopAdvice } from './advice';
import { whyUnchartedAt } from './chartAtTable';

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
