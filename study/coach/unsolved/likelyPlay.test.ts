/*
 * Runs whole hands, written in short form, through the likely-hands logic and compares the
 * headline of the advice with the expected one. Each row gives the hero's seat and cards, the
 * board, the preflop action and one or two later streets. Only the headline is checked, so changed
 * thresholds show up here once they tip a decision.
 */
import { expect, test } from 'vitest';
import { readShortHand } from '../../../testing/shortHand';
import { studiedPlays } from '../spot/studiedPlays';
import { likelySpot } from './likelySpot';

const THREE_SEE_IT = 'CO r2.5, BTN c, BB c';
/**
 * The closing fold only marks where the big blind decides, after a bet and a raise. The same line
 * therefore serves rows that expect a fold, a call and a raise.
 */
const IS_RAISED = 'BB x, CO b5, BTN r16, BB f';

/** Every strong player knows these. The last action stands in for the decision. */
test.each<[string, hero: string, cards: string, board: string, preflop: string, streets: string[], headline: string]>([
  ['top pair behind a bet and a raise', 'BB', 'KhJh', 'Kd8s3c', THREE_SEE_IT, [IS_RAISED], 'Fold'],
  ['two pair there', 'BB', 'Kh8h', 'Kd8s3c', THREE_SEE_IT, [IS_RAISED], 'Call'],
  ['a set there', 'BB', '8h8c', 'Kd8s3c', THREE_SEE_IT, [IS_RAISED], 'Raise'],
  ['aces raised by one player', 'CO', 'AhAc', 'Jd9s5c', THREE_SEE_IT, ['BB x, CO b5, BTN f, BB r17, CO f'], 'Call'],
  ['tens raised behind a caller', 'CO', 'ThTc', '8d5s3c', THREE_SEE_IT, ['BB x, CO b5, BTN c, BB r20, CO f'], 'Fold'],
  ['second pair behind a caller', 'BB', '9h8h', 'Ks9d4c', 'MP r2.5, CO c, BB c', ['BB x, MP b6, CO c, BB f'], 'Fold'],
  ['the same against a small bet', 'BB', 'Tc9h', 'Kd9c3h', THREE_SEE_IT, ['BB x, CO b2.5, BTN f, BB f'], 'Call'],
  ['a draw with its price', 'BB', 'Ah5h', 'Kh9h3c', THREE_SEE_IT, ['BB x, CO b5, BTN c, BB f'], 'Call'],
  ['a gutshot without it', 'BB', '8d7d', 'KsTc6h', THREE_SEE_IT, ['BB x, CO b7, BTN f, BB f'], 'Fold'],
  [
    'top pair raised on the turn by who has limped',
    'BTN',
    'AcKd',
    'Kh8s3d5c',
    'MP c, BTN r5, MP c',
    ['MP x, BTN b6, MP c', 'MP x, BTN b15, MP r50, BTN f'],
    'Fold',
  ],
  ['top pair into two players', 'CO', 'KhJs', 'Kc8h2d', THREE_SEE_IT, ['BB x, CO x'], 'Bet for value'],
  ['second pair into three', 'UTG', 'Ah8s', 'Kc8h2d', 'UTG r2.5, MP c, BTN c, BB c', ['BB x, UTG x'], 'Check'],
  ['nothing into four', 'UTG', 'AhQs', '9c8c5d', 'UTG r2.5, MP c, CO c, BTN c, BB c', ['BB x, UTG x'], 'Check'],
  [
    'nothing against a limper who has checked',
    'BTN',
    'JhTh',
    'Kh7d2c',
    'CO c, BTN r4.5, CO c',
    ['CO x, BTN x'],
    'Bet half the pot as a bluff',
  ],
])('%s', (_name, hero, cards, board, preflop, [flop, turn], headline) => {
  // The turn is passed on only where a row has a second street.
  const hand = readShortHand({ hero, cards, board, preflop, flop: flop!, ...(turn && { turn }) });
  // The last studied play is the decision in question. A missing spot gives undefined, which fails
  // the comparison instead of throwing.
  expect(likelySpot(hand, studiedPlays(hand, null).at(-1)!)?.likely?.headline).toBe(headline);
});
