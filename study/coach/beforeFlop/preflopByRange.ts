/*
 * Answers questions about whole ranges with finished sentences, through a table that is keyed by
 * the asked subject and takes the facts of one decision. Entries reach each other through this
 * table: a question about replies can end at the opponent's range, and the duel of ranges closes
 * with the words on who is ahead, so removing an entry breaks those that call it. Shares are of
 * all deals, except the folded figure, which is of the hands that get there. `positionWords` looks
 * up further charts to compare seats.
 */
import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';
import type { ClassWeights } from '../../../poker/rangeText';
import { eitherOf } from '../../../words/forms';
import { shareOfDeals } from '../../preflop/chartReading';
import { theSeat } from '../../seatLabels';
import { opponentIn } from '../decisionSpot';
import { heldByAnyone } from '../kindAnswers';
import type { AskedSubject } from '../question/coachQuestion';
import { chartsAsked } from './preflopCharts';
import { classesOf, ownClass } from './preflopClasses';
import {
  dealsWords,
  foldedPercent,
  percentOfDeals,
  place,
  RAISES,
  rangesOf,
  rangeWords,
  whoPlays,
} from './preflopRanges';
import { allFoldWords, answersToRaise, crushedWords, heldWords, lastRaise, type PreflopFacts } from './preflopWorth';
import { earnsFrom } from './raiseRisk';

/** What is done with all hands, and by the others. */
export const BY_RANGE: Partial<Record<AskedSubject, (facts: PreflopFacts) => string>> = {
  preflopRange: ({ charts, question }) => rangesOf(charts, question),
  bettingRange: ({ charts, question }) => rangesOf(charts, question),

  defence: ({ charts }) => {
    if (charts.versus === null) return 'Nobody has raised yet, so there is nothing to defend against.';
    const shares = charts.plays.map(
      ({ play, weights }) => `${play} ${percentOfDeals(weights)}% (${rangeWords(weights)})`,
    );
    // Adds the exact shares and rounds once, so the total can differ from the sum of the printed
    // ones: 4.04 and 5.04 print as 4 and 5 but make 9.1.
    const all = sumOf(charts.plays, ({ weights }) => shareOfDeals(weights));
    return `${place(charts)} ${whoPlays(charts)} go on with **${roundTo(all * 100, 1)}%** of all hands and fold the rest: ${shares.join(', ')}.`;
  },

  opponentRange: facts => {
    const other = lastRaise(facts);
    // "AK" gives AKs and AKo, while "a flush draw" gives no class and so gets the whole range
    // below.
    const asked = facts.question.holdings.flatMap(classesOf);
    if (!other) return heldByAnyone(eitherOf(facts.question.holdings), asked, facts.hand, facts.decision);
    if (asked.length > 0) return heldWords(other, asked, facts.hand);
    return `${other.seat} ${other.verb} ${dealsWords(other.weights)} by the charts: ${rangeWords(other.weights)}.`;
  },

  rangeAdvantage: facts => {
    const { charts } = facts;
    const own = roundTo(sumOf(charts.plays, ({ weights }) => shareOfDeals(weights)) * 100, 1);
    const other = lastRaise(facts);
    if (!other)
      return `You are the first to come in, with ${own}% of all hands by the charts. Whose range is ahead shows against the one who answers.`;
    // Compares the rounded figures, so the verdict agrees with the numbers in the sentence: 12.4%
    // against 18.1% names the player.
    return `${other.seat} ${other.verb} ${percentOfDeals(other.weights)}% of all hands by the charts, and you go on with ${own}%. The fewer hands somebody plays, the stronger they are: ${own < percentOfDeals(other.weights) ? 'that is you' : `that is ${other.seat}`}.`;
  },

  reply: facts => {
    const { hand, decision, charts, question } = facts;
    const { actions, condition } = question;
    const opponent = opponentIn(decision.input);
    if (condition?.action === 'all-in') return `There is no chart for what ${opponent} answers to an all-in.`;
    // "Why did he raise?"
    if (!condition && charts.versus !== null && actions.some(type => RAISES.includes(type))) {
      // Without an "if", the raise is the one already made, so the range behind it is the answer
      // and not a reply to come.
      return BY_RANGE.opponentRange!(facts);
    }
    const behind = charts.versus === null && !question.preflop?.seat ? allFoldWords(hand, decision) : null;
    const isOfFolds = actions.length === 0 || actions.includes('fold');
    // `replyHands` runs through this function too with its subject unchanged, and is kept out here
    // because it wants the hands listed.
    if (behind && isOfFolds && question.subject === 'reply') return behind;
    const answers = answersToRaise(question, hand, decision);
    if (!answers) return `There is no chart for what ${opponent} answers to a raise of yours.`;
    const earned = actions.includes('fold') ? earnsFrom(hand, decision) : null;
    // "Which hands go on?"
    const listed = (weights: ClassWeights) => (question.subject === 'replyHands' ? ` (${rangeWords(weights)})` : '');
    const shares = answers.plays.map(({ play, weights }) => `${play} ${percentOfDeals(weights)}%${listed(weights)}`);
    // The two figures have different bases. If 40% of all deals get there and the plays take 10%
    // and 6%, the folded part is 1 - 16/40, so 60%.
    return `Against a raise from ${theSeat(charts.seat)}, the charts ${shares.join(' and ')} of all hands from ${theSeat(answers.seat)}, and fold the rest: **${foldedPercent(answers)}%** of what gets there.${earned ? ` ${earned}` : ''}`;
  },
};

