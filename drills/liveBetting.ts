import { type Betting, type Bettor, legalMoves } from '../betting/betting';
import { roundChips } from '../figures/rounding';
import { sum } from '../figures/sums';
import type { ActionScriptEntry, HandRecord, ScriptAction } from '../handHistory/handRecord';

/** What is read of a hand in play. Its players stand in the order in which they act after the flop. */
export type BettingRecord = Pick<Partial<HandRecord>, 'playerChips' | 'posts'> & { header?: { bb?: number } };

export const chipsPerBb = ({ header }: BettingRecord) => Number(header?.bb) || 1;

const BLINDS = ['sb', 'bb', 'straddle'];
const BETTING = ['fold', 'check', 'call', 'bet', 'raise', 'bet-returned'];

/**
 * The betting after these entries of the script, with the hero to act. It is read from what lies on the table, so it holds
 * whatever else may be wrong with the hand.
 */
export function liveBetting(hand: BettingRecord, script: readonly ActionScriptEntry[]): Betting {
  const { playerChips = [], posts = [] } = hand;
  const bigBlind = chipsPerBb(hand);
  const players = playerChips.map(({ chips }, place): Bettor => {
    const own = posts.filter(({ playerIndex }) => playerIndex === place);
    const staked = sum(own.map(({ amount }) => amount));
    const inFront = sum(own.filter(({ type }) => BLINDS.includes(type)).map(({ amount }) => amount));
    return { chips: chips - staked, inFront, staked, dead: 0, hasFolded: false, answeredBet: null };
  });
  let bet = Math.max(0, ...players.map(({ inFront }) => inFront));
  let minRaise = bigBlind;
  let street = 'preflop';
  for (const entry of script) {
    if (entry.street !== street && entry.street !== 'posts') {
      street = entry.street;
      [bet, minRaise] = [0, bigBlind];
      for (const player of players) Object.assign(player, { inFront: 0, answeredBet: null });
    }
    const player = isBetting(entry) && players[entry.playerIndex];
    if (!player) continue;
    const { type, chipsAfter, chipsInFront = player.inFront } = entry.action;
    player.staked += player.chips - chipsAfter;
    player.chips = chipsAfter;
    player.inFront = chipsInFront;
    player.hasFolded = type === 'fold';
    minRaise = Math.max(minRaise, chipsInFront - bet);
    bet = Math.max(bet, chipsInFront);
    player.answeredBet = bet;
  }
  return { players, toAct: [heroIndexOf(hand)], bet, minRaise, bigBlind };
}

const isBetting = (entry: ActionScriptEntry): entry is ScriptAction =>
  !entry.isNewStreet && BETTING.includes(entry.action.type);

/** -1 where nobody is marked. */
export const heroIndexOf = ({ playerChips = [] }: BettingRecord) => playerChips.findIndex(({ hero }) => hero);

/** What he has to put in to call, in big blinds. */
export const facingBetBBOf = ({ players, toAct, bet, bigBlind }: Betting) =>
  roundChips(Math.max(0, bet - (players[toAct[0]!]?.inFront ?? 0)) / bigBlind);

/** For the answer buttons. The player chooses the size there, so none is told. */
export function legalDrillActions(betting: Betting): string[] {
  const { call, raiseTo } = legalMoves(betting);
  const size = betting.bet > 0 ? 'Raise 0' : 'Bet 0';
  return [...(call > 0 ? ['Call', 'Fold'] : ['Check']), ...(raiseTo ? [size] : [])];
}
