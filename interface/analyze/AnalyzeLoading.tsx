import { LoadingShape } from '../pieces/LoadingShape';

/** Where the list of hands, the heading, the table and the box below it will stand. */
export const AnalyzeLoading = () => (
  <div role="status" aria-label="Loading" className="flex">
    <div className="w-[340px] shrink-0 border-line border-r max-[1100px]:hidden" />
    <div className="mx-auto flex max-w-[56rem] flex-1 flex-col items-center gap-6 p-6">
      <LoadingShape className="h-14 w-72" />
      <LoadingShape className="min-h-0 w-3/4 flex-1 rounded-full!" />
      <LoadingShape className="h-40 w-full rounded-card!" />
    </div>
  </div>
);
