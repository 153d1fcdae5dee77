/*
 * Plays short scripted hands through `classifyHand` and checks the facts and statistics that come
 * out. `handOf` turns a script into a hand record, `classify` runs it with fixed ids, and
 * `spotsOf` boils the result down to spot numbers in the order of play. Amounts in a script are
 * the chips that an action adds, not the total it raises to, and as the big blind is 1 they are
 * big blinds too. Nothing checks that a script is legal play, so turns and amounts have to be
 * right in the script itself.
 */
import { expect, test } from 'vitest';
import type { ActionScriptEntry, HandRecord } from '../handHistory/handRecord';
import { classifyHand } from './classifyHand';
import type { SpotFact } from './facts';
import type { PlayerStatsDelta } from './playerStats';

/**
 * The big blind adds 1.5 to the 1 he has posted, so the flop starts with 1.5 + 2.5 + 1.5 = 5.5 in
 * the pot, and the bet of 2.75 is half of it.
 */
const BUTTON_STEALS: Script = {
  preflop: 'UTG fold, UTG+1 fold, CO fold, BU raise 2.5, SB fold, BB call 1.5',
  flop: 'BB check, BU bet 2.75, BB fold',
};

test('every decision of a hand is measured as it looked before it was made', () => {
  const { spotFacts } = classify(BUTTON_STEALS, { hero: 'BU', results: { BU: 3, SB: -0.5, BB: -2.5 } });
  const columns = [
    'actor_name',
    'street_id',
    'spot_type_id',
    'taken_action_id',
    'players_active',
    'topology',
    'players_behind',
    'checks_before_actor',
    'has_initiative',
    'facing_action_id',
    'facing_size_bucket_id',
    'taken_size_bucket_id',
    'taken_size_pct_x100',
    'vs_pos_id',
    'eff_stack_bb_x10',
    'pot_bb_x10',
    'spr_x10',
    'line_prefix',
  ] as (keyof SpotFact)[];
  // A dash stands for null, while a real 0 stays 0. The button's raise of 2.5 into 1.5 is 166.67
  // %, written 16667. In the last row the stack is 97.5 - 2.75 = 94.75, rounded to 948 tenths, and
  // the line is still "9:3": it holds the decisions of earlier streets, not the check just made on
  // this one.
  expect(spotFacts.map(fact => columns.map(column => fact[column] ?? '-').join(' '))).toEqual([
    'UTG 1 1 1 6 1 5 0 0 0 - - - - 1000 15 667 -',
    'UTG+1 1 1 1 5 1 4 0 0 0 - - - - 1000 15 667 -',
    'CO 1 1 1 4 1 3 0 0 0 - - - - 1000 15 667 -',
    'BU 1 1 5 3 1 2 0 0 0 - 5 16667 - 1000 15 667 -',
    'SB 1 9 1 3 1 1 0 0 5 5 - - 1 975 40 244 -',
    'BB 1 9 3 2 0 0 0 0 5 5 - - 1 975 40 244 -',
    'BB 2 28 2 2 0 1 0 0 0 - - - 1 975 55 177 9:3',
    'BU 2 20 4 2 0 0 1 1 0 - 2 5000 10 975 55 177 1:5',
    'BB 2 24 1 2 0 0 1 0 4 2 - - 1 948 83 115 9:3',
  ]);
});

// Each expected number belongs to one decision, in the order of the script. Facing the same
// squeeze, UTG, who had raised, is in spot 4, and the cutoff, who had only called, in spot 8.
test.each<[string, Script, string]>([
  [
    'folds to the small blind',
    { preflop: 'UTG fold, UTG+1 fold, CO fold, BU fold, SB raise 2, BB fold' },
    '1 1 1 1 1 9',
  ],
  ['an open', { preflop: 'UTG raise 3, UTG+1 fold, CO fold, BU fold, SB fold, BB fold' }, '1 2 2 2 9 9'],
  [
    'a squeeze, called by the opener',
    { preflop: 'UTG raise 3, UTG+1 fold, CO call 3, BU raise 12, SB fold, BB fold, UTG call 9, CO fold' },
    '1 2 2 7 8 8 4 8',
  ],
  [
    'a 4-bet after a cold call',
    { preflop: 'UTG raise 3, UTG+1 fold, CO fold, BU raise 9, SB fold, BB call 8, UTG raise 20, BU fold, BB fold' },
    '1 2 2 2 2 2 4 6 19',
  ],
  ['limps', { preflop: 'UTG call 1, UTG+1 fold, CO raise 4, BU fold, SB fold, BB fold, UTG fold' }, '1 10 10 2 9 9 2'],
  ['a limped pot', { preflop: 'UTG fold, UTG+1 fold, CO fold, BU fold, SB call 0.5, BB check' }, '1 1 1 1 1 10'],
])('before the flop: %s', (_name, script, spots) => {
  expect(spotsOf(script)).toBe(spots);
});

