/*
 * Sorts an opponent's patterns into categories and gives each one its icon and its text. A
 * category comes from the first letter left in the rule's key, and the icon is looked up by the
 * category's name.
 */
import { Crown, Grid3x3, type LucideIcon, Megaphone, Repeat2, Shield, Shuffle, Swords } from 'lucide-react';
import type { DetailSection } from '../../../insights/findings/finding';
import type { VillainInsight } from '../../../insights/opponents/villainInsights';

const PATTERN_CATEGORIES = new Map([
  ['A', 'initiative_chain'],
  ['B', 'defensive_chain'],
  ['C', 'preflop_disconnect'],
  ['D', 'checkraise_context'],
  ['E', 'position_split'],
  ['F', 'showdown_reinforced'],
  ['G', 'initiative_seizure'],
  ['H', 'topology_context'],
]);

/**
 * The keys have to match the names in the map above, or an icon falls back to Swords.
 */
const PATTERN_CATEGORY_ICONS = new Map<string, LucideIcon>([
  ['initiative_chain', Megaphone],
  ['defensive_chain', Shield],
  ['preflop_disconnect', Shuffle],
  ['checkraise_context', Repeat2],
  ['position_split', Grid3x3],
  ['showdown_reinforced', Crown],
  ['initiative_seizure', Swords],
  ['topology_context', Grid3x3],
]);

/** The letter of the rule's name tells its category. */
export const patternCategoryOf = (key: string) =>
  PATTERN_CATEGORIES.get(key.replace('correlation-', '').charAt(0)) ?? 'initiative_chain';

export const patternIconOf = ({ correlationCategory, key }: VillainInsight): LucideIcon =>
  PATTERN_CATEGORY_ICONS.get(correlationCategory ?? patternCategoryOf(key)) ?? Swords;

/**
 * An empty list counts like a missing one, so there is at least one section.
 */
export const insightDetailSections = ({ detailSections, narrative }: VillainInsight): DetailSection[] =>
  detailSections?.length ? detailSections : [{ heading: 'What this pattern means', body: narrative }];
