/*
 * Draws placeholder blocks while the sessions are being read. It uses the column and panel width
 * of the archive layout and the same wide check, so the real content lands in the same place. The
 * block heights are written out here and have to change along with the parts they stand for.
 */
import { LoadingShape } from '../pieces/LoadingShape';
import { PAGE_COLUMN, PANEL_WIDTH } from './archiveLayout';
import { useIsWide } from './useIsWide';

/** Where the heading, the running result, the filters and the first rows will stand. */
export function SessionsLoading() {
  const isWide = useIsWide();
  return (
    <div role="status" aria-label="Loading" className="flex h-full">
      <div className="min-w-0 flex-1 overflow-hidden">
        <div className={`${PAGE_COLUMN} pt-6 low:pt-3`}>
          <LoadingShape className="mb-5 h-10 w-56 low:mb-2" />
          <LoadingShape className="h-[250px] rounded-card! low:h-[54px]! @min-[520px]:h-[166px]" />
          <LoadingShape className="my-4 h-[124px] low:my-2 low:h-[76px]" />
          <LoadingShape className="mb-2 h-10" />
          <SessionListSkeleton />
        </div>
      </div>
      {isWide && <div className={PANEL_WIDTH} />}
    </div>
  );
}

/**
 * The opacity doubles as the key, so the values must differ.
 */
const SessionListSkeleton = () =>
  [1, 0.8, 0.6].map(opacity => (
    <div key={opacity} className="mb-2" style={{ opacity }}>
      <LoadingShape className="h-12" />
    </div>
  ));
