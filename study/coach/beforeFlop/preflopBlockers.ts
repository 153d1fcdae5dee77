/*
 * Answers whether the player's own two cards make strong hands rarer. It counts the combos of each
 * hand twice, with no card dead and with his two dead, and reports those that shrink. If there was
 * a raise before him, it adds what share of the raiser's weighted range those strong hands make
 * up.
 */
import { sumOf } from '../../../figures/sums';
import type { Card } from '../../../poker/cards';
import { liveCombosOfClass } from '../../../poker/startingHands';
import { allOf, countOf } from '../../../words/forms';
import { theSeat } from '../../seatLabels';
import { asPocketPair } from '../question/holdings';
import { classesOf } from './preflopClasses';
import { lastRaise, type PreflopFacts, shareHeld } from './preflopWorth';

const STRONG = ['AA', 'KK', 'QQ', 'AK'];

/** "Does it matter that I hold an ace, has he less AA and AK?" Which strong hands the player's own cards make rarer. */
export function preflopBlockers({ hand, decision, question }: Omit<PreflopFacts, 'charts' | 'equities'>): string {
  const { card1, card2 } = hand.preflopSummary.cards!;
  const own = [card1, card2];
  // An empty dead list gives the full count: holding one ace, AA falls from 6 combos to 3, while
  // KK keeps its 6 and is left out.
  const waysOf = (name: string, dead: readonly Card[]) =>
    sumOf(classesOf(name), handClass => liveCombosOfClass(handClass, dead).length);
  // "AK" and "QQ", but no kind of hand and no single combo.
  const named = question.holdings.map(asPocketPair).filter(holding => holding.length < 4);
  const names = [...new Set([...STRONG, ...named])];
  const fewer = names.flatMap(name => {
    const [all, left] = [waysOf(name, []), waysOf(name, own)];
    return left < all ? `${countOf(left, 'combo')} of ${name} and not ${all}` : [];
  });
  const raise = lastRaise({ hand, decision });
  // Needs a raise, so it is called only behind the check on those. It measures the four STRONG
  // hands alone, even when the question named another.
  const shareBeside = (dead: readonly Card[]) =>
    Math.round(shareHeld(raise!.weights, STRONG.flatMap(classesOf), dead) * 100);
  const those = raise && `of the hands with which ${theSeat(raise.seat)} ${raise.verb}`;
  if (fewer.length === 0) {
    const share = those && `${allOf(STRONG)} are ${shareBeside(own)}% ${those}.`;
    return [`**No.** Your cards make none of ${allOf(names)} rarer.`, share].filter(Boolean).join(' ');
  }
  const share = those && `So ${allOf(STRONG)} are ${shareBeside(own)}% ${those}, and not ${shareBeside([])}%.`;
  return [
    `**Yes, a little.** With your cards ${raise ? 'he' : 'somebody else'} can have ${allOf(fewer)}.`,
    share,
    'That speaks most for a raise as a bluff, and less for a call.',
  ]
    .filter(Boolean)
    .join(' ');
}
