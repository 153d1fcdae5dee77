import { EditorContent, type JSONContent, type Editor as TextEditor, useEditor } from '@tiptap/react';
import { BubbleMenu } from '@tiptap/react/menus';
import { Ellipsis, Grid3x3, MapPin, Maximize2, Minimize2, Send } from 'lucide-react';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { KeyLayer, useKeyLayer } from '../../kit/keys';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { FloatingCard } from '../../pieces/FloatingCard';
import { IconButton } from '../../pieces/IconButton';
import type { NotesDocument } from '../../replay';
import { AnalysisSnapshotContext } from '../../widgets';
import { AddRangeDialog } from '../range/AddRangeDialog';
import { editorExtensions } from './editorExtensions';
import { FormatButtons, WordButtons } from './FormatButtons';
import { ALIGNMENTS } from './formats';
import { LinkDialog } from './LinkDialog';
import { type NotesValue, notesContent, notesPreviewDocument } from './notesContent';
import { SnapshotJump } from './SnapshotAnchorChip';
import type { SnapshotAnchorAttrs } from './snapshotAnchorNode';
import { TermCards } from './TermCards';
import './editor.css';

type EditorProps = {
  /** Read once: another hand's notes need an editor of their own. Only null empties an editor that is open. */
  value?: NotesValue;
  placeholder?: string;
  editable?: boolean;
  showSendButton?: boolean;
  showRangeButton?: boolean;
  /** The decision that can be marked in the text. */
  snapshotContext?: SnapshotAnchorAttrs | null;
  onSnapshotJump?: (actionIndex: number) => void;
  /** The decision that the marked terms are explained with. */
  snapshot?: DecisionSnapshot | null;
  actionText?: string;
  /** Begins with a few words of the notes. */
  showLess?: boolean;
  /** Fills the height of what it stands in. */
  embedded?: boolean;
  onSend?: (document: NotesDocument) => void;
  /** Hears the whole document after each edit. */
  onChange?: (document: NotesDocument) => void;
  onFocus?: () => void;
  onBlur?: () => void;
};