/** UTG raises and the big blind calls. */
const CALLED_OPEN = 'UTG raise 3, UTG+1 fold, CO fold, BU fold, SB fold, BB call 2';
/** The button calls as well. */
const TWO_CALLERS = 'UTG raise 3, UTG+1 fold, CO fold, BU call 3, SB fold, BB call 2';

// With three players the same places have numbers of their own: the big blind opens the flop in 29
// instead of 28, and UTG answers his bet in 31 instead of 30. Once the button has folded, the turn
// starts in 50 as it does for two.
test.each<[string, Script, string]>([
  ['a c-bet and a check-raise', { flop: 'BB check, UTG bet 3, BB raise 9, UTG fold' }, '28 20 24 26'],
  ['a donk bet, raised', { flop: 'BB bet 3, UTG raise 9, BB fold' }, '28 30 32'],
  [
    'checked through, then a delayed c-bet',
    { flop: 'BB check, UTG check', turn: 'BB check, UTG bet 4' },
    '28 20 58 54',
  ],
  ['checked through, then a probe', { flop: 'BB check, UTG check', turn: 'BB bet 3, UTG fold' }, '28 20 58 70'],
  [
    'three barrels',
    {
      flop: 'BB check, UTG bet 3, BB call 3',
      turn: 'BB check, UTG bet 8, BB call 8',
      river: 'BB check, UTG bet 20, BB fold',
    },
    '28 20 24 66 50 62 92 80 88',
  ],
  [
    'the turn checked through',
    { flop: 'BB check, UTG bet 3, BB call 3', turn: 'BB check, UTG check', river: 'BB check, UTG bet 9, BB call 9' },
    '28 20 24 66 50 86 84 88',
  ],
  [
    'a donk bet takes the initiative, a checked turn gives it back',
    { flop: 'BB bet 3, UTG call 3', turn: 'BB check, UTG check', river: 'BB bet 5, UTG fold' },
    '28 30 50 66 86 96',
  ],
  [
    'three players, then two',
    { preflop: TWO_CALLERS, flop: 'BB bet 4, UTG call 4, BU fold', turn: 'BB bet 12, UTG fold' },
    '29 31 23 50 52',
  ],
])('after the flop: %s', (_name, script, spots) => {
  // The script is spread last so that it can bring its own preflop, as the case with two callers
  // does. The preflop decisions are left out of the comparison, but they must be played, since
  // they settle who is still in, who has the initiative and how large the pot is.
  expect(spotsOf({ preflop: CALLED_OPEN, ...script }, 2)).toBe(spots);
});

test('an all-in bet is a jam, and so is its call', () => {
  // UTG has 40 and raises 3 before the flop, so his bet of 37 is all he has left.
  const setting = { hero: 'BB', stacks: { UTG: 40 } };
  const { spotFacts } = classify(
    { preflop: CALLED_OPEN, flop: 'BB check, UTG bet 37 allin, BB call 37 allin' },
    setting,
  );
  // A call has no size of its own, so its bucket is null although it is a jam. It still faces a
  // bet (4), whose bucket 6 tells that it was all-in. The effective stack is 0 because UTG has
  // nothing left when the big blind decides.
  expect(spotFacts.slice(-2)).toMatchObject([
    { taken_action_id: 6, taken_size_bucket_id: 6, taken_size_pct_x100: null, facing_allin: 0 },
    {
      taken_action_id: 6,
      taken_size_bucket_id: null,
      facing_allin: 1,
      facing_action_id: 4,
      facing_size_bucket_id: 6,
      eff_stack_bb_x10: 0,
      actor_is_hero: 1,
      known_cards: 1,
    },
  ]);
  // The mark goes to all decisions of the two who stayed in, those before the flop included, and
  // to none of those who folded.
  const atShowdown = spotFacts
    .filter(fact => fact.went_to_showdown)
    .map(fact => `${fact.actor_name} ${fact.street_id}`);
  expect(atShowdown).toEqual(['UTG 1', 'BB 1', 'BB 2', 'UTG 2', 'BB 2']);
});

// `handOf` ends every hand with a "showdown" entry, so that entry alone proves nothing: what
// counts is that two players are still in.
test('a pot that a fold decided had no showdown, also where it is collected', () => {
  expect(classify(BUTTON_STEALS).spotFacts.some(fact => fact.went_to_showdown)).toBe(false);
});

