/*
 * Checks how his line of actions is named and told. Short strings are made into ladders, ladders
 * into classes of hands, and classes into a told line, which then goes to the functions under
 * test. The helpers fill in neutral figures, so that a test states just the ones that its outcome
 * depends on. Names of actions are tested by a table, the sentences by whole or partial texts.
 */
import { expect, test } from 'vitest';
import type { LadderRung, LineFilterClass } from '../../readWorker/ranges/line/lineFilter';
import type { HandTruths } from '../../readWorker/truths/handTruths';
import type { StudyStreet } from '../../study/solves';
import { lineFilterEvidence } from './lineFilterEvidence';
import { buildLineFilterReads } from './lineFilterReads';
import { type ToldLine, villainLine } from './villainLine';

const STREETS: Record<string, StudyStreet> = { f: 'flop', t: 'turn', r: 'river' };

/** "f: hX vB, t: vB" is a bet on the flop after the player's check, and one on the turn. */
function ladderOf(line: string, own: Partial<LadderRung> = {}): LadderRung[] {
  // The first letter of an action says who acts and the rest is what he took: "vB36" is his "B36".
  // The node ids count the places within a part, so "f: hX vB" gives f0 and f1.
  return line.split(', ').flatMap(part => {
    const [street, actions] = part.split(': ') as [string, string];
    return actions.split(' ').map((action, place) => ({
      node_id: `${street}${place}`,
      street: STREETS[street]!,
      actor_is_villain: action[0] === 'v',
      took: action.slice(1),
      mass_before: 1,
      range_mass_before: 1,
      kept: 0.5,
      range_kept: 0.5,
      same: 1,
      class_top_kind: null,
      ...own,
      kind_kept: own.kind_kept ?? own.kept ?? 0.5,
      range_kind_kept: own.range_kind_kept ?? own.range_kept ?? 0.5,
    }));
  }) as LadderRung[];
}
/**
 * A threat without a response or a scare card, unless the test says otherwise.
 */
const classOf = (one: Partial<LineFilterClass>) =>
  ({
    key: 'sets',
    word: 'sets',
    role: 'threat',
    base_key: 'three_of_a_kind',
    scare_card: null,
    arrives: 0.1,
    response: null,
    ...one,
  }) as LineFilterClass;
/**
 * The three shares add up to 1 whatever the threats are: 0.6 of them leave 0.1 unassigned.
 */
const lineOf = (classes: LineFilterClass[], spot: ToldLine['spot'] = null, threats = 0.3): ToldLine => ({
  basis: 'showdown_vs_hero',
  spot,
  classes,
  totals: { threat_share: threats, customer_share: 0.3, unassigned_share: 0.7 - threats },
  last_card: { helped: 0.01, overtakes: 0, beatsWithIt: 0 },
});

/**
 * Two opposite spots: he raised before the flop and has position, or neither. The table mixes them
 * by overriding villain_ip.
 */
const RAISER = { villain_pfr: true, villain_ip: true, pot_type: null };
const CALLER = { villain_pfr: false, villain_ip: false, pot_type: null };
// The spot matters as much as the actions: the same "f: hX vB" is a c-bet, a stab or just a bet.
test.each<[string, ToldLine['spot'], string]>([
  ['f: hX vB', RAISER, 'c-bet'],
  ['f: vB', CALLER, 'donk bet'],
  ['f: hX vB', { ...CALLER, villain_ip: true }, 'stab'],
  ['f: hX vB', null, 'bet'],
  ['f: hX vB hC, t: hX vB', RAISER, 'double barrel'],
  ['f: hX vB hC, t: hX vB hC, r: hX vB', RAISER, 'triple barrel'],
  ['f: hX vX, t: hX vB', RAISER, 'delayed c-bet'],
  ['f: vX hX, t: vB', CALLER, 'probe'],
  ['f: hB vC, t: hX vB', { ...CALLER, villain_ip: true }, 'float'],
  ['f: vX hB vR', CALLER, 'check-raise'],
  ['f: vX hB vA', CALLER, 'check-shove'],
  ['f: hB vR', RAISER, 'raise'],
])('%s ends with a %3$s', (line, spot, name) => {
  // Earlier entries of the line are not checked, only the last.
  expect(villainLine(lineOf([classOf({ ladder: ladderOf(line) })], spot)).at(-1)!.name).toBe(name);
});

