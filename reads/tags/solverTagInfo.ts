import tagExplanations from '../data/tagExplanations.json';

/** What is known of a tag before it is shown: the values that it carries, and a sentence that explains it. */
export type SolverTagInfo = {
  /** The tag without its values: "[SPR:MEDIUM]" for "[SPR:MEDIUM:3.4]". */
  normalizedTag: string;
  dynamic: SolverTagDynamic;
  /** Empty where no text explains the tag. */
  explanation: string;
};

/** Percentages keep their sign. */
export type SolverTagDynamic = {
  [Name in
    | 'frequency'
    | 'size'
    | 'percent'
    | 'sprValue'
    | 'percentage'
    | 'ratio'
    | 'requiredEquity'
    | 'archetype']?: string;
};

/** Tags that end in a value, and what the value is. */
const DYNAMIC_TAGS = [
  /^\[(?<name>ACTION:FOLD):(?<frequency>[\d.]+%)\]$/,
  /^\[(?<name>BETSIZE|RAISESIZE):(?<size>[^:]+):(?<percent>[\d.]+%)\]$/,
  /^\[(?<name>SPR:(?:SHALLOW|MEDIUM|DEEP|VERY_DEEP)):(?<sprValue><\d+|[\d.]+)\]$/,
  /^\[(?<name>REASONING:RANGE:COMPOSITION:[A-Z_]+):(?<percentage>[\d.]+%)\]$/,
  /^\[(?<name>POTODDS:RATIO):(?<ratio>[^_]+)_NEED:(?<requiredEquity>[\d.]+%)\]$/,
  /^\[(?<name>HAND:ARCHETYPE):(?<archetype>[^\]]+)\]$/,
];

export function normalizeSolverTag(tag: string) {
  const bracketedTag = tag.startsWith('[') ? tag : `[${tag}]`;
  const found = DYNAMIC_TAGS.map(shape => shape.exec(bracketedTag)?.groups).find(Boolean);
  const { name, ...dynamic } = found ?? {};
  return { bracketedTag, normalizedTag: name ? `[${name}]` : bracketedTag, dynamic: dynamic as SolverTagDynamic };
}

/** Analyses write these in several ways. The first that a tag contains explains it. */
const SPELLINGS = [
  ['POSITION:IP', '[POSITION:IP]'],
  ['POSITION:OOP', '[POSITION:OOP]'],
  ['BET:VALUE_PROTECT', '[ACTION:BET:VALUE_PROTECT]'],
  ['TYPE:DRAW_WEAK', '[HAND:TYPE:DRAW_WEAK]'],
  ['FEATURES:REDRAW_POTENTIAL', '[HAND:FEATURES:REDRAW_POTENTIAL]'],
  ['FEATURES:BLOCKER_RELEVANT', '[HAND:FEATURES:BLOCKER_RELEVANT]'],
] as const;

/** The wording follows from the seed. */
export function lookupSolverTag(tag: string, seed: number): SolverTagInfo {
  const { bracketedTag, normalizedTag, dynamic } = normalizeSolverTag(tag);
  const [, spelled = ''] = SPELLINGS.find(([part]) => normalizedTag.includes(part)) ?? [];
  const texts = [bracketedTag, normalizedTag, spelled].map(key => EXPLANATIONS.get(key)).find(Boolean) ?? [];
  return { normalizedTag, dynamic, explanation: texts[explanationIndex(tag, texts.length, seed)] ?? '' };
}

const EXPLANATIONS: ReadonlyMap<string, string[]> = new Map(Object.entries(tagExplanations));

/** The same text and seed always give the same place among so many. */
export function explanationIndex(text: string, count: number, seed: number): number {
  if (count <= 0) return 0;
  let hash = seed;
  for (let place = 0; place < text.length; place++) hash = (Math.imul(hash, 31) + text.charCodeAt(place)) | 0;
  return ((hash % count) + count) % count;
}
