/*
 * Draws a range of the document as a card, with its title, grid and notes. Tiptap renders it as
 * the view of the node, and what it shows comes from the node's attributes. Editing goes in a
 * circle: the dialog opens with the present attributes, its result is written to the node, and the
 * card is drawn again from there. The only state kept here is whether the dialog is open.
 */
import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import { Pencil, X } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../../pieces/IconButton';
import { DEFAULT_RANGE_LEGENDS, RangeGrid } from '../../widgets';
import { AddRangeDialog } from '../range/AddRangeDialog';
import { EMPTY_RANGE, playedShare, type RangeBlockAttrs } from '../range/rangeBlock';

/** A range in the notes. Stored notes may lack any part of it. */
export function RangeBlockCard({ node, editor, updateAttributes, deleteNode }: NodeViewProps) {
  const [isEditing, setEditing] = useState(false);
  // Partial makes the compiler ask for the fallbacks below. A block without showLegend, for
  // example, still gets its legend, and one without a range gets an empty grid.
  const block = node.attrs as Partial<RangeBlockAttrs>;
  const { title, notes, range, legends, showLegend, customColors, actionMap } = block;
  // A block without a range stays read-only even in an editable editor, with neither buttons nor
  // dialog. The range! below relies on this check. An empty object counts as a range.
  const isEditable = editor.isEditable && Boolean(range);

  // The card takes no typing, since contentEditable is off, and data-drag-handle lets it be
  // dragged by its whole surface. An editable block without a title still needs the header,
  // because the buttons are in it.
  return (
    <NodeViewWrapper
      data-drag-handle
      contentEditable={false}
      className="group/range my-3 max-w-[440px] select-none rounded-xl border border-line bg-card p-3"
    >
      {(title || isEditable) && (
        <header className="mb-2 flex min-h-8 items-center gap-1">
          <h4 className="type-small min-w-0 flex-1 truncate font-semibold" title={title}>
            {title}
          </h4>
          {isEditable && (
            <span className="flex opacity-0 transition group-focus-within/range:opacity-100 group-hover/range:opacity-100">
              <IconButton icon={Pencil} label="Edit Range" onClick={() => setEditing(true)} />
              <IconButton icon={X} label="Delete Range" onClick={deleteNode} />
            </span>
          )}
        </header>
      )}
      <RangeGrid
        isReadOnly
        embedded
        cellMinSize={14}
        range={range ?? {}}
        legend={legends ?? DEFAULT_RANGE_LEGENDS}
        showLegend={showLegend ?? true}
        customColors={customColors ?? {}}
        actionMap={actionMap ?? {}}
      />
      {isEditable && <p className="type-small mt-2 text-text-2">Range: {playedShare(range!)}</p>}
      {notes && <p className="type-small mt-1 whitespace-pre-wrap text-text-2">{notes}</p>}
      {isEditable && (
        <AddRangeDialog
          isOpen={isEditing}
          initial={{ ...EMPTY_RANGE, ...block }}
          onCancel={() => setEditing(false)}
          onAdd={changed => {
            // This changes the document through the editor, so undo can take it back like typed
            // text.
            updateAttributes(changed);
            setEditing(false);
          }}
        />
      )}
    </NodeViewWrapper>
  );
}
