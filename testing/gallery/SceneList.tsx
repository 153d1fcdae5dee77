/*
 * Lists the scenes by folder and shows the chosen one in an iframe. The address hash holds the
 * choice: a link changes it, the `hashchange` listener copies it into state, and the new state
 * marks the link and swaps the frame.
 */
import { useEffect, useState } from 'react';
import { classes } from '../../interface/look/classes';
import '../../interface/look/fonts';
import { folderOf, sceneNames } from './scenes';

const folders = [...new Set(sceneNames.map(folderOf))];
/**
 * `#/pieces/Card` gives `/pieces/Card`, and an empty hash gives `/pieces`.
 */
const chosenAddress = () => location.hash.slice(1) || '/pieces';

/** Every scene by its folder, and beside the list the one that is chosen, on a page of its own. */
export function SceneList() {
  const [chosen, setChosen] = useState(chosenAddress);
  useEffect(() => {
    const follow = () => setChosen(chosenAddress());
    addEventListener('hashchange', follow);
    return () => removeEventListener('hashchange', follow);
  }, []);
  const link = (address: string, text: string, className: string) => (
    <a
      href={`#${address}`}
      aria-current={address === chosen}
      className={classes(
        'block truncate rounded-lg px-2 py-1 text-text-2 hover:bg-card-hover aria-current:text-accent',
        className,
      )}
    >
      {text}
    </a>
  );
  // A folder's own link opens the folder's address. Scene links drop the folder and its slash from
  // their text, and the frame's key makes a fresh iframe for each choice.
  return (
    <div className="flex h-full">
      <nav aria-label="Scenes" className="w-52 shrink-0 space-y-3 overflow-y-auto border-line border-r p-3">
        {folders.map(folder => (
          <ul key={folder}>
            <li>{link(`/${folder}`, folder, 'type-caption')}</li>
            {sceneNames
              .filter(name => folderOf(name) === folder)
              .map(name => (
                <li key={name}>{link(`/${name}`, name.slice(folder.length + 1), 'type-small')}</li>
              ))}
          </ul>
        ))}
      </nav>
      <iframe key={chosen} src={chosen} title={chosen} className="min-w-0 flex-1" />
    </div>
  );
}
