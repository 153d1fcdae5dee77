import { roundChips, toOneDecimal } from '../figures/rounding';
import { sumOf } from '../figures/sums';
import type { BettingStreet, HandAction, ScriptAction, ScriptStreet, StreetPots } from './handRecord';
import type { ParsedAction, ParsedHand, ParsedInfo, ParsedShowdownEntry } from './parsedHand';
import { findPlayers, type Player } from './players';

export type PlayedHand = {
  players: Player[];
  /** Absent when the hand was only watched, or when he sat it out. */
  hero?: Player;
  actions: Record<ScriptStreet, ScriptAction[]>;
  pots: StreetPots;
  /** The indexes of those who gave up. */
  folded: Set<number>;
  /** Everybody's stack after the hand, in the order of the players. */
  stacks: number[];
};

/** Plays a hand through, from the posts to the last collect, and notes pot and stacks at every action. */
export function playThrough(hand: ParsedHand): PlayedHand {
  const players = findPlayers(hand);
  const table: Table = {
    players,
    stacks: players.map(({ seat, posted }) => roundChips(seat.chips - posted)),
    pot: roundChips(sumOf(players, ({ posted }) => posted)),
    paid: players.map(postedInFront),
    inFront: players.map(player => fullBlind(player, hand.info)),
    lastBet: hand.info.bb,
    betLevel: 1,
    folded: new Set(),
  };

  const pots = { preflop: table.pot } as StreetPots;
  const preflop = playStreet(table, 'preflop', hand.preflop);
  pots.flop = table.pot;
  const flop = playStreet(table, 'flop', hand.flop);
  pots.turn = table.pot;
  const turn = playStreet(table, 'turn', hand.turn);
  pots.river = table.pot;
  const river = playStreet(table, 'river', hand.river);
  pots.showdown = table.pot;
  const showdown = collectPots(table, hand.showdown);

  const { stacks, folded } = table;
  const hero = players.find(({ isHero }) => isHero);
  return { players, hero, actions: { preflop, flop, turn, river, showdown }, pots, folded, stacks };
}

/** The chips while the hand is played. Lists are in the order of the players. */
type Table = {
  players: Player[];
  stacks: number[];
  pot: number;
  /** What everybody has really put in on this street. */
  paid: number[];
  /** `paid` as the record shows it: a short blind counts in full, a straddle not at all. */
  inFront: number[];
  /** The last bet of the hand, also of an earlier street. */
  lastBet: number;
  betLevel: number;
  folded: Set<number>;
};

function playStreet(table: Table, street: BettingStreet, actions: ParsedAction[]): ScriptAction[] {
  const played = actions.map(parsed => {
    const playerIndex = table.players.findIndex(({ name }) => name === parsed.player);
    return { action: playAction(table, playerIndex, parsed), playerIndex, street };
  });
  table.paid.fill(0);
  table.inFront.fill(0);
  table.betLevel = 1;
  return played;
}

function playAction(table: Table, player: number, parsed: ParsedAction): HandAction {
  const { type, amount = 0, raiseTo = 0, allin = false } = parsed;
  const { pot, lastBet } = table;
  const chips = table.stacks[player]!;
  const inFront = table.inFront[player]!;
  if (type === 'fold') table.folded.add(player);
  if (type === 'fold' || type === 'check') {
    return { type, pot, potAfter: pot, chips, chipsAfter: chips, bet: table.betLevel, chipsInFront: inFront };
  }

  const isRaise = type === 'raise';
  const isReturned = type === 'bet-returned';
  const paidNow = isRaise ? raiseTo - table.paid[player]! : isReturned ? -amount : amount;
  const shownAmount = isRaise ? roundChips(raiseTo - inFront) : amount;
  table.pot = roundChips(pot + paidNow);
  table.stacks[player] = roundChips(chips - paidNow);
  table.paid[player]! += paidNow;
  table.inFront[player] = roundChips(isReturned ? inFront - amount : inFront + shownAmount);
  if (type === 'bet') table.lastBet = amount;
  if (isRaise) {
    table.lastBet = raiseTo;
    table.betLevel++;
  }
  return {
    type,
    ratio: toOneDecimal(isRaise ? raiseTo / lastBet : amount / pot),
    allin: allin && !isReturned,
    amount: shownAmount,
    pot,
    potAfter: table.pot,
    chips,
    chipsAfter: table.stacks[player]!,
    bet: table.betLevel,
    chipsInFront: table.inFront[player]!,
  };
}

/** One action for everybody who won something, whatever the number of pots, boards and cash-outs. */
function collectPots({ players, stacks, pot }: Table, showdown: ParsedShowdownEntry[]): ScriptAction[] {
  const collected: ScriptAction[] = [];
  for (const { name, index } of players) {
    const wins = showdown.filter(({ player, type }) => player === name && type === 'collect');
    if (wins.length === 0) continue;

    const amount = roundChips(sumOf(wins, win => win.amount ?? 0));
    const ratio = toOneDecimal(amount / pot);
    const chips = stacks[index]!;
    const chipsAfter = roundChips(chips + amount);
    stacks[index] = chipsAfter;
    collected.push({
      action: {
        type: 'collect',
        ratio,
        allin: false,
        amount,
        chips,
        chipsAfter,
        chipsInFront: amount,
        winall: ratio === 1,
      },
      playerIndex: index,
      street: 'showdown',
    });
  }
  return collected;
}

/** When a player posted both blinds, his small blind is dead and doesn't count as a bet. */
const postedInFront = ({ postedSb, postedBb, postedStraddle }: Player) => postedStraddle + (postedBb || postedSb);

const fullBlind = ({ postedSb, postedBb }: Player, { sb, bb }: ParsedInfo) => (postedBb ? bb : postedSb ? sb : 0);