test('the pot before a decision is the one that the record gives', () => {
  // A straddler's raise counts his straddle again among the chips added: their sum would be 2 too much.
  const hand = handOf({ preflop: 'UTG+1 call 2, UTG raise 8, UTG+1 call 6' });
  // Street entries, among them the closing "showdown", have `isNewStreet` set, so this finds the
  // last real action, the call of 6.
  const call = hand.actionScript.findLast(entry => entry.isNewStreet === undefined)!;
  call.action.pot = 11.5;
  const { spotFacts } = classifyHand({ parsed: hand, handDbId: 1, sessionId: 1 }, 0);
  expect(spotFacts.at(-1)).toMatchObject({ pot_bb_x10: 115 });
});

test('who has no decision is counted too', () => {
  // All others fold before the big blind's turn comes, so he wins without a single decision and
  // would be missing if only decisions were counted.
  const walk = { preflop: 'UTG fold, UTG+1 fold, CO fold, BU fold, SB fold' };
  const { noActionFacts, playerStatsDeltas, heroVillainStatsDeltas } = classify(walk, { results: { BB: 0.5 } });
  // The time is in whole seconds, cut from the record's 1_700_000_000_500 milliseconds, and the
  // result of 0.5 big blinds is kept as 50 hundredths.
  expect(noActionFacts).toEqual([
    { hand_id: 7, session_id: 3, ts: 1_700_000_000, actor_name: 'BB', actor_is_hero: 0, result_bb_x100: 50 },
  ]);
  expect(countsOf(playerStatsDeltas.at(-1)!)).toBe('BB: hands 1, result_bb_x100 50');
  expect(heroVillainStatsDeltas.map(delta => delta.villain_name)).not.toContain('BB');
});

test('for the hero alone, the others play and leave nothing', () => {
  const hand = { parsed: handOf(BUTTON_STEALS, { hero: 'BU' }), handDbId: 1, sessionId: 1 };
  const { spotFacts, noActionFacts, playerStatsDeltas, heroVillainStatsDeltas } = classifyHand(hand, 0, {
    heroOnly: true,
  });
  // The pot of 55 tenths contains the big blind's call, which left no fact itself: the others'
  // actions must still move the chips, or the hero's own figures would be off.
  expect(spotFacts.map(fact => `${fact.spot_type_id}, pot ${fact.pot_bb_x10}`)).toEqual(['1, pot 15', '20, pot 55']);
  expect([noActionFacts.length, playerStatsDeltas.length, heroVillainStatsDeltas.length]).toEqual([0, 1, 0]);
});

test('a hand adds to the statistics of its players', () => {
  // The results add up to 0: the button wins the 2.5 of the big blind and the 0.5 of the small
  // blind.
  const setting = { hero: 'BU', results: { BU: 3, SB: -0.5, BB: -2.5 } };
  const { playerStatsDeltas, heroVillainStatsDeltas } = classify(BUTTON_STEALS, setting);
  // Only counts above or below 0 are listed, so a count that should not have been raised breaks
  // the comparison just as a missing one does.
  expect(playerStatsDeltas.map(countsOf)).toEqual([
    'UTG: hands 1, vpip_opps 1, pfr_opps 1',
    'UTG+1: hands 1, vpip_opps 1, pfr_opps 1',
    'CO: hands 1, vpip_opps 1, pfr_opps 1, steal_opps 1',
    'BU: hands 1, result_bb_x100 300, bets_and_raises 2, vpip_opps 1, vpip_actions 1, pfr_opps 1, pfr_actions 1, ' +
      'cbet_flop_opps 1, cbet_flop_actions 1, steal_opps 1, steal_actions 1, wtsd_opps 1, wwsf_opps 1, wwsf_actions 1',
    'SB: hands 1, result_bb_x100 -50, vpip_opps 1, pfr_opps 1, three_bet_opps 1, fold_to_steal_opps 1, fold_to_steal_actions 1',
    'BB: hands 1, result_bb_x100 -250, calls 1, vpip_opps 1, vpip_actions 1, pfr_opps 1, three_bet_opps 1, ' +
      'fold_to_steal_opps 1, wtsd_opps 1, wwsf_opps 1',
  ]);
  // The big blind called the hero's raise and met him on the flop. The small blind folded to that
  // raise, which is not enough to count as interactive.
  const ofVillain = heroVillainStatsDeltas.map(delta => [delta.villain_name, delta.interactive_hands_delta]);
  expect(ofVillain).toEqual([
    ['UTG', 0],
    ['UTG+1', 0],
    ['CO', 0],
    ['SB', 0],
    ['BB', 1],
  ]);
  // The net is what the hero won in the whole hand, 3 big blinds as 300, not the 250 that this
  // opponent lost. With one hand, first and last seen are the same moment.
  expect(heroVillainStatsDeltas.at(-1)).toMatchObject({
    shared_hands_delta: 1,
    hero_net_bb_x100_delta: 300,
    interactive_hero_net_bb_x100_delta: 300,
    first_seen_ts: 1_700_000_000,
    last_seen_ts: 1_700_000_000,
  });
});

