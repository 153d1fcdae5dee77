/*
 * Shows a studied hand by itself in the whole window, with nothing passed to it.
 */
import { StudiedHand } from '../examples/StudiedHand';

export const room = 'window';

export const Scene = () => <StudiedHand />;
