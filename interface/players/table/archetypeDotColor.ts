/**
 * Gives an archetype's colour by its exact name, and undefined for any other.
 */
const DOT_COLORS: Record<string, string> = {
  Shark: '#D3CFC7',
  TAG: '#8FE4A9',
  LAG: '#FBA566',
  Maniac: '#FBA566',
  Fish: '#EE7B30',
  'Calling Station': '#EE7B30',
  Nit: '#A8A39A',
  Rock: '#78736B',
};

export const archetypeDotColor = (archetype: string) => DOT_COLORS[archetype];
