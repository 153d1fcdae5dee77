/*
 * Shows the Appearance tab as a column of groups: seat and avatar styles, display switches, table
 * theme, coach language and sound. The look, display and sound controls get only wording and
 * layout from here, so their values and handlers live within those controls. The language is the
 * exception: its value comes in as a prop, and a new choice goes out both through the callback and
 * through the function from useCoachLanguage.
 */
import { COACH_REPLY_LANGUAGES } from '../coach/coachReplyLanguages';
import { Select } from '../pieces/Select';
import { hasOwnService } from '../service/outside';
import { DisplaySwitches, HeroPosition, SoundControls } from '../table/settings/displayControls';
import { AvatarTiles, SeatStyleTiles, SmallTable, ThemeTiles } from '../table/settings/lookControls';
import { Group, PanelHeader } from './parts';
import { useCoachLanguage } from './useCoachLanguage';

/**
 * Keyed by the display setting that each switch changes, so a key must match what DisplaySwitches
 * looks up.
 */
const DISPLAY_WORDS = {
  displayAsBB: { label: 'Display as Big Blinds', hint: 'Show stacks in BB instead of chips' },
  fourColorDeck: {
    label: '4-Color Deck',
    hint: 'Color-coded cards: red hearts, blue diamonds, green clubs, dark spades',
  },
  showPlayerNames: {
    label: 'Show Player Names',
    hint: 'Display screen names instead of positions (BTN, SB, etc.)',
  },
  chipStyle: { label: 'Visual Chips', hint: 'Show 3D chip icons for bets' },
  showHud: { label: 'HUD Stats', hint: 'Show VPIP / PFR / 3Bet on player stacks' },
};
const SOUND_WORDS = { label: 'Enable Sound Effects', hint: 'Play sounds during replay' };
/**
 * Built once when the module loads, since the list doesn't depend on the player. An entry with the
 * label German and the native name Deutsch reads "German (Deutsch)", while the id is what gets
 * stored.
 */
const LANGUAGES = COACH_REPLY_LANGUAGES.map(({ id, label, native }) => ({ value: id, label: `${label} (${native})` }));

type AppearancePanelProps = { language: string; onChooseLanguage: (language: string) => void };

export function AppearancePanel({ language, onChooseLanguage }: AppearancePanelProps) {
  const storeLanguage = useCoachLanguage();
  return (
    <>
      <PanelHeader title="Appearance">Customize how the table and players look</PanelHeader>
      <Group title="Player Display">
        <h4 className="type-small font-medium">Stack Style</h4>
        <SeatStyleTiles isDescribed />
        <h4 className="type-small pt-2 font-medium">Avatar Style</h4>
        <AvatarTiles />
      </Group>
      <Group title="Display Options">
        <DisplaySwitches words={DISPLAY_WORDS} />
        <HeroPosition hint="Where hero sits on the table" />
      </Group>
      <Group title="Table Theme">
        <ThemeTiles className="grid-cols-4 @min-[820px]:grid-cols-6" Preview={SmallTable} />
      </Group>
      <Group title="Coach Language">
        <Select
          label="Analysis output language"
          hint={
            hasOwnService
              ? 'English for now. Your choice is kept for later.'
              : 'Analysis, drills, and coach notes write in this language'
          }
          value={language}
          options={LANGUAGES}
          onChange={id => {
            // The owner of the shown value is told first. The select reads only the language prop,
            // so without this call it would stay on the old choice.
            onChooseLanguage(id);
            // Not awaited, so the select doesn't wait for the storing to finish.
            void storeLanguage(id);
          }}
        />
      </Group>
      <Group title="Sound">
        <SoundControls words={SOUND_WORDS} step={0.05} />
      </Group>
    </>
  );
}
