/*
 * Turns the annotations for the wanted slots into a row of chips with tooltips. The list is
 * filtered, then cut at `max`: what comes before gets a chip of its own, and the remainder shares
 * one that counts it. A tag is the key that ties a chip to its tooltip and to the hands it refers
 * to, so tags have to be unique within the list.
 */
import { useMemo } from 'react';
import type { AnnotationSlot } from '../../reads/annotations/annotationPlace';
import type { NodeAnnotation } from '../../reads/annotations/nodeAnnotations';
import { capitalized } from '../../words/forms';
import { classes } from '../look';
import { annotationIcon } from './annotationIcons';
import type { ClaimTip } from './EvidenceTooltip';
import { useEvidenceTooltip } from './useEvidenceTooltip';

type AnnotationChipsProps = {
  annotations: readonly NodeAnnotation[];
  /** Only annotations for these places are shown, the weightiest first. */
  slots: readonly AnnotationSlot[];
  /** The others fold into a chip that counts them. */
  max?: number;
  isQuiet?: boolean;
  className?: string;
};

/**
 * Matches tags that begin with [EXACT:CHECK_RAISE or [EXACT:COMBO_CHECK_RAISE. Their chips get a
 * tinted background.
 */
const CHECK_RAISE = /^\[EXACT:(COMBO_)?CHECK_RAISE/;
/**
 * Stands in the same map as the tags, as the key of the counting chip's tooltip, so no tag may
 * have this value.
 */
const REST = 'rest';

/** What the solver has tags for, as chips. What they are about lights up with them. */
export function AnnotationChips({ annotations, slots, max = 1, isQuiet = false, className }: AnnotationChipsProps) {
  // Callers may pass a new array on each render. The joined string stays equal as long as the
  // slots do, so the memo below holds.
  const slotKey = slots.join();
  // Filtering keeps the order of `annotations`, not that of `slots`, so the caller's order decides
  // which ones get a chip. With four matches and a `max` of 1, one chip is shown and the other
  // reads +3.
  const { shown, rest, tips, refs } = useMemo(() => {
    const wanted = slotKey.split(',');
    const told = annotations.filter(({ slot }) => wanted.includes(slot));
    const rest = told.slice(max);
    const tips = new Map<string, ClaimTip>(told.map(({ tag, title, text, lit }) => [tag, { title, text, lit }]));
    return {
      shown: told.slice(0, max),
      rest,
      tips: tips.set(REST, { title: `${rest.length} more on this`, text: restText(rest) }),
      refs: new Map(told.map(({ tag, refs }) => [tag as string, refs])),
    };
  }, [annotations, slotKey, max]);
  // Memoised so that the tooltip hook gets the same object until the references change. The
  // counting chip has no entry in `refs`, so it gets null and lights no hands.
  const hands = useMemo(
    () => ({
      handsOf: (claim: string) => refs.get(claim) ?? null,
      hasHands: (claim: string) => Boolean(refs.get(claim)),
    }),
    [refs],
  );
  const { bind, tipNode } = useEvidenceTooltip(tips, hands);
  // Stands below the hooks because React needs them to run in the same order on each render, even
  // when there is nothing to show.
  if (shown.length + rest.length === 0) return null;
  const look = (tag: string) =>
    classes(
      'inline-flex cursor-help items-center gap-1.5 rounded-full px-2.5 leading-4 transition hover:bg-white/8',
      isQuiet ? 'py-1 text-[12px] text-text-2' : 'py-1.5 text-[13px]',
      CHECK_RAISE.test(tag) ? 'bg-good/10' : 'bg-white/4',
    );
  return (
    <p className={classes('flex flex-wrap items-center gap-1.5', className)}>
      {shown.map(({ tag, label }) => {
        const Icon = annotationIcon(tag);
        return (
          <span key={tag} {...bind(tag)} className={look(tag)}>
            <Icon
              size={isQuiet ? 12 : 14}
              strokeWidth={1.75}
              className={classes('shrink-0', !isQuiet && 'text-good')}
              aria-hidden
            />
            {label}
          </span>
        );
      })}
      {rest.length > 0 && (
        <span {...bind(REST)} className={look('')}>
          +{rest.length}
        </span>
      )}
      {tipNode}
    </p>
  );
}

/** "Medium stacks. The shorter stack is ... A wet board." A text that several have stands once. */
function restText(rest: readonly Pick<NodeAnnotation, 'label' | 'text'>[]): string {
  const told = new Set<string>();
  return rest
    .flatMap(({ label, text }) => {
      // Labels are kept even when they repeat, but an explanation is added once and an empty one
      // is skipped. Two labels that share a text give "First. Text. Second."
      const isNew = text !== '' && !told.has(text);
      told.add(text);
      return [`${capitalized(label)}.`, ...(isNew ? [text] : [])];
    })
    .join(' ');
}
