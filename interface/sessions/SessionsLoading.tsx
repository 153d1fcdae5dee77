import { LoadingShape } from '../app/pieces/LoadingShape';

/** Where the heading, the running result, the filters and the first rows will stand. */
export const SessionsLoading = () => (
  <div role="status" aria-label="Loading" className="@container mx-auto max-w-[1120px] px-6 py-8">
    <LoadingShape className="h-[34px] w-56" />
    <LoadingShape className="mt-3 h-5 w-44" />
    <LoadingShape className="mt-5 h-40 rounded-card" />
    <LoadingShape className="my-6 h-9" />
    <SessionListSkeleton />
  </div>
);

const SessionListSkeleton = () =>
  [1, 0.8, 0.6].map((opacity, index) => (
    <div key={opacity} className="mb-2" style={{ opacity, animationDelay: `${index * 80}ms` }}>
      <LoadingShape className="h-12" />
    </div>
  ));
