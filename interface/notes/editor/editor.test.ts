/*
 * Checks the rules of the notes that need no editor on a page: what becomes a link, how plain text
 * becomes a document, which terms are marked and whether a range survives its markup. The schema
 * is built once from the editor's extensions, and the last two tests share it.
 */
import { getSchema } from '@tiptap/react';
import { expect, test } from 'vitest';
import { EMPTY_RANGE } from '../range/rangeBlock';
import { editorExtensions } from './editorExtensions';
import { isLinkAddress, linkAddress } from './linkAddress';
import { notesContent, notesPreviewDocument } from './notesContent';
import { highlightSolverTerms } from './solverHighlight';

const schema = getSchema(editorExtensions(''));
const paragraph = (text: string) => ({ type: 'paragraph', content: [{ type: 'text', text }] });

test.each([
  ['https://example.com/a?b', 'https://example.com/a?b'],
  [' example.com:8080/a ', 'https://example.com:8080/a'],
  ['ann@example.com', 'mailto:ann@example.com'],
  ['MAILTO:ann@example.com', 'MAILTO:ann@example.com'],
  ['javascript:alert(1)', null],
  ['data:text/html,x.y', null],
  ['file:///etc/passwd', null],
  ['two words.com', null],
  ['', null],
])('what is typed as "%s" leads to %s', (typed, address) => {
  expect(linkAddress(typed)).toBe(address);
  // What linkAddress returns must also pass the check that the editor's link extension uses, or
  // the editor would refuse a link the dialog had accepted.
  expect(address === null || isLinkAddress(address)).toBe(true);
});

test('text from before there was an editor is taken as it stands', () => {
  // Tags and "&" stay as typed. The blank line becomes a paragraph without content, because
  // ProseMirror allows no empty text nodes.
  expect(notesContent('<b>Pot</b> & odds\n\nFold')).toEqual({
    type: 'doc',
    content: [paragraph('<b>Pot</b> & odds'), { type: 'paragraph' }, paragraph('Fold')],
  });
  // Of 200 signs 150 are kept, and the dots are a paragraph of their own.
  expect(notesPreviewDocument('x'.repeat(200)).content).toEqual([paragraph('x'.repeat(150)), paragraph('...')]);
});

test('each term is marked where it is mentioned first', () => {
  const document = schema.nodeFromJSON({
    type: 'doc',
    content: [paragraph('A capped range has Pot Odds on a dry board'), paragraph('pot odds, again: it was dry')],
  });
  const marks = highlightSolverTerms(document).find();
  const words = marks.map(({ from, to }) => document.textBetween(from, to));
  // Marks may overlap, as "capped" does with "capped range". Further marks wouldn't fail this
  // line.
  expect(words.sort()).toEqual(expect.arrayContaining(['Pot Odds', 'capped', 'capped range', 'dry board']));
  // Of all marks that are just "pot odds" or "dry", in any case, one remains: the mention in the
  // first paragraph. The repeated words in the second one are not marked.
  expect(words.filter(word => /^(pot odds|dry)$/i.test(word))).toEqual(['Pot Odds']);
});

test('a range that is copied comes back as it was', () => {
  const painted = { ...EMPTY_RANGE, range: { AA: 1 }, actionMap: { AA: 'raise' }, showLegend: false, notes: 'a "b"' };
  const { toDOM, parseDOM } = schema.nodes.range!.spec;
  const [, markup] = toDOM!(schema.nodes.range!.create(painted)) as unknown as [string, Record<string, string>];
  // The parse rule only asks for attributes, so an object with getAttribute will do for an
  // element. It gives null for a missing one, as the DOM does.
  const read = (attributes: Record<string, string>) =>
    parseDOM![0]!.getAttrs!({ getAttribute: (name: string) => attributes[name] ?? null } as never);
  expect(read(markup)).toEqual(painted);
  // Broken JSON reads as the default range. The legend is off because its attribute is missing,
  // and only the text "true" turns it on.
  expect(read({ 'data-range': '{"AA"' })).toEqual({ ...EMPTY_RANGE, showLegend: false });
});
