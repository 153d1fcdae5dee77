/*
 * Answers what hands a line shows up with, from tables loaded with the module: one row for each
 * line and bet size. `tellsOn` hands out the rows as they are or recast for one kind of board, and
 * `groupShowdownTells` takes that list and merges the rows that differ only in size. Merged rates
 * are weighted by the number of showdowns, while the texts come from the row with the most of
 * them. The board on which a tell peaks is added to the story at the end, for groups that aren't
 * narrowed yet.
 */
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import showdownExamples from './data/showdownExamples.json';
import showdownTells from './data/showdownTells.json';
import tellTypes from './data/tellTypes.json';
import type { PostflopStreet, PotType } from './hotspots';
import type { ExampleSpot } from './poolRead';

/** What players turn up with when their line reaches showdown. The line is theirs, not the hero's. */
export type ShowdownTell = ShowdownFigures & {
  pot_type: PotType;
  /** As in "x>b>x". */
  line_key: string;
  street: PostflopStreet;
  facing: 'pfr' | 'caller';
  /** "na" without a bet. */
  size: string;
  role: string;
  hero_role: 'pfr' | 'caller' | 'limped';
  family: string;
  action_label: string;
  /**
   * Prose that gets reworked: the size is cut out for a group, and words on the boards are put in
   * or after its last sentence.
   */
  line_story: string;
  directive: string;
  tier: string;
  /** The same on parts of the boards, the most frequent first. */
  scopes: Partial<Record<TellDimension, TellSlice[]>>;
};

/** Rates are fractions of the showdowns. */
export type ShowdownFigures = {
  /**
   * The weight of the row wherever rows are merged or one has to speak for several.
   */
  n_sd: number;
  gets_there: number;
  muck_rate: number;
  strong_when_shown: number;
  /**
   * By the keys of `COMPOSITION_BUCKETS`. A missing key counts as 0.
   */
  composition: Record<string, number>;
  tell_type: TellType;
};
export type TellDimension = 'board' | 'archetype' | 'suit' | 'paired' | 'runout' | 'matchup' | 'arch_runout';
export type TellSlice = ShowdownFigures & { val: string; label: string };
export type TellType = 'trap' | 'value_heavy' | 'give_up' | 'thin_value' | 'mixed';

const SHOWDOWN_TELLS = showdownTells as ShowdownTell[];
/**
 * A slice has a tell type of its own but no directive, so `tellsOn` looks it up here.
 */
const TELL_DIRECTIVES = new Map(Object.entries(tellTypes).map(([type, { directive }]) => [type, directive]));
type Examples = { default: ExampleSpot; byZone?: Record<string, ExampleSpot> };
/**
 * Under the same key that `groupShowdownTells` builds: pot type, line, street and facing, joined
 * by "|".
 */
const SHOWDOWN_EXAMPLE_HANDS = new Map(Object.entries(showdownExamples as Record<string, Examples>));

/** Hands at showdown from the strongest to those that nobody saw. */
export const COMPOSITION_BUCKETS = [
  { key: 'monster', label: 'Nutted', color: '#2E9C66' },
  { key: 'two_pair_plus', label: 'Two pair+', color: '#57B07E' },
  { key: 'overpair', label: 'Overpair', color: '#7FBF8E' },
  { key: 'top_pair', label: 'Top pair', color: '#C99A3A' },
  { key: 'weak_pair', label: 'Weak pair', color: '#E0C36A' },
  { key: 'missed_draw', label: 'Busted draw', color: '#D2752F' },
  { key: 'ace_high', label: 'Ace-high', color: '#C9A06E' },
  { key: 'air', label: 'Air', color: '#A57A55' },
  { key: 'air_muck', label: 'Mucked', color: '#8A8F97' },
];

type Metric = { figureOf: (figures: ShowdownFigures) => number; unit: string };
/**
 * Adds up several parts of the composition: 0.2 top pair and 0.15 weak pair make 0.35 one pair.
 */
