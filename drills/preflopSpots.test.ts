import { expect, test } from 'vitest';
import { dealPreflopSpot, PREFLOP_PLACES } from './preflopSpots';

test('every charted hand has one answer, and who would raise a 4-bet again is not asked whether he folds', () => {
  for (const place of PREFLOP_PLACES.filter(({ gameType }) => gameType === 'cash')) {
    for (let chance = 0; chance < 1; chance += 0.02) {
      const { heroCards, comboStrategy, handFeatures } = dealPreflopSpot(place, null, () => chance);
      const { topActions } = comboStrategy;
      const told = `${place.scenario} ${place.hero} ${place.villain} ${heroCards}`;
      expect(
        topActions.reduce((sum, { freq }) => sum + freq!, 0),
        told,
      ).toBeCloseTo(100, 0);
      if (handFeatures.handNotation === 'AA')
        expect(topActions.at(-1), told).toMatchObject({ action: 'fold', freq: 0 });
    }
  }
});

test('a hand whose raises nobody has charted is no fold', () => {
  const answers = PREFLOP_PLACES.filter(({ hero, scenario }) => hero === 'BB' && scenario === 'FLAT_VS_OPEN');
  for (const place of answers) {
    let spot: ReturnType<typeof dealPreflopSpot>;
    let chance = 0;
    do {
      spot = dealPreflopSpot(place, null, () => chance);
      chance += 0.001;
    } while (spot.handFeatures.handNotation !== 'AQs');
    const { topActions } = spot.comboStrategy;
    expect(topActions.at(-1), `against ${place.villain}`).toMatchObject({ action: 'fold', freq: 0 });
  }
});
