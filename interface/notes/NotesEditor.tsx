import { lazy, Suspense, useEffect } from 'react';
import { LoadingShape } from '../pieces/LoadingShape';
import type { EditorProps } from './editor/Editor';

const load = () => import('./editor/Editor');
const Editor = lazy(async () => ({ default: (await load()).Editor }));

/** For a screen that is about to show notes: the code is there before the player is. */
export const usePreparedNotes = () => useEffect(() => void requestIdleCallback(load), []);

/** The editor of notes. Its code comes when the first one is shown. */
export const NotesEditor = (props: EditorProps) => (
  <Suspense fallback={<EditorLoading />}>
    <Editor {...props} />
  </Suspense>
);

const EditorLoading = () => (
  <div role="status" aria-label="Loading editor..." className="space-y-2 py-1">
    {['w-3/4', 'w-full', 'w-1/2'].map(width => (
      <LoadingShape key={width} className={`h-4 ${width}`} />
    ))}
  </div>
);
