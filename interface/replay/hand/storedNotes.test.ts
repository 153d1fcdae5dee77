/*
 * Pins down which stored strings count as notes and what one-line text they give, then what is
 * written back for an emptied document. The small helpers build documents as JSON strings.
 */
import { expect, test } from 'vitest';
import { hasNotes, notesText, storedNotes } from './storedNotes';

const doc = (...content: object[]) => JSON.stringify({ type: 'doc', content });
const paragraph = (...texts: string[]) => ({ type: 'paragraph', content: texts.map(text => ({ type: 'text', text })) });
/**
 * It holds no text node, so it shows that notes can exist while their text is empty.
 */
const range = { type: 'range', attrs: { range: { AA: 1 } } };

test.each<[string, string | null, boolean, string]>([
  ['none', null, false, ''],
  ['an empty record', '{}', false, ''],
  ['the text null', 'null', false, ''],
  ['a left editor', doc({ type: 'paragraph' }), false, ''],
  ['blank lines', doc(paragraph('  '), { type: 'paragraph' }), false, ''],
  ['plain text', 'Too loose', true, 'Too loose'],
  ['a number as text', '12', true, '12'],
  [
    'two paragraphs',
    doc(paragraph('Too ', 'loose'), { type: 'paragraph' }, paragraph('Fold pre')),
    true,
    'Too loose — Fold pre',
  ],
  ['a quote alone', doc({ type: 'blockquote', content: [paragraph('Fold')] }), true, 'Fold'],
  ['a painted range alone', doc(range), true, ''],
])('notes that are %s', (_name, notes, isNote, text) => {
  expect([hasNotes(notes), notesText(notes)]).toEqual([isNote, text]);
});

test('notes that were emptied are stored as none', () => {
  expect(storedNotes({ type: 'doc', content: [{ type: 'paragraph' }] })).toBeNull();
  // Strings are compared here, so `doc` must write its keys in the same order: `type` before
  // `content`.
  expect(storedNotes({ type: 'doc', content: [range] })).toBe(doc(range));
});
