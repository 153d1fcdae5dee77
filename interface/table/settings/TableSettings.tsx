/*
 * Lays out the drawer in which the user sets the look and sound of the table. It keeps no settings
 * itself: the tiles and controls in the sections get them from elsewhere, and the reset button
 * takes its action from the table theme. What is decided here is the order of the sections, the
 * words of the switches and whether the HUD switch is offered.
 */
import type { ReactNode } from 'react';
import { useLoaded } from '../../kit/latest';
import { Button } from '../../pieces/Button';
import { Drawer } from '../../pieces/Drawer';
import { useTableTheme } from '../appearance/TableThemeProvider';
import { DisplaySwitches, HeroPosition, SoundControls, type Words } from './displayControls';
import { AvatarTiles, SeatStyleTiles, ThemeSwatches, ThemeTiles } from './lookControls';

/**
 * The keys name the preferences to switch, and their order is the order on the screen.
 */
const DISPLAY_WORDS = {
  displayAsBB: { label: 'Big Blinds', hint: 'Display stacks in BB' },
  chipStyle: { label: 'Visual Chips', hint: '3D chip icons for bets' },
};
/**
 * Kept apart from the other words so that it can be left out as a whole.
 */
const HUD_WORDS = { showHud: { label: 'HUD Stats', hint: 'VPIP / PFR / 3Bet on players' } };
const NAMES_WORDS = { showPlayerNames: { label: 'Player Names', hint: 'Show names instead of positions' } };
const SOUND_WORDS: Words = { label: 'Sound Effects', hint: 'Play sounds during replay' };

const hasAnalytics = () => window.ostelvan.vov.isVovEnabled();

/** How the table looks and sounds. Every change shows at once behind the drawer. */
export const TableSettings = ({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) => (
  <Drawer isOpen={isOpen} onClose={onClose} title="Table Settings" className="w-[440px]">
    <div className="space-y-8">
      <Section title="Theme">
        <ThemeTiles className="grid-cols-4" Preview={ThemeSwatches} />
      </Section>
      <Section title="Player Style">
        <SeatStyleTiles />
      </Section>
      <Section title="Avatars">
        <AvatarTiles />
      </Section>
      <Display />
      <Section title="Sound">
        <SoundControls words={SOUND_WORDS} step={0.1} />
      </Section>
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

/**
 * A component of its own, so that the question about analytics belongs to this section alone.
 */
function Display() {
  // As long as this is falsy, the spread below adds nothing and the HUD switch is missing. Once it
  // is true, the switch stands between the chips and the names.
  const { data: hasStats } = useLoaded(hasAnalytics);
  return (
    <Section title="Display">
      <DisplaySwitches words={{ ...DISPLAY_WORDS, ...(hasStats && HUD_WORDS), ...NAMES_WORDS }} />
      <HeroPosition />
    </Section>
  );
}

/**
 * useTableTheme is a hook and runs while Reset renders, not on the click, so it has to stay in a
 * component's body and outside any condition.
 */
const Reset = () => (
  <Button className="w-full" onClick={useTableTheme().resetPreferences}>
    Reset to defaults
  </Button>
);
