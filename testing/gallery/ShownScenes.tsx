/*
 * Renders scenes inside the providers they need, with a router that keeps its location in memory
 * and leaves the page's address alone. `Placed` sorts the scenes by the room they ask for. Each
 * piece then goes through `Shown`, which gives it a waiting shape while it suspends and an error
 * boundary of its own.
 */
import { MotionConfig } from 'motion/react';
import { Component, type ReactNode, StrictMode, Suspense } from 'react';
import { MemoryRouter } from 'react-router';
import '../../interface/look/fonts';
import { ScreensProvider } from '../../interface/kit/screens';
import { Card } from '../../interface/pieces/Card';
import { LoadingShape } from '../../interface/pieces/LoadingShape';
import { ConfirmDialogProvider } from '../../interface/questions/ConfirmDialogProvider';
import { TableThemeProvider } from '../../interface/table/appearance/TableThemeProvider';
import { ToastProvider } from '../../interface/toasts/ToastProvider';
import type { LoadedScene } from './scenes';

/** Some scenes on one page, with all around them that the application lays around its screens. */
export const ShownScenes = ({ scenes }: { scenes: LoadedScene[] }) => (
  <StrictMode>
    <MotionConfig reducedMotion="user">
      <TableThemeProvider>
        <ToastProvider>
          <ScreensProvider value={() => true}>
            <ConfirmDialogProvider />
            <MemoryRouter>
              <Placed scenes={scenes} />
            </MemoryRouter>
          </ScreensProvider>
        </ToastProvider>
      </TableThemeProvider>
    </MotionConfig>
  </StrictMode>
);

/** The smallest first, so that a folder begins with an overview. */
function Placed({ scenes }: { scenes: LoadedScene[] }) {
  const whole = scenes.filter(({ room }) => room === 'window');
  const wide = scenes.filter(({ room }) => room === 'width');
  // Takes every scene that asks for neither `window` nor `width`, so a scene without a room or
  // with another one still appears, as a card.
  const cards = scenes.filter(({ room }) => room !== 'window' && room !== 'width');
  // The padded block is left out when all scenes want the window, so that a lone one fills the
  // full height. With two cards and one `window` scene, 1 < 3 holds and the block comes first.
  return (
    <main className="h-full overflow-y-auto">
      {whole.length < scenes.length && (
        <div className="mx-auto max-w-[1440px] space-y-12 p-6">
          <div className="columns-1 gap-4 empty:hidden md:columns-2 xl:columns-3">
            {cards.map(scene => (
              <Card key={scene.name} className="mb-4 break-inside-avoid">
                <Labelled {...scene} />
              </Card>
            ))}
          </div>
          {wide.map(scene => (
            <Labelled key={scene.name} {...scene} />
          ))}
        </div>
      )}
      {whole.map(scene => (
        <div key={scene.name} className="h-full overflow-y-auto">
          <Shown {...scene} />
        </div>
      ))}
    </main>
  );
}

/** The label comes last, so that whoever presses Tab or looks for a text meets the piece first. */
const Labelled = (scene: LoadedScene) => (
  <figure className="flex flex-col-reverse gap-4">
    <div className="min-w-0 space-y-4">
      <Shown {...scene} />
    </div>
    <figcaption className="type-small text-text-2">{scene.name}</figcaption>
  </figure>
);

/**
 * The boundary stands outside `Suspense`, so it also catches a lazy piece that fails to load, not
 * just one that throws while rendering.
 */
const Shown = ({ name, piece }: LoadedScene) => (
  <Boundary name={name}>
    <Suspense fallback={<Waiting />}>{piece}</Suspense>
  </Boundary>
);

const Waiting = () => (
  <div data-waiting>
    <LoadingShape className="h-40" />
  </div>
);

/** A scene that breaks says why, and leaves the others alone. */
class Boundary extends Component<{ name: string; children: ReactNode }, { error?: unknown }> {
  /**
   * Starts without an `error` key, since the presence of that key marks a broken scene.
   */
  override state: { error?: unknown } = {};
  static getDerivedStateFromError = (error: unknown) => ({ error });

  override render() {
    // Asks for the key and not its value: a piece that throws `undefined` leaves `{ error:
    // undefined }`, which still counts as broken. Nothing here removes the key, so the message
    // stays until the boundary is mounted anew.
    if (!('error' in this.state)) return this.props.children;
    return <p data-broken className="type-small text-bad">{`${this.props.name}: ${this.state.error}`}</p>;
  }
}
