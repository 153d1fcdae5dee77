/** A number as rooms write it, the first one at or after `from`: "$1,234.50", "0,35 €", "1 123 698" or "24.940". */
export function readAmount(text: string, from = 0): number {
  let at = from;
  while (at < text.length && !isDigit(text.charCodeAt(at))) at++;

  // Nearly all amounts are plain digits with up to two decimals. Reading them by hand is what makes the parser fast.
  let digits = 0;
  let end = at;
  for (; isDigit(text.charCodeAt(end)); end++) digits = digits * 10 + text.charCodeAt(end) - ZERO;
  if (end === at) throw new Error(`no amount in "${text.slice(from, from + 80)}"`);
  if (text.charCodeAt(at - 1) === POINT) return Number(`0.${text.slice(at, end)}`);
  if (text.charCodeAt(end) === POINT && isDigit(text.charCodeAt(end + 1))) {
    const decimalsStart = ++end;
    for (; isDigit(text.charCodeAt(end)); end++) digits = digits * 10 + text.charCodeAt(end) - ZERO;
    if (end - decimalsStart === 1) digits *= 10;
    if (end - decimalsStart <= 2 && !goesOn(text, end)) return digits / 100;
  } else if (!goesOn(text, end)) {
    return digits;
  }
  SEPARATED.lastIndex = at;
  return readSeparated(SEPARATED.exec(text)![0]);
}

// A blank belongs to a number only before three digits: "1 123 698", but not "level 3 500".
const SEPARATED = /\d+(?:[.,'’]\d+|[ \u00a0\u202f]\d{3}(?!\d))*/y;

/** "1,234.50", "1.234,50", "1,234" and "0,35": the last sign counts as decimal unless it can only part thousands. */
function readSeparated(number: string): number {
  const digits = number.replace(/[ \u00a0\u202f'’]/g, '');
  const last = Math.max(digits.lastIndexOf('.'), digits.lastIndexOf(','));
  const whole = digits.slice(0, last).replace(/[.,]/g, '');
  const hasBothSigns = digits.includes('.') && digits.includes(',');
  const partsThousands = digits.length - last === 4 && !hasBothSigns && Number(whole) > 0;
  if (last === -1 || partsThousands) return Number(digits.replace(/[.,]/g, ''));
  return Number(`${whole}.${digits.slice(last + 1)}`);
}

const ZERO = 48;
const POINT = 46;
const isDigit = (code: number) => code >= ZERO && code <= 57;

/** Whether the number has another part after `end`. */
function goesOn(text: string, end: number): boolean {
  const sign = text.charCodeAt(end);
  const isSeparator = sign === 32 || sign === 44 || sign === POINT || sign === 39 || sign > 127;
  return isSeparator && isDigit(text.charCodeAt(end + 1));
}
