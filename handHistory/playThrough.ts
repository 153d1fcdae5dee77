import type { BettingStreet, HandAction, ScriptAction, ScriptStreet, StreetPots } from './handRecord';
import type { ParsedAction, ParsedHand, ParsedInfo } from './parsedHand';
import { findPlayers, type Player } from './players';
import { roundChips, toOneDecimal } from './rounding';

export type StreetActions = Record<ScriptStreet, ScriptAction[]>;

export type PlayedHand = {
  players: Player[];
  /** Absent when the hand was only watched, or when he sat it out. */
  hero?: Player;
  actions: StreetActions;
  pots: StreetPots;
  /** The indexes of those who gave up. */
  folded: Set<number>;
  /** Everybody's stack after the hand, in the order of the players. */
  stacks: number[];
};

/** Plays a hand through, from the posts to the last collect, and notes pot and stacks at every action. */
export function playThrough(hand: ParsedHand): PlayedHand {
  const players = findPlayers(hand);
  const stacks = players.map(({ seat, posted }) => roundChips(seat.chips - posted));
  let pot = roundChips(players.reduce((sum, { posted }) => sum + posted, 0));
  const folded = new Set<number>();
  let lastBet = hand.info.bb;

  function playStreet(street: BettingStreet): ScriptAction[] {
    const paid = players.map(player => (street === 'preflop' ? postedInFront(player) : 0));
    // The record counts a short blind as a full one, and no straddle.
    const inFront = players.map(player => (street === 'preflop' ? fullBlind(player, hand.info) : 0));
    let betLevel = 1;

    function play({ type, amount = 0, raiseTo = 0, allin = false }: ParsedAction, player: number): HandAction {
      const potBefore = pot;
      const chips = stacks[player]!;
      const front = inFront[player]!;
      if (type === 'fold') folded.add(player);
      if (type === 'fold' || type === 'check') {
        return { type, pot, potAfter: pot, chips, chipsAfter: chips, bet: betLevel, chipsInFront: front };
      }

      const isRaise = type === 'raise';
      const isReturned = type === 'bet-returned';
      const paidNow = isRaise ? raiseTo - paid[player]! : isReturned ? -amount : amount;
      const shownAmount = isRaise ? roundChips(raiseTo - front) : amount;
      const ratio = toOneDecimal(isRaise ? raiseTo / lastBet : amount / pot);
      pot = roundChips(pot + paidNow);
      stacks[player] = roundChips(chips - paidNow);
      paid[player]! += paidNow;
      inFront[player] = roundChips(isReturned ? front - amount : front + shownAmount);
      if (isRaise) betLevel++;
      if (isRaise || type === 'bet') lastBet = isRaise ? raiseTo : amount;
      return {
        type,
        ratio,
        allin: allin && !isReturned,
        amount: shownAmount,
        pot: potBefore,
        potAfter: pot,
        chips,
        chipsAfter: stacks[player]!,
        bet: betLevel,
        chipsInFront: inFront[player]!,
      };
    }

    return hand[street].map(parsed => {
      const playerIndex = players.findIndex(({ name }) => name === parsed.player);
      return { action: play(parsed, playerIndex), playerIndex, street };
    });
  }

  const pots = { preflop: pot } as StreetPots;
  const preflop = playStreet('preflop');
  pots.flop = pot;
  const flop = playStreet('flop');
  pots.turn = pot;
  const turn = playStreet('turn');
  pots.river = pot;
  const river = playStreet('river');
  pots.showdown = pot;
  const showdown = collects(hand, players, stacks, pot);

  const hero = players.find(({ isHero }) => isHero);
  return { players, hero, actions: { preflop, flop, turn, river, showdown }, pots, folded, stacks };
}

/** One action for everybody who won something, whatever the number of pots, boards and cash-outs. Adds it to his stack. */
function collects({ showdown }: ParsedHand, players: Player[], stacks: number[], pot: number): ScriptAction[] {
  const wins = showdown.filter(({ type }) => type === 'collect');
  return players.flatMap(({ name, index: playerIndex }) => {
    const own = wins.filter(({ player }) => player === name);
    if (own.length === 0) return [];

    const amount = roundChips(own.reduce((sum, win) => sum + (win.amount ?? 0), 0));
    const ratio = toOneDecimal(amount / pot);
    const chips = stacks[playerIndex]!;
    const chipsAfter = roundChips(chips + amount);
    stacks[playerIndex] = chipsAfter;
    const action: HandAction = {
      type: 'collect',
      ratio,
      allin: false,
      amount,
      chips,
      chipsAfter,
      chipsInFront: amount,
      winall: ratio === 1,
    };
    return [{ action, playerIndex, street: 'showdown' }];
  });
}

/** What his posts have put in front of him. Who posted both blinds has the small one lying dead. */
const postedInFront = ({ postedSb, postedBb, postedStraddle }: Player) => postedStraddle + (postedBb || postedSb);

const fullBlind = ({ postedSb, postedBb }: Player, { sb, bb }: ParsedInfo) => (postedBb ? bb : postedSb ? sb : 0);
