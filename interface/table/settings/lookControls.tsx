/*
 * Renders the pickers for table theme, seat style and avatar style as grids of tiles. Each picker
 * reads its options and the current choice from `useTableTheme` and writes a new choice straight
 * back through it, so none keeps state of its own. The two small pictures of a theme are drawn
 * from that theme's own colours and fit the `Preview` slot of the theme picker, where the caller
 * decides how a theme is shown.
 */
import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { PlayerAvatar } from '../../avatars/PlayerAvatar';
import { classes } from '../../look/classes';
import { useTableTheme } from '../appearance/TableThemeProvider';
import type { TableTheme } from '../appearance/tableThemes';
import { seatStyleOf } from '../seats/seatStyleComponents';
import { Tile } from './Tile';

/** What the table, its seats and its players look like. Every choice shows at once on all tables. */

type ThemeTilesProps = { className: string; Preview: (props: { theme: TableTheme }) => ReactNode };

/**
 * The grid fixes only the gap, so the columns have to come from `className`. `Preview` receives
 * the theme of its own tile, not the chosen one.
 */
export function ThemeTiles({ className, Preview }: ThemeTilesProps) {
  const { themes, themeId, setTheme } = useTableTheme();
  return (
    <div className={classes('grid gap-2', className)}>
      {themes.map(theme => {
        // Needed twice, for the tile and for the badge. The badge is hidden from screen readers,
        // so `Tile` is the one that learns of the choice for them. It is placed absolutely and
        // takes its corner from the nearest positioned ancestor.
        const isChosen = theme.id === themeId;
        return (
          <Tile
            key={theme.id}
            name={theme.name}
            description={theme.description}
            isChosen={isChosen}
            onChoose={() => setTheme(theme.id)}
          >
            <Preview theme={theme} />
            {isChosen && (
              <span className="absolute top-1 right-1 grid size-4 place-items-center rounded-full bg-accent text-on-accent">
                <Check size={11} strokeWidth={3} aria-hidden />
              </span>
            )}
          </Tile>
        );
      })}
    </div>
  );
}

const SEAT = 'absolute size-1.5 rounded-full';
/**
 * The bottom place is left out because the fourth dot stands there in the accent colour. Each
 * string also serves as the React key, so no two may be equal.
 */
const OTHER_SEATS = [
  'top-0.5 left-1/2 -translate-x-1/2',
  'top-1/2 left-1 -translate-y-1/2',
  'top-1/2 right-1 -translate-y-1/2',
];

const SWATCH = 'size-8 rounded-lg border border-white/12';
/** The colours of felt and rail. */
export const ThemeSwatches = ({ theme: { felt, outline } }: { theme: TableTheme }) => (
  <span className="flex gap-1">
    <span className={SWATCH} style={{ background: felt.value }} />
    <span className={SWATCH} style={{ background: outline.value }} />
  </span>
);

/**
 * The 3px of padding is the visible rail: the outer span is painted in the outline colour and the
 * felt fills what remains. The felt sets colour, image and size apart, since the `background`
 * shorthand would reset the other two. The dots come after the felt and so are painted over it.
 */
export const SmallTable = ({ theme: { felt, outline, accent } }: { theme: TableTheme }) => (
  <span
    className="relative h-9 w-16 rounded-full p-[3px]"
    style={{ background: outline.value, boxShadow: 'inset 0 0 0 1px rgb(255 255 255 / 0.12)' }}
  >
    <span
      className="block size-full rounded-full"
      style={{ backgroundColor: felt.value, backgroundImage: felt.gradient, backgroundSize: felt.backgroundSize }}
    />
    {OTHER_SEATS.map(place => (
      <span key={place} className={`${SEAT} bg-black/55 ${place}`} />
    ))}
    <span className={`${SEAT} bottom-0.5 left-1/2 -translate-x-1/2`} style={{ background: accent }} />
  </span>
);

/**
 * Every preview is drawn in the current theme, so the tiles differ by seat style alone and change
 * together when another theme is chosen.
 */
export function SeatStyleTiles({ isDescribed }: { isDescribed?: boolean }) {
  const { theme, playerStackStyles, playerStackStyle, updatePreference } = useTableTheme();
  return (
    <div className="grid grid-cols-2 gap-2">
      {playerStackStyles.map(({ id, name, description }) => {
        const { Preview } = seatStyleOf(id);
        return (
          <Tile
            key={id}
            name={name}
            description={description}
            isDescribed={isDescribed}
            isChosen={id === playerStackStyle}
            onChoose={() => updatePreference('playerStackStyle', id)}
          >
            <span className="grid h-14 place-items-center">
              <Preview theme={theme} />
            </span>
          </Tile>
        );
      })}
    </div>
  );
}

/**
 * All tiles draw the same name, so only the style tells them apart.
 */
export function AvatarTiles() {
  const { avatarStyles, avatarStyle, updatePreference } = useTableTheme();
  return (
    <div className="grid grid-cols-4 gap-2">
      {avatarStyles.map(({ id, name, description }) => (
        <Tile
          key={id}
          name={name}
          description={description}
          isChosen={id === avatarStyle}
          onChoose={() => updatePreference('avatarStyle', id)}
        >
          <PlayerAvatar name="Preview" avatarStyle={id} />
        </Tile>
      ))}
    </div>
  );
}
