/*
 * Tables of choices from which the filter bar builds its controls. Their names are keys of
 * LibraryFilters, so that the bar can read and change a filter by its name. The values of the
 * lists and of the result go unchanged into the database request, while labels are only shown: a
 * label can be reworded freely, a value can't.
 */
import type { LibraryFilters } from './libraryFilters';

/**
 * Gives each key its own name if it holds a list of strings, and never otherwise. Reading the
 * result by all keys joins the names and drops never, so "positions" stays and "search" goes.
 */
export type ListFilter = {
  [Name in keyof LibraryFilters]: LibraryFilters[Name] extends string[] ? Name : never;
}[keyof LibraryFilters];
/**
 * Only TickRows draws the cards; ToggleGrid leaves them out.
 */
export type Option = { value: string; label: string /** A flop that shows what is meant. */; cards?: string[] };

/**
 * For values that are their own label. A spread string gives one option for each character, so the
 * ranks below become 13 options.
 */
const plain = (...values: string[]): Option[] => values.map(value => ({ value, label: value }));

/** The filters that take several values, in the order in which they stand. */
export const LIST_FILTERS: { name: Exclude<ListFilter, 'tags'>; label: string; options: Option[] }[] = [
  { name: 'positions', label: 'Position', options: plain('BTN', 'CO', 'HJ', 'LJ', 'MP', 'UTG', 'SB', 'BB') },
  {
    name: 'potTypes',
    label: 'Pot Type',
    options: [
      { value: 'srp', label: 'SRP' },
      { value: '3bp', label: '3-Bet' },
      { value: '4bp', label: '4-Bet' },
      { value: 'aipf', label: 'All-In PF' },
      { value: 'limped', label: 'Limped' },
    ],
  },
  { name: 'potSizes', label: 'Pot Size', options: plain('0-10bb', '10-20bb', '20-50bb', '50-100bb', '100+bb') },
  {
    name: 'stackDepths',
    label: 'Stack',
    options: [
      { value: '0-20', label: '0-20bb' },
      { value: '20-50', label: '20-50bb' },
      { value: '50-100', label: '50-100bb' },
      { value: '100-200', label: '100-200bb' },
      { value: '200+', label: '200+bb' },
    ],
  },
  {
    name: 'textures',
    label: 'Texture',
    options: [
      { value: 'rainbow', label: 'Rainbow', cards: ['As', 'Kh', '7c'] },
      { value: 'monotone', label: 'Monotone', cards: ['As', 'Ks', '7s'] },
      { value: 'twotone', label: 'Two-tone', cards: ['As', 'Ah', '7s'] },
      { value: 'paired', label: 'Paired', cards: ['Ks', 'Kh', '7c'] },
      { value: 'broadway', label: 'Broadway', cards: ['As', 'Kh', 'Qc'] },
    ],
  },
  { name: 'highCards', label: 'High Card', options: plain(...'AKQJT98765432') },
];

/**
 * The literal types let filters[name] be known as one of all, yes and no.
 */
export const SWITCH_FILTERS = [
  { name: 'analyzed', label: 'Analyzed' },
  { name: 'vpip', label: 'VPIP' },
  { name: 'notes', label: 'Notes' },
] as const;

/**
 * flagOf turns these into undefined, true and false for the request.
 */
export const YES_NO = [
  { value: 'all', label: 'All' },
  { value: 'yes', label: 'Yes' },
  { value: 'no', label: 'No' },
] as const;

export const RESULTS = [
  { value: 'all', label: 'All' },
  { value: 'winners', label: 'Won' },
  { value: 'losers', label: 'Lost' },
] as const;
