import { type JSONContent, type Editor as TextEditor, useEditor } from '@tiptap/react';
import { Send } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { Button } from '../../pieces/Button';
import type { NotesDocument } from '../../replay';
import { AnalysisSnapshotContext } from '../../widgets';
import { AddRangeDialog } from '../range/AddRangeDialog';
import { editorExtensions } from './editorExtensions';
import { LinkDialog } from './LinkDialog';
import { NotesFullScreen } from './NotesFullScreen';
import { NotesInPlace } from './NotesInPlace';
import { type NotesValue, notesContent, notesPreviewDocument } from './notesContent';
import { SnapshotJump } from './SnapshotAnchorChip';
import type { SnapshotAnchorAttrs } from './snapshotAnchorNode';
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

  const shared = {
    editor,
    onLink: () => setLinking(true),
    onAddRange: showRangeButton ? () => setAddingRange(true) : null,
    onInsertAnchor: snapshotContext && (() => editor.chain().focus().insertSnapshotAnchor(snapshotContext).run()),
    sendButton: showSendButton && (
      <Button look="main" icon={Send} className="h-8!" onClick={() => onSend?.(documentOf(editor))}>
        {actionText}
      </Button>
    ),
  };
  return (
    <AnalysisSnapshotContext value={snapshot}>
      <SnapshotJump value={onSnapshotJump ?? null}>
        {isFull ? (
          <NotesFullScreen {...shared} onClose={() => setFull(false)} />
        ) : (
          <NotesInPlace
            {...shared}
            editable={editable}
            embedded={embedded}
            showLess={showLess}
            isExpanded={isExpanded}
            onExpand={setExpanded}
            onFullScreen={() => setFull(true)}
          />
        )}
        <LinkDialog editor={editor} isOpen={isLinking} onClose={() => setLinking(false)} />
        <AddRangeDialog
          isOpen={isAddingRange}
          onCancel={() => setAddingRange(false)}
          onAdd={range => {
            editor.chain().focus().insertRange(range).run();
            setAddingRange(false);
          }}
        />
      </SnapshotJump>
    </AnalysisSnapshotContext>
  );
}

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
