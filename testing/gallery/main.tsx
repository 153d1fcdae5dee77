import './bridge';
import './gallery.css';
import { createRoot } from 'react-dom/client';
import { loadScenes } from './scenes';

/**
 * `/pieces/Select` shows a scene, `/pieces` all of a folder, and `/pieces/Select,toasts` both. `/#/pieces/Select` shows it
 * beside the list of all.
 */
const wanted = decodeURI(location.pathname.slice(1));
const root = createRoot(document.getElementById('root')!);
if (wanted) {
  const scenes = await loadScenes(wanted);
  const { ShownScenes } = await import('./ShownScenes');
  root.render(<ShownScenes scenes={scenes} />);
} else {
  const { SceneList } = await import('./SceneList');
  root.render(<SceneList />);
}
