/*
 * Writes a correction behind a told hand: a size, a seat, the hole cards or the last deed is
 * contradicted in the signs, and the right version follows at the end. The ways are tried in
 * random order until one finds what it needs, and a hand that suits none of them comes back
 * unchanged. New signs are only appended and wrong ones replace old ones one for one, so the sign
 * indexes in `said` stay valid. Where the right value now stands in the appended part, its entry
 * in `said` is pointed there.
 */
import type { LineWord } from '../../handHistory/told/reader/lineWords';
import type { Sign } from '../../reading/signs';
import type { Said } from './align';
import type { Chance, Told } from './vary';

/**
 * Some players are shown how their text was read, and mend it: "no, the cutoff raised". So one thing in the text is made wrong, and said
 * rightly behind it.
 */
export function mend(told: Told, chance: Chance): Told {
  const ways = [mendSize, mendSeat, mendCards, mendLastDeed].sort(() => chance() - 0.5);
  for (const way of ways) {
    const mended = way(told, chance);
    if (mended) return mended;
  }
  return told;
}

/**
 * `chance` must stay below 1 and the list must not be empty, or the result is undefined in spite
 * of the type. Callers therefore check `places` first.
 */
const pick = <T>(list: readonly T[], chance: Chance) => list[Math.floor(chance() * list.length)]!;

const SEAT_WORDS: Partial<Record<LineWord, string>> = {
  UTG: 'utg',
  LJ: 'lojack',
  HJ: 'hijack',
  CO: 'cutoff',
  BU: 'button',
  SB: 'sb',
  BB: 'bb',
};
/**
 * A phrase listed twice is drawn twice as often. Phrases of several words are split into signs
 * later by `signsOf`.
 */
const VERBS: Partial<Record<LineWord, string[]>> = {
  fold: ['folded'],
  check: ['checked'],
  call: ['called', 'just called', 'flatted'],
  bet: ['bet', 'led', 'bet'],
  raise: ['raised to', 'made it', 'raised'],
  'all-in': ['shoved', 'went all in for', 'jammed'],
};

/** Words become signs, and {n} stays a sign of the text. */
function signsOf(words: (string | Sign)[]): Sign[] {
  return words.flatMap(word =>
    typeof word !== 'string'
      ? [{ ...word, isGlued: false }]
      : word.split(' ').map(
          (text): Sign => ({
            text,
            isGlued: /^[:,.]$/.test(text),
            kind: /^[:,.\n]$/.test(text) ? 'mark' : 'word',
          }),
        ),
  );
}

const opening = (chance: Chance) => ['\n', 'correction', ':', ...(chance() < 0.4 ? ['no', ','] : [])];

/**
 * Null means that there is no plain word for the player, as for a seat missing from `SEAT_WORDS`.
 * The caller then gives up its correction.
 */
function whoIs(word: Said, chance: Chance): string | null {
  if (typeof word !== 'string') return null;
  if (word === 'hero') return 'i';
  if (word === 'somebody') return pick(['he', 'villain', 'she'], chance);
  const seat = SEAT_WORDS[word];
  return seat ? (chance() < 0.5 ? `the ${seat}` : seat) : null;
}

function mendSize({ signs, said }: Told, chance: Chance): Told | null {
  const places = said.flatMap((one, at) => {
    // The deed stands two entries before its size and the player three before it, which is why
    // `said[at - 3]` is asked for the name below.
    const deed = said[at - 2];
    const isSize =
      typeof one !== 'string' && 'sign' in one && typeof deed === 'string' && ['bet', 'raise', 'all-in'].includes(deed);
    return isSize && /^[$€£]?[\d.,]+(?:bb|k|x)?$/.test(signs[one.sign]!.text) ? [{ at, sign: one.sign }] : [];
  });
  if (places.length === 0) return null;
  const { at, sign } = pick(places, chance);
  const who = whoIs(said[at - 3]!, chance);
  if (!who) return null;
  const right = signs[sign]!;
  const amount = Number.parseFloat(right.text.replace(/[^\d.]/g, ''));
  // Only the digits change, so sign and unit stay: "$12" times 1.5 becomes "$18", and "12bb"
  // becomes "18bb".
  const wrong = {
    ...right,
    text: right.text.replace(/[\d.,]+/, String(Math.round(amount * pick([0.5, 2, 3, 1.5], chance) * 100) / 100)),
  };
  const behind = signsOf([
    ...opening(chance),
    who,
    pick(VERBS[said[at - 2] as LineWord]!, chance),
    right,
    ...(chance() < 0.3 ? [', not', wrong] : []),
  ]);
  // Here the unit is a sign of its own, and the figure repeated behind would stand without it.
  const isFollowed = /^(?:bb|big|x|k|%|pot)$/.test(signs[sign + 1]?.text ?? '');
  if (isFollowed) return null;
  return {
    signs: [...signs.map((one, i) => (i === sign ? wrong : one)), ...behind],
    said: said.map((one, i) =>
      i === at ? { sign: signs.length + behind.findIndex(({ text }) => text === right.text) } : one,
    ),
  };
}

