/*
 * Deals hands at each cash place and turns the shares of every spot into one sorted string. The
 * spot then becomes a hand record with its last decision open, from which the advice, the coach's
 * answer and the chart must each give that same string.
 */
import { expect, test } from 'vitest';
import { answerParts } from '../study/coach/answerParts';
import { readQuestions } from '../study/coach/readQuestions';
import { solvedAnalysis } from '../study/handAnalysis';
import { heroDecisions } from '../study/heroDecisions';
import { withOpenDecision } from '../study/openDecision';
import { preflopAdvice } from '../study/preflop/advice';
import { chartDecision } from '../study/preflop/chartDecision';
import { dealPreflopSpot, PREFLOP_PLACES } from './preflopSpots';
import { spotRecordOf } from './spotHand';

const CASH = PREFLOP_PLACES.filter(({ gameType }) => gameType === 'cash');
const QUESTION = readQuestions('What should I do?');
/**
 * Indexed by the number of raises already made: none is an open of one's own, two means facing a
 * 3-bet.
 */
const DECISIONS = ['rfi', 'open', '3bet', '4bet'] as const;

/** "call 50%, fold 50%" in one order */
const sorted = (shares: readonly string[]) => shares.toSorted().join(', ');

test('drill, comment, coach and range panel give a hand the same shares', () => {
  for (const place of CASH) {
    // Five fixed draws for each place, from 0 to 0.84, so a failure comes back on the next run.
    for (let chance = 0; chance < 1; chance += 0.21) {
      const spot = { ...dealPreflopSpot(place, null, () => chance), _id: '1' };
      const handClass = spot.handFeatures.handNotation;
      const told = `${place.scenario} ${place.hero} ${place.villain} ${handClass}`;
      const canRaise = spot.comboStrategy.topActions.some(({ action }) => action.startsWith('raise'));
      // The raise is listed even at 0%, so this holds for any hand dealt.
      expect(canRaise, told).toBe(place.scenario !== 'FLAT_VS_4BET');
      // Plays at 0% are dropped and sizes cut off: "raise 250" at 40 becomes "raise 40%".
      const drilled = sorted(
        spot.comboStrategy.topActions
          .filter(({ freq }) => freq! > 0)
          .map(({ action, freq }) => `${action.replace(/ .*/, '')} ${Math.round(freq!)}%`),
      );

      const hand = withOpenDecision(spotRecordOf(spot), 'preflop');
      const decisions = heroDecisions(hand);
      const { sentence } = preflopAdvice(hand, decisions.at(-1)!.actionIndex)!;
      // Sentences may say "3-bet 40%" where the drill has "raise 40%".
      const sharesIn = (text: string) =>
        sorted((text.match(/[\w-]+ \d+%/g) ?? []).map(share => share.replace(/^\d-bet/, 'raise')));
      expect(sharesIn(sentence), told).toBe(drilled);

      const [answer] = answerParts(QUESTION, hand, solvedAnalysis(hand, []), decisions.length - 1);
      expect(sharesIn((answer as { text: string }).text), told).toBe(drilled);

      const raises = hand.actionScript.filter(entry => !entry.isNewStreet && entry.action.type === 'raise');
      const chart = chartDecision({
        decision: DECISIONS[raises.length]!,
        position: place.hero,
        versus: raises.length > 0 ? place.villain! : undefined,
      })!;
      const { weight, ...plays } = chart.hands[handClass]!;
      // Shares count against the part of the hand that gets here: a call of 0.25 at weight 0.5 is
      // 50%.
      const shown = Object.entries(plays).map(([play, share]) => `${play} ${Math.round((share / weight) * 100)}%`);
      expect(sorted(shown), told).toBe(drilled);
    }
  }
});
