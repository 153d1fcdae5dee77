import {
  MISTAKE_KINDS,
  MistakeKindIcon,
  PatternColumnHeading,
  PatternReviewedCount,
} from '../../../interface/patterns';

/** Every kind of mistake, as the lists of patterns show it. */
export const Scene = () => (
  <>
    <div className="flex items-center justify-between">
      <PatternColumnHeading>Mistake</PatternColumnHeading>
      <PatternColumnHeading isRight>Reviewed</PatternColumnHeading>
    </div>
    {Object.values(MISTAKE_KINDS).map(({ key, label, group }, reviewed) => (
      <div key={key} className="type-small flex items-center gap-3">
        <MistakeKindIcon kind={key} />
        <span className="flex-1" title={group}>
          {label}
        </span>
        <PatternReviewedCount pattern={{ review: { reviewed, total: 12 } }} />
      </div>
    ))}
  </>
);
