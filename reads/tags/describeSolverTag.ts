import { fillText, type Words } from '../../words/fillText';
import tagFamilyTitles from '../data/tagFamilyTitles.json';
import tagTitles from '../data/tagTitles.json';
import { describePreflopTag } from './preflopTags';
import type { SolverTagDynamic } from './solverTagInfo';

/** How a tag is told. The subtext may be empty. */
export type SolverTagDisplay = { text: string; subtext: string; color: string };

/** When a text belongs to a tag. It may hold slots for what the tag carries. */
type TitleRule = {
  is?: string[];
  contains?: string[];
  containsAll?: string[];
  containsLower?: string[];
  /** Takes values out of the tag: "FREQ:{first}/{second}". */
  matches?: string;
  /** A value that was split off the tag. */
  needs?: (keyof SolverTagDynamic)[];
  title: string;
  subtext: string;
  tone: string;
};

const TITLES = tagTitles as TitleRule[];
const FAMILY_TITLES = tagFamilyTitles as (TitleRule & { families: string[] })[];

/** The first rule that holds decides: those for preflop tags, those for any tag, those of its family. */
export const describeSolverTag = (tag: string, dynamic: SolverTagDynamic): SolverTagDisplay =>
  describePreflopTag(tag) ?? firstTitle(TITLES, tag, dynamic) ?? describeTagByCategory(tag);

export function describeTagByCategory(tag: string): SolverTagDisplay {
  const { category, content } = splitTagCategory(tag === 'OOP' ? '[POSITION:OOP]' : tag);
  const rules = FAMILY_TITLES.filter(({ families }) => families.includes(category));
  return (
    firstTitle(rules, content) ?? { text: titleCaseWords(content), subtext: 'Strategic information', color: 'grey' }
  );
}

function splitTagCategory(tag: string): { category: string; content: string } {
  const [, category, content] = /^\[([^:]*):(.+)\]$/s.exec(tag) ?? [];
  return category === undefined ? { category: 'UNKNOWN', content: tag } : { category, content: content! };
}

function firstTitle(rules: readonly TitleRule[], tag: string, dynamic: SolverTagDynamic = {}): SolverTagDisplay | null {
  for (const rule of rules) {
    const found = wordsFor(rule, tag, dynamic);
    if (found) return { text: fillText(rule.title, found), subtext: fillText(rule.subtext, found), color: rule.tone };
  }
  return null;
}

/** What fills the slots of a rule's texts, or null when it doesn't hold. */
function wordsFor(
  { is, contains, containsAll, containsLower, matches, needs = [] }: TitleRule,
  tag: string,
  dynamic: SolverTagDynamic,
): Words | null {
  if (matches) {
    const found = new RegExp(fillText(matches, MATCHED_VALUES)).exec(tag)?.groups;
    return found
      ? Object.fromEntries(Object.entries(found).map(([name, value]) => [name, titleCaseWords(value)]))
      : null;
  }
  const lower = tag.toLowerCase();
  const holds =
    is?.includes(tag) ||
    contains?.some(part => tag.includes(part)) ||
    containsAll?.every(part => tag.includes(part)) ||
    containsLower?.some(part => lower.includes(part));
  return holds && needs.every(name => dynamic[name]) ? dynamic : null;
}

const MATCHED_VALUES = { first: '(?<first>\\d+)', second: '(?<second>\\d+)', composition: '(?<composition>\\w+)' };

/** "VALUE_STRONG" is "Value Strong". A letter behind a colon stays small. */
export const titleCaseWords = (text = '') =>
  text
    .replace(/[_-]/g, ' ')
    .toLowerCase()
    .replace(/(?<!\S)[a-z]/g, first => first.toUpperCase());