const share =
  (...keys: string[]) =>
  (figures: ShowdownFigures) =>
    sumOf(keys, key => figures.composition[key] ?? 0);
const strength: Metric = { figureOf: ({ strong_when_shown }) => strong_when_shown, unit: 'strong' };
const onePair: Metric = { figureOf: share('top_pair', 'weak_pair'), unit: 'one pair' };
const wins: Metric = { figureOf: ({ gets_there }) => gets_there, unit: 'win' };

/** By what a line is measured, and what the measure says about its boards. */
export const TELL_METRICS: Record<TellType, { row: Metric; scope: Metric; heading: string }> = {
  trap: { row: strength, scope: strength, heading: 'Strength by board & run-out. Trap is hardest where it peaks' },
  value_heavy: { row: strength, scope: strength, heading: 'Strength by board & run-out. Pay off least where it peaks' },
  give_up: {
    row: { figureOf: share('missed_draw', 'ace_high', 'air', 'air_muck'), unit: 'give up' },
    scope: { figureOf: ({ muck_rate }) => muck_rate, unit: 'give up' },
    heading: 'Give-up rate by board & run-out. Bluff-catch widest where it peaks',
  },
  thin_value: { row: onePair, scope: onePair, heading: 'One-pair share by board & run-out' },
  mixed: { row: wins, scope: wins, heading: 'Win rate by board & run-out' },
};

/** The slice where the tell is clearest; if several are equal, the first one. */
export const peakSlice = (slices: TellSlice[], type: TellType): TellSlice | null => {
  // Slices are compared by `scope`, not `row`. The two differ for `give_up`, where slices go by
  // the muck rate alone.
  const { figureOf } = TELL_METRICS[type].scope;
  return slices.reduce<TellSlice | null>(
    (peak, slice) => (peak && figureOf(peak) >= figureOf(slice) ? peak : slice),
    null,
  );
};

/** The tells of a line, whatever the bet size. */
export type ShowdownTellGroup = Omit<ShowdownTell, 'size'> & {
  key: string;
  sizes: (ShowdownFigures & { size: string })[];
  /** Of a group on some boards only. */
  scopeLabel?: string;
  exampleSpot: ExampleSpot | null;
};

/**
 * `slice` is set only when `tellsOn` has narrowed the tell to one kind of board.
 */
type SlicedTell = ShowdownTell & { slice?: { val: string; label: string } };

/** All tells, or what they are on boards of one kind. */
export function tellsOn(slice: { dim: TellDimension; val: string } | null): SlicedTell[] {
  // This is the module's own array, not a copy, so callers must not change it.
  if (!slice) return SHOWDOWN_TELLS;
  return SHOWDOWN_TELLS.flatMap(tell => {
    const found = tell.scopes[slice.dim]?.find(({ val }) => val === slice.val);
    // A tell that knows nothing of these boards drops out instead of keeping its overall figures.
    if (!found) return [];
    const { val, label, ...figures } = found;
    // The order matters: the figures of the slice, its tell type included, must overwrite those of
    // the whole tell. `scopes` is emptied because it describes all boards, which also keeps
    // `peakStory` from adding a second "Especially on" later.
    return {
      ...tell,
      ...figures,
      scopes: {},
      slice: { val, label },
      directive: TELL_DIRECTIVES.get(figures.tell_type)!,
      line_story: sliceStory(tell.line_story, slice.dim, label),
    };
  });
}

function sliceStory(story: string, dimension: TellDimension, label: string): string {
  const words = spellBoardShape(label);
  // Only a full stop at the very end is replaced, so "He bets." becomes "He bets when the board
  // pairs." A story without one stays unchanged.
  if (dimension === 'runout') return story.replace(/\.$/, ` when the ${words}.`);
  return dimension === 'matchup'
    ? story.replace(/\.$/, ` in ${words} spots.`)
    : `${story} Especially on ${words} boards.`;
}

