import { groupBy } from '../../../figures/groupBy';
import { sumOf } from '../../../figures/sums';
import { handClassOfCombo, liveCombosOfClass } from '../../../poker/startingHands';
import { blockerImpactOf } from '../../blockerImpact';
import { nodePolicyOf } from '../../nodePolicy';
import { codeWords } from '../../playWords';
import { chartAdvice } from '../../preflop/advice';
import { heldAt } from '../spot/ranges';
import { aside, type Card, firstLineOf, linesOf } from './card';
import { playCard } from './play';

/** What the player's cards take from the other one's hands, and whether other suits would be played alike. */
export const ownCardsCard: Card = {
  afterFlop(spot, asked) {
    const { node, combo } = spot;
    const impact = blockerImpactOf(combo, nodePolicyOf(node).fineComp.villain, node.board);
    const handClass = handClassOfCombo(combo);
    const alike = heldAt(node).filter(held => handClassOfCombo(held.combo) === handClass);
    const playOf = (shares: readonly number[]) => codeWords(node.menu[shares.indexOf(Math.max(...shares))]!);
    const plays = [...groupBy(alike, ({ frequencies }) => playOf(frequencies))].map(([words, same]) => {
      const examples = same.slice(0, 3).map(one => one.combo);
      return `${words} with ${examples.join(', ')}`;
    });
    return linesOf(
      `Your cards take away **${Math.round(impact.valueBlockedPct)}%** of his strong hands and ${Math.round(100 - impact.bluffsUnblockedPct)}% of his draws.`,
      plays.length > 1 && `**The suits matter here**: ${plays.join('; ')}.`,
      plays.length === 1 && `**The suits change nothing**: ${handClass} is played alike in all of them.`,
      aside(firstLineOf(playCard.afterFlop(spot, { ...asked, hands: [], plays: [] }))),
    );
  },

  beforeFlop(spot, asked) {
    const { charts, ownClass, play } = spot;
    const both = ownClass.length === 2 ? [] : [`${ownClass.slice(0, 2)}s`, `${ownClass.slice(0, 2)}o`];
    const plays = charts && both.map(name => `${name} is a ${chartAdvice(charts, name).play}`).join(', and ');
    const ways = (gone: readonly string[]) => sumOf(STRONG, name => liveCombosOfClass(name, gone).length);
    return linesOf(
      plays && `**${plays}.**`,
      `With your cards he can have AA, KK, QQ or AK in ${ways(play.heroCards)} ways and not ${ways([])}.`,
      asked.plays.length > 0 && aside(firstLineOf(playCard.beforeFlop(spot, asked))),
    );
  },
};
const STRONG = ['AA', 'KK', 'QQ', 'AKs', 'AKo'];
