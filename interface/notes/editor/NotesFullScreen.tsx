/*
 * Lays the notes over the window, rendered into the body so that no container on the page can clip
 * them. The editor belongs to the caller and is only shown and given commands here. Toolbar
 * buttons either run a format on that editor or call back, and both Escape and the last button end
 * in onClose.
 */
import { type Editor, EditorContent } from '@tiptap/react';
import { Grid3x3, MapPin, Minimize2 } from 'lucide-react';
import { type ReactNode, useEffect } from 'react';
import { createPortal } from 'react-dom';
import { KeyLayer, useKeyLayer } from '../../kit/keys';
import { IconButton } from '../../pieces/IconButton';
import { FormatButtons, WordButtons } from './FormatButtons';
import { ALIGNMENTS } from './formats';
import { TermCards } from './TermCards';

type NotesFullScreenProps = {
  editor: Editor;
  onLink: () => void;
  /**
   * Null leaves the button out, and the same goes for onInsertAnchor.
   */
  onAddRange: (() => void) | null;
  onInsertAnchor: (() => void) | null;
  sendButton: ReactNode;
  onClose: () => void;
};

/** The notes over the whole window, below a bar with everything that can be done with them. */
export function NotesFullScreen({
  editor,
  onLink,
  onAddRange,
  onInsertAnchor,
  sendButton,
  onClose,
}: NotesFullScreenProps) {
  // The layer is handed down through KeyLayer. React context passes through portals, so it also
  // reaches what is rendered into the body.
  const layer = useKeyLayer(true, { Escape: onClose });
  useEffect(() => {
    // Puts the cursor behind the last words 100 ms after the view mounts. The cleanup stops a
    // timer that is still waiting when the view closes or gets another editor, so the command
    // can't reach an editor that is no longer shown.
    const timer = setTimeout(() => editor.commands.focus('end'), 100);
    return () => clearTimeout(timer);
  }, [editor]);

  // slice(0, 3) takes left, center and right, which relies on the order of ALIGNMENTS. Justify is
  // the fourth and has no button in this bar.
  return (
    <KeyLayer value={layer}>
      {createPortal(
        <section aria-label="Notes" className="fixed inset-0 z-40 flex flex-col bg-ground">
          <header role="toolbar" className="flex shrink-0 flex-wrap items-center gap-1 border-line border-b px-4 py-2">
            <WordButtons editor={editor} onLink={onLink} />
            <FormatButtons editor={editor} formats={ALIGNMENTS.slice(0, 3)} />
            {onAddRange && <IconButton icon={Grid3x3} label="Insert poker range" onClick={onAddRange} />}
            {onInsertAnchor && <IconButton icon={MapPin} label="Insert snapshot anchor" onClick={onInsertAnchor} />}
            <span className="ml-auto" />
            {sendButton}
            <IconButton icon={Minimize2} label="Exit full screen" onClick={onClose} />
          </header>
          <div className="flex min-h-0 flex-1 flex-col overflow-y-auto text-[17px] leading-7 [&_.notes-text]:flex-1 [&_.tiptap]:px-[max(24px,calc(50%-360px))] [&_.tiptap]:py-10">
            <TermCards className="notes-text">
              <EditorContent editor={editor} />
            </TermCards>
          </div>
        </section>,
        document.body,
      )}
    </KeyLayer>
  );
}
