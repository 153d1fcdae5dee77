import type { HandRecord } from '../../../handHistory/handRecord';
import { handClassOfCombo } from '../../../poker/startingHands';
import type { CoachQuestion } from '../question/coachQuestion';
import { type Holding, OFFSUIT, SUITED } from '../question/holdings';
import { type Equities, matchWords } from './preflopWorth';

export function ownClass({ preflopSummary }: HandRecord): string {
  const { card1, card2 } = preflopSummary.cards!;
  return handClassOfCombo(card1 + card2);
}

/** "Is it a flip against QQ?", "What has 22 against AK?" */
export function matchAsked({ holdings }: CoachQuestion, hand: HandRecord, equities: Equities): string | null {
  const classes = holdings.map(holding => classesAsked({ holdings: [holding] }, hand));
  const own = ownClass(hand);
  const others = classes.flat().filter(other => other !== own);
  if (others.length === 0) return null;
  const [ones, against] = classes;
  const between = classes.length === 2 && !classes.flat().includes(own) ? ones! : [];
  return [
    ...between.flatMap(one => against!.map(other => matchWords(one, other, equities))),
    ...others.map(other => matchWords(own, other, equities)),
  ].join(' ');
}

/** The hands that the question names, or else the player's own. */
export function classesAsked({ holdings }: Pick<CoachQuestion, 'holdings'>, hand: HandRecord): string[] {
  const own = ownClass(hand);
  // "A9" is the one that he holds.
  const isPair = own.length === 2;
  const named = holdings.flatMap(holding => {
    if (holding === SUITED || holding === OFFSUIT)
      return isPair ? own : own.slice(0, 2) + (holding === SUITED ? 's' : 'o');
    return holding.length === 2 && own.startsWith(holding) ? own : classesOf(holding);
  });
  return holdings.length > 0 ? named : [own];
}

/** "AK" is two classes, and "a flush draw" none. */
export function classesOf(named: Holding): string[] {
  // "Without hearts" changes nothing yet.
  const [holding] = named.split(' without ') as [Holding];
  if (holding.includes(' ') || holding === 'nothing') return [];
  if (holding.length === 4) return [handClassOfCombo(holding)];
  return holding.length === 3 || holding[0] === holding[1] ? [holding] : [`${holding}s`, `${holding}o`];
}
