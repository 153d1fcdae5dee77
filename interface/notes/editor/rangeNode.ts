/*
 * Defines the block that holds a range and how it turns into markup and back. Each attribute has a
 * pair of functions, one writing it to a div as data and one reading it when such a div is parsed,
 * for instance on pasting. The node is an atom, so the cursor can't go into it. In the editor
 * RangeBlockCard takes the place of the div.
 */
import { mergeAttributes, Node, ReactNodeViewRenderer } from '@tiptap/react';
import { EMPTY_RANGE, type RangeBlockAttrs } from '../range/rangeBlock';
import { RangeBlockCard } from './RangeBlockCard';

declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    range: { insertRange: (range: RangeBlockAttrs) => ReturnType };
  }
}

/** An attribute of the markup that holds JSON. One that says nothing is left out, and reads as its default. */
const jsonAttribute = (name: keyof RangeBlockAttrs, markup: string, isWritten: (value: object) => boolean) => ({
  default: EMPTY_RANGE[name],
  parseHTML(element: HTMLElement) {
    try {
      // A missing attribute makes JSON.parse throw and so ends in the catch. The text "null"
      // parses without an error, and the last ?? turns it into the default.
      return JSON.parse(element.getAttribute(markup) ?? '') ?? EMPTY_RANGE[name];
    } catch {
      return EMPTY_RANGE[name]; // pasted from elsewhere
    }
  },
  // Tiptap passes all attributes of the node, and the computed key picks out the one this pair is
  // for.
  renderHTML: ({ [name]: value }: Record<string, object | null>) =>
    value && isWritten(value) ? { [markup]: JSON.stringify(value) } : {},
});

const textAttribute = (name: 'title' | 'notes') => ({
  default: '',
  parseHTML: (element: HTMLElement) => element.getAttribute(`data-${name}`) ?? '',
  renderHTML: ({ [name]: text }: Record<string, string>) => (text ? { [`data-${name}`]: text } : {}),
});

/**
 * Serves lists as well as objects, since the keys of an array are its indexes.
 */
const hasEntries = (value: object) => Object.keys(value).length > 0;

/** A painted range among the paragraphs. */
export const RangeNode = Node.create({
  name: 'range',
  group: 'block',
  atom: true,
  draggable: true,
  // The range is written even when it is empty, while empty legends, colors and actions are left
  // out.
  addAttributes: () => ({
    range: jsonAttribute('range', 'data-range', () => true),
    showLegend: {
      default: true,
      // A missing attribute reads as false although new nodes start with true. The value must
      // therefore be written both ways; leaving out true would lose the legend on copying.
      parseHTML: element => element.getAttribute('data-show-legend') === 'true',
      renderHTML: ({ showLegend }) => ({ 'data-show-legend': String(Boolean(showLegend)) }),
    },
    legends: jsonAttribute('legends', 'data-legends', hasEntries),
    title: textAttribute('title'),
    customColors: jsonAttribute('customColors', 'data-custom-colors', hasEntries),
    actionMap: jsonAttribute('actionMap', 'data-action-map', hasEntries),
    notes: textAttribute('notes'),
  }),
  // Must match the data-type that renderHTML writes, or a copied range would not be recognized on
  // pasting.
  parseHTML: () => [{ tag: 'div[data-type="range"]' }],
  renderHTML: ({ HTMLAttributes }) => ['div', mergeAttributes(HTMLAttributes, { 'data-type': 'range' })],
  addCommands: () => ({
    insertRange:
      attrs =>
      ({ commands }) =>
        commands.insertContent({ type: 'range', attrs }),
  }),
  addNodeView: () => ReactNodeViewRenderer(RangeBlockCard),
});
