/** Made-up opponents, to show what scouting looks like before there are real ones. */
export const EXAMPLE_VILLAINS = [
  { name: 'Maverick88', tag: 'Fish', exploit: 'Value bet thin', bb: '+18.2', hands: 142 },
  { name: 'Krazy_K', tag: 'TAG', exploit: 'Tighten 4-bet range', bb: '\u22123.4', hands: 89 },
  { name: 'Slowroll_99', tag: 'Nit', exploit: 'Barrel turns', bb: '+6.1', hands: 56 },
];
