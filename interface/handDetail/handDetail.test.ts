/*
 * Checks how a stored hand is put into words and when waiting for its analysis ends. The view
 * functions get small hand-made records, cast to the full types, with just the fields they read.
 * The last test replaces the page bridge and sends events by hand, which makes their order part of
 * what is tested.
 */
import { expect, test, vi } from 'vitest';
import type { HandRow } from '../../bridge/rows';
import { givePageBridge } from '../../testing/pageBridge';
import type { ReplayHand } from '../replay';
import { analyzeStoredHand } from './analyzeStoredHand';
import { decisionsView, handFactsView } from './handDetail.view';

/**
 * The big blind figure is half the amount, so 2400 chips have to read 1,200.0 BB.
 */
const facts = (gametype: string, heroWinning: number, currency = '€') =>
  handFactsView({
    row: { id: 3, hand_id: '77', hero_position: 'BU', hero_cards: 'Ah Td' } as HandRow,
    hand: { header: { gametype, currency }, info: { heroWinning, heroWinningBB: heroWinning / 2 } } as ReplayHand,
    analysis: null,
  });

test.each<[string, Parameters<typeof facts>, object]>([
  ['a lost cash hand', ['cashgame', -12.5], { text: '-€12.50', isWin: false }],
  ['nothing won', ['cashgame', 0], { text: '+€0.00', isWin: true }],
  ['tournament chips', ['tournament', 2400], { text: '+1,200.0 BB', isWin: true }],
  ['play chips', ['cashgame', -3, 'play'], { text: '-1.5 BB', isWin: false }],
])('only what is money is shown as money: %s', (_name, hand, result) => {
  expect(facts(...hand)).toMatchObject({
    title: 'Hand #77',
    position: 'BTN',
    holeCards: ['Ah', 'Td'],
    board: [],
    result,
  });
});

test('a decision is told of when there is a comment or a mistake', () => {
  // The preflop decision has neither comment nor mistake and yields no row. The mistake points at
  // index 2, the turn, which is kept although its comment is empty.
  const decisions = decisionsView({
    snapshots: [{ street: 'PREFLOP' }, { street: 'FLOP', streetComment: 'Fine.' }, { street: 'TURN' }],
    mistakes: [{ snapshotIndex: 2, playedActionId: 'C', bestActionId: 'F' }],
  });
  expect(decisions).toMatchObject([
    { street: 'FLOP', comment: 'Fine.', mistake: null },
    { street: 'TURN', comment: '', mistake: { played: 'Call', best: 'Fold' } },
  ]);
});

test('an analysis ends when it is stored or has come to nothing, whatever happens to other hands', async () => {
  const analyzeHand = vi.fn(async () => ({ success: true as const, requestId: 'r' }));
  const { send } = givePageBridge({ analysis: { analyzeHand } });
  const ended = vi.fn();
  // The call subscribes before its first `await`, so events sent right after it are already heard.
  const analyzed = analyzeStoredHand(3).then(ended);
  send('analysis:error', { localHandId: 4, error: 'Not this one' });
  // Gives waiting continuations a turn, or the check below would pass before a wrong ending could
  // show.
  await Promise.resolve();
  expect(ended).not.toHaveBeenCalled();
  send('analysis:complete', { localHandId: 3 });
  await analyzed;

  // The error is sent before the start has been answered, and must be kept until it is awaited.
  const failed = analyzeStoredHand(3);
  send('analysis:error', { localHandId: 3, error: 'Analysis timed out' });
  await expect(failed).rejects.toThrow('Analysis timed out');
  // A refused start rejects at once with its own message, with no event needed.
  analyzeHand.mockResolvedValueOnce({ success: false, error: 'Please sign in' } as never);
  await expect(analyzeStoredHand(3)).rejects.toThrow('Please sign in');
});
