import { roundChips, roundTo } from '../../figures/rounding';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { isDecision } from '../handActions';

/** The table before somebody acts before the flop. Players stand in the order of the record, and amounts are in big blinds. */
export type PreflopTable = { potBb: number; players: PreflopPlayer[] };
export type PreflopPlayer = {
  /** His blind and his bets. An ante is no bet. */
  inFrontBb: number;
  leftBb: number;
  /** What he did last. Null before his first turn. */
  did: string | null;
};

const BETS = ['sb', 'bb', 'straddle'];

export function preflopTable(hand: HandRecord, actionIndex: number): PreflopTable {
  const { playerChips, posts, header, actionScript } = hand;
  const players = playerChips.map(({ chips }, player): PreflopPlayer => {
    const own = posts.filter(({ playerIndex }) => playerIndex === player);
    const sumOfPosts = (some: typeof own) => some.reduce((sum, { amount }) => sum + amount, 0);
    return {
      inFrontBb: sumOfPosts(own.filter(({ type }) => BETS.includes(type))) / header.bb,
      leftBb: roundChips(chips - sumOfPosts(own)) / header.bb,
      did: null,
    };
  });
  for (const { action, playerIndex } of decisionsBefore(hand, actionIndex)) {
    const player = players[playerIndex]!;
    const leftBb = action.chipsAfter / header.bb;
    const inFrontBb = roundTo(player.inFrontBb + player.leftBb - leftBb, 6); // who has called has just as much there
    players[playerIndex] = { inFrontBb, leftBb, did: action.type };
  }
  const { action } = actionScript[actionIndex] as ScriptAction;
  return { potBb: (action.pot ?? 0) / header.bb, players };
}

/** After the flop: all who sit behind him have folded. */
export const isLastToAct = (players: readonly PreflopPlayer[], player: number) =>
  players.slice(player + 1).every(({ did }) => did === 'fold');

/** What was decided before the flop until then, each with its place in the script. */
export const decisionsBefore = ({ actionScript }: HandRecord, actionIndex: number) =>
  actionScript
    .slice(0, actionIndex)
    .flatMap((entry, index) =>
      !entry.isNewStreet && entry.street === 'preflop' && isDecision(entry) ? [{ ...entry, index }] : [],
    );

/** How a raise is told, by the number of raises before it: "CO 3-bets". */
export const raiseVerb = (raisesBefore: number) =>
  ['opens', '3-bets', '4-bets', '5-bets'][raisesBefore] ?? 'raises again';

/** `index` is its place in the script. */
export type PreflopRaise = { index: number; playerIndex: number; toBb: number };

/** Who has raised until then, and to what: an open, a 3-bet and so on. */
export const raisesBefore = (hand: HandRecord, actionIndex: number): PreflopRaise[] =>
  decisionsBefore(hand, actionIndex).flatMap(({ index, playerIndex, action }) =>
    action.type === 'raise' ? [{ index, playerIndex, toBb: action.chipsInFront! / hand.header.bb }] : [],
  );

/** Who has only called at first, and raises then, has mostly waited for it with a strong hand. */
export const hasWaited = (hand: HandRecord, { index, playerIndex }: Pick<PreflopRaise, 'index' | 'playerIndex'>) =>
  decisionsBefore(hand, index).some(one => one.playerIndex === playerIndex && one.action.type === 'call');

export const raisesBbBefore = (hand: HandRecord, actionIndex: number) =>
  raisesBefore(hand, actionIndex).map(({ toBb }) => toBb);
export const raisersBefore = (hand: HandRecord, actionIndex: number) =>
  raisesBefore(hand, actionIndex).map(({ playerIndex }) => playerIndex);

/** With more than this, and than so many pots, there is room for something else than an all-in or a fold. */
const [ROOM_BB, ROOM_POTS] = [25, 6];
export const hasRoom = (table: PreflopTable, player: number) =>
  depthBbOf(table, player) > Math.max(ROOM_BB, ROOM_POTS * table.potBb);

/** What a player can lose at most in this hand: nobody else has more. */
export function depthBbOf({ players }: PreflopTable, player: number): number {
  const totals = players.map(({ did, inFrontBb, leftBb }) => (did === 'fold' ? 0 : inFrontBb + leftBb));
  return Math.min(totals[player]!, Math.max(...totals.filter((_, place) => place !== player)));
}
