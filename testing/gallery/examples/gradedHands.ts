/**
 * Makes any number of graded hands by arithmetic on their place, so that every load shows the same
 * night.
 */
const CARDS = ['AhKd', '9s8s', 'QcQd', 'Td7d', '5h5c'];

/** So many hands of a night, most of them played well. */
export const gradedHands = (count: number) =>
  Array.from({ length: count }, (_, place) => ({
    handId: place,
    indexInSession: place * 3,
    score: Math.round(scoreAt(place)),
    timestamp: '',
    resultBb: Math.round(Math.sin(place * 5) * 400) / 10,
    heroCards: CARDS[place % CARDS.length]!.match(/../g) as never,
    mistakes: scoreAt(place) < 45 ? '[{"label":"mistake","severity":40,"evLoss":3}]' : '[]',
    snapshots: null,
    decisions: 2,
  }));

/**
 * Good hands score 60 to 100, poor ones 20 to 44, and those below 45 get a mistake. Place 1 has
 * 100 - 37 * 0.4 = 85.2, place 26 has 20 + 6 = 26.
 */
const scoreAt = (place: number) =>
  place % 9 > 5 && place % 40 > 25 ? 20 + (place % 5) * 6 : 100 - ((place * 37) % 41) * (place % 3 ? 0.4 : 1);
