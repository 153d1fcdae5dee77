import { groupBy } from '../../../figures/groupBy';
import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';
import type { ActionKind } from '../../../poker/actionCodes';
import type {
  DecisionAction,
  DecisionArchetype,
  DecisionCategory,
  DecisionComboStrategy,
} from '../../../study/decisionSnapshot';
import { comboFaces } from '../../table';
import { actionKind, frequencyOf } from './actionWords';
import { whole } from './figures';
import { handFeatureLabel } from './handFeatureLabel';

/** All hands of one strength in the hero's range, and how often he holds them. */
export type StrengthClass = { name: string; percentOfRange: number; isHero: boolean; subClasses: SubClass[] };
export type SubClass = { displayName: string; percentOfRange: number; strategyActions: DecisionAction[] };
export type DefenceSegment = {
  strength: StrengthClass;
  zone: 'defend' | 'fold';
  percent: number;
  /** A part of the whole bar. Small classes are drawn wider than they are. */
  widthPct: number;
  isSplit: boolean;
};

// What has no rank stands behind air and is folded first.
const RANKS: ReadonlyMap<string, number> = new Map([
  ['StraightFlush', 105],
  ['Quads', 100],
  ['Full House', 95],
  ['Flush', 90],
  ['Straight', 85],
  ['Set/Trips', 80],
  ['Trips', 80],
  ['Two Pair', 75],
  ['Overpair', 70],
  ['Over Pair', 70],
  ['Top Pair', 65],
  ['Middle Pair', 55],
  ['Pair', 45],
  ['Bottom Pair', 45],
  ['Weak Pair', 45],
  ['Underpair', 40],
  ['Under Pair', 40],
  ['OESD', 35],
  ['Flushdraw', 30],
  ['Flush Draw', 30],
  ['Gutshot', 25],
  ['Air', 10],
  ['High Card', 10],
]);
const rankOf = ({ name }: StrengthClass) => RANKS.get(name) ?? 0;

const LEAST_PERCENT = 0.5;
const DRAWS = / \+ (?:flush ?draw|OESD|gutshot|combo draw|backdoor [FS]D|[FS]D).*$/i;

function strengthName(archetype: DecisionArchetype | null | undefined): string {
  const name = handFeatureLabel(archetype).replace(DRAWS, '');
  return name === 'High Card' ? 'Air' : name;
}

const heroStrength = ({ handFeatures, archetype }: DecisionComboStrategy) => strengthName(handFeatures ?? archetype);

/** The range from its strongest hands to its weakest. */
export function strengthClasses(categories: DecisionCategory[], combo?: DecisionComboStrategy | null): StrengthClass[] {
  const heroName = combo && heroStrength(combo);
  const classes = new Map<string, StrengthClass>();
  for (const { archetype, percentOfRange = 0, strategyActions = [] } of categories) {
    const name = strengthName(archetype);
    const held = classes.get(name) ?? { name, percentOfRange: 0, isHero: name === heroName, subClasses: [] };
    held.percentOfRange += percentOfRange;
    held.subClasses.push({ displayName: archetype?.displayName ?? name, percentOfRange, strategyActions });
    classes.set(name, held);
  }
  return [...classes.values()]
    .filter(({ percentOfRange }) => percentOfRange >= LEAST_PERCENT)
    .sort((a, b) => rankOf(b) - rankOf(a) || b.percentOfRange - a.percentOfRange);
}

/** Lays the share that must be defended, a fraction, over the range. The class in which it ends is split. */
export function defenceSegments(classes: StrengthClass[], defence: number): DefenceSegment[] {
  const defendPct = roundTo(defence * 100, 6); // sums of shares are never exact, and no class may be split by that
  const parts: Omit<DefenceSegment, 'widthPct'>[] = [];
  let start = 0;
  for (const strength of classes) {
    const end = roundTo(start + strength.percentOfRange, 6);
    const isSplit = start < defendPct && end > defendPct;
    const edge = Math.min(end, Math.max(start, defendPct));
    if (edge > start) parts.push({ strength, zone: 'defend', percent: edge - start, isSplit });
    if (end > edge) parts.push({ strength, zone: 'fold', percent: end - edge, isSplit });
    start = end;
  }
  const rootSum = sumOf(parts, ({ percent }) => Math.sqrt(percent));
  return parts.map(part => ({ ...part, widthPct: (Math.sqrt(part.percent) / rootSum) * 100 }));
}

/** What the solver wants with the hero's hand, beside what its place in the range asks for. */
export function heroDefence(segments: DefenceSegment[], combo: DecisionComboStrategy) {
  const { heroHand, archetype, topActions, strategyActions } = combo;
  const hand = (heroHand && highCardFirst(heroHand)) || archetype?.displayName || 'Your hand';
  const fold = (topActions ?? strategyActions ?? []).find(
    ({ actionType, action }) => actionType === 'f' || /fold/i.test(action ?? ''),
  );
  const foldPct = fold ? frequencyOf(fold) : 0;
  const name = heroStrength(combo).toLowerCase();
  const isDefended = segments.find(({ strength }) => strength.name.toLowerCase() === name)?.zone !== 'fold';
  if (isDefended && foldPct > 50) {
    return {
      dot: 'bg-caution',
      hand,
      text: ` prefers to fold (${whole(foldPct)}%), but MDF suggests defending with this archetype. Hover on bar for details.`,
    };
  }
  if (isDefended) return { dot: 'bg-good', hand, text: ': In defend zone — should continue' };
  if (foldPct > 50) return { dot: 'bg-white/40', hand, text: ': In fold zone — can fold' };
  return { dot: 'bg-caution', hand, text: ' wants to continue, but is in the fold zone of your range.' };
}

/** Solves write "KhAh". Other names stay as they are. */
const highCardFirst = (hand: string) =>
  /^(?:\w[cdhs]){2}$/.test(hand)
    ? comboFaces(hand)
        .map(({ rank, suit }) => rank + suit)
        .join('')
    : hand;

/** The kinds of hands in a class. Draws have come in or not on the river, so there they count as one. */
export function shownSubClasses({ name, subClasses }: StrengthClass, street?: string): SubClass[] {
  if (street !== 'RIVER') return subClasses;
  return [...groupBy(subClasses, ({ displayName }) => displayName.replace(DRAWS, '') || name)]
    .map(([displayName, parts]) => ({
      displayName,
      percentOfRange: sumOf(parts, ({ percentOfRange }) => percentOfRange),
      strategyActions: averageActions(parts),
    }))
    .sort((a, b) => b.percentOfRange - a.percentOfRange);
}

function averageActions(parts: SubClass[]): DecisionAction[] {
  const weightOf = ({ percentOfRange }: SubClass) => percentOfRange || 1;
  const total = sumOf(parts, weightOf);
  const frequencies = new Map<string, number>();
  for (const part of parts) {
    for (const action of part.strategyActions) {
      const kind = action.actionType || action.action || '';
      frequencies.set(kind, (frequencies.get(kind) ?? 0) + (frequencyOf(action) * weightOf(part)) / total);
    }
  }
  return [...frequencies].map(([actionType, frequency]) => ({ actionType, frequency }));
}

export const KIND_COLORS: Record<ActionKind, string> = {
  raise: 'bg-caution',
  bet: 'bg-caution',
  call: 'bg-good',
  fold: 'bg-white/30',
  check: 'bg-white/12',
  'all-in': 'bg-bad',
};
export const kindColor = ({ actionType, action }: DecisionAction) => {
  const kind = actionKind(actionType || action);
  return kind ? KIND_COLORS[kind] : 'bg-white/12';
};
