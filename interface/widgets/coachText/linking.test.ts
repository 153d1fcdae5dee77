/*
 * Checks how phrases in the coach's text become links to the glossary and to solver cards. It goes
 * from the glossary's own data through each of the two linkers to the whole comment, where both
 * work on one piece after the other. Most expectations compare the full text, so a link too many
 * fails as well as a missing one.
 */
import { expect, test } from 'vitest';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { GLOSSARY } from '../../../study/glossary/glossary';
import { linkedProseOf, sectionPreview } from './linkedProse';
import { linkGlossaryTerms } from './linkGlossaryTerms';
import { linkSolverPhrases, SOLVER_PHRASE_GROUPS } from './solverPhrases';

test('every term of the glossary has a meaning and names to find it by', () => {
  // A term added to the glossary or taken from it needs this number changed too.
  expect(GLOSSARY.size).toBe(130);
  for (const { definition, aliases } of GLOSSARY.values()) {
    expect(definition.length).toBeGreaterThan(100);
    expect(aliases?.length).toBeGreaterThan(1);
  }
});

/**
 * The hits carry no name here, so the order by length rests on the names in the glossary.
 */
const link = (text: string, ...slugs: string[]) =>
  linkGlossaryTerms(
    text,
    slugs.map(slug => ({ slug })),
  );

// Once "fold equity" is linked, "equity" inside it is closed to the shorter term. Whole words
// count, so "trapping" is no mention of "trap". A slash before a word rules it out, as in
// "call/equity", yet "c/r" with a slash of its own is found.
test.each<[string, string[], string]>([
  ['GTO play', ['gto'], '[GTO](glossary://gto) play'],
  ['You lack fold equity', ['equity', 'fold-equity'], 'You lack [fold equity](glossary://fold-equity)'],
  [
    'out of position, then in position',
    ['in-position', 'out-of-position'],
    '[out of position](glossary://out-of-position), then [in position](glossary://in-position)',
  ],
  ['he is trapping', ['trap', 'slow-play'], 'he is [trapping](glossary://slow-play)'],
  ['gives +EV', ['expected-value'], 'gives +[EV](glossary://expected-value)'],
  ['a c/r line', ['check-raise'], 'a [c/r](glossary://check-raise) line'],
  ['call/equity', ['equity'], 'call/equity'],
  ['the constructor', ['constructor', '__proto__'], 'the constructor'],
])('"%s" with %j', (text, slugs, linked) => {
  expect(link(text, ...slugs)).toBe(linked);
});

// The search consumes such a stretch as a whole, without a mention, and goes on behind it. That is
// why the word on the next line gets the link.
test.each([
  ['the middle of a link', '[more equity than he has](range://hero:equity)'],
  ['its address', '[see](https://example.com/x-equity)'],
  ['an address in the text', 'https://example.com/?equity'],
  ['code', '`board: equity` and\n```\nequity\n```'],
  ['a tool tag', 'Look: <equity> and <range equity>'],
  ['the name of a section', '**Equity:** your share'],
])('%s is left alone, and the next mention linked', (_name, text) => {
  expect(link(`${text}\nequity`, 'equity')).toBe(`${text}\n[equity](glossary://equity)`);
});

// A tag needs a letter right after its bracket, and here a space follows.
test('signs of comparison are no tag', () => {
  expect(link('SPR < 3 and equity > 50%', 'equity')).toBe('SPR < 3 and [equity](glossary://equity) > 50%');
});

// Names are compared without regard to capitals, and one used name rules out the whole term with
// its aliases.
test('a term with a name that is linked already is passed over', () => {
  const hits = [{ slug: 'pot-odds', name: 'Pot Odds' }];
  expect(linkGlossaryTerms('good odds', hits, ['Pot odds'])).toBe('good odds');
  expect(linkGlossaryTerms('good odds', [])).toBe('good odds');
});

/**
 * Passes the check of all seven groups, as an empty object or array is truthy too. What stays
 * unlinked below is therefore due to the text or the used types.
 */
const known: DecisionSnapshot = {
  solver: { rangeAdvantage: { delta: 4 }, blockerImpact: {}, comboStrategy: { topActions: [{ action: 'Call' }] } },
  snapshotInput: { pot_bb: 8, stack_bb: 40, board: [] },
};

// The order of the list decides, not that of the text: "Range Advantage" is linked although it
// stands last.
test.each<[string, string, string[]]>([
  ['He is capped, so you have Range Advantage', 'He is capped, so you have [Range Advantage](solver://range)', []],
  ['the minimum defense frequency', 'the [minimum defense](solver://odds) frequency', ['mix']],
  ['SPR < 3 and wetness', '[SPR](solver://spr) < 3 and wetness', []],
  ['[equity](glossary://equity) counts', '[equity](glossary://equity) counts', []],
  ['`equity` or <equity>', '`equity` or <equity>', []],
])('of "%s" the first listed phrase is linked', (text, linked, usedTypes) => {
  expect(linkSolverPhrases(text, known, new Set(usedTypes)).text).toBe(linked);
});

test('at most three phrases are linked, one of each kind', () => {
  const text = 'Range advantage, equity, blocker, pot odds and a mixed strategy';
  // "range" is used already, so equity, blocker and odds take the three links and none is left for
  // the mixed strategy. The set keeps its order of insertion, with the old type in front.
  const { linkedTerms, newUsedTypes } = linkSolverPhrases(text, known, new Set(['range']));
  expect(linkedTerms).toEqual(['equity', 'blocker', 'pot odds']);
  expect([...newUsedTypes]).toEqual(['range', 'equity', 'blocker', 'odds']);
  expect(linkSolverPhrases(text, null)).toMatchObject({ text, linkedTerms: [] });
  // An equity of 0 is a value like others and must not count as missing.
  expect(linkSolverPhrases('equity', { solver: { handFeatures: { equityVsRange: 0 } } }).linkedTerms).toEqual([
    'equity',
  ]);
});

test('a comment links what the solver can show once, from its opening to its takeaway', () => {
  // Taken from the data, so that the list can be reworded without breaking this test.
  const [phrase] = SOLVER_PHRASE_GROUPS.find(({ type }) => type === 'odds')!.phrases;
  const streetComment = `You had ${phrase}.\n\n**Math:** Mind the ${phrase}.\n\n---\n\n> **Takeaway:** Know your ${phrase}.`;
  // With a pot and nothing else, the odds are the one group that passes its check.
  const prose = linkedProseOf({ streetComment, snapshotInput: { pot_bb: 10 } });
  expect(JSON.stringify(prose).match(/solver:\/\/odds/g)).toHaveLength(1);
  expect(prose).toMatchObject({ sections: [{ type: 'math' }], closing: `Know your ${phrase}.` });
  expect(linkedProseOf({ streetComment: 'Plain words.' })).toEqual({ simple: 'Plain words.' });
});

test('a closed section shows its first sentence', () => {
  expect(sectionPreview('**Calling** takes [25%](solver://odds) equity. You have more.')).toBe(
    'Calling takes 25% equity',
  );
  // Of 120 characters 87 are kept, and the ellipsis makes it 88, within the limit of 90.
  expect(sectionPreview('a'.repeat(120))).toBe(`${'a'.repeat(87)}…`);
});
