/*
 * Describes formats as data, so that the toolbars need no code for a particular one. FormatButtons
 * draws a button for each entry, asks isActive for its pressed state, and gives apply a chain that
 * it runs afterwards. An entry added to a list thus appears wherever that whole list is shown.
 */
import type { ChainedCommands, Editor } from '@tiptap/react';
import {
  AlignCenter,
  AlignJustify,
  AlignLeft,
  AlignRight,
  Bold,
  Code,
  Heading2,
  Italic,
  type LucideIcon,
  Quote,
} from 'lucide-react';
import type { TextAlignment } from './editorExtensions';

/** A command for the selected text. */
export type Format = {
  /**
   * Also serves as the React key of the button, so it must be unique within a list.
   */
  label: string;
  icon: LucideIcon;
  isActive: (editor: Editor) => boolean;
  /**
   * Adds a step and returns the chain without running it, since FormatButtons calls run() on the
   * result.
   */
  apply: (chain: ChainedCommands) => ChainedCommands;
};

export const TEXT_FORMATS: Format[] = [
  { label: 'Bold', icon: Bold, isActive: editor => editor.isActive('bold'), apply: chain => chain.toggleBold() },
  {
    label: 'Italic',
    icon: Italic,
    isActive: editor => editor.isActive('italic'),
    apply: chain => chain.toggleItalic(),
  },
];

export const BLOCK_FORMATS: Format[] = [
  {
    label: 'Heading 2',
    icon: Heading2,
    // The level matters: in a heading of level 3 the button isn't pressed, and a click makes it
    // level 2.
    isActive: editor => editor.isActive('heading', { level: 2 }),
    apply: chain => chain.toggleHeading({ level: 2 }),
  },
  {
    label: 'Quote',
    icon: Quote,
    isActive: editor => editor.isActive('blockquote'),
    apply: chain => chain.toggleBlockquote(),
  },
  { label: 'Inline Code', icon: Code, isActive: editor => editor.isActive('code'), apply: chain => chain.toggleCode() },
];

const alignment = (label: string, icon: LucideIcon, textAlign: TextAlignment): Format => ({
  label,
  icon,
  // Without a node name, headings and paragraphs both count. Text that was never aligned shows
  // left as active, because that is the attribute's default.
  isActive: editor => editor.isActive({ textAlign }),
  // Sets and doesn't toggle, so a second click leaves the alignment as it is.
  apply: chain => chain.setTextAlign(textAlign),
});

export const ALIGNMENTS: Format[] = [
  alignment('Align Left', AlignLeft, 'left'),
  alignment('Align Center', AlignCenter, 'center'),
  alignment('Align Right', AlignRight, 'right'),
  alignment('Justify', AlignJustify, 'justify'),
];
