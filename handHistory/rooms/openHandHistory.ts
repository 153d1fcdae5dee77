/*
 * Turns the JSON text of one hand into a ParsedHand. readObject parses the text, readInfo takes
 * the general facts from the object, and parseHand adds seats, board, actions and winnings. The
 * rounds are followed in their order with one bets object for the whole hand, which sees the posts
 * before the bets that build on them. JSON.parse keeps no positions, so withSources finds the line
 * of each player, action and win by counting keys in the text.
 */
import { roundChips } from '../../figures/rounding';
import { boardOf } from '../board';
import type { BettingStreet } from '../handRecord';
import type { BettingActionType, ParsedAction, ParsedHand, ParsedInfo, PostType, SourceLine } from '../parsedHand';
import { ROOM_KEYS, type RoomKey } from '../pokerRooms';
import { followBets } from './betting';
import { holeCards } from './cards';
import type { RoomFormat } from './format';
import { readCurrency, readDate, readGame } from './game';
import { emptyHand } from './reading';

/** The open format (.ohh) that trackers and some sites export: one JSON object for each hand, whoever dealt it. */
export const openHandHistory: RoomFormat = {
  handStart: /\{\s{0,20}"ohh"\s{0,4}:/,
  readInfo: text => readInfo(readObject(text)),
  parseHand,
};

/** What we use of it. Some programs write whole numbers in quotes. */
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
    rake?: number;
    jackpot?: number;
    /**
     * A cashout_amount other than 0 takes the place of win_amount in the parsed hand.
     */
    player_wins?: { player_id: number; win_amount: number; cashout_amount?: number }[];
  }[];
};
type OpenAction = { player_id: number; action: string; amount?: number; is_allin?: boolean; cards?: string[] };

/**
 * Returns what stands under the key ohh. A reviver that gives undefined removes the key, and only
 * then do the defaults in the functions below apply, because a default does not replace null. The
 * reviver is called for every value, so it is passed only when the text contains null somewhere.
 */
function readObject(text: string): OpenHand {
  // Some programs write null for what they don't know.
  const { ohh } = JSON.parse(
    withoutTail(text),
    text.includes('null') ? (_key, value) => value ?? undefined : undefined,
  );
  // The code below loops over these three without asking whether they exist. An empty list passes.
  for (const part of ['players', 'rounds', 'pots']) if (!ohh[part]) throw new Error(`it has no ${part}`);
  return ohh;
}

/** Several hands may be parted by blank lines or stand in a list. */
const withoutTail = (text: string) => text.slice(0, text.lastIndexOf('}') + 1);

function readInfo(hand: OpenHand): ParsedInfo {
  // Some programs describe a tournament in cash games, too: an empty one.
  const tournament = hand.tournament === false ? undefined : hand.tournament_info;
  const { buyin_amount = 0, fee_amount = 0, bounty_fee_amount = 0 } = tournament ?? {};
  const gameno = tournament?.tournament_number;
  // The share for the jackpot leaves the pot like the rake and is added to it: a rake of 1 and a
  // jackpot of 0.5 give 1.5.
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
  // The blank keeps the end of the site and the start of the network from forming a room's name
  // together.
  const names = `${site} ${network_name.toLowerCase().replace(/\s/g, '')}`;
  // When several rooms match, the first in ROOM_KEYS wins. A site that matches none keeps its own
  // name, so "Club One" becomes "clubone".
  return ROOM_KEYS.find(room => SITES[room].some(part => names.includes(part))) ?? (site || 'unknown');
}

/** What tells each room, in small letters without blanks. */
const SITES: Record<RoomKey, string[]> = {
  pokerstars: ['pokerstars'],
  ggpoker: ['ggpoker', 'ggnetwork'],
  coinpoker: ['coinpoker'],
  acr: ['americascardroom', 'acrpoker', 'winningpoker'],
  winamax: ['winamax'],
  '888poker': ['888'],
  partypoker: ['partypoker'],
  ignition: ['ignition'],
  bovada: ['bovada'],
  ipoker: ['ipoker'],
  pokernow: ['pokernow'],
};

