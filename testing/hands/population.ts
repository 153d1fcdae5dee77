import { STYLES, type Style } from './players';
import { createRandom, type Random } from './random';

const WORDS = (
  'Alder Amber Aspen Badger Basil Birch Bramble Cedar Clover Cobalt Comet Copper Coral Cricket Dahlia Ember Falcon Fern ' +
  'Finch Flint Garnet Ginger Hazel Heron Indigo Ivy Jasper Juniper Kestrel Lark Laurel Linden Lotus Magpie Maple Marten ' +
  'Mistral Mocha Nettle Nutmeg Oak Onyx Orchid Otter Pebble Pepper Plover Poppy Quartz Raven Robin Rowan Saffron Sage ' +
  'Sorrel Sparrow Tansy Teal Thistle Topaz Umber Violet Walnut Willow Wren Yarrow Zephyr'
).split(' ');

/** Brackets, colons, signs and words of the game, as players do choose them. */
const ODD_NAMES = [
  'Oak: Fox',
  'Fir [away]',
  'joe (old)',
  'pi_ney :D',
  'Źródło',
  '$tack 50',
  'raises 2 to 4',
  "o'Neil & co",
];

/** The player of this number. He is called and plays the same wherever he is met. */
export function regularOf(number: number, isNasty: boolean): { name: string; style: Style } {
  const random = createRandom(number * 7919 + 17);
  const style = isNasty && random.chance(0.6) ? STYLES.wild : usualStyle(random);
  if (isNasty && number < ODD_NAMES.length) return { name: ODD_NAMES[number]!, style };
  // The number keeps two players from sharing a name.
  const word = random.pick(WORDS);
  const name = random.pick([
    word + number,
    `${word.toLowerCase()}_${number}`,
    `${word} ${number}`,
    `Mr.${word}${number}`,
  ]);
  return { name, style };
}

function usualStyle(random: Random): Style {
  const place = random.next();
  if (place < 0.18) return STYLES.rock;
  if (place < 0.58) return STYLES.regular;
  if (place < 0.72) return STYLES.aggressive;
  return place < 0.93 ? STYLES.caller : STYLES.maniac;
}