/**
 * Leaves out zeros to keep the expected texts short, and `players_dealt_delta`, which therefore
 * goes unchecked wherever this is used.
 */
const countsOf = (delta: PlayerStatsDelta) => {
  const counts = Object.entries(delta).filter(
    ([key, value]) => key.endsWith('_delta') && key !== 'players_dealt_delta' && value,
  );
  return `${delta.player_name}: ${counts.map(([key, value]) => `${key.replace('_delta', '')} ${value}`).join(', ')}`;
};

/**
 * Streets that are left out or empty get no entry at all in the record, not even one that opens
 * them.
 */
type Script = { preflop?: string; flop?: string; turn?: string; river?: string };
/**
 * Results and stacks are given by position. Who is not named starts with 100 chips and a result of
 * 0, and without a `hero` nobody is the hero.
 */
type Setting = { hero?: string; results?: Record<string, number>; stacks?: Record<string, number>; board?: string[] };

/**
 * The hand id 7 and session id 3 turn up again in the expected facts. The time of 0 goes unused,
 * as the record brings its own.
 */
const classify = (script: Script, setting?: Setting) =>
  classifyHand({ parsed: handOf(script, setting), handDbId: 7, sessionId: 3 }, 0);

const spotsOf = (script: Script, fromStreet = 1) =>
  classify(script)
    .spotFacts.filter(fact => fact.street_id >= fromStreet)
    .map(fact => fact.spot_type_id)
    .join(' ');

/** A hand at 0.5/1 written as "UTG fold, BU raise 2.5 allin": chips added. Players are named after their positions. */
function handOf(script: Script, { hero, results = {}, stacks = {}, board = ['Ah', 'Kd', '2c'] }: Setting = {}) {
  // The place in this list is the seat index everywhere: in the actions, in `playerChips` and for
  // the hero. A position that is not in it becomes -1, and the walker passes over such an action
  // without a word.
  const positions = ['SB', 'BB', 'UTG', 'UTG+1', 'CO', 'BU'];
  const actionScript: ActionScriptEntry[] = [];
  // Before the flop the pot is the two blinds, 0.5 + 1. The script does not mention them, so they
  // have to be in here from the start.
  const pots = { preflop: 1.5, flop: 0, turn: 0, river: 0 };
  let pot = pots.preflop;
  for (const street of ['preflop', 'flop', 'turn', 'river'] as const) {
    if (!script[street]) continue;
    // Taken before the street's first action, so it is the pot with which the street opens.
    pots[street] = pot;
    actionScript.push({ isNewStreet: true, street });
    // The separators are exact: a comma with one space between actions, single spaces within them.
    // Names of positions must therefore have no space.
    for (const words of script[street].split(', ').map(text => text.split(' ') as [string, string, string?, string?])) {
      const [position, type, amount, allin] = words;
      // `pot` is the sum before this action, which is why the amount is added only after the entry
      // is made. A fold or check has no amount and adds 0.
      const action = { type, amount: Number(amount ?? 0), pot, allin: allin === 'allin', chips: 0, chipsAfter: 0 };
      actionScript.push({ street, playerIndex: positions.indexOf(position), action });
      pot += action.amount;
    }
  }
  actionScript.push({ isNewStreet: true, street: 'showdown' });
  return {
    header: { room: 'abc', bb: 1, players: 6, maxseats: 6, timestamp: 1_700_000_000_500, pots },
    info: {
      heroSeatIndex: positions.indexOf(hero ?? ''),
      heroPos: hero ?? '',
      heroWinningBB: results[hero ?? ''] ?? 0,
    },
    preflopSummary: {},
    playerChips: positions.map(pos => ({ pos, name: pos, chips: stacks[pos] ?? 100, winLossBB: results[pos] ?? 0 })),
    board: { card1: board[0], card2: board[1], card3: board[2] },
    spoilers: [],
    actionScript,
  } as unknown as HandRecord;
}
