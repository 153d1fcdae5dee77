import { meanOf } from '../../../figures/sums';
import { chipsToBb } from '../../../poker/numberFormats';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import type { StreetNode } from '../../../solver/street';
import { inBb } from '../../commentRules';
import { reachOf } from '../../nodePolicy';
import { codeWords, nounWords } from '../../playWords';
import type { DecisionSpot } from '../decisionSpot';
import { beside, type WeighedHand } from '../makeUp';
import { percent } from '../mix';
import type { OpponentPlace } from '../otherLines';
import { allInRiskBb } from '../ownAllIn';
import type { Holding } from '../question/holdings';
import { combosOf } from '../strangeHand';

/** What a call of his needs, and what his hand has against the hands with which the player bets. Fractions. */
export type HisPrice = { needed: number; equity: number; words: string };

/** "Would AK have shoved?" What can be told of a hand with which the solver never gets there. Null for a kind of hand. */
export function hisEquityWords(place: OpponentPlace, spot: DecisionSpot, holding: Holding): string | null {
  const price = hisPrice(place, spot, holding);
  if (price) return price.words;
  const equity = equityOf(place.node, handsOf(place.node, spot, holding));
  return equity === null
    ? null
    : `The solver never gets there with ${holding}. It has **${percent(equity)}** equity against all that you can hold there.`;
}

const handsOf = (node: StreetNode, { combo }: DecisionSpot, holding: Holding) =>
  beside(
    combo,
    combosOf(holding, node).map(one => ({ combo: one, weight: 1 })),
  );

function equityOf(node: StreetNode, hands: readonly WeighedHand[]): number | null {
  const own = reachOf(node, otherSide(node.actor));
  const equities = hands.flatMap(one => comboEquityVsRange(one.combo, own, node.board)?.equity ?? []);
  return equities.length > 0 ? meanOf(equities, one => one) : null;
}

/** "If I jam, does K9 fold?" where the solve has no all-in: by the price of all the chips, against the hands with which the player makes its largest bet. */
export function callOfAllInWords(spot: DecisionSpot, place: OpponentPlace, holding: Holding): string | null {
  const { decision } = spot;
  const equity = equityOf(place.node, handsOf(place.node, spot, holding));
  if (equity === null) return null;
  const { potBB: potBb, betAmountBB: callBb } = decision.input.potOdds;
  const riskBb = allInRiskBb(spot);
  const needed = (riskBb - callBb) / (potBb + 2 * riskBb - callBb);
  const verdict =
    Math.abs(equity - needed) < CLOSE ? "It's close" : equity > needed ? 'Most likely a call' : 'Most likely a fold';
  const bet = nounWords(codeWords(place.node.history.at(-1)!));
  return `**${verdict}.** To call an all-in of ${inBb(riskBb)}, ${holding} needs ${percent(needed)} equity. It has **${percent(equity)}** against the hands with which you make ${bet}.`;
}
const CLOSE = 0.03;

/** Null for a kind of hand, and where he has nothing to call. */
export function hisPrice({ node, cause }: OpponentPlace, spot: DecisionSpot, holding: Holding): HisPrice | null {
  const { decision, combo } = spot;
  const hands = handsOf(node, spot, holding);
  const equity = equityOf(node, hands);
  if (!node.menu.includes('F') || equity === null) return null;
  const { action, input, isNearest, row } = decision;
  // The solve may have only nearly the bet that was made.
  const isPlayed = cause !== null && node.history.at(-1) === row.playedActionId;
  const isOther = isPlayed && isNearest && action.amountBB !== null && !input.potOdds.isFacingBet;
  const toCallBb = isOther ? action.amountBB! : chipsToBb(Math.abs(node.stack_oop - node.stack_ip));
  const potBb = isOther ? input.potOdds.potBB + toCallBb : chipsToBb(node.pot);
  const needed = toCallBb / (potBb + toCallBb);
  // What the player really held says how lucky the other one was.
  const own = node.board.length < 5 ? comboEquityVsRange(combo, hands, node.board) : null;
  const words = [
    `A call needs ${percent(needed)} equity, and ${holding} has **${percent(equity)}** against the hands with which you bet.`,
    own && `Against your ${combo} it has ${percent(1 - own.equity)}.`,
  ]
    .filter(Boolean)
    .join(' ');
  return { needed, equity, words };
}