/** Writes notes with formats, painted ranges, marks of decisions and explained terms. Storing them is the owner's part. */
export function Editor({
  value = null,
  placeholder = 'Type "/" for commands...',
  editable = true,
  showSendButton = true,
  showRangeButton = true,
  snapshotContext = null,
  onSnapshotJump,
  snapshot = null,
  actionText = 'Send',
  showLess = false,
  embedded = false,
  onSend,
  onChange,
  onFocus,
  onBlur,
}: EditorProps) {
  const [isExpanded, setExpanded] = useState(!showLess);
  const [isFull, setFull] = useState(false);
  const [isAddingRange, setAddingRange] = useState(false);
  const [isLinking, setLinking] = useState(false);
  const [extensions] = useState(() => editorExtensions(placeholder));
  const editor = useEditor({
    extensions,
    content: showLess ? notesPreviewDocument(value) : notesContent(value),
    editable,
    onUpdate: ({ editor }) => onChange?.(documentOf(editor)),
    onFocus,
    onBlur,
  });
  useOwnersValue(editor, value, showLess ? isExpanded : null);
  const layer = useKeyLayer(isFull, { Escape: () => setFull(false) });
  useEffect(() => {
    if (!isFull) return;
    const timer = setTimeout(() => editor.commands.focus('end'), 100);
    return () => clearTimeout(timer);
  }, [isFull, editor]);

  const insertAnchor = () => snapshotContext && editor.chain().focus().insertSnapshotAnchor(snapshotContext).run();
  const sendButton = showSendButton && (
    <Button look="main" icon={Send} className="h-8!" onClick={() => onSend?.(documentOf(editor))}>
      {actionText}
    </Button>
  );

  // Also the gap above the first line is a place to click into.
  const text = (
    <TermCards className={classes('notes-text', embedded && !isFull && '-mt-4 min-h-0 flex-1 overflow-y-auto pt-4')}>
      <EditorContent editor={editor} className={classes(showLess && !isFull && 'notes-clip')} />
    </TermCards>
  );
  const dialogs = (
    <>
      <LinkDialog editor={editor} isOpen={isLinking} onClose={() => setLinking(false)} />
      <AddRangeDialog
        isOpen={isAddingRange}
        onCancel={() => setAddingRange(false)}
        onAdd={range => {
          editor.chain().focus().insertRange(range).run();
          setAddingRange(false);
        }}
      />
    </>
  );

  return (
    <Shared snapshot={snapshot} jump={onSnapshotJump}>
      {isFull ? (
        <KeyLayer value={layer}>
          {createPortal(
            <section aria-label="Notes" className="fixed inset-0 z-40 flex flex-col bg-ground">
              <header
                role="toolbar"
                className="flex shrink-0 flex-wrap items-center gap-1 border-line border-b px-4 py-2"
              >
                <WordButtons editor={editor} onLink={() => setLinking(true)} />
                <FormatButtons editor={editor} formats={ALIGNMENTS.slice(0, 3)} />
                {showRangeButton && (
                  <IconButton icon={Grid3x3} label="Insert poker range" onClick={() => setAddingRange(true)} />
                )}
                {snapshotContext && <IconButton icon={MapPin} label="Insert snapshot anchor" onClick={insertAnchor} />}
                <span className="ml-auto" />
                {sendButton}
                <IconButton icon={Minimize2} label="Exit full screen" onClick={() => setFull(false)} />
              </header>
              <div className="flex min-h-0 flex-1 flex-col overflow-y-auto text-[17px] leading-7 [&_.notes-text]:flex-1 [&_.tiptap]:px-[max(24px,calc(50%-360px))] [&_.tiptap]:py-10">
                {text}
              </div>
              {dialogs}
            </section>,
            document.body,
          )}
        </KeyLayer>
      ) : (
        <div className={classes('flex flex-col', embedded && 'h-full min-h-0')}>
          {text}
          {editable && (
            <SelectionMenu
              editor={editor}
              insertAnchor={snapshotContext && insertAnchor}
              onLink={() => setLinking(true)}
            />
          )}
          {showLess && (
            <Button look="quiet" className="mt-1 h-8! self-start px-2!" onClick={() => setExpanded(!isExpanded)}>
              {isExpanded ? 'Show Less' : 'Show More'}
            </Button>
          )}
          {editable && (
            <footer className="flex shrink-0 items-center gap-1 pt-2">
              {showRangeButton && (
                <Button
                  look="quiet"
                  icon={Grid3x3}
                  title="Insert a poker hand range"
                  className="h-8! px-2!"
                  onClick={() => setAddingRange(true)}
                >
                  Range
                </Button>
              )}
              {snapshotContext && (
                <Button
                  look="quiet"
                  icon={MapPin}
                  title="Insert snapshot anchor at current action"
                  className="h-8! px-2!"
                  onClick={insertAnchor}
                >
                  Anchor
                </Button>
              )}
              <span className="ml-auto" />
              <IconButton icon={Maximize2} label="Full screen" onClick={() => setFull(true)} />
              {sendButton}
            </footer>
          )}
          {dialogs}
        </div>
      )}
    </Shared>
  );
}

const Shared = ({
  snapshot,
  jump,
  children,
}: {
  snapshot: DecisionSnapshot | null;
  jump?: (index: number) => void;
  children: ReactNode;
}) => (
  <AnalysisSnapshotContext value={snapshot}>
    <SnapshotJump value={jump ?? null}>{children}</SnapshotJump>
  </AnalysisSnapshotContext>
);

type SelectionMenuProps = { editor: TextEditor; onLink: () => void; insertAnchor: (() => void) | null };

/** Floats over selected words. */
const SelectionMenu = ({ editor, onLink, insertAnchor }: SelectionMenuProps) => (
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
    {insertAnchor && <IconButton icon={MapPin} label="Insert snapshot anchor" onClick={insertAnchor} />}
  </BubbleMenu>
);

/** What the owner shows is no edit, so he doesn't hear of it. `isExpanded` is null where the notes are always whole. */
function useOwnersValue(editor: TextEditor, value: NotesValue, isExpanded: boolean | null) {
  const shown = useRef({ value, isExpanded });
  useEffect(() => {
    const before = shown.current;
    shown.current = { value, isExpanded };
    const show = (content: JSONContent) => editor.commands.setContent(content, { emitUpdate: false });
    if (value === null && before.value !== null && !editor.isEmpty) show(notesContent(null));
    else if (value !== null && isExpanded !== null && (value !== before.value || isExpanded !== before.isExpanded)) {
      show(isExpanded ? notesContent(value) : notesPreviewDocument(value));
    }
  }, [editor, value, isExpanded]);
}

const documentOf = (editor: TextEditor) => editor.getJSON() as NotesDocument;
