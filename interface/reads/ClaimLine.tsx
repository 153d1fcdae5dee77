import type { CopyPart } from '../../reads/copy/copy';
import type { SupportingLine } from '../../reads/outlook/supportingLines';
import { withCardTokens } from './CardTokens';
import type { BindClaim } from './useEvidenceTooltip';

type ClaimTextProps = { parts: readonly CopyPart[]; bind: BindClaim };

/** How a word looks that has evidence behind it. */
export const CLAIM_UNDERLINE = 'cursor-help border-white/38 border-b border-dotted';

/** A text whose marked words show their evidence. */
export const ClaimText = ({ parts, bind }: ClaimTextProps) =>
  parts.map(({ s, claim }, place) => {
    const text = withCardTokens(s);
    // biome-ignore-start lint/suspicious/noArrayIndexKey: the parts of a sentence have no other name
    return claim ? (
      <span key={place} className={CLAIM_UNDERLINE} {...bind(claim)}>
        {text}
      </span>
    ) : (
      <span key={place}>{text}</span>
    );
    // biome-ignore-end lint/suspicious/noArrayIndexKey: see above
  });

/** A fact in a line, with its name before it. */
export const ClaimLine = ({ label, ...text }: ClaimTextProps & { label: string }) => (
  <div className="flex items-baseline gap-3">
    <span className="type-caption w-[76px] shrink-0 text-text-2">{label}</span>
    <p className="text-[14px] text-text-2 leading-[1.7]">
      <ClaimText {...text} />
    </p>
  </div>
);

type SupportingLinesListProps = { supporting: readonly SupportingLine[]; bind: BindClaim };

export const SupportingLinesList = ({ supporting, bind }: SupportingLinesListProps) =>
  supporting.length > 0 && (
    <div className="flex flex-col gap-3">
      {supporting.map(({ key, label, parts }) => (
        <ClaimLine key={key} label={label} parts={parts} bind={bind} />
      ))}
    </div>
  );
