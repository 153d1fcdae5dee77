import type { BettingStreet } from '../handRecord';
import type { BettingActionType, Card, ParsedAction, ParsedHand, ParsedInfo, PostType, RoomKey } from '../parsedHand';
import { followBets, potOf, roundChips } from './betting';
import { holeCards } from './cards';
import type { RoomFormat } from './format';
import { readCurrency, readDate, readGame } from './game';

/** The open format (.ohh) that trackers and some sites export: one JSON object for each hand, whoever dealt it. */
export const openHandHistory: RoomFormat = {
  handStart: /\{\s{0,20}"ohh"\s{0,4}:/,
  readInfo: text => readInfo(readObject(text)),
  parseHand,
};

/** What we use of it. Numbers may stand in quotes. */
type OpenHand = {
  site_name?: string;
  network_name?: string;
  game_type: string;
  bet_limit?: { bet_type?: string };
  table_name?: string;
  table_size?: number | string;
  game_number: number | string;
  start_date_utc?: string;
  currency?: string;
  ante_amount?: number;
  small_blind_amount: number;
  big_blind_amount: number;
  dealer_seat?: number;
  hero_player_id?: number;
  tournament?: boolean;
  tournament_info?: {
    tournament_number?: number | string;
    currency?: string;
    buyin_amount?: number;
    fee_amount?: number;
    bounty_fee_amount?: number;
  };
  players: { id: number; seat: number; name: string; starting_stack: number }[];
  rounds: { street: string; cards?: string[] | string; actions?: OpenAction[] }[];
  pots: {
    amount: number;
    rake?: number;
    jackpot?: number;
    player_wins?: { player_id: number; win_amount: number; cashout_amount?: number }[];
  }[];
};
type OpenAction = { player_id: number; action: string; amount?: number; is_allin?: boolean; cards?: string[] };

const readObject = (text: string): OpenHand => JSON.parse(withoutTail(text)).ohh;

/** Several hands may be parted by blank lines or stand in a list. */
const withoutTail = (text: string) => text.slice(0, text.lastIndexOf('}') + 1);

function readInfo(hand: OpenHand): ParsedInfo {
  const { tournament_info: tournament } = hand;
  const { buyin_amount = 0, fee_amount = 0, bounty_fee_amount = 0 } = tournament ?? {};
  const gameno = tournament?.tournament_number;
  const rake = hand.pots.reduce((sum, { rake = 0, jackpot = 0 }) => sum + rake + jackpot, 0);
  return {
    handid: String(hand.game_number),
    ...(gameno && { gameno: String(gameno) }),
    room: roomOf(hand),
    gametype: tournament || hand.tournament ? 'tournament' : 'cashgame',
    ...readGame(`${hand.game_type} ${hand.bet_limit?.bet_type}`),
    currency: readCurrency(tournament?.currency ?? hand.currency ?? ''),
    ...(tournament && { buyin: roundChips(buyin_amount + fee_amount + bounty_fee_amount) }),
    rake: roundChips(rake),
    sb: hand.small_blind_amount,
    bb: hand.big_blind_amount,
    ...(hand.ante_amount && { ante: hand.ante_amount }),
    ...readDate(hand.start_date_utc ?? ''),
  };
}

/** The network says who dealt the hand when the site is a partner of a room that we know. */
function roomOf({ site_name = '', network_name = '' }: OpenHand): ParsedInfo['room'] {
  const site = site_name.toLowerCase().replace(/\s/g, '');
  const names = `${site} ${network_name.toLowerCase().replace(/\s/g, '')}`;
  return ROOMS.find(([name]) => names.includes(name))?.[1] ?? (site || 'unknown');
}

const ROOMS: [name: string, room: RoomKey][] = [
  ['pokerstars', 'pokerstars'],
  ['ggpoker', 'ggpoker'],
  ['ggnetwork', 'ggpoker'],
  ['coinpoker', 'coinpoker'],
  ['americascardroom', 'acr'],
  ['winningpoker', 'acr'],
  ['winamax', 'winamax'],
  ['888', '888poker'],
  ['partypoker', 'partypoker'],
  ['ignition', 'ignition'],
  ['bovada', 'bovada'],
  ['ipoker', 'ipoker'],
  ['pokernow', 'pokernow'],
];

/** A raise names the chips it adds. Where the pots don't fit that, it names what lies in front afterwards. */
function parseHand(text: string): ParsedHand {
  const open = readObject(text);
  const pot = roundChips(open.pots.reduce((sum, { amount }) => sum + amount, 0));
  const hand = readHand(open, withoutTail(text), false);
  if (potOf(hand) === pot) return hand;
  const handWithTotals = readHand(open, withoutTail(text), true);
  return potOf(handWithTotals) === pot ? handWithTotals : hand;
}

function readHand(open: OpenHand, rawText: string, raisesNameTotal: boolean): ParsedHand {
  const info = readInfo(open);
  const seatLines = linesWith(rawText, 'starting_stack');
  const hand: ParsedHand = {
    rawText,
    info,
    table: { name: open.table_name, button: open.dealer_seat, maxseats: Number(open.table_size), metadata: [] },
    seats: open.players.map((player, index) => ({
      player: player.name,
      seatno: player.seat,
      chips: player.starting_stack,
      metadata: { lineno: seatLines[index]!, raw: JSON.stringify(player) },
    })),
    posts: [],
    preflop: [],
    flop: [],
    turn: [],
    river: [],
    showdown: [],
    board: {},
    summary: [],
  };

  const names = new Map(open.players.map(({ id, name }) => [id, name]));
  const bets = followBets(hand.seats, info.bb);
  const actionLines = linesWith(rawText, 'action');
  let actionCount = 0;

  const readAction = (street: ParsedAction[], action: OpenAction) => {
    const { action: name, amount = 0, cards = [] } = action;
    const player = names.get(action.player_id) ?? '';
    const metadata = { lineno: actionLines[actionCount++]!, raw: JSON.stringify(action) };
    const [post, type, opening] = [POSTS.get(name), ACTIONS.get(name), OPENINGS.get(name)];
    if (post) hand.posts.push(bets.post(player, post, amount, metadata));
    else if (type === 'fold' || type === 'check') street.push({ player, type, metadata });
    else if (type === 'raise' && raisesNameTotal) {
      street.push(bets.add(player, amount - bets.frontOf(player), metadata, type));
    } else if (type) street.push(bets.add(player, amount, metadata, type));
    else if (opening) hand.showdown.push({ player, type: opening, ...holeCards(cards), metadata });
    else if (name === 'Dealt Cards' && action.player_id === open.hero_player_id) {
      hand.hero = player;
      hand.holecards = holeCards(cards);
    }
  };

  const board: Card[] = [];
  for (const { street, cards, actions = [] } of open.rounds) {
    // Nobody bets at the showdown, and other games have streets of their own.
    const played = hand[STREETS.get(street) ?? 'river'];
    for (const action of actions) readAction(played, action);
    played.push(...bets.endStreet());
    if (Array.isArray(cards)) board.push(...cards);
  }
  [hand.board.card1, hand.board.card2, hand.board.card3, hand.board.card4, hand.board.card5] = board;

  const potLines = linesWith(rawText, 'win_amount');
  open.pots
    .flatMap(({ player_wins = [] }) => player_wins)
    .forEach((win, index) => {
      const metadata = { lineno: potLines[index]!, raw: JSON.stringify(win) };
      const entry = { player: names.get(win.player_id) ?? '', type: 'collect' as const, metadata };
      if (win.cashout_amount) hand.showdown.push({ ...entry, amount: win.cashout_amount, cashout: true });
      else if (win.win_amount) hand.showdown.push({ ...entry, amount: win.win_amount });
    });
  return hand;
}

const STREETS = new Map<string, BettingStreet>([
  ['Preflop', 'preflop'],
  ['Flop', 'flop'],
  ['Turn', 'turn'],
]);

const POSTS = new Map<string, PostType>([
  ['Post Ante', 'ante'],
  ['Post SB', 'sb'],
  ['Post BB', 'bb'],
  ['Post Extra Blind', 'bb'],
  ['Post Dead', 'dead'],
  ['Straddle', 'straddle'],
]);

const ACTIONS = new Map<string, BettingActionType>([
  ['Fold', 'fold'],
  ['Check', 'check'],
  ['Call', 'call'],
  ['Bet', 'bet'],
  ['Raise', 'raise'],
]);

const OPENINGS = new Map<string, 'show' | 'muck'>([
  ['Shows Cards', 'show'],
  ['Mucks Cards', 'muck'],
]);

/** The line of each object that has this key, in the order of the text. */
const linesWith = (text: string, key: string): number[] =>
  text.split('\n').flatMap((line, lineno) => Array(line.split(`"${key}"`).length - 1).fill(lineno));