BY_RANGE.rangeDuel = facts => {
  const { next_to_act } = facts.decision.input;
  const last = next_to_act === 'ip' ? 'you act' : `${opponentIn(facts.decision.input)} acts`;
  return [`After the flop ${last} last.`, positionWords(facts), BY_RANGE.rangeAdvantage!(facts)]
    .filter(Boolean)
    .join(' ');
};

/** "Does position matter that much?" What the charts play with and without it tells. */
function positionWords({ hand, decision, charts, question }: PreflopFacts): string | null {
  // Stays null without a raise to face, so both comparisons below are skipped and `versus!` is
  // read only where there is one.
  const { versus, seat: own } = charts;
  const verb = versus === null ? null : lastRaise({ hand, decision })?.verb;
  const shareOf = (seat: string, other: string, raises: number) => {
    const preflop = { raises, seat, versus: other, isRaised: true, isStreetNamed: false, isCalled: false };
    // Reuses the charts at hand for the spot being played, and otherwise asks as if the question
    // had named these seats. A string is the reason why there is no chart, and counts as no
    // figure.
    const there = seat === own && other === versus ? [charts] : chartsAsked({ ...question, preflop }, hand, decision);
    if (typeof there === 'string' || !there?.[0]) return null;
    return roundTo(sumOf(there[0].plays, ({ weights }) => shareOfDeals(weights)) * 100, 1);
  };
  if (verb === 'opens') {
    const [last, first] = ['BTN', 'SB'].map(seat => shareOf(seat, versus!, 1));
    return last && first
      ? `Against ${theSeat(versus!)} the charts go on with ${last}% from the BTN and ${first}% from the SB, who acts first.`
      : null;
  }
  // The BTN can't face its own 3-bet, nor the SB one from the BTN, which acts before it, so the
  // pair below would lack a side.
  if (verb !== '3-bets' || own === 'BTN' || own === 'SB') return null;
  const [before, behind] = ['BB', 'BTN'].map(other => shareOf(own, other, 2));
  return before && behind
    ? `From ${theSeat(own)} the charts go on with ${before}% of all hands against a 3-bet from the BB, who acts first after the flop, and with ${behind}% against one from the BTN, who acts last.`
    : null;
}

/** "What beats me?" */
BY_RANGE.standing = facts => {
  const raiser = lastRaise(facts);
  // `opponentRange` also copes with a missing raise, so both gaps can end there.
  if (!raiser || !facts.equities) return BY_RANGE.opponentRange!(facts);
  const those = `the hands with which ${theSeat(raiser.seat)} ${raiser.verb}`;
  return crushedWords(raiser.weights, those, ownClass(facts.hand), facts.equities);
};

/** "Which hands does he 3-bet?" asks for what he came with, "Which hands does he call?" for what is still to come. */
BY_RANGE.replyHands = facts => {
  const { actions } = facts.question;
  // An all-in isn't counted here, but `reply` still turns it into the opponent's range when a
  // raise is faced and no condition is set.
  const isPast = actions.includes('raise') || actions.includes('bet');
  return (isPast ? BY_RANGE.opponentRange! : BY_RANGE.reply!)(facts);
};
