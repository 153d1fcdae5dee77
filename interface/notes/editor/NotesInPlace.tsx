/*
 * Lays out the notes within the page: the text, a menu over selected words, a toggle for long
 * notes and a row of buttons. It keeps no state, so expanding and going full screen are reported
 * to the caller, who answers with new props. The toggle and the editing tools are independent of
 * each other, so notes that can only be read may still have the toggle.
 */
import { type Editor, EditorContent } from '@tiptap/react';
import { Grid3x3, MapPin, Maximize2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { IconButton } from '../../pieces/IconButton';
import { SelectionMenu } from './SelectionMenu';
import { TermCards } from './TermCards';

type NotesInPlaceProps = {
  editor: Editor;
  onLink: () => void;
  onAddRange: (() => void) | null;
  /**
   * Goes to SelectionMenu as well, so null takes the anchor button out of both places.
   */
  onInsertAnchor: (() => void) | null;
  sendButton: ReactNode;
  /**
   * Adds the menu and the footer but doesn't change the editor. SelectionMenu asks the editor's
   * own isEditable too, so the menu needs both to be true.
   */
  editable: boolean;
  /**
   * Fills the height of the container and lets the text scroll while the footer stays in view.
   * This needs min-h-0, because a flex item otherwise won't shrink below its content. The negative
   * margin and the padding are equal, so the scrolling box starts higher while the text stays
   * where it was.
   */
  embedded: boolean;
  showLess: boolean;
  isExpanded: boolean;
  /**
   * Gets the state that is wanted, not the present one: a click while isExpanded is false passes
   * true.
   */
  onExpand: (isExpanded: boolean) => void;
  onFullScreen: () => void;
};

/** The notes where their owner has placed them, with a few buttons below. Formats are in the menu over selected words. */
export const NotesInPlace = ({
  editor,
  onLink,
  onAddRange,
  onInsertAnchor,
  sendButton,
  editable,
  embedded,
  showLess,
  isExpanded,
  onExpand,
  onFullScreen,
}: NotesInPlaceProps) => (
  <div className={classes('flex flex-col', embedded && 'h-full min-h-0')}>
    {/* Also the gap above the first line is a place to click into. */}
    <TermCards className={classes('notes-text', embedded && '-mt-4 min-h-0 flex-1 overflow-y-auto pt-4')}>
      <EditorContent editor={editor} className={classes(showLess && 'notes-clip')} />
    </TermCards>
    {editable && <SelectionMenu editor={editor} onLink={onLink} onInsertAnchor={onInsertAnchor} />}
    {showLess && (
      <Button look="quiet" className="mt-1 h-8! self-start px-2!" onClick={() => onExpand(!isExpanded)}>
        {isExpanded ? 'Show Less' : 'Show More'}
      </Button>
    )}
    {editable && (
      <footer className="flex shrink-0 items-center gap-1 pt-2">
        {onAddRange && (
          <Button
            look="quiet"
            icon={Grid3x3}
            title="Insert a poker hand range"
            className="h-8! px-2!"
            onClick={onAddRange}
          >
            Range
          </Button>
        )}
        {onInsertAnchor && (
          <Button
            look="quiet"
            icon={MapPin}
            title="Insert snapshot anchor at current action"
            className="h-8! px-2!"
            onClick={onInsertAnchor}
          >
            Anchor
          </Button>
        )}
        <span className="ml-auto" />
        <IconButton icon={Maximize2} label="Full screen" onClick={onFullScreen} />
        {sendButton}
      </footer>
    )}
  </div>
);
