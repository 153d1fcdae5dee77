/*
 * Pins down which concepts each mode offers, in the default pool and in bundles, and where some
 * concepts are decided. The expectations run against the real tables, so a changed flag, text or
 * bundle can break them.
 */
import { expect, test } from 'vitest';
import { CONCEPT_SPOTS } from './conceptSpots';
import { DRILL_CONCEPTS, defaultDrillPool, pickableBundles } from './concepts';

test('a drill without a choice has what suits its mode, and a choice is taken as it is', () => {
  // Nothing is picked here, so this gives the modes whose default pool has the slug.
  const poolsWith = (slug: string) =>
    (['spot-trainer', 'full-hand'] as const).filter(mode => defaultDrillPool(mode, new Set()).includes(slug));
  expect(poolsWith('cbet-ip')).toEqual(['spot-trainer', 'full-hand']);
  expect(poolsWith('preflop-rfi-open')).toEqual(['spot-trainer']);
  expect(poolsWith('4bp-ip-aggressor')).toEqual(['full-hand']);
  // Left out for different reasons: the first is "meta", the second hidden and coming soon, the
  // third hidden.
  expect(['random', 'facing-overbet', 'preflop-sb-vs-bb'].flatMap(poolsWith)).toEqual([]);
  // Picked concepts skip every filter and keep the order in which they were picked.
  expect(defaultDrillPool('full-hand', new Set(['facing-overbet', 'cbet-ip']))).toEqual(['facing-overbet', 'cbet-ip']);
});

test('bundles have what their mode can play', () => {
  expect(pickableBundles('spot-trainer').find(({ id }) => id === 'reraised-pots')!.concepts).toHaveLength(5);
  // Bundles left with fewer than two playable concepts are already gone from this count.
  expect(pickableBundles('full-hand')).toHaveLength(6);
});

test.each([
  ['cbet-ip', true, undefined],
  ['preflop-shove', false, 'Short-stack preflop jam — no postflop continuation to seed'],
  ['facing-raise-monotone', false, 'Disabled for full-hand until concept-level texture filtering is enforced'],
])('%s can be played whole: %s', (slug, fullHandReady, notReadyReason) => {
  const concept = DRILL_CONCEPTS.get(slug)!;
  expect([concept.fullHandReady, concept.notReadyReason]).toEqual([fullHandReady, notReadyReason]);
});

/** Who calls a 3-bet out of position has opened against the button. */
test.each([
  ['3bp-called-oop', '3BP CO BTN', 'CO', 'XB'],
  ['3bp-called-ip', '3BP BTN BB', 'BTN', 'B'],
  ['bvb-postflop-bb', 'SRP SB BB', 'BB', 'B'],
])('%s is decided in %s by the %s after "%s"', (slug, line, hero, played) => {
  expect(CONCEPT_SPOTS.get(slug)).toMatchObject({ line, hero, played, before: [] });
});
