import { replayStore } from '../../replay/replayStore';
import { openSession } from '../openSession';
import { openStudy } from './openStudy';
import { sessionAnalysisView } from './sessionAnalysis.view';

/**
 * Lets the list begin with the highlights of an analysed session, and its hands with the worst. Each is chosen only once, and
 * not any more when the player has chosen himself. A new analysis begins anew.
 */
export function followListChoices() {
  let [hasView, hasSort, wasUploading] = [false, false, false];
  const { setSidebarViewMode, setHandSort } = replayStore.getState();

  function choose() {
    const { session } = openSession.getState();
    if (!session) return;
    const { status, isAnalyzed } = sessionAnalysisView(session, openStudy.getState());
    const isUploading = status === 'uploading';
    const isNew = isUploading && !wasUploading;
    wasUploading = isUploading;
    if (isNew || (!hasView && (isAnalyzed || replayStore.getState().milestones.length > 0))) {
      setSidebarViewMode('timeline');
      hasView = !isNew;
    }
    if (isNew) hasSort = false;
    if (!hasSort && isAnalyzed) setHandSort('score_asc');
  }
  const stops = [
    replayStore.subscribe(
      ({ sidebarViewMode }) => sidebarViewMode,
      () => {
        hasView = true;
      },
    ),
    replayStore.subscribe(
      ({ handSort }) => handSort,
      () => {
        hasSort = true;
      },
    ),
    replayStore.subscribe(({ milestones }) => milestones, choose),
    openSession.subscribe(({ session }, before) => void (session !== before.session && choose())),
    openStudy.subscribe(choose),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
