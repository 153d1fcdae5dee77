import { type Decisions, FIGURES, FLAGS, type Flag, KINDS, type Kind } from './decisions';

/** How stored decisions become columns. */

type Small = Exclude<Flag | Kind, 'place'>;
type Packed = { name: Small; shift: number; size: number };

/** The small columns share a few whole numbers on their way out of the database. */
export const PACKS: Packed[][] = [[]];
for (const name of [...FLAGS, ...(Object.keys(KINDS) as Kind[])]) {
  if (name === 'place') continue; // it follows from others
  const size = name in KINDS ? KINDS[name as Kind] : 2;
  const last = PACKS.at(-1)!.at(-1);
  const shift = last ? last.shift + Math.log2(last.size) : 0;
  if (shift + Math.log2(size) <= 31) PACKS.at(-1)!.push({ name, shift, size });
  else PACKS.push([{ name, shift: 0, size }]);
}

/**
 * Many decisions at once, written by the database as two texts. Answering a million decisions value by value takes twice as long:
 * each value would become an object of its own.
 */
export type WrittenDecisions = {
  decisions: number;
  /** For each decision its figures and packs, each as two characters. */
  values: string | null;
  /** Joined by commas, with nothing for none. */
  linePrefixes: string | null;
  lastId: number | null;
};

/**
 * The characters are the digits of a number to this base, each with 1 added. Higher codes would reach those that stand for half a
 * character.
 */
export const DIGIT_BASE = 55_000;
/** Added to each number before, since results may be negative. */
export const NUMBER_OFFSET = 500_000_000;

const ALL_COLUMNS = [...FIGURES, 'line', ...FLAGS, ...(Object.keys(KINDS) as Kind[])] as const;
const FIRST_ROOM = 1024;

/** Growing takes time: `room` is how many decisions are expected. */
export function createDecisions(room = FIRST_ROOM): Decisions {
  const columns = ALL_COLUMNS.map(name => [name, createColumn(name, Math.max(room, FIRST_ROOM))]);
  return { ...Object.fromEntries(columns), count: 0, lines: [null], lineNumbers: new Map([[null, 0]]) };
}

const createColumn = (name: (typeof ALL_COLUMNS)[number], room: number) =>
  name === 'line' || FIGURES.includes(name as never) ? new Int32Array(room) : new Uint8Array(room);

export function addDecisions(decisions: Decisions, written: WrittenDecisions) {
  const first = decisions.count;
  decisions.count += written.decisions;
  while (decisions.count > decisions.handId.length) makeRoom(decisions);
  const read = (place: number) => readNumbers(written.values ?? '', place, written.decisions);

  for (const [place, name] of FIGURES.entries()) decisions[name].set(read(place), first);
  for (const [place, pack] of PACKS.entries()) {
    const values = read(FIGURES.length + place);
    for (const { name, shift, size } of pack) unpack(decisions[name], first, values, shift, size - 1);
  }
  addPlaces(decisions, first);
  addLines(decisions, first, written.linePrefixes?.split(',') ?? []);
}

const NUMBERS = FIGURES.length + PACKS.length;

/** One number of each decision. */
function readNumbers(text: string, place: number, decisions: number): Int32Array {
  const numbers = new Int32Array(decisions);
  for (let i = 0; i < decisions; i++) {
    const start = (i * NUMBERS + place) * 2;
    const high = text.charCodeAt(start) - 1;
    numbers[i] = high * DIGIT_BASE + text.charCodeAt(start + 1) - 1 - NUMBER_OFFSET;
  }
  return numbers;
}

function unpack(column: Uint8Array, first: number, values: Int32Array, shift: number, mask: number) {
  for (let i = 0; i < values.length; i++) column[first + i] = (values[i]! >> shift) & mask;
}

function addLines({ lines, lineNumbers, line }: Decisions, first: number, prefixes: string[]) {
  for (let i = 0; i < prefixes.length; i++) {
    const prefix = prefixes[i] || null;
    let number = lineNumbers.get(prefix);
    if (number === undefined) {
      number = lines.push(prefix) - 1;
      lineNumbers.set(prefix, number);
    }
    line[first + i] = number;
  }
}

/**
 * The positions by when they act from the flop on, the last one first: BTN, CO, HJ, LJ, MP, UTG+2, UTG+1, UTG, BB, SB. Their ids
 * run otherwise. Between two players the small blind has the button.
 */
const LAST_TO_ACT = [1, 2, 3, 5, 4, 8, 7, 6, 10, 9];
const LAST_OF_TWO = [1, 9, 10];

function addPlaces({ count, place, position, vsPosition, isHeadsUp }: Decisions, first: number) {
  for (let row = first; row < count; row++) {
    const order = isHeadsUp[row] === 1 ? LAST_OF_TWO : LAST_TO_ACT;
    const [own, other] = [order.indexOf(position[row]!), order.indexOf(vsPosition[row]!)];
    place[row] = own < 0 || other < 0 ? 0 : own < other ? 2 : 1;
  }
}

function makeRoom(decisions: Decisions) {
  for (const name of ALL_COLUMNS) {
    const larger = createColumn(name, decisions[name].length * 2);
    larger.set(decisions[name]);
    decisions[name] = larger as never;
  }
}

/** Some of the decisions, as columns of their own. */
export function takeDecisions(decisions: Decisions, rows: Uint32Array): Decisions {
  const taken = { ...decisions, count: rows.length };
  for (const name of ALL_COLUMNS) {
    const column = decisions[name];
    const values = createColumn(name, rows.length);
    for (let i = 0; i < rows.length; i++) values[i] = column[rows[i]!]!;
    taken[name] = values as never;
  }
  return taken;
}
