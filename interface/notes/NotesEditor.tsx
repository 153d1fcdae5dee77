import { useEffect } from 'react';
import { loadable } from '../kit/loadable';
import { LoadingShape } from '../pieces/LoadingShape';

/** The editor of notes. Its code comes when the first one is shown. */
export const NotesEditor = loadable(() => import('./editor/Editor'))('Editor', <EditorLoading />);

/** For a screen that is about to show notes: the code is there before the player is. */
export const usePreparedNotes = () => useEffect(() => void requestIdleCallback(() => void NotesEditor.load()), []);

function EditorLoading() {
  return (
    <div role="status" aria-label="Loading editor..." className="space-y-2 py-1">
      {['w-3/4', 'w-full', 'w-1/2'].map(width => (
        <LoadingShape key={width} className={`h-4 ${width}`} />
      ))}
    </div>
  );
}
