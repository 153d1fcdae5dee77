import type { Plot } from './scales';

type DownwardGradientProps = {
  id: string;
  plot: Plot;
  /** Colours, each with its place between the top (0) and the bottom (1) of the plot. */
  stops: [place: number, color: string][];
};

/** Colours a line or an area by its height in the plot: `fill={`url(#${id})`}`. */
export const DownwardGradient = ({ id, plot, stops }: DownwardGradientProps) => (
  <linearGradient id={id} gradientUnits="userSpaceOnUse" x1={0} x2={0} y1={plot.top} y2={plot.bottom}>
    {stops.map(([place, color], i) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two colours may share a place
      <stop key={i} offset={place} stopColor={color} />
    ))}
  </linearGradient>
);
