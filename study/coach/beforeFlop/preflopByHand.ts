import { sumOf } from '../../../figures/sums';
import type { HandRecord } from '../../../handHistory/handRecord';
import { CHART_SETTING } from '../../../poker/preflopCharts';
import { capitalized } from '../../../words/forms';
import { inBb } from '../../commentRules';
import { pastWords } from '../../playWords';
import { chartAdvice, type PreflopAdvice } from '../../preflop/advice';
import type { PlayedChart } from '../../preflop/chartAtTable';
import { mixWords, playedMix, playName } from '../../preflop/chartPlays';
import { isPreflopMistake } from '../../preflop/mistake';
import { neededEquity } from '../../price/potOdds';
import type { AskedDecision } from '../decisionSpot';
import { percent } from '../mix';
import { allInBb } from '../ownBet';
import type { AskedSubject, CoachQuestion } from '../question/coachQuestion';
import { openWorthWords } from './openWorth';
import { foldedPercent, nameOfPlay, RAISES, shareOfPlay } from './preflopRanges';
import { sizeReason, usualRaise, usualSize } from './preflopSizes';
import { equityWords, foldsToRaise, type PreflopFacts, priceReason, whyNotRaise } from './preflopWorth';

/** "Can I just shove over his raise?" Where a usual raise takes most of the chips, the charts mean that by it. */
export function isJamAsked(
  { subject, actions, condition }: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
  isValued: boolean,
): boolean {
  // "My husband would have put it all in. Was he right?" judges what was not played.
  const isOfOther = (subject === 'verdict' || subject === 'mistakes') && !decision.action.allin;
  const isAsked = subject === 'choice' || subject === 'comparison' || isOfOther;
  const isPossible = decision.input.stack_bb > 0 && (isValued || !usualRaise(hand, decision)?.isMost);
  return isAsked && actions.join() === 'all-in' && !condition && isPossible;
}

/** "Was the shove ok?" With many chips behind it wins a small pot, and is called by what beats it. */
export function jamVerdict(
  hand: HandRecord,
  decision: AskedDecision,
  charts: PlayedChart | null,
  [handClass]: readonly string[],
  lead = 'No',
): string {
  const { potBB: potBb } = decision.input.potOdds;
  const riskBb = allInBb(hand, decision);
  // Kings win less often when they are called: aces are a good part of what calls.
  const called = handClass === 'AA' ? ': called, it wins some four times in five' : '';
  const callers = NEVER_BEHIND.includes(handClass!)
    ? `. With such a hand you want calls, and a smaller raise gets more of them${called}`
    : ', and mostly stronger hands call it';
  const usual = charts && handClass ? ` ${adviceWith(charts, handClass).sentence}` : '';
  return `**${lead}.** You risk ${inBb(riskBb)} for a pot of ${inBb(potBb)}. An all-in as large as that has to work ${percent(riskBb / (riskBb + potBb))} of the time, or to win when it is called${callers}.${usual}`;
}

const NEVER_BEHIND: readonly string[] = ['AA', 'KK'];

/** With few chips the charts for more of them are all that there is for a small raise. */
export function openVerdict(share: number, handClass: string, subject: AskedSubject): string {
  const lead =
    subject === 'choice'
      ? share > 0.5
        ? 'Raise'
        : 'Fold'
      : share < 0.25
        ? 'No'
        : subject === 'mistakes'
          ? 'No mistake'
          : 'Yes';
  return `**${lead}.** With ${handClass} the charts for ${CHART_SETTING.stackBb}bb raise ${percent(share)} of the time, and ${lead === 'Fold' ? 'an all-in wins nothing' : 'with fewer chips the worst of these hands are given up'}.`;
}

export const inAnswer = ({ verdict, sentence }: PreflopAdvice) => (verdict ? `**${verdict}.** ${sentence}` : sentence);

export const adviceWith = (charts: PlayedChart, handClass: string) => chartAdvice(charts, handClass, []);

