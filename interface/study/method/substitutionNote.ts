/*
 * Turns the assumptions recorded with a solve into short notes for the player, each with a kind
 * that decides its icon. The code of an assumption picks a writer from `NOTES`; a code without one
 * shows its own message. `substitutionNotes` then drops empty texts and repeated ones. Kinds are
 * looked up apart from the texts, so a code may have a kind without a writer, or the other way
 * round.
 */
import type { SolverRef } from '../../../study/studyRecords';

/**
 * Everything is optional, and the code may come under either spelling, so it should be read
 * through `codeOf`.
 */
export type Assumption = Partial<SolverRef['assumptions'][number]> & { source_code?: string };
type NoteContext = {
  /** "BB" */
  seat: string | null;
  handClass: string | null;
  /** The combos of the class that the hero's range has at the start. */
  classCombos: number;
};

const codeOf = ({ sourceCode, source_code }: Assumption) => sourceCode ?? source_code ?? '';
const messageOf = ({ message = '' }: Assumption) => message.trim();
/**
 * 37.46 becomes "37.5" and 100 stays "100". What isn't a number is passed on as text.
 */
const rounded = (value: unknown) =>
  Number.isFinite(Number(value)) ? String(Number(Number(value).toFixed(1))) : String(value);

/** What each substitution means for the player. Others speak for themselves. */
const NOTES: Partial<Record<string, (assumption: Assumption, context: NoteContext) => string>> = {
  CHART_DEPTH_APPROXIMATION(assumption) {
    const message = messageOf(assumption);
    const { used, actual } = assumption;
    // Must come before the rounding: `Number(null)` is 0, and a missing depth would be told as
    // "0bb".
    if (used == null || actual == null) return message;
    // How wide the gap is isn't worked out from the two depths but read from the wording of the
    // message. A change of that wording loses the extra sentence.
    const isWide = /indicative|rough guide/.test(message);
    const gap = isWide ? ' That is a wide gap, so read the starting ranges as a rough guide.' : '';
    return `Ranges come from the ${rounded(used)}bb chart; you played ${rounded(actual)}bb deep. The solve still uses the real pot and stacks.${gap}`;
  },
  // The empty text is a decision to say nothing. It doesn't fall back to the message, because only
  // a code missing from `NOTES` does that.
  EFFECTIVE_STACK_CAP: () => '',
  CUSTOM_SIZING_UNAVAILABLE: () =>
    'The solve offers set bet sizes, so a bet you made at another size is read as the nearest one.',
  MULTIWAY_HU_ANALOG: () =>
    "Solved heads-up against your main opponent. The other players' chips stay in the pot as dead money.",
  CHART_GAME_TYPE_APPROXIMATION: assumption =>
    messageOf(assumption) || 'No cash chart covers this limped pot yet, so the ranges come from tournament charts.',
  CHART_TABLE_SIZE_APPROXIMATION(assumption) {
    const { used, actual } = assumption;
    if (used == null || actual == null) return messageOf(assumption);
    return `Ranges come from ${used}-player charts; this table had ${actual} seats.`;
  },
  HERO_COMBO_INJECTED(assumption, { seat, handClass, classCombos }) {
    if (!seat || !handClass) return messageOf(assumption);
    // More than one combo of the class in the range means that the class was added, as with the 12
    // of T4o; otherwise the note speaks of the held hand alone.
    return classCombos > 1
      ? `${seat}'s chart doesn't play ${handClass}, so we added it to your range to solve the hand you held.`
      : `${seat}'s chart doesn't play ${handClass}, so we added the hand you held to your range to solve it.`;
  },
};

/** Empty for a substitution that the player need not know of. */
export const substitutionNote = (assumption: Assumption, context: NoteContext): string =>
  (NOTES[codeOf(assumption)] ?? messageOf)(assumption, context);

/**
 * Each code stands under one kind. A code that is in none of the lists gets 'information'.
 */
const NOTE_KINDS = {
  stack: ['STACK_NORMALIZED', 'CHART_DEPTH_APPROXIMATION'],
  amounts: ['POT_NORMALIZED', 'SIZE_SNAPPED', 'ENGINE_AMOUNT_ROUNDED'],
  ranges: ['RANGE_SUBSTITUTED', 'CHART_FORMATION_NOT_OBSERVED_RANGE', 'CHART_GAME_TYPE_APPROXIMATION'],
  headsUp: ['HEADS_UP_ANALOG', 'MULTIWAY_HU_ANALOG'],
  scenario: ['CHART_SCENARIO_APPROXIMATION'],
  tableSize: ['CHART_TABLE_SIZE_APPROXIMATION'],
};
export type NoteKind = keyof typeof NOTE_KINDS | 'information';

export type SubstitutionNote = { text: string; kind: NoteKind };

/** Each note once, whatever number of substitutions says the same. */
export function substitutionNotes(assumptions: readonly Assumption[], context: NoteContext): SubstitutionNote[] {
  // Keyed by text, not by code, so two codes with the same wording also give one note. The first
  // one sets the kind, and the notes keep the order of the assumptions.
  const notes = new Map<string, SubstitutionNote>();
  for (const assumption of assumptions) {
    const text = substitutionNote(assumption, context);
    if (text && !notes.has(text)) notes.set(text, { text, kind: kindOf(assumption) });
  }
  return [...notes.values()];
}

function kindOf(assumption: Assumption): NoteKind {
  const kinds = Object.entries(NOTE_KINDS) as [NoteKind, string[]][];
  const find = (code = '') => kinds.find(([, codes]) => codes.includes(code))?.[0];
  // The source code goes first, and the assumption's own `code` is tried only when that one has no
  // kind. A missing code is looked up as an empty text, which no list holds.
  return find(codeOf(assumption)) ?? find(assumption.code) ?? 'information';
}
