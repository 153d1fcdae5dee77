/*
 * Opens a small toolbar above selected words, for formats, links and anchors. BubbleMenu places it
 * and waits 100 ms after a change before it asks shouldShow again. The editor must be editable and
 * the selection must hold more than spaces. The focus may be in the text or in the menu itself;
 * without the second case, moving the focus to a button would hide the menu. Alignments wait in a
 * further card behind the last formatting button.
 */
import type { Editor } from '@tiptap/react';
import { BubbleMenu } from '@tiptap/react/menus';
import { Ellipsis, MapPin } from 'lucide-react';
import { FloatingCard } from '../../pieces/FloatingCard';
import { IconButton } from '../../pieces/IconButton';
import { FormatButtons, WordButtons } from './FormatButtons';
import { ALIGNMENTS } from './formats';

/**
 * When onInsertAnchor is null the menu has no anchor button; the rest stays.
 */
type SelectionMenuProps = { editor: Editor; onLink: () => void; onInsertAnchor: (() => void) | null };

/** Floats over selected words. */
export const SelectionMenu = ({ editor, onLink, onInsertAnchor }: SelectionMenuProps) => (
  <BubbleMenu
    editor={editor}
    updateDelay={100}
    shouldShow={({ editor, view, element, from, to }) =>
      editor.isEditable &&
      editor.state.doc.textBetween(from, to).trim() !== '' &&
      (view.hasFocus() || element.contains(document.activeElement))
    }
    appendTo={() => document.body}
    options={{ strategy: 'fixed', placement: 'top', offset: 8, flip: { padding: 8 }, shift: { padding: 8 } }}
    className="z-40 flex gap-0.5 rounded-xl border border-line-strong bg-raised-2 p-1 shadow-raised"
  >
    <WordButtons editor={editor} onLink={onLink} />
    <FloatingCard className="flex gap-0.5 p-1" content={<FormatButtons editor={editor} formats={ALIGNMENTS} />}>
      <button
        type="button"
        aria-label="More formatting options"
        className="grid size-8 place-items-center rounded-control text-text-2 hover:bg-card-hover hover:text-text"
      >
        <Ellipsis size={16} strokeWidth={1.75} aria-hidden />
      </button>
    </FloatingCard>
    {onInsertAnchor && <IconButton icon={MapPin} label="Insert snapshot anchor" onClick={onInsertAnchor} />}
  </BubbleMenu>
);