/** What is done with a hand. */
export const BY_HAND: Partial<Record<AskedSubject, (facts: PreflopFacts, handClass: string) => string>> = {
  choice: (facts, handClass) => {
    const { charts, question } = facts;
    const advice = inAnswer(adviceWith(charts, handClass));
    const raises = playedMix(charts, handClass).some(({ play }) => play !== 'call' && play !== 'fold');
    // "Jam or 4-bet small?"
    const isOfSize = question.size !== null || question.actions.includes('all-in');
    const either = question.actions.length > 1 ? mixedWords(charts, handClass) : null;
    return [advice, isOfSize && raises && usualSize(facts), either].filter(Boolean).join(' ');
  },

  frequency: ({ charts, question }, handClass) => {
    const mix = playedMix(charts, handClass);
    const shares = question.actions.map(type => {
      const share = shareOfPlay(charts, handClass, type);
      return `With ${handClass} the charts ${nameOfPlay(charts, type)} **${share}%** of the time.`;
    });
    if (shares.length === 0) return adviceWith(charts, handClass).sentence;
    // "How often do I end up folding when he 3-bets?" can be about all that he has opened.
    const isOfAll = question.holdings.length === 0 && question.actions.includes('fold');
    const all = isOfAll && `Of all the hands that get there, they fold **${foldedPercent(charts)}%**.`;
    // "Is it always a call?" If not, what else?
    const others = mix.length > shares.length && `All that they do with it: ${mixWords(mix)}.`;
    return [...shares, others, all].filter(Boolean).join(' ');
  },

  options: ({ charts }, handClass) =>
    [
      `| With ${handClass} | How often |`,
      '|---|---|',
      ...playedMix(charts, handClass).map(({ play, percent }) => `| ${capitalized(play)} | ${percent}% |`),
    ].join('\n'),

  /** "Was my open right?" */
  verdict: ({ charts, decision }, handClass) => {
    const { verdict, sentence } = adviceWith(charts, handClass);
    const played = decision.action.type === 'raise' ? playName(charts.spot.family, 'raise') : decision.action.type;
    const percent = sumOf(playedMix(charts, handClass), ({ play, percent }) => (play === played ? percent : 0));
    // What the charts do now and then is neither. And where they are only the nearest, they advise and don't blame.
    const lead = verdict!
      .toLowerCase()
      .split(/, | or /)
      .includes(played)
      ? 'Yes'
      : isPreflopMistake(charts, handClass, decision.action.type)
        ? 'No'
        : percent === 0
          ? `Rather ${verdict!.toLowerCase()}`
          : verdict;
    return `**${lead}.** ${sentence}`;
  },

  review: ({ charts, decision }, handClass) => {
    const { sentence, ranges } = adviceWith(charts, handClass);
    return [decision.row.played && `You ${pastWords(decision.row.played)}.`, sentence, ranges]
      .filter(Boolean)
      .join(' ');
  },
};

/** "Was folding a mistake?" */
BY_HAND.mistakes = (facts, handClass) => {
  const { hand, decision, charts } = facts;
  const verdict = BY_HAND.verdict!(facts, handClass);
  const isRaiseOrFold = charts.versus === null && decision.action.type !== 'call';
  const cost =
    (isRaiseOrFold && openWorthWords(hand, decision, charts, handClass)) || "What it cost, the charts don't tell.";
  return verdict.startsWith('**No.**')
    ? `${verdict.replace('**No.**', '**A mistake.**')} ${cost}`
    : verdict.replace('**Yes.**', '**No mistake.**');
};

BY_HAND.sizing = (facts, handClass) =>
  [usualSize(facts), sizeReason(facts), adviceWith(facts.charts, handClass).sentence].filter(Boolean).join(' ');

/** "Why not always 3-bet?" Nobody would mix what isn't as good. What decides then is how the others play. */
export function mixedWords(charts: PlayedChart, handClass: string): string | null {
  const plays = playedMix(charts, handClass).flatMap(({ play, percent }) => (percent >= 25 ? play : []));
  if (plays.length < 2) return null;
  const raise = plays.find(play => play !== 'call' && play !== 'fold');
  const other = plays.includes('call') ? 'call' : 'fold';
  const others = charts.versus === null ? 'those behind you fold' : 'he folds';
  const rule = raise
    ? `${capitalized(raise)} if ${others} a lot to it, and ${other} if not.`
    : 'Call if he raises with many hands, and fold if with few.';
  return `What they mix is worth about the same. ${rule}`;
}

/** "Why?" and "Is a fold too nitty?" The charts have no reasons, but figures speak for them. */
BY_HAND.comparison = (facts, handClass) => {
  const { hand, decision, charts, question } = facts;
  const missed = question.actions.filter(type => shareOfPlay(charts, handClass, type) === 0);
  const never = missed.find(type => RAISES.includes(type)) ?? missed[0];
  const lead = never
    ? `**The charts never ${nameOfPlay(charts, never)} ${handClass} here.** They ${mixWords(playedMix(charts, handClass))} of the time.`
    : inAnswer(adviceWith(charts, handClass));
  // "50 50? Which one do I pick?"
  const either = question.actions.length === 0 && mixedWords(charts, handClass);
  if (either) return `${lead} ${either}`;
  const isRaiseMissed = question.actions.some(type => RAISES.includes(type)) && !!never;
  const worth = charts.versus === null && openWorthWords(hand, decision, charts, handClass);
  if (worth) return [lead, worth, foldsToRaise(facts, handClass)].filter(Boolean).join(' ');
  const price = priceReason(facts, handClass);
  const folds = isRaiseMissed ? whyNotRaise(facts, handClass) : foldsToRaise(facts, handClass);
  const unknown = price || folds ? null : 'The charts tell what is played, and not why.';
  const reasons = [mixedWords(charts, handClass), unknown, equityWords(facts, handClass), price, folds];
  return `${lead}\n\n${reasons.filter(Boolean).join(' ')}`;
};

/** "I only need to put in 5.5 more, isn't that cheap?" */
BY_HAND.callWorth = (facts, handClass) => {
  // "How much do I win with AK here?" Nobody has raised, so there is no call.
  if (facts.charts.versus === null) return BY_HAND.comparison!(facts, handClass);
  const price = priceReason(facts, handClass) ?? neededEquity(facts.decision.input.potOdds);
  return [BY_HAND.choice!(facts, handClass), price].filter(Boolean).join(' ');
};

/** "Is it a coin flip?", "Is my hand any good?" */
BY_HAND.equity = (facts, handClass) => {
  const { sentence } = adviceWith(facts.charts, handClass);
  return `${equityWords(facts, handClass) ?? `The charts don't tell how often ${handClass} wins.`} ${sentence}`;
};

BY_HAND.impliedOdds = BY_HAND.choice;