function mendSeat({ signs, said }: Told, chance: Chance): Told | null {
  const places = said.flatMap((one, at) => {
    const word = typeof one === 'string' ? SEAT_WORDS[one] : undefined;
    const verb = VERBS[said[at + 1] as LineWord];
    const named = signs.filter(({ text }) => text === word || (one === 'BU' && text === 'btn'));
    // The seat must occur once in `said` and once in the signs. Otherwise another mention would
    // still give the right seat, or the correction could be taken for a different player.
    const isOnce = said.filter(other => other === one).length === 1;
    return word && verb && isOnce && named.length === 1 ? [{ word, verb, sign: signs.indexOf(named[0]!) }] : [];
  });
  if (places.length === 0) return null;
  const { word, verb, sign } = pick(places, chance);
  // Seat words already in the text are left out, so the wrong name can't run together with another
  // player.
  const wrong = pick(
    ['he', 'someone', ...Object.values(SEAT_WORDS).filter(other => !signs.some(({ text }) => text === other))],
    chance,
  );
  const told = pick(
    [
      `the ${word} ${pick(verb, chance).replace(/ (?:to|for)$/, '')}`,
      `it was the ${word}`,
      `${word} not ${wrong}`,
      `he was ${word}`,
      `villain is in the ${word}`,
    ],
    chance,
  );
  return {
    signs: [
      ...signs.map((one, i) => (i === sign ? { ...one, text: wrong } : one)),
      ...signsOf([...opening(chance), told]),
    ],
    said,
  };
}

function mendCards({ signs, said }: Told, chance: Chance): Told | null {
  // Without "cards" this is 0, which the check below catches. A string must come right after the
  // first pointer, so that one sign holds both cards.
  const at = said.indexOf('cards') + 1;
  const one = said[at];
  if (at === 0 || !one || typeof one === 'string' || !('sign' in one) || typeof said[at + 1] !== 'string') return null;
  const right = signs[one.sign]!;
  if (right.kind !== 'cards' || right.text.length < 2) return null;
  const wrong = { ...right, text: right.text.replace(/^./, pick([...'akqjt98765432'], chance)) };
  const behind = signsOf([
    ...opening(chance),
    pick(['i had', 'my cards were', 'i held', 'it was', 'hero has'], chance),
    right,
  ]);
  return {
    signs: [...signs.map((sign, i) => (i === one.sign ? wrong : sign)), ...behind],
    said: said.map((word, i) => (i === at ? { sign: signs.length + behind.length - 1 } : word)),
  };
}

/** "I folded on the river", though the text says that he called, or the other way round. */
function mendLastDeed({ signs, said }: Told, chance: Chance): Told | null {
  // Without "over" the index is -2, the lookup finds nothing and the way gives up. The same
  // happens if the last entry is anything but a call or a fold.
  const at = said.indexOf('over') - 1;
  const right = ({ call: 'fold', fold: 'call' } as const)[String(said[at])];
  const who = right && whoIs(said[at - 1]!, chance);
  if (!who) return null;
  const street = said.findLast(word => word === 'flop' || word === 'turn' || word === 'river') ?? 'preflop';
  const where = pick(['', ` on the ${street}`, ` the ${street}`, ' at the end'], chance);
  return {
    signs: [...signs, ...signsOf([...opening(chance), `${who} ${pick(VERBS[right]!, chance)}${where}`])],
    said: said.with(at, right),
  };
}
