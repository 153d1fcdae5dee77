/*
 * Checks the way of a coach's text from raw Markdown to HTML. The first tests take the pure steps
 * one by one: clearing code marks, cutting out sections and cutting into blocks. The later ones
 * render the whole component to a string and look at the markup or at the words a reader would
 * see.
 */
import { renderToString } from 'react-dom/server';
import { expect, test } from 'vitest';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { CoachMarkdown } from './CoachMarkdown';
import { markdownBlocks } from './markdownBlocks';
import { normalizeCoachMarkdown } from './normalizeCoachMarkdown';
import { splitCoachBreakdown } from './splitCoachBreakdown';

/**
 * A line of 40 characters or more is no short note, so a fence around this one has to stay.
 */
const LONG = 'const price = call / (pot + call); // 41 characters';

// The second text has 46 characters and still loses its fence, because its first two letters read
// as a card, the ace of spades. A hand class takes one sign after its two ranks, so A5+ turns bold
// while AKs+ stays code.
test.each([
  ['```\nAh Kd Qs\n```', 'Ah Kd Qs'],
  ['```text\nAs you can see, this is a sentence and no code\n```', 'As you can see, this is a sentence and no code'],
  [`\`\`\`ts\n${LONG}\n\`\`\``, `\`\`\`ts\n${LONG}\n\`\`\``],
  ['hold `QQ` or `A5+`, not `AKs+`', 'hold **QQ** or **A5+**, not `AKs+`'],
  ['`turn: 7h` and `fold`', '**turn: 7h** and `fold`'],
  [`\`\`\`\nBoard: \`QQ\` ${LONG}\n\`\`\` then \`QQ\``, `\`\`\`\nBoard: \`QQ\` ${LONG}\n\`\`\` then **QQ**`],
])('%j is read as %j', (text, plain) => {
  expect(normalizeCoachMarkdown(text)).toBe(plain);
});

// The opening keeps its rule, since rules are cut off section contents alone. The takeaway is
// found in small letters too and loses the quote sign of each line.
test('a comment is cut into opening, sections and takeaway', () => {
  const rule = '\n\n---\n\n';
  const text = `Intro${rule}**Board:** wet board${rule}**Math:** 33%\n\nmore${rule}> **takeaway:** fold more\n>\n> often`;
  expect(splitCoachBreakdown(text)).toEqual({
    opening: 'Intro\n\n---',
    sections: [
      { type: 'board', label: 'Board', content: 'wet board' },
      { type: 'math', label: 'Math', content: '33%\n\nmore' },
    ],
    closing: 'fold more\n\noften',
  });
  expect(splitCoachBreakdown(`**Plan:** bet${rule}no quote`)?.closing).toBe('');
  // Labels, unlike the takeaway, must have their capital: "plan" makes no section, and a text
  // without sections gives null.
  expect([splitCoachBreakdown('**plan:** bet'), splitCoachBreakdown(null)]).toEqual([null, null]);
});

// The blank line that ends a block stays with it, so joining the blocks with line breaks gives the
// text back.
test('only its last block grows with a text', () => {
  const text = 'One\nline\n\n# Two\n\n1. a\n\n   more\n\n2. b\n\n```\n\nx\n\n```\n\nlast';
  expect(markdownBlocks(text)).toEqual([
    'One\nline\n',
    '# Two\n',
    '1. a\n\n   more\n\n2. b\n',
    '```\n\nx\n\n```\n',
    'last',
  ]);
  expect(markdownBlocks('[a][1]\n\n[1]: https://example.com')).toHaveLength(1);
});

const drawn = (text: string, snapshot?: DecisionSnapshot) =>
  renderToString(<CoachMarkdown currentSnapshot={snapshot}>{text}</CoachMarkdown>);
/**
 * Tags go first and entities are decoded after that. The other way round, an escaped "<mix>" would
 * become a tag and vanish from the result.
 */
const plain = (html: string) =>
  html
    .replace(/<[^>]*>/g, '')
    .replaceAll('&lt;', '<')
    .replaceAll('&gt;', '>');

// Renders the text once for each character that arrives. After four, "**Ca" is bold already, and
// the last two stars change nothing.
test('bold words look so while they are written, and no half mark is seen', () => {
  const text = '**Call it.** His\n- **bluffs**';
  const shown = [...text].map((_, end) =>
    renderToString(<CoachMarkdown streaming>{text.slice(0, end + 1)}</CoachMarkdown>),
  );
  expect(shown.map(plain).filter(seen => /[*-]/.test(seen))).toEqual([]);
  expect(shown[3]).toContain('<strong>Ca</strong>');
  expect(shown.at(-1)).toBe(shown.at(-3));
});

test.each([
  ['a script', '[x](JavaScript:alert(1))', 'href'],
  ['a hidden script', '[x](<java\tscript:alert(1)>)', 'href'],
  ['a picture', '![x](https://example.com/a.png)', 'src'],
  ['HTML', '<b onclick="x()">x</b>', '<b'],
])('%s in a text does nothing', (_name, text, trace) => {
  expect(drawn(text)).toContain('x');
  expect(drawn(text)).not.toContain(trace);
});

test('links of our own become marks, with the key as it is written', () => {
  // An unknown glossary slug leaves its words without a link. "constructor" would be found on a
  // plain object, which inherits it.
  const html = drawn(
    '[top pair](range://hero:top|pair/x) and [odd](glossary://constructor) or [out](https://example.com)',
  );
  expect(html).toContain('data-claim="hero:top|pair/x" data-range-link=""');
  expect(html).toContain('rel="noopener noreferrer"');
  expect(plain(html)).toBe('top pair and odd or out');
});

// A frequency of 62.5 shows as 63%. Without a snapshot the tag vanishes and leaves the spaces on
// both sides. "<Mix>" has the form of a tag but no analysis, and as nothing else is in its
// paragraph, it stays as written.
test('a tool tag gives way to its analysis, in plain paragraphs', () => {
  const snapshot: DecisionSnapshot = { solver: { comboStrategy: { topActions: [{ action: 'Call', freq: 62.5 }] } } };
  expect(plain(drawn('Look: <mix> Good.', snapshot))).toMatch(/^Look: Your handCall63% Good\.$/);
  expect(plain(drawn('Look: <mix> Good.'))).toBe('Look:  Good.');
  expect(plain(drawn('SPR < 3 and equity > 50%', snapshot))).toBe('SPR < 3 and equity > 50%');
  expect(plain(drawn('<mix>', snapshot))).toBe('Your handCall63%');
  expect(plain(drawn('<Mix>', snapshot))).toBe('<Mix>');
  expect(plain(drawn('# <mix>\n\n**Look:** <mix>', snapshot))).toBe('<mix>\nLook: <mix>'.replace('\n', ''));
});

// Markdown with single tildes for deletion would strike out "3 to".
test('"about" is no deletion', () => {
  expect(drawn('~3 to ~5 bets')).toContain('~3 to ~5 bets');
});
