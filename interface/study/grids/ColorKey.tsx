import { formatActionCode, isSizedAggression, sortActionMenu } from '../../../poker/actionCodes';
import { actionColor, sizingGradient } from '../../../poker/actionColors';
import { formatPctShort } from '../../../poker/numberFormats';
import { classes } from '../../look';

type ColorKeyProps = {
  label: string;
  menu: readonly string[];
  /** Which codes share one swatch when there are several sizes. */
  isFolded?: (code: string) => boolean;
  /** How often each action of the menu is taken, by the hand that is looked at. */
  mix?: readonly number[] | null;
};

/** What the colours of a grid mean. Several sizes are one gradient. */
export function ColorKey({ label, menu, isFolded = isSizedAggression, mix }: ColorKeyProps) {
  const gradient = sizingGradient(menu.filter(isFolded));
  const first = sortActionMenu(menu).find(isFolded);
  const shown = sortActionMenu(menu).filter(code => !gradient || !isFolded(code) || code === first);
  const shareOf = (code: string) =>
    menu.reduce((sum, other, place) => {
      const isMeant = other === code || (gradient !== null && code === first && isFolded(other));
      return isMeant ? sum + (mix?.[place] ?? 0) : sum;
    }, 0);
  return (
    <ul aria-label={label} className="flex min-w-0 flex-1 flex-wrap gap-x-3 gap-y-1">
      {shown.map(code => {
        const isGradient = gradient !== null && code === first;
        return (
          <li
            key={code}
            className="flex items-center gap-1.5 text-[12px] text-text-2 leading-4"
            title={isGradient ? gradient.sizes.join(' · ') : undefined}
          >
            <span
              className={classes('h-2.5 rounded-[3px]', isGradient ? 'w-6' : 'w-2.5')}
              style={{ background: isGradient ? gradient.css : actionColor(code, menu) }}
              aria-hidden
            />
            {isGradient ? gradient.label : formatActionCode(code)}
            {mix && <b className="font-medium font-study text-text">{formatPctShort(shareOf(code))}</b>}
          </li>
        );
      })}
    </ul>
  );
}
