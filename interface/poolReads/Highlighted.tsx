import { highlightedRuns } from '../../insights/pool/lineExplanations';

/** A text in which what matters is underlined. */
export const Highlighted = ({ text }: { text: string }) =>
  highlightedRuns(text).map(run =>
    run.isHighlighted ? (
      <mark
        key={run.text}
        className="bg-transparent font-semibold text-(--read-text) underline decoration-2 decoration-accent underline-offset-[3px]"
      >
        {run.text}
      </mark>
    ) : (
      run.text
    ),
  );
