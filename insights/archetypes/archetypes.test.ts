import { expect, test } from 'vitest';
import { archetypePlaybook, archetypeReadsOf, leanWords, readAction } from './archetypeReads';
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
  expect(buildArchetypeCard('Rock')!.persona).toContain('95.3%');
  expect(buildArchetypeCard('calling station')).toBeNull();
});

test('a portrait has its figures as they are stored', () => {
  expect(buildArchetypeCard('Shark')!.persona).toMatch(/24\.8%.*19\.3%.*5\.5 points.*factor of 2\.57 .*61\.5%/);
});

test('only what many hands prove is a top line', () => {
  expect(archetypeTopLines('Rock')).toEqual([]);
  expect(archetypeTopLines('Nit')).toEqual([{ label: 'Flop c-bet', pot: 'SRP', street: 'flop', fold: 48, delta: 5.7 }]);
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

test.each([
  ['Shark', ['Attack their folds, 46.5%', 'AF 2.57', '53% fold to a check-raise, +9 vs field', 'their 9.3% 3-bet']],
  ['LAG', ['Value middling (7-9) paired: only 38% fold to a donk lead', 'their 9% 3-bet']],
  [
    'Maniac',
    ['Bluff less', 'Value-bet every', 'rainbow, skip the bluff: only 31%', 'Open fewer hands into their 14.5%'],
  ],
  ['Calling Station', ['Stop bluffing, they fold only 18.2%', 'Value-bet every', 'skip the bluff: only 18%']],
  ['Nit', ['Attack their folds, 48%', 'Open any two cards', 'Steal their blinds, 76.7%']],
])('how to play against a %s', (name, lines) => {
  const playbook = archetypePlaybook(buildArchetypeCard(name)!);
  expect(playbook).toHaveLength(lines.length);
  for (const [place, words] of lines.entries()) expect(playbook[place]).toContain(words);
});

test('what is said of a kind of player agrees with its figures', () => {
  expect(archetypeReadsOf('Unknown')).toBeNull();
  for (const { name, pack } of listArchetypeCards()) {
    // The dossier tells folds by street, beside what single lines say.
    for (const [street, facing] of [
      ['flop', 'vs_cbet'],
      ['turn', 'vs_barrel_turn'],
      ['river', 'vs_barrel_river'],
    ] as const) {
      const onLine = archetypeFoldSpread({ potType: 'SRP', street, facing })!.items.find(item => item.name === name)!;
      expect(pack.style[`fold_to_cbet_${street}`], name).toBe(onLine.fold);
    }
    for (const { stat, baseline, edge } of pack.leaks) {
      const [own, usual] = [stat, baseline].map(text => Number(/[\d.]+/.exec(text)));
      expect(edge, name).toBeCloseTo(own! - usual!);
    }
    const { baseline_lean: lean = 0, reads = [] } = archetypeReadsOf(name) ?? {};
    if (Math.abs(lean) > 2) expect(leanWords(lean)).toMatch(lean > 0 ? /^Folds more/ : /^Calls wider/);
    for (const read of reads) {
      const { headline, reason } = readAction(read);
      expect(/^Value/.test(headline), headline).toBe(read.delta < 0);
      expect(/raise/.test(headline), headline).toBe(read.context.includes('check-raise'));
      if (read.fold > 43) expect(headline + reason).not.toMatch(/skip|die/);
    }
  }
  expect(leanWords(0.2)).toBe('Folds like the field overall');
});
