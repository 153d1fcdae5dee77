/*
 * Shows formats as buttons that are pressed while the selection has them, and applies them on a
 * click. A list of formats comes in, useEditorState reads the state of each from the editor, and a
 * click runs the format's own step in a focused chain. The link button stands between two such
 * lists and only calls back, since an address has to be asked for first.
 */
import { type Editor, useEditorState } from '@tiptap/react';
import { Link2 } from 'lucide-react';
import { classes } from '../../look/classes';
import { IconButton } from '../../pieces/IconButton';
import { BLOCK_FORMATS, type Format, TEXT_FORMATS } from './formats';

/** Each shows whether the selection has the format already. */
export function FormatButtons({ editor, formats }: { editor: Editor; formats: Format[] }) {
  // The result keeps the order of formats, so active[place] belongs to the button drawn at the
  // same place. useEditorState compares results by value, so a new array with the same states
  // causes no new render.
  const active = useEditorState({ editor, selector: () => formats.map(format => format.isActive(editor)) });
  return formats.map(({ label, icon, apply }, place) => (
    <IconButton
      key={label}
      icon={icon}
      label={label}
      aria-pressed={active[place]}
      onClick={() => apply(editor.chain().focus()).run()}
      className={classes(active[place] && 'bg-white/10 text-text!')}
    />
  ));
}

/** What can be done with a few words: the first row of both menus. */
export function WordButtons({ editor, onLink }: { editor: Editor; onLink: () => void }) {
  const isInLink = useEditorState({ editor, selector: () => editor.isActive('link') });
  return (
    <>
      <FormatButtons editor={editor} formats={TEXT_FORMATS} />
      <IconButton
        icon={Link2}
        label="Link"
        aria-pressed={isInLink}
        onClick={onLink}
        className={classes(isInLink && 'bg-white/10 text-text!')}
      />
      <FormatButtons editor={editor} formats={BLOCK_FORMATS} />
    </>
  );
}
