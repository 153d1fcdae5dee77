/*
 * Offers the controls for what the table displays, where the hero sits and how it sounds. Each
 * reads its current value from useTableTheme and writes through updatePreference, so none has a
 * state of its own, and the same control shown in two places reads the same source. Callers pass
 * the words, and for the switches these also decide which appear.
 */
import { SegmentedControl } from '../../pieces/SegmentedControl';
import { Slider } from '../../pieces/Slider';
import { Switch } from '../../pieces/Switch';
import { useTableTheme } from '../appearance/TableThemeProvider';
import type { TablePreferences } from '../appearance/tablePreferences';

/** What the table tells, and how it sounds. Each place that shows these controls has words of its own for them. */

export type Words = { label: string; hint: string };
type DisplaySwitch = 'displayAsBB' | 'fourColorDeck' | 'showPlayerNames' | 'chipStyle' | 'showHud';

/** Those that have words, in their order. */
export function DisplaySwitches({ words }: { words: Partial<Record<DisplaySwitch, Words>> }) {
  const { preferences, chipStyle, showHud, showPlayerNames, displayAsBB, updatePreference } = useTableTheme();
  // The Record type demands a state for every switch, even for those without words here. The chip
  // style is a choice of two names and becomes a boolean only for its switch.
  const states: Record<DisplaySwitch, boolean> = {
    displayAsBB,
    fourColorDeck: preferences.fourColorDeck,
    showPlayerNames,
    chipStyle: chipStyle === 'visual',
    showHud,
  };
  // The way back: on and off turn into 'visual' and 'classic' for the chips, while the other keys
  // take the boolean as it is.
  const change = (key: DisplaySwitch, isOn: boolean) =>
    key === 'chipStyle' ? updatePreference(key, isOn ? 'visual' : 'classic') : updatePreference(key, isOn);
  // Object.keys keeps the order in which the caller wrote the words. A switch that isn't wanted
  // must be absent, not set to undefined, since each key found gets a switch.
  return (Object.keys(words) as DisplaySwitch[]).map(key => (
    <Switch key={key} {...words[key]!} isOn={states[key]} onChange={isOn => change(key, isOn)} />
  ));
}

/**
 * "Left" and "Right" are the lower corners, not the sides of the table.
 */
const HERO_POSITIONS: { value: TablePreferences['heroSeatPosition']; label: string }[] = [
  { value: 'bottom', label: 'Bottom' },
  { value: 'bottom-left', label: 'Left' },
  { value: 'bottom-right', label: 'Right' },
  { value: 'auto', label: 'Auto' },
];

export function HeroPosition({ hint }: { hint?: string }) {
  const { heroSeatPosition, updatePreference } = useTableTheme();
  return (
    <div className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2">
      <span className="type-small">
        <span className="block font-medium">Hero Position</span>
        {hint && <span className="block text-text-2">{hint}</span>}
      </span>
      <SegmentedControl
        label="Hero Position"
        value={heroSeatPosition}
        options={HERO_POSITIONS}
        onChange={position => updatePreference('heroSeatPosition', position)}
      />
    </div>
  );
}

/**
 * The volume is a fraction, shown as a percentage: 0.35 reads "35%". The slider is there only
 * while sound is on; the switch itself writes soundEnabled and leaves the volume alone.
 */
export function SoundControls({ words, step }: { words: Words; step: number }) {
  const { soundEnabled, soundVolume, updatePreference } = useTableTheme();
  return (
    <>
      <Switch {...words} isOn={soundEnabled} onChange={isOn => updatePreference('soundEnabled', isOn)} />
      {soundEnabled && (
        <Slider
          label="Volume"
          step={step}
          value={soundVolume}
          format={volume => `${Math.round(volume * 100)}%`}
          onChange={volume => updatePreference('soundVolume', volume)}
        />
      )}
    </>
  );
}
