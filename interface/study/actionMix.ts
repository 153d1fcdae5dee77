import { orderActionMenu } from '../../poker/actionCodes';
import { actionColor } from '../../poker/actionColors';

/** A strategy as a bar: a part for each action, from the largest bet to the fold. What the shares leave open stays empty. */
export function mixBackground(menu: readonly string[], mix: readonly number[]): string {
  let from = 0;
  const parts = orderActionMenu(menu).flatMap(place => {
    const to = from + (mix[place] ?? 0) * 100;
    const color = actionColor(menu[place]!, menu);
    const part = to > from ? [`${color} ${from.toFixed(2)}% ${to.toFixed(2)}%`] : [];
    from = to;
    return part;
  });
  if (from < 99.99) parts.push(`transparent ${from.toFixed(2)}%`);
  return `linear-gradient(90deg, ${parts.join(', ')})`;
}
