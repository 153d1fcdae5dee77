/*
 * Turns played hands into JSON, one object under an `ohh` key for each. toOhh identifies players
 * by their index in hand.players and draws action numbers from one counter, so the rounds have to
 * be built in the order of play: posts, dealt cards, preflop actions, later streets, showdown.
 * Chip amounts go through one conversion that depends on whether the hand belongs to a tournament,
 * while buy-ins and bounties are divided by 100 in either case.
 */
import type { PlayedAction, PlayedHand, PlayedPost } from '../playedHand';
import { actionsOn, dealtStreets } from './facts';

/** Each hand is a JSON object of its own, with an empty line behind it. */
export const writeOpenHandHistory = (hands: PlayedHand[]): string =>
  hands.map(hand => `${JSON.stringify({ ohh: toOhh(hand) }, null, 4)}\n\n`).join('');

function toOhh(hand: PlayedHand) {
  const { table, players, pots } = hand;
  const { tournament } = table;
  // Cash amounts are held in hundredths, so 250 is written as 2.5; tournament chips stay as they
  // are.
  const unit = tournament ? 1 : 100;
  const inUnits = (chips: number) => chips / unit;
  // A seat that isn't among the players gives -1, and cardsOf would throw on it.
  const idOf = (seat: number) => players.findIndex(player => player.seat === seat);
  // Raised by every call of entry, so making an entry and then dropping it, or building the lists
  // in another order, would change the numbers.
  let number = 0;
  const entry = (seat: number, action: string, amount = 0, isAllIn = false) => ({
    action_number: ++number,
    player_id: idOf(seat),
    action,
    amount: inUnits(amount),
    is_allin: isAllIn,
  });
  // A big blind is extra when another one stands earlier in the list. With posts sb, bb, bb the
  // first big blind has index 1, so only the post at index 2 becomes 'Post Extra Blind'.
  const postEntry = ({ seat, type, amount, isAllIn }: PlayedPost, i: number) => {
    const isLate = type === 'bb' && hand.posts.findIndex(post => post.type === 'bb') < i;
    return entry(seat, isLate ? 'Post Extra Blind' : POST_NAMES[type], amount, isAllIn);
  };
  // Returned bets are filtered out before entry runs, so they use up no action number.
  const actionEntries = (actions: PlayedAction[]) =>
    actions
      .filter(({ type }) => type !== 'bet-returned')
      .map(({ seat, type, amount, isAllIn }) => {
        return entry(seat, `${type[0]!.toUpperCase()}${type.slice(1)}`, amount, isAllIn);
      });
  const cardsOf = (seat: number) => ({ cards: players[idOf(seat)]!.cards });

  const preflop = [
    ...hand.posts.map(postEntry),
    ...(cardsOf(hand.hero).cards ? [{ ...entry(hand.hero, 'Dealt Cards'), ...cardsOf(hand.hero) }] : []),
    ...actionEntries(actionsOn(hand, 'preflop')),
  ];
  const streets = dealtStreets(hand).map(({ street, cards }) => ({
    street: `${street[0]!.toUpperCase()}${street.slice(1)}`,
    cards,
    actions: actionEntries(actionsOn(hand, street)),
  }));
  // A mucked hand gets an entry without the cards, even though the player's cards are known here.
  const opened = hand.showdown.map(({ seat, isMucked }) => {
    return isMucked ? entry(seat, 'Mucks Cards') : { ...entry(seat, 'Shows Cards'), ...cardsOf(seat) };
  });
  const rounds = [
    { street: 'Preflop', cards: '', actions: preflop },
    ...streets,
    ...(opened.length ? [{ street: 'Showdown', actions: opened }] : []),
  ];

  return {
    spec_version: '1.4.6',
    internal_version: '1.4.6',
    network_name: 'PokerStars',
    site_name: 'PokerStars',
    game_type: 'Holdem',
    table_name: table.name,
    table_size: table.maxSeats,
    game_number: String(hand.id),
    start_date_utc: new Date(hand.startedAtMs).toISOString().replace('.000Z', 'Z'),
    currency: table.currency === '€' ? 'EUR' : 'USD',
    ante_amount: inUnits(table.ante),
    small_blind_amount: inUnits(table.smallBlind),
    big_blind_amount: inUnits(table.bigBlind),
    bet_limit: { bet_cap: 0, bet_type: 'NL' },
    dealer_seat: hand.button,
    hero_player_id: idOf(hand.hero),
    ...(tournament && { tournament: true, tournament_info: tournamentInfo(hand) }),
    players: players.map(({ seat, name, chips, bounty = 0, isSittingOut }, id) => ({
      name,
      id,
      player_bounty: bounty / 100,
      starting_stack: inUnits(chips),
      seat,
      ...(isSittingOut && { is_sitting_out: true }),
    })),
    rounds: rounds.map((round, id) => ({ id, ...round })),
    pots: pots.map(({ amount, rake, shares }, i) => ({
      number: i,
      amount: inUnits(amount),
      rake: inUnits(rake),
      player_wins: shares.map(({ seat, amount }) => ({ player_id: idOf(seat), win_amount: inUnits(amount) })),
    })),
  };
}

const POST_NAMES = {
  ante: 'Post Ante',
  sb: 'Post SB',
  bb: 'Post BB',
  straddle: 'Straddle',
  dead: 'Post Dead',
};

/**
 * Needs a hand with a tournament, since the destructuring would throw without one; toOhh checks
 * that before it calls.
 */
function tournamentInfo({ table, startedAtMs }: PlayedHand) {
  const { id, prizeShare, bounty, fee } = table.tournament!;
  return {
    tournament_number: String(id),
    name: 'Sit and Go',
    start_date_utc: new Date(startedAtMs).toISOString(),
    currency: table.currency === '€' ? 'EUR' : 'USD',
    buyin_amount: prizeShare / 100,
    fee_amount: fee / 100,
    bounty_fee_amount: bounty / 100,
    type: 'SnG',
  };
}
