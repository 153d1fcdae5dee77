import { EmphasisText } from './EmphasisText';
import type { BindClaim } from './useEvidenceTooltip';

/** A reason in a few words, and below them in a sentence. */
export const ReadText = ({ label, gist, bind }: { label: string; gist: string; bind: BindClaim }) => (
  <div className="min-w-0">
    <h4 className="font-semibold text-[14.5px] leading-5">{label}</h4>
    <p className="mt-0.5 text-[13.5px] text-text-2 leading-[1.6]">
      <EmphasisText text={gist} bind={bind} />
    </p>
  </div>
);
