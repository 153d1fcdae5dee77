import { capitalized } from '../../../words/forms';
import { allInSentence } from '../../allIn/allInWords';
import { deepJamAt } from '../../allIn/deepJam';
import { inBb } from '../../commentRules';
import { nounWords, yourWords } from '../../playWords';
import { beyondCharts } from '../../preflop/beyondCharts';
import { chartAdvice, isAllInQuestion, preflopAdvice } from '../../preflopAdvice';
import { neededEquity } from '../../price/potOdds';
import type { Asked } from '../question/asked';
import { classesMeant, type PreflopSpot, RAISES } from '../spot/preflopSpot';
import { linesOf } from './lines';
import { priceWords } from './priceWords';

/** What the charts play there, or what an all-in is worth, and whether the play that is named is right. */
export function playBeforeFlop(spot: PreflopSpot, asked: Asked): string {
  const { hand, play, allIn, charts, isPlayed, ownClass } = spot;
  const told = classesMeant(asked, spot).flatMap(handClass => {
    const advice = isPlayed
      ? preflopAdvice(hand, play.actionIndex, allIn, handClass)
      : charts && chartAdvice(charts, handClass);
    if (!advice) return [];
    // Beside an all-in that the player has made, a call of his other hands is nowhere compared.
    const isOfJam = allIn?.play === 'all-in' && advice.play === 'fold' && handClass !== ownClass;
    const call = isOfJam ? beyondCharts(hand, play.actionIndex, handClass) : null;
    return call?.play === 'call' && call.callWinsBb > 0
      ? { handClass, play: 'call', headline: `Call with ${handClass}`, sentence: call.reason }
      : { ...advice, handClass };
  });
  const [first] = told;
  if (!first) return `The charts don't know this spot. ${priceWords(play.input.potOdds)}`;
  const isOfPlayed = isPlayed && asked.isPast && first.handClass === ownClass && play.row.played !== '';
  const isJudged = isOfPlayed && asked.plays.every(deed => chartPlayOf(deed) === play.action.type);
  const verdicts = isJudged
    ? [
        verdictBefore(
          spot,
          first,
          play.action.allin && play.action.type === 'raise' ? 'all-in' : play.action.type,
          yourWords(play.row.played),
        ),
      ]
    : asked.plays.map(named => {
        const deed = named === 'bet' ? 'raise' : named;
        return verdictBefore(spot, first, deed, `${capitalized(nounWords(deed))} with ${first.handClass}`);
      });
  const jam = !allIn && asked.plays.includes('all-in') ? deepJamAt(hand, play.actionIndex, spot.equities) : null;
  const isOfCall = allIn?.play === 'all-in' && (asked.plays.includes('call') || first.play === 'fold');
  const call = isOfCall ? callWords(spot, first.handClass) : '';
  const reasons = told.map(({ sentence }) => sentence).join(' ');
  // "Raise or call?" needs no word on the other one.
  const right = verdicts.filter(verdict => verdict.endsWith('is right.**'));
  return linesOf(
    (right.length > 0 ? right : verdicts.filter(Boolean)).join(' ') ||
      told.map(({ headline }) => `**${headline}.**`).join(' '),
    call,
    !call.includes(reasons) && reasons,
    jam && allInSentence(jam, first.handClass),
    !charts && !told.some(({ sentence }) => /needs/.test(sentence)) && neededEquity(play.input.potOdds),
  );
}

/** What a call is worth where the advice is about an all-in. */
function callWords({ hand, play }: PreflopSpot, handClass: string): string {
  const call = beyondCharts(hand, play.actionIndex, handClass);
  if (!call) return '';
  return call.play === 'fold' || call.callWinsBb <= 0
    ? `**Don't call.** ${call.reason}`
    : 'By its price, a call is fine, too.';
}

/** Nobody goes all-in with deeper stacks before there are three raises. */
const DEEP_BB = 120;
/** What shows as more than nothing. */
const LEAST_GAIN_BB = 0.1;
/** What the charts do so often is no mistake. */
const OFTEN = 0.2;

type Advice = { handClass: string; headline: string; play: string | null };

/** Whether a play before the flop is right. Empty where it's close, or nobody knows. */
function verdictBefore(spot: PreflopSpot, { handClass, headline, play }: Advice, deed: string, name: string): string {
  if (/close/.test(headline) || !play) return '';
  const { allIn, charts, raises } = spot;
  const isTooMuch = deed === 'all-in' && !allIn && (raises < 3 || spot.play.input.stack_bb > DEEP_BB);
  const isAllIn = (one: string) => one === 'all-in' || one === RAISES[3];
  const jamBb = allIn?.play === 'all-in' ? (allIn.hands[handClass]!.evBb ?? 0) : 0;
  if (deed === 'all-in' && play !== 'all-in' && jamBb >= LEAST_GAIN_BB)
    return `**${name} is fine, too:** it wins ${inBb(jamBb)} more than a fold.${play.includes('raise') ? ' A small raise risks less.' : ''}`;
  // Nobody has compared a smaller raise with an all-in that is right.
  if (play === 'all-in' && allIn && deed !== 'all-in' && chartPlayOf(deed) === 'raise') return '';
  const isBest = play
    .split(/, | or /)
    .some(one => chartPlayOf(one) === chartPlayOf(deed) && (deed !== 'all-in' || isAllIn(one)));
  if (isBest && !isTooMuch) return `**${name} is right.**`;
  if (isLimpOfSmallBlind(spot, deed)) return `**${name} is fine, too:** it costs half a blind, and one player is left.`;
  const isOfAllIn = isAllInQuestion(allIn, charts, handClass);
  // Nobody has reckoned what a call wins beside it.
  if (isOfAllIn && allIn.play === 'all-in' && allIn.versus && chartPlayOf(deed) === 'call') return '';
  const share = charts?.hands[handClass]?.[chartPlayOf(deed)] ?? 0;
  return !isOfAllIn && deed !== 'all-in' && share >= OFTEN
    ? `**${name} is fine, too:** mostly ${play}.`
    : `**Rather ${play}:** ${name[0]!.toLowerCase()}${name.slice(1)} isn't best.`;
}

/** The charts only raise or fold there, but many good players limp. */
const isLimpOfSmallBlind = ({ raises, own, hand, allIn }: PreflopSpot, deed: string) =>
  raises === 0 &&
  !allIn?.isOnlyChoice &&
  (own.name === 'SB' || hand.playerChips.length === 2) &&
  chartPlayOf(deed) === 'call';

const chartPlayOf = (deed: string): 'raise' | 'call' | 'fold' => {
  if (deed === 'fold') return 'fold';
  return ['call', 'limp', 'check'].includes(deed) ? 'call' : 'raise';
};
