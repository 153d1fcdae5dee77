const INCHES = [6, 5, 4, 3];

/** The left edge of a mugshot. */
export const HeightChartStrip = () => (
  <span
    className="absolute inset-y-0 left-0 flex w-4 flex-col items-center justify-between bg-[#1a1916] py-2 font-mono text-[11px] text-paper leading-none"
    aria-hidden
  >
    {INCHES.map(inch => (
      <span key={inch}>{inch}"</span>
    ))}
  </span>
);

/** The lines of a height chart, over a picture. */
export const HeightRules = () => (
  <span
    className="pointer-events-none absolute inset-0 bg-[repeating-linear-gradient(to_bottom,transparent_0_23px,rgb(44_30_16/16%)_23px_24px)]"
    aria-hidden
  />
);
