import { formatActionCode, orderActionMenu } from '../../../poker/actionCodes';
import { actionColor } from '../../../poker/actionColors';
import { formatPctShort } from '../../../poker/numberFormats';

/** What each colour of a strategy means, and how often it is played. */
export const ActionMixLegend = ({ menu, mix }: { menu: readonly string[]; mix?: readonly number[] | null }) => (
  <ul className="space-y-0.5">
    {orderActionMenu(menu).map(place => (
      <li key={menu[place]} className="flex items-center gap-2 text-[12px] leading-[18px]">
        <span className="size-2.5 rounded-[3px]" style={{ background: actionColor(menu[place]!, menu) }} aria-hidden />
        {formatActionCode(menu[place]!)}
        {mix && <span className="ml-auto font-study text-text-2">{formatPctShort(mix[place] ?? 0)}</span>}
      </li>
    ))}
  </ul>
);
