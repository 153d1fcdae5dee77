/*
 * Checks `heroMove` and `liveBetting` together: scripts are replayed into a betting state, and the
 * hero's answer is applied to it. Generated hands serve as the yardstick for fold, check and call,
 * whose chips have to match the imported record. Small hand-made scripts then cover what the hero
 * faces, which answers he may give, and how a chosen size is rounded, raised to the minimum or
 * turned into an all-in. In those scripts the big blind is 10 chips, so sizes in big blinds are a
 * tenth of the chips.
 */
import { expect, test } from 'vitest';
import type { ActionScriptEntry, PlayerChipsEntry, ScriptAction } from '../handHistory/handRecord';
import { processHands } from '../handHistory/processHands';
import { generateSession } from '../testing/hands/sessions';
import { type HeroAnswer, heroMove } from './heroMove';
import { facingBetBBOf, legalDrillActions, liveBetting } from './liveBetting';

test('what the player does lies on the table as the imported hand has it afterwards', () => {
  const records = processHands(generateSession({ seed: 11, hands: 400 }).text);
  const answers = records.flatMap(hand =>
    hand.actionScript.flatMap((entry, index) => {
      if (entry.isNewStreet || !hand.playerChips[entry.playerIndex]!.hero) return [];
      // An action without an amount counts as 0, because `toBeCloseTo` below needs a number for
      // each part.
      const { amount = 0, ...action } = entry.action;
      // Bets and raises stay out: `heroMove` rounds their size to what the button shows, so their
      // chips could differ from the record.
      const isWithoutSize = ['fold', 'check', 'call'].includes(action.type);
      return isWithoutSize ? { hand, index, street: entry.street, action: { amount, ...action } } : [];
    }),
  );
  // Without this an empty list would pass, since the loop would then check nothing.
  expect(answers.length).toBeGreaterThan(100);
  for (const { hand, index, street, action } of answers) {
    // The script stops just before the hero's own action, so the betting is what he saw when he
    // decided.
    const betting = liveBetting(hand, hand.actionScript.slice(0, index));
    const { entry } = heroMove(betting, { text: action.type, sizeBB: null }, street);
    expect(entry.action.type).toBe(action.type);
    for (const part of ['amount', 'chipsInFront', 'chips', 'chipsAfter', 'pot', 'potAfter'] as const) {
      expect(entry.action[part], part).toBeCloseTo(action[part]!, 5);
    }
  }
});

const seat = (pos: string, chips: number, hero = false) => ({ pos, chips, hero }) as PlayerChipsEntry;
/**
 * `chipsInFront` is the player's total on this street and `chipsAfter` what he has left.
 * `liveBetting` works from these two and doesn't read `chips`, so 0 will do.
 */
const does = (
  playerIndex: number,
  type: string,
  chipsInFront: number,
  chipsAfter: number,
  street: ScriptAction['street'] = 'flop',
): ActionScriptEntry => ({ street, playerIndex, action: { type, chipsInFront, chips: 0, chipsAfter } });
const flop: ActionScriptEntry = { isNewStreet: true, street: 'flop' };

// What he faces is the difference to his own chips in front: a raise to 90 over his 30 leaves 60
// chips, or 6 big blinds. It isn't capped by his stack, so 20 chips against a bet of 25 still face
// 2.5.
test.each<[string, number, ActionScriptEntry[], facing: number, string[]]>([
  [
    'he bets after the check',
    975,
    [does(0, 'check', 0, 975), does(1, 'bet', 25, 950)],
    2.5,
    ['Call', 'Fold', 'Raise 0'],
  ],
  ['he raises the bet', 975, [does(0, 'bet', 30, 945), does(1, 'raise', 90, 885)], 6, ['Call', 'Fold', 'Raise 0']],
  [
    'a new street',
    975,
    [does(1, 'bet', 25, 950), does(0, 'call', 25, 950), { isNewStreet: true, street: 'turn' }],
    0,
    ['Check', 'Bet 0'],
  ],
  ['he is all-in', 975, [does(0, 'check', 0, 975), does(1, 'bet', 975, 0)], 97.5, ['Call', 'Fold']],
  ['the bet is all that the hero has', 20, [does(1, 'bet', 25, 950)], 2.5, ['Call', 'Fold']],
])('%s', (_name, chips, script, facing, actions) => {
  const betting = liveBetting({ header: { bb: 10 }, playerChips: [seat('BB', chips, true), seat('BTN', 975)] }, [
    flop,
    ...script,
  ]);
  expect([facingBetBBOf(betting), legalDrillActions(betting)]).toEqual([facing, actions]);
});

// With 1942 chips the stack is 194.2 big blinds, shown as 194, so the answer 194 means everything.
// After a bet of 30 and a raise to 90 the last step was 60, so the least raise goes to 150 chips,
// or 15.
test.each<[string, stack: number, ActionScriptEntry[], HeroAnswer, object, allin: boolean]>([
  ['a size is sent as it is shown', 975, [], { text: 'Bet 23.45', sizeBB: 2.345 }, { type: 'bet', bbSize: 2.3 }, false],
  ['from 100 on without decimals', 3000, [], { text: 'Bet 1506', sizeBB: 150.6 }, { type: 'bet', bbSize: 151 }, false],
  ['rounding leaves nothing behind', 1942, [], { text: 'Bet 1940', sizeBB: 194 }, { type: 'bet', bbSize: 194.2 }, true],
  [
    'nor does what he had bet before',
    975,
    [does(0, 'bet', 30, 945), does(1, 'raise', 90, 5000)],
    { text: 'Raise 975', sizeBB: 97.5 },
    { type: 'raise', bbSize: 97.5 },
    true,
  ],
  [
    'too small a raise is the least one',
    975,
    [does(0, 'bet', 30, 945), does(1, 'raise', 90, 5000)],
    { text: 'Raise 100', sizeBB: 10 },
    { type: 'raise', bbSize: 15 },
    false,
  ],
  ['a call has no size', 200, [does(1, 'bet', 250, 5000)], { text: 'Call', sizeBB: null }, { type: 'call' }, true],
])('%s', (_name, stack, script, answer, request, allin) => {
  const hand = { header: { bb: 10 }, playerChips: [seat('BB', stack, true), seat('BTN', 5090)] };
  const move = heroMove(liveBetting(hand, [flop, ...script]), answer, 'flop');
  expect([move.request, move.entry.action.allin]).toEqual([request, allin]);
});