const SHAPE_WORDS: Record<string, string> = {
  HHH: '3 broadway',
  HHM: '2 broadway 1 mid',
  HHL: '2 broadway 1 low',
  HML: 'broadway-mid-low',
  HLL: '1 broadway 2 low',
  MML: '2 mid 1 low',
  MLL: '1 mid 2 low',
  LLL: '3 low',
};
/**
 * Replaces the first code that stands as a word of its own. A code without an entry stays as it
 * is.
 */
const spellBoardShape = (text: string) => text.replace(/\b[HML]{3}\b/, code => SHAPE_WORDS[code] ?? code);

export function groupShowdownTells(tells: SlicedTell[]): ShowdownTellGroup[] {
  // The size is left out on purpose, so that all sizes of a line fall into one group.
  const keyOf = ({ pot_type, line_key, street, facing }: ShowdownTell) =>
    [pot_type, line_key, street, facing].join('|');
  return [...groupBy(tells, keyOf)].map(([key, members]) => {
    // The largest member lends its texts and scopes. Its size is taken out, since the group stands
    // for all of them.
    const { slice, size: _, ...lead } = mostFrequent(members);
    const sizes = [...groupBy(members, ({ size }) => size)].map(([size, same]) => ({ size, ...joined(same) }));
    const examples = SHOWDOWN_EXAMPLE_HANDS.get(key);
    return {
      ...lead,
      ...joined(members),
      key,
      scopeLabel: slice?.label,
      line_story: peakStory(withoutSize(lead.line_story), lead),
      sizes: sizes.toSorted((a, b) => sizePlace(a.size) - sizePlace(b.size)),
      exampleSpot: (slice && examples?.byZone?.[slice.val]) ?? examples?.default ?? null,
    };
  });
}

/**
 * The first one wins a tie. The list must not be empty, as `reduce` has no starting value here.
 */
const mostFrequent = (tells: SlicedTell[]) => tells.reduce((most, tell) => (tell.n_sd > most.n_sd ? tell : most));

/** Their figures together, each counted as often as it was seen. */
function joined(tells: SlicedTell[]): ShowdownFigures {
  // With no showdowns at all, dividing by 1 gives rates of 0 instead of NaN, and the count then
  // reads 1.
  const n_sd = sumOf(tells, tell => tell.n_sd) || 1;
  // A rate of 0.6 over 300 showdowns and one of 0.2 over 100 give (180 + 20) / 400 = 0.5.
  const mean = (figureOf: (tell: ShowdownTell) => number) => sumOf(tells, tell => figureOf(tell) * tell.n_sd) / n_sd;
  return {
    n_sd,
    gets_there: mean(tell => tell.gets_there),
    muck_rate: mean(tell => tell.muck_rate),
    strong_when_shown: mean(tell => tell.strong_when_shown),
    composition: Object.fromEntries(
      COMPOSITION_BUCKETS.map(({ key }) => [key, mean(tell => tell.composition[key] ?? 0)]),
    ),
    tell_type: mostFrequent(tells).tell_type,
  };
}

const TELL_SIZE_ORDER = ['33', '50', '66', '75', '100', 'overbet', 'na'];
/**
 * A size that isn't listed gets -1 and so sorts before all others.
 */
const sizePlace = (size: string) => TELL_SIZE_ORDER.indexOf(size);

/**
 * The phrase must be followed by a full stop, a comma or the end. "Bets the river half pot." loses
 * its size, but "half the time" is kept.
 */
const SIZE_PHRASE = /\s+(?:a third|half[- ]pot|three[- ]quarters|an overbet|overbet|pot|half)\s*(?=[.,]|$)/i;
const withoutSize = (story: string) => story.replace(SIZE_PHRASE, '').trim();

function peakStory(story: string, { scopes, tell_type }: Pick<ShowdownTell, 'scopes' | 'tell_type'>): string {
  // Archetypes are used only if the tell has no `board` list. With neither, there is no peak and
  // the story stays as it is.
  const peak = peakSlice(scopes.board ?? scopes.archetype ?? [], tell_type);
  return peak ? `${story} Especially on ${spellBoardShape(peak.label)} boards.` : story;
}
