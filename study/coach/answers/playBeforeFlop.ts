import { capitalized, eitherOf } from '../../../words/forms';
import { allInSentence } from '../../allIn/allInWords';
import { deepJamAt } from '../../allIn/deepJam';
import { infinitiveWords, nounWords, playedKind, yourWords } from '../../playWords';
import { beyondCharts } from '../../preflop/beyondCharts';
import type { PreflopVerdict } from '../../preflop/mistake';
import { chartAdvice, judgePreflop, preflopAdvice } from '../../preflopAdvice';
import { neededEquity } from '../../price/potOdds';
import type { Asked } from '../question/asked';
import { kindOf } from '../question/deeds';
import { classesMeant, type PreflopSpot, RAISES } from '../spot/preflopSpot';
import { winsAgainstRaise } from './hisHandsBeforeFlop';
import { linesOf } from './lines';
import { priceWords } from './priceWords';

/** What the charts play there, or what an all-in is worth, and whether the play that is named is right. */
export function playBeforeFlop(spot: PreflopSpot, asked: Asked): string {
  const { hand, play, allIn, charts, isPlayed, ownClass } = spot;
  const told = classesMeant(asked, spot).flatMap(handClass => {
    // Who has gone all-in with one hand needn't do so with others.
    const isOpen = handClass !== ownClass && play.action.allin;
    const known = allIn && isOpen ? { ...allIn, isOnlyChoice: false } : allIn;
    if (isPlayed) return preflopAdvice(hand, play.actionIndex, known, handClass) ?? [];
    return charts ? chartAdvice(charts, handClass) : [];
  });
  const [first] = told;
  if (!first) return `The charts don't know this spot. ${priceWords(play.input.potOdds)}`;
  const named = asked.plays.map(deed => ({
    kind: deed === 'bet' ? 'raise' : kindOf(deed),
    name: `${capitalized(nounWords((/^\d-bet$/.test(deed) && RAISES[spot.raises]) || deed))} with ${first.handClass}`,
  }));
  const played = { kind: playedKind(play.action), name: yourWords(play.row.played) };
  const isOfPlayed = isPlayed && asked.isPast && first.handClass === ownClass && play.row.played !== '';
  // "Was the raise right?" An all-in is one, too.
  const isSame = named.every(({ kind }) => kind === played.kind || kind === play.action.type);
  const verdicts = (isOfPlayed && isSame ? [played] : named).flatMap(({ kind, name }) => {
    const verdict = judgePreflop(first, kind);
    // The last raise is mostly all-in.
    const others = first.plays.filter(one => one !== kind && !(kind === 'all-in' && one === 'raise')).map(nounWords);
    if (verdict === 'right' && others.length > 0)
      return { verdict, words: `**${name} is as good** as ${eitherOf(others)}.` };
    return verdict ? { verdict, words: VERDICTS[verdict](name, first.play) } : [];
  });
  // "Raise or call?" needs no word on the other one, nor the same said twice.
  const right = verdicts.filter(({ verdict }) => verdict === 'right').slice(0, 1);
  const isOfJam = asked.plays.includes('all-in') && !first.allIn && right.length === 0;
  const jam = isOfJam ? (allIn ?? deepJamAt(hand, play.actionIndex, spot.equities)) : null;
  return linesOf(
    (isOfPlayed && isSame && play.row.verdict) ||
      (right.length > 0 ? right : verdicts).map(({ words }) => words).join(' ') ||
      told.map(({ headline }) => `**${headline}.**`).join(' '),
    told.map(({ sentence }) => sentence).join(' '),
    // Why it is so hangs on what he raises with. Bets to come make a call dearer than its price.
    asked.subject === 'comparison' &&
      first.charts &&
      spot.raises > 0 &&
      [
        winsAgainstRaise(spot),
        first.plays.includes('fold') && 'A call needs more than its price while bets can still come.',
      ]
        .filter(Boolean)
        .join(' '),
    jam && allInSentence(jam, first.handClass),
    // Nobody has compared a call with an all-in, but its price is known.
    first.allIn?.canCall &&
      (beyondCharts(hand, play.actionIndex, first.handClass)?.reason ?? neededEquity(play.input.potOdds)),
  );
}

const VERDICTS: Record<PreflopVerdict, (name: string, better: string) => string> = {
  right: name => `**${name} is right.**`,
  seldom: (name, better) => `**${name} is fine, too:** mostly ${better}.`,
  limp: name => `**${name} is fine, too:** it costs half a blind, and one player is left.`,
  mistake: (name, better) =>
    `**Rather ${infinitiveWords(better)}:** ${name[0]!.toLowerCase()}${name.slice(1)} isn't best.`,
};
