/*
 * Draws a face for each sample name, then one avatar for each registered style, so a newly
 * registered style appears here by itself.
 */
import { AVATAR_STYLE_RENDERERS } from '../../../interface/avatars/avatarStyles';
import { PlayerAvatar } from '../../../interface/avatars/PlayerAvatar';
import { PlayerFace } from '../../../interface/avatars/PlayerFace';

/**
 * Also used as React keys, so they must differ.
 */
const NAMES = ['RiverRat77', 'anna', 'Kłopot', 'xX_shark_Xx', 'Bob', 'donk-3000', 'fold2win', 'Ö'];

export const Scene = () => (
  <>
    <div className="flex flex-wrap gap-2">
      {NAMES.map(name => (
        <PlayerFace key={name} name={name} className="size-12 rounded-xl" />
      ))}
    </div>
    <div className="flex flex-wrap gap-2">
      {Object.keys(AVATAR_STYLE_RENDERERS).map(style => (
        <PlayerAvatar key={style} name="Preview" avatarStyle={style} />
      ))}
    </div>
  </>
);
