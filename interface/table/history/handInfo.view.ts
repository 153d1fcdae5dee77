/*
 * Prepares the short labels that describe a hand: pot type, stakes, effective stack and what the
 * hero did. handInfoView gathers them from loose, partly missing data and gives null or empty text
 * for what can't be told. The hero's chips follow the order of HERO_ACTION_CHIPS, which ranks the
 * flags. The number formatters at the end stand alone and can be used without a hand.
 */
import type { HandFlags, HandHeader, PotTypeKey } from '../../../handHistory/handRecord';
import { PLAY_MONEY } from '../../../handHistory/parsedHand';
import potTypeChips from './data/potTypeChips.json';

/**
 * The satisfies check stops the build when the data lacks a PotTypeKey. Lookups use lower case, so
 * "3BP" finds the key "3bp".
 */
const POT_TYPE_CHIPS = new Map(Object.entries(potTypeChips satisfies Record<PotTypeKey, unknown>));

type HeroFlag = 'isHeroAllIn' | 'isHero5B' | 'isHero4B' | 'isHero3B' | 'isPFR' | 'isVPIP';

/** The first that is true says most about the hero's play. */
const HERO_ACTION_CHIPS = [
  {
    key: 'isHeroAllIn',
    label: 'ALL-IN',
    tone: 'max',
    title: 'All-In',
    body: 'Hero committed every remaining chip, by choice or forced by the sizing.',
  },
  {
    key: 'isHero5B',
    label: '5-BET',
    tone: 'hero',
    title: '5-Bet',
    body: 'Hero re-raised a 4-bet. At this escalation it is premiums or a stack-off bluff.',
  },
  {
    key: 'isHero4B',
    label: '4-BET',
    tone: 'hero',
    title: '4-Bet',
    body: 'Hero re-raised a 3-bet. Indicates a very strong hand or an advanced bluff.',
  },
  {
    key: 'isHero3B',
    label: '3-BET',
    tone: 'hero',
    title: '3-Bet',
    body: 'Hero re-raised after an initial raise, taking the aggression preflop.',
  },
  {
    key: 'isPFR',
    label: 'PFR',
    tone: 'neutral',
    title: 'Preflop Raiser',
    body: 'Hero was the first to raise preflop, so hero holds the betting initiative.',
  },
  {
    key: 'isVPIP',
    label: 'VPIP',
    tone: 'neutral',
    title: 'Voluntarily Put $ In Pot',
    body: 'Hero chose to invest preflop by calling or raising. Blinds do not count.',
  },
] as const satisfies { key: HeroFlag; [text: string]: string }[];

export type HandInfo = Partial<Pick<HandFlags, HeroFlag>> & {
  /**
   * Missing or null reads as SRP, an empty text shows no pot type, and an unknown one is shown in
   * capitals.
   */
  potType?: string | null;
  sb?: number | null;
  bb?: number | null;
  /** In big blinds. */
  effStack?: number | null;
  isTournament?: boolean;
  /** Dollars, unless told otherwise. */
  currency?: string | null;
};

/** What is played for, as the hand's header tells it. */
export const gameOf = (header?: Partial<HandHeader>) => ({
  sb: header?.sb,
  bb: header?.bb,
  isTournament: header?.gametype === 'tournament',
  currency: header?.currency,
});

/** What kind of hand this is, as a row of chips. */
export function handInfoView(info: HandInfo) {
  const { potType, sb, bb, effStack, isTournament = false, currency } = info;
  // Tournament chips and play money carry no sign, even when a currency is given.
  const sign = isTournament || currency === PLAY_MONEY ? '' : currency || '$';
  // A missing blind drops out together with its slash, so a big blind of 2.5 alone reads "$2.50".
  // A blind of 0 stays, since it is already the text "0" when the filter sees it.
  const blinds = [sb, bb].map(formatBlindAmount).filter(Boolean);
  // 99.6 shows as 100BB, and anything that rounds to 0 shows no stack.
  const stackBb = Math.round(effStack ?? 0);
  return {
    potType:
      potType === ''
        ? null
        : (POT_TYPE_CHIPS.get(potType?.toLowerCase() ?? '') ?? { label: potType?.toUpperCase() || 'SRP' }),
    blinds: blinds.map(blind => sign + blind).join('/'),
    effectiveStack: stackBb > 0 ? `${stackBb}BB` : null, // who only watched has none
    heroActions: heroActionChips(info),
  };
}

/** An all-in doesn't tell how often the hero raised before. */
export function heroActionChips(info: Partial<Pick<HandFlags, HeroFlag>>) {
  // filter keeps the order of the list, so the first chip left is the one that ranks highest.
  const chips = HERO_ACTION_CHIPS.filter(({ key }) => info[key]);
  const [first] = chips;
  if (first?.key !== 'isHeroAllIn') return chips.slice(0, 1);
  // The tone "hero" marks the 3-, 4- and 5-bet chips. PFR and VPIP have another tone and are left
  // out beside an all-in.
  const raise = chips.find(({ tone }) => tone === 'hero');
  return raise ? [raise, first] : [first];
}

export function formatBlindAmount(amount: number | null | undefined): string {
  if (amount === null || amount === undefined) return '';
  // Whole blinds stay short and others get two decimals: 1 gives "1", 0.5 gives "0.50".
  return Number.isInteger(amount) ? String(amount) : amount.toFixed(2);
}

/** "950", "12.5", "1.5K", "2M" */
export function formatCompactNumber(value: number | null | undefined, digits = 1): string {
  // null and undefined end here as well, because Number.isFinite converts nothing. That is what
  // makes the assertions below hold.
  if (!Number.isFinite(value)) return '-';
  const size = Math.abs(value!);
  // The size without its sign picks the unit, so -1500 becomes -1.5K. Below 1000 nothing matches
  // and the number keeps unit 1.
  const [unit, suffix] = COMPACT_UNITS.find(([least]) => size >= least) ?? [1, ''];
  const figure = size / unit;
  return `${value! < 0 ? '-' : ''}${Number.isInteger(figure) ? figure : figure.toFixed(digits)}${suffix}`;
}

/**
 * Must run from largest to smallest, as the first match wins: with K first, 2000000 would read
 * 2000K.
 */
const COMPACT_UNITS: [number, string][] = [
  [1e9, 'B'],
  [1e6, 'M'],
  [1e3, 'K'],
];
