import type { ReactNode } from 'react';

/**
 * Two charts beside each other, both whole in the height that is left. In a narrow place they stand one below the other, and
 * each fills it, unless `--chart-height` says otherwise. Every chart is a section of a heading and its grid, and the headings are as high as the higher one.
 */
export const ChartPair = ({ children }: { children: ReactNode }) => (
  <div className="@container h-full min-h-0">
    <div className="grid h-full auto-rows-[var(--chart-height,100%)] gap-x-6 @max-[540px]:gap-y-6 @min-[540px]:auto-rows-auto @min-[540px]:grid-cols-2 @min-[540px]:grid-rows-[auto_minmax(0,1fr)] *:grid *:min-h-0 *:min-w-0 *:grid-rows-[auto_minmax(0,1fr)] @min-[540px]:*:row-span-2 @min-[540px]:*:grid-rows-subgrid">
      {children}
    </div>
  </div>
);
