import type { WeightedCombo } from '../../../poker/weightedCombos';
import { handArchetypeOf, isValueArchetype } from '../../archetype';
import { bluffsWantedIn } from '../../price/openCall';
import { isRareLine } from '../../rareLine';
import { comparedWith } from '../../strengths';
import { kindsWords, percent } from '../hands/kinds';
import type { SaidSubject } from '../question/questionWords';
import { equityAgainst, hisHandsAt, partOf } from '../spot/ranges';
import type { Spot } from '../spot/spot';

/** How many of his bets are bluffs, how many have to be for a call to pay, and what it wins if he never bluffs. All from 0 to 1. */
export function bluffsOf(spot: Spot): { share: number; wanted: number; ifHonest: number; ifBluff: number } {
  const range = hisHandsAt(spot);
  const isOfHonest = ({ combo }: WeightedCombo) => isHonest(spot, combo);
  const honest = range.filter(isOfHonest);
  const bluffs = range.filter(held => !isOfHonest(held));
  const ifHonest = equityAgainst(spot, honest) ?? 0;
  const ifBluff = equityAgainst(spot, bluffs) ?? 1;
  return {
    share: 1 - partOf(honest, range),
    wanted: bluffsWantedIn(ifHonest, spot.odds.requiredEquity, ifBluff),
    ifHonest,
    ifBluff,
  };
}

/** "31% of his bets are bluffs, and a call pays from 30% on." Empty where nobody has bet, or the solver hardly ever does. */
export function bluffWords(spot: Spot): string {
  const { odds, node, hisDeed } = spot;
  if (!odds.isFacingBet || hisDeed || isRareLine(node)) return '';
  const { share, wanted, ifHonest, ifBluff } = bluffsOf(spot);
  const pays =
    wanted <= 0
      ? `a call pays even if he never bluffs: you win ${percent(ifHonest)} then`
      : wanted < 1
        ? `a call pays from ${percent(wanted)} on`
        : 'no share of them makes a call pay';
  const kinds = node.board.length < 5 ? 'bluffs, draws or weak pairs' : 'bluffs or weak pairs';
  // Who draws doesn't beat a bluff either, and before the river later bets count, too.
  return `**${percent(share)} of his bets are ${kinds}**${ifBluff > 0.5 && node.board.length === 5 ? `, and ${pays}` : ''}.`;
}

/** Who bets top pair doesn't bluff, nor who bets a lower pair that still beats the player. */
function isHonest({ node: { board }, combo }: Spot, his: string): boolean {
  const archetype = handArchetypeOf(his, board);
  return isValueArchetype(archetype) || (archetype.madeTier === 'Pair' && comparedWith(combo, board)(his) > 0);
}

/** "What do I bluff there?" "What does he bet for value?" Only for who asks for one of them. */
export function betWith(who: 'You' | 'He', bets: readonly WeightedCombo[], spot: Spot, subject: SaidSubject): string {
  if (subject !== 'bluffs' && subject !== 'valueBets') return '';
  const { board } = spot.node;
  const isValue = ({ combo }: WeightedCombo) =>
    who === 'He' ? isHonest(spot, combo) : isValueArchetype(handArchetypeOf(combo, board));
  const meant = bets.filter(one => isValue(one) === (subject === 'valueBets'));
  const does = subject === 'bluffs' ? 'bluff' : 'bet for value';
  const verb = who === 'He' ? does.replace(/^\w+/, '$&s') : does;
  return meant.length > 0
    ? `**${who} ${verb} with** ${kindsWords(meant, board, 4)}.`
    : `**${who} hardly ever ${verb}** there.`;
}
