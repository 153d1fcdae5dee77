import { type ComponentType, createElement, use } from 'react';

/** A component whose code comes when it is first drawn, or earlier with `load`. */
export type Loadable<Props> = ComponentType<Props> & { load: () => Promise<unknown> };

/**
 * Gives components of a folder without loading it. Unlike React's own way it draws at once what is there already: otherwise
 * React shows nothing first, and then waits 0.3 s so that nothing flickers.
 */
export function loadable<Folder extends object>(importFolder: () => Promise<Folder>) {
  let folder: Folder | undefined;
  let loading: Promise<Folder> | undefined;
  const load = () => {
    loading ??= importFolder().then(found => {
      folder = found;
      return found;
    });
    return loading;
  };
  return <Name extends keyof Folder>(name: Name) => {
    const component = (props: object) => createElement((folder ?? use(load()))[name] as ComponentType, props);
    return Object.assign(component, { load }) as Folder[Name] extends ComponentType<infer Props>
      ? Loadable<Props>
      : never;
  };
}
