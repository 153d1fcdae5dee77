// Only the gallery shows this.
import { Shield, ShieldBan } from 'lucide-react';
import type { RemovalCard } from '../../../reads/outlook/removal';
import { PlayingCard } from '../../table';
import { withCardTokens } from '../CardTokens';
import { ClaimText } from '../ClaimLine';
import { ReadPanel, SectionEyebrow } from '../ReadPanel';
import { REMOVAL_RELATION_COLORS } from '../readLook';
import type { BindClaim } from '../useEvidenceTooltip';

/** What the player's cards take out of his range, or leave in it. */
export const RemovalSection = ({ removal, bind }: { removal: RemovalCard; bind: BindClaim }) => {
  // `lead` and `shareLine` are parts for ClaimText and share one `bind`, so marked words in both
  // use the same evidence. The rows are plain text that only gets card tokens. `consequence` and
  // `shareLine` leave no empty paragraph when they are missing.
  const { eyebrow, lead, rows, consequence, shareLine } = removal;
  return (
    <ReadPanel className="space-y-3">
      <SectionEyebrow icon={ShieldBan} label={eyebrow} />
      <p className="text-[15px] leading-[1.75]">
        <ClaimText parts={lead} bind={bind} />
      </p>
      <ul className="space-y-2.5">
        {rows.map(({ card, text, relation }) => {
          // A row without a relation takes the 'none' colour. The fill below asks for `relation`
          // itself, so such a shield is only an outline, while the others get a faint fill of
          // their own colour.
          const color = REMOVAL_RELATION_COLORS[relation ?? 'none'];
          // The text is the key, so two rows of one removal must not say the same. The card is
          // optional.
          return (
            <li key={text} className="flex items-center gap-3">
              {card && <PlayingCard card={card} size="sm" variant="review" />}
              <p className="min-w-0 flex-1 text-[13.5px] text-text-2 leading-[1.6]">{withCardTokens(text)}</p>
              <Shield
                size={16}
                strokeWidth={1.75}
                color={color}
                fill={relation ? color : 'none'}
                fillOpacity={0.18}
                className="shrink-0"
                aria-hidden
              />
            </li>
          );
        })}
      </ul>
      {consequence && <p className="font-semibold text-[15px] leading-6">{consequence}</p>}
      {shareLine && (
        <p className="type-small text-text-2">
          <ClaimText parts={shareLine} bind={bind} />
        </p>
      )}
    </ReadPanel>
  );
};
