import type { LineSize, ToldLine } from '../line';

/**
 * "He leads 8k, I make it 25", "15c, and he makes it 33": who tells one amount in thousands or cents goes on so without a word. What is
 * out of all proportion to the bet before is taken in the scale in which it isn't.
 */
export function inOneScale(line: ToldLine): ToldLine {
  let last = 3 * (line.table.blinds?.bb ?? 0);
  const asMeant = (size: LineSize): LineSize => {
    if (size.unit !== 'money' || size.isMore) return size;
    const scale = size.isPlain || last === 0 ? 1 : scaleOf(size.amount / last);
    last = size.amount * scale;
    return { ...size, amount: last };
  };
  const streets = Object.entries(line.streets).map(([name, street]) => [
    name,
    {
      ...street,
      deeds: street.deeds.map(deed =>
        deed.size && IS_BET[deed.action] ? { ...deed, size: asMeant(deed.size) } : deed,
      ),
    },
  ]);
  return { ...line, streets: Object.fromEntries(streets) };
}

const IS_BET: Partial<Record<string, true>> = { bet: true, raise: true };

function scaleOf(share: number): number {
  const scales = share < 0.01 ? [1000] : share > 60 ? [0.001, 0.01] : [];
  return scales.find(scale => share * scale > 0.3 && share * scale < 12) ?? 1;
}
