/*
 * Checks cards, fold spreads, top lines and playbooks against the JSON tables themselves, not
 * against made-up rows. The expected percentages are therefore stored figures, and new data may
 * call for new expectations here.
 */
import { expect, test } from 'vitest';
import { archetypePlaybook, archetypeReadsOf, readActionHeadline } from './archetypeReads';
import { archetypeFoldSpread, archetypeTopLines, buildArchetypeCard, listArchetypeCards } from './archetypeTables';

test('who is hardly ever met after the flop is not listed, but known', () => {
  expect(listArchetypeCards().map(({ name }) => name)).toEqual([
    'Shark',
    'LAG',
    'Maniac',
    'TAG',
    'Fish',
    'Calling Station',
    'Nit',
  ]);
  // Rock has a persona and a pack, so it can be built by name, though the list above leaves it
  // out.
  expect(buildArchetypeCard('Rock')!.persona).toContain('95.3%');
  expect(buildArchetypeCard('calling station')).toBeNull();
});

test('a portrait has its figures as they are stored', () => {
  // The figures must come in this order and on one line, as a dot does not match a line break.
  expect(buildArchetypeCard('Shark')!.persona).toMatch(/24\.8%.*19\.3%.*5\.5 points.*factor of 2\.57 .*61\.5%/);
});

test('only what many hands prove is a top line', () => {
  expect(archetypeTopLines('Rock')).toEqual([]);
  expect(archetypeTopLines('Nit')).toEqual([{ label: 'Flop c-bet', pot: 'SRP', street: 'flop', fold: 48, delta: 5.7 }]);
  // Asks for 9 lines, more than the default of 6, so that a tie is not cut off. Equal rates keep
  // the order of the table, because sorting is stable.
  const equal = archetypeTopLines('Shark', 9).filter(({ fold }) => fold === 65.8);
  expect(equal.map(({ street }) => street)).toEqual(['turn', 'river']);
});

test('lines on which all fold alike have no split', () => {
  const spread = (potType: string, street: string, facing: string) => archetypeFoldSpread({ potType, street, facing });
  expect(spread('4BP', 'flop', 'vs_cbet')).toBeNull();
  expect(spread('5BP', 'flop', 'vs_cbet')).toBeNull();
  expect(spread('4BP', 'turn', 'vs_barrel_turn')).not.toBeNull();
  expect(
    spread('limped', 'flop', 'vs_donk')!
      .items.map(({ name }) => name)
      .slice(0, 2),
  ).toEqual(['Rock', 'Nit']);
});

// The last column holds a fragment of each line of advice. Comparing whole arrays also fixes how
// many lines there are and in which order.
test.each([
  ['Shark', 0, ['(AF 2.57)', 'Pressure A/K-high two-tone: 53% fold, +9 vs field', 'their 9.3% 3-bet']],
  [
    'LAG',
    0,
    ['only 30.3%', 'Value-bet', 'Value middling (7-9) paired, skip the bluff: only 38% fold', 'their 9% 3-bet'],
  ],
  ['Maniac', 2, ['only 27.1%', 'Value-bet', 'middling (7-9) rainbow, skip the bluff: only 31%', 'their 14.5% 3-bet']],
  ['TAG', 0, ['Pressure middling (7-9) two-tone: 44% fold']],
  ['Fish', 4, ['only 36.1%', 'Value-bet', 'Value A/K-high two-tone']],
  ['Calling Station', 4, ['only 17.3%', 'Value-bet', 'Value A/K-high two-tone']],
  ['Nit', 2, ['Open any two cards', 'Steal their blinds, 76.7%']],
])('how to play against a %s, who has %i leaks', (name, leaks, lines) => {
  const card = buildArchetypeCard(name)!;
  expect(card.pack.leaks).toHaveLength(leaks);
  expect(archetypePlaybook(card)).toEqual(lines.map(words => expect.stringContaining(words)));
});

test('a read is headed by what to do', () => {
  const headlines = (name: string) => archetypeReadsOf(name)?.reads.map(readActionHeadline);
  expect(headlines('Shark')).toEqual(['Check-raise more often', 'C-bet more often', 'Fire the river']);
  expect(headlines('Fish')).toEqual(Array(3).fill('Value-bet, skip the bluff'));
  // Nit has a card but no reads, so the optional chain ends in undefined.
  expect(headlines('Nit')).toBeUndefined();
});