// On the flop he kept 0.05 of these hands and 0.6 of his range, so a mass of 0.01 reaches the
// turn. Keeping 0.9 of it there doesn't bring them back.
test('a card that helps only what he has given up has missed him', () => {
  const flop = ladderOf('f: vB', { kept: 0.05, range_kept: 0.6, range_kind_kept: 0.6, was: 'air' });
  const turn = ladderOf('t: vB', { mass_before: 0.01, kept: 0.9 });
  const scared = classOf({
    key: 'top_pair',
    word: 'Kx',
    base_key: 'top_pair',
    scare_card: 'Kc',
    ladder: [...flop, ...turn],
  });
  // The array has to match in length too, so this also says that there is no second read.
  expect(buildLineFilterReads(lineOf([scared], RAISER))).toMatchObject([
    {
      label: 'The K missed him',
      card: 'Kc',
      gist: expect.stringContaining('Few hands that the K helps have come this far.'),
    },
  ]);
});

// Both classes meet the same bet, which 0.4 of his range makes: sets stay with 0.95, ace high with
// 0.05 and mostly checks instead.
test('his line tells who did it, who would not have, and what is left', () => {
  const often = ladderOf('f: vB36', { kept: 0.95, range_kept: 0.4, class_top_kind: 'B', class_top_kind_share: 0.95 });
  const seldom = ladderOf('f: vB36', {
    kept: 0.05,
    range_kept: 0.4,
    mass_before: 0.5,
    class_top_kind: 'X',
    class_top_kind_share: 0.95,
  });
  const classes = [
    classOf({ ladder: often }),
    classOf({ key: 'ace_high', word: 'ace high', role: 'customer', ladder: seldom }),
  ];
  const [read] = buildLineFilterReads(lineOf(classes, RAISER, 0.6));
  expect(read).toMatchObject({
    label: 'His c-bet',
    gist: 'He mostly bets with [sets](filter:sets); [ace-high hands](filter:ace_high) would just check.',
  });
  expect(lineFilterEvidence(classes[1]!, null)).toBe(
    'Ace-high hands almost never bet the flop; his range overall sometimes does.',
  );
  // Two things differ from the read above: the threats are back at 0.3, and a mechanism is given.
  // The text must not hold the word even inside a filter link.
  expect(buildLineFilterReads(lineOf(classes, RAISER), { mechanism: 'value_raise' })[0]!.gist).not.toContain('sets');
});

// Both classes would answer a bet alike, with 0.8 calls. What sets them apart is the check before:
// Kx kept 0.05 where his range kept 0.6, so few are left to call, while the weak pairs kept as
// much as the range.
test('who would have played otherwise is not told to call now', () => {
  const response = { action: 'B 33', fold: 0.2, call: 0.8, raise: 0, worse_share_of_calls: 0.9 };
  const customer = (key: string, word: string, own: Partial<LadderRung>) =>
    classOf({ key, word, role: 'customer', response, ladder: ladderOf('f: hX vX', { range_kept: 0.6, ...own }) });
  const gone = { kept: 0.05, class_top_kind: 'B', class_top_kind_share: 0.95 };
  const classes = [customer('top_pair', 'Kx', gone), customer('weak_pair', 'weak pairs', { kept: 0.6 })];
  // The cast lets the test give three truths and leave out the rest.
  const truths = { behind: 0.2, ahead: 0.5, isPaid: true } as HandTruths;
  const hand = { truths, isBetting: true };
  const gistOf = (some: LineFilterClass[]) => buildLineFilterReads(lineOf(some, RAISER), { hand })[0]!.gist;
  expect(gistOf(classes)).toBe('[Kx](filter:top_pair) would have bet. His [weak pairs](filter:weak_pair) still call.');
  // Without the weak pairs the second sentence goes away, and Kx isn't put in their place in spite
  // of its response.
  expect(gistOf(classes.slice(0, 1))).toBe('[Kx](filter:top_pair) would have bet.');
});
