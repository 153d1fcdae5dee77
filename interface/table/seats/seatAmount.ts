import { toOneDecimal } from '../../../figures/rounding';

type Figures = {
  /** The amount below 1000 in each unit. */
  bb: (amount: number) => string;
  money: (amount: number) => string;
  /** From 10000 on without decimals: "12k". */
  hasWholeThousands: boolean;
  hasMillionsInBb: boolean;
};

const twoDecimals = (amount: number) => amount.toFixed(2);
// Halves and products such as 2.3 * 10 must not fall below the figure that they stand for.
const floorToTenth = (amount: number) => Math.floor(Number((amount * 10).toFixed(6))) / 10;
const flooredTenth = (amount: number) => shortTenth(floorToTenth(amount));
const shortTenth = (amount: number) => (Number.isInteger(amount) ? String(amount) : amount.toFixed(1));

const MINIMAL: Figures = {
  bb: flooredTenth,
  money: twoDecimals,
  hasWholeThousands: true,
  hasMillionsInBb: false,
};

/** Each seat style has room for other figures, and so has the pot. */
const FORMS = {
  minimal: MINIMAL,
  pill: { ...MINIMAL, money: amount => twoDecimals(amount).replace('.00', '') },
  review: { ...MINIMAL, hasWholeThousands: false, hasMillionsInBb: true },
  tag: {
    ...MINIMAL,
    bb: amount => amount.toFixed(amount >= 100 ? 0 : 1),
    money: amount => amount.toFixed(0),
  },
  pot: { ...MINIMAL, bb: amount => shortTenth(toOneDecimal(amount)) },
} satisfies Record<string, Figures>;
export type AmountForm = keyof typeof FORMS;

/** An amount as short as it can be read: "12.5", "1.2k", "3M". A text that is no number stays as it is. */
export function formatSeatAmount(
  value: number | string | null | undefined,
  displayAsBB: boolean,
  form: AmountForm = 'pill',
): string {
  const amount = value === null || value === undefined || value === '' ? Number.NaN : Number(value);
  if (Number.isNaN(amount)) return typeof value === 'string' ? value : '--';
  const { bb, money, hasWholeThousands, hasMillionsInBb }: Figures = FORMS[form];
  if (amount >= 1e6 && (hasMillionsInBb || !displayAsBB)) return `${flooredTenth(amount / 1e6)}M`;
  if (amount >= 1e4 && hasWholeThousands) return `${Math.floor(amount / 1000)}k`;
  if (amount >= 1000) return `${flooredTenth(amount / 1000)}k`;
  return displayAsBB ? bb(amount) : money(amount);
}
