import type { JSONContent } from '@tiptap/react';
import type { NotesDocument } from '../../replay';

/** Notes as their owner has them: a document, plain text from before there was an editor, or none. */
export type NotesValue = NotesDocument | string | null;

const PREVIEW_LENGTH = 150;

/** What the editor opens. Text is taken as it stands, whatever signs are in it. */
export function notesContent(value: NotesValue): JSONContent {
  if (typeof value !== 'string') return value ?? documentOf('');
  return documentOf(...value.split('\n'));
}

/** The beginning of longer notes. */
export function notesPreviewDocument(value: NotesValue): JSONContent {
  if (!value) return documentOf('');
  const text = typeof value === 'string' ? value : (value.content?.[0]?.content?.find(node => node.text)?.text ?? '');
  return documentOf(text.slice(0, PREVIEW_LENGTH), '...');
}

const documentOf = (...lines: string[]): JSONContent => ({
  type: 'doc',
  content: lines.map(text => ({ type: 'paragraph', ...(text && { content: [{ type: 'text', text }] }) })),
});
