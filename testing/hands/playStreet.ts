import { type Betting, endStreet, move } from '../../betting/betting';
import { potSize } from '../../betting/pots';
import type { PlayedAction, PlayedStreet } from './playedHand';
import { decide, type Spot, type Style } from './players';
import type { Random } from './random';

/** A card's place in the full deck: quicker to rank than its text. */
export type CardCode = number;

/** A player in the middle of a hand. */
export type Contender = { seat: number; style: Style; cards: [CardCode, CardCode] };

export type StreetStart = {
  street: PlayedStreet;
  board: CardCode[];
  betting: Betting;
  /** In the order of the betting. */
  contenders: Contender[];
  /** Who bet or raised last on the streets before. */
  aggressor?: number;
};

/** Plays one street, each player in his own style. Chips that nobody matched go back at its end. */
export function playStreet(start: StreetStart, random: Random): { betting: Betting; actions: PlayedAction[] } {
  const { street, contenders } = start;
  let { betting } = start;
  const actions: PlayedAction[] = [];
  while (betting.toAct.length > 0) {
    const { seat, style } = contenders[betting.toAct[0]!]!;
    const choice = decide(spotOf({ ...start, betting }, actions), style, random);
    const moved = move(betting, choice === 'fold' && hasLoneBlind(betting) ? 'call' : choice);
    betting = moved.betting;
    actions.push({ street, seat, ...moved.action });
  }
  const { betting: after, returned } = endStreet(betting);
  if (returned) {
    const { seat } = contenders[returned.player]!;
    actions.push({ street, seat, type: 'bet-returned', amount: returned.amount, isAllIn: false });
  }
  return { betting: after, actions };
}

function spotOf({ betting, contenders, board, aggressor }: StreetStart, actions: PlayedAction[]): Spot {
  const { players, toAct, bet, bigBlind } = betting;
  const { seat, cards } = contenders[toAct[0]!]!;
  const { chips, inFront } = players[toAct[0]!]!;
  return {
    board,
    bigBlind,
    bet,
    cards,
    chips,
    inFront,
    pot: potSize(players),
    raises: actions.filter(({ type }) => type === 'raise').length,
    callers: actions.filter(({ type }) => type === 'call').length,
    opponents: players.filter(({ hasFolded }) => !hasFolded).length - 1,
    behind: toAct.length - 1,
    isAggressor: aggressor === seat,
  };
}

/** Rooms disagree about a lone blind that wins nothing but itself: the last one to fold plays on. */
function hasLoneBlind({ players, toAct }: Betting): boolean {
  const [rival, ...others] = players.filter(({ hasFolded }, place) => !hasFolded && place !== toAct[0]);
  return others.length === 0 && potSize([rival!]) === potSize(players);
}
