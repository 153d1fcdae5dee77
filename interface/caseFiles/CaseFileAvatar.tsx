/*
 * Draws a small cartoon portrait as SVG from nothing but a seed text. Each feature is picked by
 * hashing the seed with a salt of its own, so no face has to be stored, and the drawing then
 * layers flat shapes from the background up to the beard.
 */
import { saltedHash, seededPick } from './caseFileSeed';

/**
 * Picks are an index modulo the length of a list, so adding, removing or reordering colours
 * changes existing faces and the expected one in the test.
 */
const SKINS = ['#F4C9A8', '#E8AE85', '#D89E7A', '#F1D1B4', '#C88A63'];
const HAIRS = ['#1C1A17', '#3A2A1A', '#6E4225', '#A84F1A', '#78736B'];
const SHIRTS = ['#2A2824', '#EE7B30', '#19A84E', '#3B93E8', '#D44A36', '#A84F1A', '#4A220D'];

/**
 * About one seed in three has a hat and one in four a beard. The hat's colour reuses the salt of
 * its condition, but multiples of 3 still reach all seven colours, as 3 and 7 share no factor.
 */
export const caseFileFace = (seed: string) => ({
  skin: seededPick(seed, 'sk', SKINS),
  hair: seededPick(seed, 'hc', HAIRS),
  shirt: seededPick(seed, 'sh', SHIRTS),
  hat: saltedHash(seed, 'hat') % 3 === 0 ? seededPick(seed, 'hat', SHIRTS) : null,
  hasBeard: saltedHash(seed, 'bd') % 4 === 0,
});

/**
 * Six units to either side of 32, the middle of the head.
 */
const EYES = [26, 38];

/** A made-up face, always the same one for the same seed. It fills its box. */
export function CaseFileAvatar({ seed }: { seed: string }) {
  const { skin, hair, shirt, hat, hasBeard } = caseFileFace(seed);
  // Later shapes cover earlier ones. A hat replaces the hair, whose colour still shows in brows
  // and beard.
  return (
    <svg viewBox="0 0 64 64" preserveAspectRatio="xMidYMid slice" className="block size-full" aria-hidden>
      <rect width="64" height="64" fill="#A89986" />
      <path d="M2 64 C4 53 12 47 22 46 L42 46 C52 47 60 53 62 64 Z" fill={shirt} />
      <path d="M26 40 H38 V45 Q38 48 32 48 Q26 48 26 45 Z" fill={skin} />
      <ellipse cx="18.5" cy="30" rx="2.2" ry="3" fill={skin} />
      <ellipse cx="45.5" cy="30" rx="2.2" ry="3" fill={skin} />
      <ellipse cx="32" cy="28" rx="13.5" ry="15" fill={skin} />
      {hat ? (
        <g fill={hat}>
          <path d="M17 24 C17 15 23 11 32 11 C41 11 47 15 47 24 Z" />
          <rect x="15" y="24" width="20" height="2" rx="1" />
        </g>
      ) : (
        <path d="M18 22 C18 15 24 12 32 12 C40 12 46 15 46 22 C42 18 37 17 32 17 C27 17 22 18 18 22 Z" fill={hair} />
      )}
      <path
        d="M23 25.5 Q26 23.8 29 25.5 M35 25.5 Q38 23.8 41 25.5"
        stroke={hair}
        strokeWidth="1.3"
        fill="none"
        strokeLinecap="round"
      />
      {EYES.map(x => (
        <g key={x}>
          <circle cx={x} cy="29" r="1.6" fill="#1C1A17" />
          <circle cx={x + 0.4} cy="28.5" r="0.5" fill="#fff" />
        </g>
      ))}
      <path d="M32 30 Q34 33 32.5 34.5" stroke="#000" strokeOpacity="0.18" strokeWidth="0.8" fill="none" />
      <path d="M28 38 Q31 39.6 34 37.7" stroke="#A8342A" strokeWidth="1.1" fill="none" strokeLinecap="round" />
      {hasBeard && <ellipse cx="32" cy="39" rx="8" ry="3.5" fill={hair} opacity="0.3" />}
    </svg>
  );
}
