/*
 * Holds the advice heading, its comment, the coach, the range panel, the tags and the trainer to
 * the same chart mix for each hand class. everyTeller builds one short hand for a family and its
 * seats, swaps the hero's cards for each charted class, and compares the tellers once sharesIn or
 * playsIn has brought their texts to one form. A second test goes through the trainer's cash
 * places and expects the chart played there to be unchanged.
 */
import { expect, test } from 'vitest';
import { solverChoiceOf } from '../../../drills/grading';
import { chartSeatOf, dealPreflopSpot, PREFLOP_PLACES, preflopSpots } from '../../../drills/preflopSpots';
import { spotRecordOf } from '../../../drills/spotHand';
import type { HandRecord } from '../../../handHistory/handRecord';
import type { Card } from '../../../poker/cards';
import { CHART_SEATS, type ChartScenario, type ChartSeat } from '../../../poker/preflopCharts';
import { liveCombosOfClass } from '../../../poker/startingHands';
import { buildDecisionRow } from '../../../reads/preflop/rangeRows';
import { answerBeforeFlop } from '../../../study/coach/answer';
import { studiedPlays } from '../../../study/coach/spot/studiedPlays';
import { heroDecisions } from '../../../study/heroDecisions';
import { withOpenDecision } from '../../../study/openDecision';
import { preflopTagsOf } from '../../../study/opponent/preflopTags';
import { playedChartAt } from '../../../study/preflop/chartAtTable';
import { chartDecision } from '../../../study/preflop/chartDecision';
import { CHART_FAMILIES, type ChartFamily, familyOf, readCharts } from '../../../study/preflop/chartReading';
import { commentOf, preflopAdvice } from '../../../study/preflopAdvice';
import { asked } from '../../../testing/asked';
import { readShortHand } from '../../../testing/shortHand';
import { cellTitle } from './ranges.view';

/**
 * The hero's last action in each line is the decision the family is about, which is why
 * everyTeller takes the last of the hero's decisions. In '3bet' the hero opens to 2.5, meets a
 * raise to 10 and answers with 24.
 */
const LINES: Record<ChartFamily, (seat: string, versus: string | null) => string> = {
  rfi: seat => `${seat} r2.5, BB f`,
  open: (seat, versus) => `${versus} ${versus === 'SB' ? 'r3' : 'r2.5'}, ${seat} r10`,
  '3bet': (seat, versus) => `${seat} r2.5, ${versus} r10, ${seat} r24`,
  '4bet': (seat, versus) => `${versus} r2.5, ${seat} r10, ${versus} r24, ${seat} r100`,
};
/**
 * One entry for each pair of the 169 starting hand classes, all at 0.5, so that no matchup stands
 * out in what the coach is given.
 */
const EQUITIES = new Float32Array(169 * 169).fill(0.5);

/** "call 25%, fold 50%, raise 25%": a 3-bet is a raise, and each teller has an order of its own. */
const sharesIn = (text: string) =>
  (text.match(/[\w-]+ \d+%/g) ?? [])
    .map(share => share.replace(/^\d-bet/, 'raise'))
    .toSorted()
    .join(', ');
/**
 * Keeps just the names of the plays, once each and sorted: "3-Bet or call, mostly 3-bet" becomes
 * "call, raise". Lowering the case has to come first, or "3-Bet" would slip past the pattern. A
 * text without plays gives an empty string.
 */
const playsIn = (text: string) =>
  [
    ...new Set(
      text
        .toLowerCase()
        .replaceAll(/\d-bet/g, 'raise')
        .match(/raise|call|fold/g),
    ),
  ]
    .toSorted()
    .join(', ');

/**
 * "AhKd" is split into "Ah" and "Kd". The hand passed in stays as it was, so one played hand can
 * serve each class in turn.
 */
const withCards = (hand: HandRecord, combo: string): HandRecord => {
  const cards = { card1: combo.slice(0, 2) as Card, card2: combo.slice(2) as Card };
  return { ...hand, preflopSummary: { ...hand.preflopSummary, cards } };
};

/**
 * Returns how many hand classes were compared, and 0 where these seats have no chart, so that the
 * caller can count the charts it met.
 */
