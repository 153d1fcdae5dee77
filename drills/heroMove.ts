import { type Betting, type Choice, move } from '../betting/betting';
import { potSize } from '../betting/pots';
import { roundTo } from '../figures/rounding';
import type { ScriptAction } from '../handHistory/handRecord';

/** What the player chose on the answer buttons: "Call", or "Bet 45" with the size in big blinds, the total of the street. */
export type HeroAnswer = { text: string; sizeBB: number | null };

/** An answer as the rules allow it: what is asked of the opponent's side, and what lies on the table meanwhile. */
export function heroMove(betting: Betting, { text, sizeBB }: HeroAnswer, street: ScriptAction['street']) {
  const { bigBlind } = betting;
  const hero = betting.toAct[0]!;
  const before = betting.players[hero]!;
  const allInBB = (before.inFront + before.chips) / bigBlind;
  const { betting: after, action } = move(betting, choiceOf(text, sizeBB, allInBB, bigBlind));
  const { chips, inFront } = after.players[hero]!;
  const isSized = action.type === 'bet' || action.type === 'raise';
  return {
    request: { type: action.type, ...(isSized && { bbSize: roundTo(inFront / bigBlind, 4) }) },
    entry: {
      street,
      playerIndex: hero,
      action: {
        type: action.type,
        amount: action.amount,
        chipsInFront: inFront,
        chips: before.chips,
        chipsAfter: chips,
        pot: potSize(betting.players),
        potAfter: potSize(after.players),
        allin: action.amount > 0 && action.isAllIn,
      },
    } satisfies ScriptAction,
  };
}

function choiceOf(text: string, sizeBB: number | null, allInBB: number, bigBlind: number): Choice {
  const word = text.trim().split(' ')[0]!.toLowerCase();
  if (word === 'fold') return 'fold';
  if (sizeBB === null || (word !== 'bet' && word !== 'raise')) return 'call';
  // Nobody leaves a few crumbs of his stack behind on purpose.
  const isAllIn = shownSize(sizeBB) >= shownSize(allInBB);
  return isAllIn ? Number.POSITIVE_INFINITY : shownSize(sizeBB) * bigBlind;
}

/** As the button writes it. */
const shownSize = (bb: number) => roundTo(bb, bb >= 100 ? 0 : 1);
