/*
 * Defines the inline node with which a note points at a decision of the hand. Its attributes are
 * written to a span and read back from it by pairs that attribute() makes. In the editor
 * SnapshotAnchorChip shows the node as a button, and a click passes on actionIndex.
 */
import { mergeAttributes, Node, ReactNodeViewRenderer } from '@tiptap/react';
import { SnapshotAnchorChip } from './SnapshotAnchorChip';

/** A decision of the hand that a note points at. */
export type SnapshotAnchorAttrs = {
  /** Its place in the script of the hand. */
  actionIndex: number;
  street: string;
  pot_bb: number;
  /**
   * May be empty. The chip then makes a text of the other two, such as "preflop · 1.5bb".
   */
  label: string;
};

declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    snapshotAnchor: { insertSnapshotAnchor: (anchor: SnapshotAnchorAttrs) => ReturnType };
  }
}

/**
 * read only gets text that is there; a missing attribute gives the initial value.
 */
const attribute = <Value>(name: string, markup: string, initial: Value, read: (text: string) => Value) => ({
  default: initial,
  parseHTML: (element: HTMLElement) => {
    const text = element.getAttribute(markup);
    return text === null ? initial : read(text);
  },
  // Only an empty text is left out. A zero is written as "0", so the first decision keeps its
  // index in the markup.
  renderHTML: ({ [name]: value }: Record<string, unknown>) => (value === '' ? {} : { [markup]: String(value) }),
});

export const SnapshotAnchorNode = Node.create({
  name: 'snapshotAnchor',
  group: 'inline',
  inline: true,
  atom: true,
  draggable: false,
  // For the numbers, || 0 replaces the NaN that text without a leading number gives, while "12x"
  // still reads as 12.
  addAttributes: () => ({
    actionIndex: attribute('actionIndex', 'data-action-index', 0, text => Number.parseInt(text, 10) || 0),
    street: attribute('street', 'data-street', 'preflop', String),
    pot_bb: attribute('pot_bb', 'data-pot-bb', 0, text => Number.parseFloat(text) || 0),
    label: attribute('label', 'data-label', '', String),
  }),
  // The same data-type is written below, and this is how a pasted anchor is told from an ordinary
  // span.
  parseHTML: () => [{ tag: 'span[data-type="snapshot-anchor"]' }],
  renderHTML: ({ HTMLAttributes }) => ['span', mergeAttributes(HTMLAttributes, { 'data-type': 'snapshot-anchor' })],
  addCommands: () => ({
    insertSnapshotAnchor:
      attrs =>
      ({ commands }) =>
        commands.insertContent({ type: 'snapshotAnchor', attrs }),
  }),
  addNodeView: () => ReactNodeViewRenderer(SnapshotAnchorChip),
});
