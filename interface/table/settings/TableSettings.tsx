import type { ReactNode } from 'react';
import { PlayerAvatar } from '../../avatars/PlayerAvatar';
import { useLoaded } from '../../kit/latest';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { Drawer } from '../../pieces/Drawer';
import { SegmentedControl } from '../../pieces/SegmentedControl';
import { Slider } from '../../pieces/Slider';
import { Switch } from '../../pieces/Switch';
import { useTableTheme } from '../appearance/TableThemeProvider';
import type { TablePreferences } from '../appearance/tablePreferences';
import { seatStyleOf } from '../seats/seatStyleComponents';

/** How the table looks and sounds. Every change shows at once behind the drawer. */
export const TableSettings = ({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) => (
  <Drawer isOpen={isOpen} onClose={onClose} title="Table Settings" className="w-[440px]">
    <div className="space-y-8">
      <Themes />
      <SeatStyles />
      <Avatars />
      <Display />
      <Sound />
      <Reset />
    </div>
  </Drawer>
);

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="space-y-3">
    <h3 className="type-caption text-text-2">{title}</h3>
    {children}
  </section>
);

type TileProps = { name: string; description?: string; isChosen: boolean; onChoose: () => void; children: ReactNode };

const Tile = ({ name, description, isChosen, onChoose, children }: TileProps) => (
  <button
    type="button"
    aria-pressed={isChosen}
    title={description ?? name}
    onClick={onChoose}
    className={classes(
      'flex min-w-0 flex-col items-center gap-1.5 rounded-xl border px-1 pt-2.5 pb-2 transition',
      isChosen ? 'border-accent bg-white/6 text-text' : 'border-line text-text-2 hover:bg-card-hover hover:text-text',
    )}
  >
    {children}
    <span className="w-full truncate text-center text-[12px] leading-4">{name}</span>
  </button>
);

function Themes() {
  const { themes, themeId, setTheme } = useTableTheme();
  return (
    <Section title="Theme">
      <div className="grid grid-cols-4 gap-2">
        {themes.map(({ id, name, description, felt, outline }) => (
          <Tile key={id} name={name} description={description} isChosen={id === themeId} onChoose={() => setTheme(id)}>
            <span
              className="h-9 w-16 rounded-full p-[3px]"
              style={{ background: outline.value, boxShadow: 'inset 0 0 0 1px rgb(255 255 255 / 0.12)' }}
            >
              <span
                className="block size-full rounded-full"
                style={{
                  backgroundColor: felt.value,
                  backgroundImage: felt.gradient,
                  backgroundSize: felt.backgroundSize,
                }}
              />
            </span>
          </Tile>
        ))}
      </div>
    </Section>
  );
}

function SeatStyles() {
  const { theme, playerStackStyles, playerStackStyle, updatePreference } = useTableTheme();
  return (
    <Section title="Player Style">
      <div className="grid grid-cols-2 gap-2">
        {playerStackStyles.map(({ id, name, description }) => {
          const { Preview } = seatStyleOf(id);
          return (
            <Tile
              key={id}
              name={name}
              description={description}
              isChosen={id === playerStackStyle}
              onChoose={() => updatePreference('playerStackStyle', id)}
            >
              <span className="grid h-11 place-items-center">
                <Preview theme={theme} />
              </span>
            </Tile>
          );
        })}
      </div>
    </Section>
  );
}

function Avatars() {
  const { avatarStyles, avatarStyle, updatePreference } = useTableTheme();
  return (
    <Section title="Avatars">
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
    </Section>
  );
}

const HERO_POSITIONS: { value: TablePreferences['heroSeatPosition']; label: string }[] = [
  { value: 'bottom', label: 'Bottom' },
  { value: 'bottom-left', label: 'Left' },
  { value: 'bottom-right', label: 'Right' },
  { value: 'auto', label: 'Auto' },
];

const hasAnalytics = () => window.ostelvan.vov.isVovEnabled();

function Display() {
  const appearance = useTableTheme();
  const { data: hasStats } = useLoaded(hasAnalytics);
  const { displayAsBB, chipStyle, showHud, showPlayerNames, heroSeatPosition, updatePreference } = appearance;
  return (
    <Section title="Display">
      <Switch
        label="Big Blinds"
        hint="Display stacks in BB"
        isOn={displayAsBB}
        onChange={appearance.toggleDisplayAsBB}
      />
      <Switch
        label="Visual Chips"
        hint="3D chip icons for bets"
        isOn={chipStyle === 'visual'}
        onChange={isOn => updatePreference('chipStyle', isOn ? 'visual' : 'classic')}
      />
      {hasStats && (
        <Switch
          label="HUD Stats"
          hint="VPIP / PFR / 3Bet on players"
          isOn={showHud}
          onChange={isOn => updatePreference('showHud', isOn)}
        />
      )}
      <Switch
        label="Player Names"
        hint="Show names instead of positions"
        isOn={showPlayerNames}
        onChange={isOn => updatePreference('showPlayerNames', isOn)}
      />
      <div className="flex items-center justify-between gap-4">
        <span className="type-small font-medium">Hero Position</span>
        <SegmentedControl
          label="Hero Position"
          value={heroSeatPosition}
          options={HERO_POSITIONS}
          onChange={position => updatePreference('heroSeatPosition', position)}
        />
      </div>
    </Section>
  );
}

function Sound() {
  const { soundEnabled, soundVolume, updatePreference } = useTableTheme();
  return (
    <Section title="Sound">
      <Switch
        label="Sound Effects"
        hint="Play sounds during replay"
        isOn={soundEnabled}
        onChange={isOn => updatePreference('soundEnabled', isOn)}
      />
      {soundEnabled && (
        <Slider
          label="Volume"
          step={0.1}
          value={soundVolume}
          format={volume => `${Math.round(volume * 100)}%`}
          onChange={volume => updatePreference('soundVolume', volume)}
        />
      )}
    </Section>
  );
}

const Reset = () => (
  <Button className="w-full" onClick={useTableTheme().resetPreferences}>
    Reset to defaults
  </Button>
);
