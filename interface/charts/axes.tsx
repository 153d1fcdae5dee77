import type { SVGProps } from 'react';
import type { PlaceScale, Plot, ValueScale } from './scales';

type ValueAxisProps = {
  plot: Plot;
  scale: ValueScale;
  format: (value: number) => string;
  /** Between the values and the plot. */
  gapPx: number;
  /** How the line at zero differs from the others. */
  zeroLine: SVGProps<SVGPathElement>;
};

/** A line across the plot for each tick, and its value on the left. The colours of both are those of the group around them. */
export const ValueAxis = ({ plot, scale, format, gapPx, zeroLine }: ValueAxisProps) =>
  scale.ticks.map(value => (
    <g key={value}>
      <path
        d={`M${plot.left} ${scale.yOf(value)}H${plot.right}`}
        shapeRendering="crispEdges"
        {...(value === 0 && zeroLine)}
      />
      <text x={plot.left - gapPx} y={scale.yOf(value)} dy="0.35em" textAnchor="end" stroke="none">
        {format(value)}
      </text>
    </g>
  ));

type PlaceAxisProps = {
  /** The places that are named, and how. */
  labels: { place: number; text: string }[];
  places: PlaceScale;
  y: number;
};

/** Names some places below the plot. */
export const PlaceAxis = ({ labels, places, y }: PlaceAxisProps) =>
  labels.map(({ place, text }) => (
    <text key={place} x={places.xOf(place)} y={y} textAnchor="middle">
      {text}
    </text>
  ));