function parseHand(text: string): ParsedHand {
  const open = readObject(text);
  const info = readInfo(open);
  const { players, rounds } = open;
  const wins = open.pots.flatMap(({ player_wins = [] }) => player_wins);
  const rawText = withoutTail(text);
  const lines = rawText.split('\n');
  // The keys are the objects themselves, so a later lookup must use the very same object; a copy
  // would find nothing. Each list has to be in the order of the text, because withSources pairs
  // them by position.
  const sources = new Map([
    ...withSources(players, 'starting_stack', lines),
    ...withSources(
      rounds.flatMap(({ actions = [] }) => actions),
      'action',
      lines,
    ),
    ...withSources(wins, 'win_amount', lines),
  ]);
  const names = new Map(players.map(({ id, name }) => [id, name]));

  const hand = emptyHand(rawText, info);
  hand.table = { name: open.table_name, button: open.dealer_seat, maxseats: Number(open.table_size), metadata: [] };
  hand.seats = players.map(player => ({
    player: player.name,
    seatno: player.seat,
    chips: player.starting_stack,
    metadata: sources.get(player)!,
  }));
  // A street that was dealt twice is there twice. The first one counts.
  hand.board = boardOf([...STREETS.keys()].flatMap(name => rounds.find(({ street }) => street === name)?.cards || []));

  // This one object goes through all the rounds, so a raise can be measured against the blinds: 8
  // more after a big blind of 2 is a raise to 10.
  const bets = followBets(hand.seats, info.bb);
  for (const { street: name, actions = [] } of rounds) {
    // Nobody bets at the showdown, and other games have streets of their own.
    const street = hand[STREETS.get(name) ?? 'river'];
    for (const action of actions) {
      const player = names.get(action.player_id) ?? '';
      const isHero = action.player_id === open.hero_player_id;
      // Only the hero's cards become hole cards. The same entry for another player goes on to
      // readAction and ends up as a show at the showdown.
      if (action.action === 'Dealt Cards' && isHero) {
        hand.hero = player;
        hand.holecards = holeCards(action.cards ?? []);
      } else {
        readAction({ hand, street, bets }, player, action, sources.get(action)!);
      }
    }
    // Runs after each round, even one without actions, so what it returns stands behind the last
    // action of that street.
    street.push(...bets.endStreet());
  }

  for (const win of wins) {
    const { win_amount, cashout_amount } = win;
    // With || a cashout of 0 counts as none. If the win is 0 too, the player gets no entry.
    const amount = cashout_amount || win_amount;
    const player = names.get(win.player_id) ?? '';
    const cashout = cashout_amount ? { cashout: true } : {};
    if (amount) hand.showdown.push({ player, type: 'collect', amount, ...cashout, metadata: sources.get(win)! });
  }
  return hand;
}

/** Each object with the line on which it has the key that all of its kind have. */
function withSources<Thing extends object>(things: Thing[], key: string, lines: string[]): [object, SourceLine][] {
  // Holds one line number for each time the key occurs, so the thing at position n belongs to the
  // number at position n. A hand on a single line with two players gives [0, 0] for
  // starting_stack. The quotes are part of the search, so "action" does not count "actions" or
  // "action_number".
  const linenos = lines.flatMap((line, lineno) =>
    line.includes(`"${key}"`) ? Array(line.split(`"${key}"`).length - 1).fill(lineno) : [],
  );
  return things.map((thing, index) => [thing, { lineno: linenos[index], raw: JSON.stringify(thing) }]);
}

type Place = { hand: ParsedHand; street: ParsedAction[]; bets: ReturnType<typeof followBets> };

/**
 * Sorts an action by its name into posts, the current street or the showdown. Posts and bets with
 * chips pass through bets, while a fold or a check has no amount and goes straight to the street.
 * A name that is in none of the three maps is skipped without an error.
 */
function readAction({ hand, street, bets }: Place, player: string, action: OpenAction, metadata: SourceLine): void {
  const { action: name, amount = 0, cards = [] } = action;
  const post = POSTS.get(name);
  const type = ACTIONS.get(name);
  const opening = OPENINGS.get(name);
  if (post) hand.posts.push(bets.post(player, post, amount, metadata));
  else if (type === 'fold' || type === 'check') street.push({ player, type, metadata });
  else if (type) street.push(bets.add(player, amount, metadata, type));
  else if (opening) hand.showdown.push({ player, type: opening, ...holeCards(cards), metadata });
}

/**
 * The order of the keys matters: parseHand collects the board by it, so the flop's cards come
 * first wherever the rounds have them.
 */
const STREETS = new Map<string, BettingStreet>([
  ['Preflop', 'preflop'],
  ['Flop', 'flop'],
  ['Turn', 'turn'],
  ['River', 'river'],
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

/**
 * These go to the showdown in whatever round they occur, even before the flop.
 */
const OPENINGS = new Map<string, 'show' | 'muck'>([
  ['Dealt Cards', 'show'], // other players have this entry too when their cards are known
  ['Shows Cards', 'show'],
  ['Mucks Cards', 'muck'],
]);
