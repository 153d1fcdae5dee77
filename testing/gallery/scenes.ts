import { type ComponentType, createElement, type ReactElement } from 'react';

/**
 * Every piece of the interface, or small family of pieces, has a scene with all its states: `pieces/Select.scene.tsx` is the
 * scene "pieces/Select". What its folder needs before any module of the page is loaded, such as a service, is done by a
 * `setup.ts` in the folder.
 */
type SceneFile = {
  Scene: ComponentType;
  /** All of the page's width, or all of the window up to its edges. Without it the scene is a card among others. */
  room?: 'width' | 'window';
};
export type LoadedScene = { name: string; room?: SceneFile['room']; piece: ReactElement };

const files = import.meta.glob<SceneFile>('./*/*.scene.tsx');
const setups = import.meta.glob('./*/setup.ts');

export const sceneNames = Object.keys(files).map(file => file.slice('./'.length, -'.scene.tsx'.length));

export const folderOf = (scene: string) => scene.split('/')[0]!;

/** Loads scenes by their names, or all of a folder: "pieces/Drawer,kit". */
export async function loadScenes(wanted: string): Promise<LoadedScene[]> {
  const names = wanted.split(',').flatMap(one => {
    const inFolder = sceneNames.filter(name => folderOf(name) === one);
    return inFolder.length > 0 ? inFolder : one;
  });
  await Promise.allSettled(names.map(setUp));
  return Promise.all(names.map(loadScene));
}

const setUp = async (name: string) => setups[`./${folderOf(name)}/setup.ts`]?.();

/** One that can't be loaded breaks where it would be shown, and leaves the others alone. */
async function loadScene(name: string): Promise<LoadedScene> {
  try {
    await setUp(name); // has run already, but tells again when it failed
    const load = files[`./${name}.scene.tsx`];
    if (!load) throw new Error('There is no such scene');
    const { Scene, room } = await load();
    return { name, room, piece: createElement(Scene) };
  } catch (error) {
    return { name, piece: createElement(Broken, { error }) };
  }
}

function Broken({ error }: { error: unknown }): never {
  throw error;
}
