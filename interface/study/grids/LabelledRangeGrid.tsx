import { formatPctShort } from '../../../poker/numberFormats';
import { PanelHeading } from './PanelHeading';
import { StudyGrid } from './StudyGrid';

type LabelledRangeGridProps = {
  title: string;
  subtitle: string;
  /** From 0 to 1, by starting hand. */
  weights: Record<string, number>;
  handClass: string;
  /** The player's own hand, in his range. */
  ownClass?: string | null;
  onClassChange: (handClass: string) => void;
  /** Red, green and blue. */
  color: readonly [number, number, number];
};

/** How much of every starting hand is in a range. */
export const LabelledRangeGrid = ({
  title,
  subtitle,
  weights,
  handClass,
  ownClass,
  onClassChange,
  color,
}: LabelledRangeGridProps) => (
  <section aria-label={title}>
    <PanelHeading title={title} eyebrow={subtitle} />
    <StudyGrid
      label={`${title}, ${subtitle}`}
      onChoose={onClassChange}
      cellOf={hand => {
        const weight = weights[hand] ?? 0;
        const text = `${hand}: ${formatPctShort(weight)}`;
        const marks = { label: text, title: text, isChosen: hand === handClass, isOwn: hand === ownClass };
        if (weight <= 0) return { ...marks, isEmpty: true, isInert: true };
        const background = `rgb(${color.join(' ')} / ${0.1 + 0.62 * weight})`;
        return {
          ...marks,
          bar: { height: 1, background },
          note: formatPctShort(weight),
        };
      }}
    />
  </section>
);
