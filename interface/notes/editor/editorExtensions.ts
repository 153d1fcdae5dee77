/*
 * Gathers the extensions that decide what notes can contain and which commands the editor has.
 * Alignment is made here, as an attribute of headings and paragraphs that is written as an inline
 * style. Links are held to isLinkAddress, the check that linkAddress uses too.
 */
import { Placeholder } from '@tiptap/extensions';
import { Extension } from '@tiptap/react';
import { StarterKit } from '@tiptap/starter-kit';
import { isLinkAddress } from './linkAddress';
import { RangeNode } from './rangeNode';
import { SnapshotAnchorNode } from './snapshotAnchorNode';
import { SolverHighlight } from './solverHighlight';

export type TextAlignment = 'left' | 'center' | 'right' | 'justify';

/**
 * Only tells the compiler about the command, so that chains accept setTextAlign. The command
 * itself comes from addCommands below.
 */
declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    textAlign: { setTextAlign: (alignment: TextAlignment) => ReturnType };
  }
}

const ALIGNED_BLOCKS = ['heading', 'paragraph'];

const TextAlign = Extension.create({
  name: 'textAlign',
  addGlobalAttributes: () => [
    {
      types: ALIGNED_BLOCKS,
      attributes: {
        textAlign: {
          default: 'left',
          parseHTML: element => element.style.textAlign || 'left',
          // Left is the default and writes nothing, and a block without the style reads as left
          // again. "center" becomes "text-align: center".
          renderHTML: ({ textAlign }) => (textAlign === 'left' ? {} : { style: `text-align: ${textAlign}` }),
        },
      },
    },
  ],
  addCommands: () => ({
    // map runs the update for both kinds of block before some looks at the results. Calling the
    // commands within some would stop at the first success and could leave the paragraphs beside a
    // heading as they were.
    setTextAlign:
      textAlign =>
      ({ commands }) =>
        ALIGNED_BLOCKS.map(block => commands.updateAttributes(block, { textAlign })).some(Boolean),
  }),
});

/** What notes can hold, and how it is marked while it is read. */
export const editorExtensions = (placeholder: string) => [
  StarterKit.configure({
    // The page opens links by itself, outside.
    link: { openOnClick: false, autolink: false, linkOnPaste: true, isAllowedUri: isLinkAddress },
  }),
  TextAlign,
  Placeholder.configure({ placeholder, showOnlyWhenEditable: true }),
  RangeNode,
  SnapshotAnchorNode,
  SolverHighlight,
];
