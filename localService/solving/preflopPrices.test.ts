import { expect, test } from 'vitest';
import { POSITIONS, seatName } from '../../handHistory/positions';
import { handGridNames } from '../../poker/startingHands';
import { allInSpotAt } from '../../study/allIn/allInSpot';
import { preflopAdvice } from '../../study/preflopAdvice';
import { readShortHand } from '../../testing/shortHand';
import { allInWork } from './allIns';

type Price = { raiseBb: number; anteBb: number };
const PRICES: Price[] = [2, 2.5, 3, 4].flatMap(raiseBb => [0, 1].map(anteBb => ({ raiseBb, anteBb })));

/** In the order of play before the flop. */
function seatsOf(players: number): string[] {
  const [first = '', second = '', ...others] = POSITIONS[players]!.map(seatName);
  return players === 2 ? [second, first] : [...others, first, second];
}

/** What the big blind is told to do with each hand when somebody opens. */
function headlinesAt({ raiseBb, anteBb }: Price, players: number, stackBb: number, opener: string): string[] {
  const seats = seatsOf(players);
  const hand = readShortHand({
    seats,
    hero: 'BB',
    cards: 'AhKd',
    preflop: seats.map(seat => `${seat} ${seat === opener ? `r${raiseBb}` : 'f'}`).join(', '),
    stacks: { ...Object.fromEntries(seats.map(seat => [seat, stackBb])), BB: stackBb + anteBb },
    anteBb,
  });
  const turn = hand.actionScript.findLastIndex(entry => !entry.isNewStreet && entry.action.type === 'fold');
  const spot = allInSpotAt(hand, turn);
  const allIn = spot && allInWork.answerAllIn(spot);
  return handGridNames.map(handClass => preflopAdvice(hand, turn, allIn, handClass)!.headline);
}

/** 0 for a hand that is played, 1 for a fold, and what lies between where it is close. */
const foldOf = (headline: string) =>
  / or /.test(headline) ? Number(/fold/i.test(headline)) / 2 : Number(/^fold|charts fold|loses/i.test(headline));

test.each([
  [2, 'SB'],
  [6, 'BTN'],
  [6, 'SB'],
  [9, 'UTG'],
])('%s players, %s opens: who pays less for a call never folds more', (players, opener) => {
  for (const stackBb of [10, 15, 30, 100, 200]) {
    const told = PRICES.map(price => ({ ...price, headlines: headlinesAt(price, players, stackBb, opener) }));
    for (const cheap of told) {
      const dearer = told.filter(({ raiseBb, anteBb }) => raiseBb >= cheap.raiseBb && anteBb <= cheap.anteBb);
      const wrong = dearer.flatMap(({ headlines }) =>
        headlines.flatMap((headline, hand) => {
          // There is more to win for an all-in.
          const isOther = /^an all-in .* wins 0|^it's close/i.test(headline);
          const cheaply = cheap.headlines[hand]!;
          return foldOf(cheaply) > foldOf(headline) && !isOther ? `${cheaply}, but then: ${headline}` : [];
        }),
      );
      expect(wrong, `${stackBb}bb, ${cheap.raiseBb}bb, ante ${cheap.anteBb}bb`).toEqual([]);
    }
    // A raise to 4bb is answered with clearly fewer hands than one to 2bb.
    const [least, most] = [told[1]!, told.at(-2)!].map(
      ({ headlines }) => headlines.filter(one => foldOf(one) === 1).length,
    );
    expect(most! - least!, `${stackBb}bb`).toBeGreaterThan(15);
  }
});
