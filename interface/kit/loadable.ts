import { type ComponentType, createElement, type ReactNode } from 'react';
import { useLoaded } from './latest';

/** A component whose code comes when it is first drawn, or earlier with `load`. */
export type Loadable<Props> = ComponentType<Props> & { load: () => Promise<void>; isLoaded: () => boolean };

/**
 * Gives components of a folder without loading it. What is there already is drawn at once; until then `meanwhile` stands in
 * the component's own place. React's `Suspense` would also hide what lies around it, and wait 0.3 s before it shows the rest.
 */
export function loadable<Folder extends object>(importFolder: () => Promise<Folder>) {
  let folder: Folder | undefined;
  let loading: Promise<void> | undefined;
  const isLoaded = () => folder !== undefined;
  const load = () => {
    if (!loading) {
      loading = importFolder().then(found => {
        folder = found;
      });
      // Whoever draws it says so, and may try again.
      loading.catch(() => {
        loading = undefined;
      });
    }
    return loading;
  };
  return <Name extends keyof Folder>(name: Name, meanwhile: ReactNode = null) => {
    const component = (props: object) => {
      const { error } = useLoaded(folder ? null : load);
      if (error) throw error;
      return folder ? createElement(folder[name] as ComponentType, props) : meanwhile;
    };
    return Object.assign(component, { load, isLoaded }) as Folder[Name] extends ComponentType<infer Props>
      ? Loadable<Props>
      : never;
  };
}
