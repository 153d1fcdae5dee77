/*
 * Draws the pot type, blinds, effective stack and hero actions as one wrapping row, from the
 * values that handInfoView has worked out. A value that comes back null or empty leaves its place
 * out, so a sparse hand gives a shorter row.
 */
import { classes } from '../../look/classes';
import { ToneBadge } from '../../pieces/ToneBadge';
import { type HandInfo, handInfoView } from './handInfo.view';

type HandInfoChipsProps = {
  handInfo: HandInfo | null;
  /** Without a frame, inside another header. */
  inline?: boolean;
  className?: string;
};

/** What kind of hand this is, in one row. */
export function HandInfoChips({ handInfo, inline = false, className }: HandInfoChipsProps) {
  if (!handInfo) return null;
  // A pot type found in the chip data can bring a title and so a tooltip, while the fallback has
  // only a label and gets none.
  const { potType, blinds, effectiveStack, heroActions } = handInfoView(handInfo);
  return (
    <div
      className={classes(
        'type-small flex flex-wrap items-center gap-x-3 gap-y-2',
        !inline && 'rounded-control border border-line bg-card px-3 py-2',
        className,
      )}
    >
      {potType && (
        <ToneBadge tone="plain" tooltip={'title' in potType ? potType : undefined}>
          {potType.label}
        </ToneBadge>
      )}
      {blinds && <span className="font-medium">{blinds}</span>}
      {effectiveStack && (
        <span>
          <span className="text-text-2">Eff</span> <span className="font-medium">{effectiveStack}</span>
        </span>
      )}
      {heroActions.map(({ key, label, tone, title, body }) => (
        <ToneBadge key={key} tone={tone} tooltip={{ title, body }}>
          {label}
        </ToneBadge>
      ))}
    </div>
  );
}