function everyTeller(family: ChartFamily, seat: ChartSeat, versus: ChartSeat | null): number {
  const reading = readCharts({ family, seat, versus });
  if (!reading) return 0;
  // The aces only serve to build the hand; the line of play, and with it the decision's index, is
  // shared by the classes tested below.
  const played = readShortHand({ hero: seat, cards: 'AhAd', preflop: LINES[family](seat, versus) });
  const decision = heroDecisions(played).at(-1)!;
  const row = buildDecisionRow(
    { key: '', mode: 'decision', position: seat, decision: family },
    chartDecision({ decision: family, position: seat, versus: versus ?? undefined })!,
    100,
  );
  // An unopened pot has no villain to compare, so for 'rfi' the hero's seat alone picks the
  // places.
  const drills = PREFLOP_PLACES.filter(
    ({ gameType, scenario, hero, villain }) =>
      gameType === 'cash' &&
      familyOf(scenario as ChartScenario) === family &&
      chartSeatOf(hero) === seat &&
      (family === 'rfi' || chartSeatOf(villain!) === versus),
  ).map(place => preflopSpots(place, null));

  // A class with no reach doesn't come to this decision, so there is no mix to compare.
  const cells = Object.entries(reading.hands).filter(([, { reach }]) => reach > 0);
  for (const [handClass, { raise, call, fold }] of cells) {
    const cell = `${family} ${seat}-${versus} ${handClass}`;
    // The keys stand in alphabetical order to match the sorted output of sharesIn and playsIn;
    // another order would fail the string comparisons. A call of 0.3 and a raise of 0.7 give "call
    // 30%, raise 70%".
    const mix = Object.entries({ call, fold, raise }).filter(([, share]) => share > 0);
    const shares = mix.map(([play, share]) => `${play} ${Math.round(share * 100)}%`).join(', ');
    // One play above 0.6 is named alone, otherwise each play in the mix is. Call 0.3 with raise
    // 0.7 expects "raise", but call 0.4 with raise 0.6 expects "call, raise".
    const clear = mix.filter(([, share]) => share > 0.6);
    const plays = (clear.length > 0 ? clear : mix).map(([play]) => play).join(', ');

    // One combo stands for its whole class, as the chart's shares are given by class.
    const [combo] = liveCombosOfClass(handClass, []) as [string];
    const hand = withCards(played, combo);
    const advice = preflopAdvice(hand, decision.actionIndex)!;
    expect(playsIn(advice.headline), `heading of ${cell}`).toBe(plays);
    // Only the first line of the comment is read, so percentages further down don't count as
    // shares.
    expect(sharesIn(commentOf(advice).split('\n')[0]!), `comment on ${cell}`).toBe(shares);

    const play = studiedPlays(hand, null)[decision.snapshotIndex]!;
    const answer = answerBeforeFlop({ hand, play, allIn: null, equities: EQUITIES }, asked(), false);
    // The coach's verdict is the first bold part of its answer; plays named elsewhere in the text
    // are left out of this check.
    expect(playsIn(/\*\*(.*?)\*\*/.exec(answer)![1]!), `coach on ${cell}`).toBe(plays);
    expect(sharesIn(answer), `coach on ${cell}`).toBe(shares);

    expect(sharesIn(cellTitle(handClass, row.cells![handClass])), `range panel on ${cell}`).toBe(shares);
    const isPure = preflopTagsOf(hand, decision, 100).includes('[PREFLOP:MIX:PURE]');
    expect(isPure, `tags of ${cell}`).toBe(clear.length > 0);

    for (const { candidates, spotWith } of drills) {
      // The trainer is compared only where this very combo is among the candidates of the place.
      if (!candidates.some(dealt => dealt.combo === combo)) continue;
      const spot = { ...spotWith(combo), _id: '' };
      const actions = spot.comboStrategy.topActions.filter(({ freq }) => freq! > 0);
      // `freq` is in percent already, unlike the chart's shares, so it isn't multiplied. Only the
      // first word of an action is kept, since a size after it would part the play from its
      // percentage.
      const drilled = actions.map(({ action, freq }) => `${action.split(' ')[0]} ${Math.round(freq!)}%`).join(', ');
      expect(sharesIn(drilled), `trainer on ${cell}`).toBe(shares);
      // In a mix the trainer may settle on any one of the expected plays, so being contained in
      // the list is enough.
      expect(plays, `trainer on ${cell}`).toContain(solverChoiceOf(spot)!.action.split(' ')[0]);
    }
  }
  return cells.length;
}

test.each(CHART_FAMILIES)(
  '%s: heading, comment, coach, range panel, tags and trainer tell the same of each hand',
  family => {
    // Each seat is tried against each seat, and pairs without a chart give 0. The exact counts
    // below keep the test from passing when no charts are read at all.
    const told = CHART_SEATS.flatMap(seat =>
      (family === 'rfi' ? [null] : CHART_SEATS).map(versus => everyTeller(family, seat, versus)),
    );
    expect(told.filter(count => count > 0)).toHaveLength(family === 'rfi' ? 5 : 15);
  },
);

test('the trainer deals no price at which the charts are left', () => {
  for (const place of PREFLOP_PLACES.filter(({ gameType }) => gameType === 'cash')) {
    const record = spotRecordOf({ ...dealPreflopSpot(place, null, () => 0.5), _id: '' });
    // The decision left open is looked up as the last entry of the action script, hence the
    // `length - 1` below.
    const hand = withOpenDecision(record, 'preflop');
    const name = `${place.scenario} ${place.hero}-${place.villain}`;
    expect(playedChartAt(hand, hand.actionScript.length - 1)!.changed, name).toBeNull();
  }
});
