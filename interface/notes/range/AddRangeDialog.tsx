/*
 * Lets the player paint a range of starting hands in a side panel and hands the result over on
 * saving. The panel works on its own copy of the range: clicks in the grid, presets, the note and
 * the legend switch change that copy, and cancelling leaves the caller's range as it was. The
 * chosen action and frequency are the brush and are not part of what is saved. The rules for
 * painting and for presets live in `rangeBlock`, so the range, colour and action records change
 * together.
 */
import { BookOpen, X } from 'lucide-react';
import { motion } from 'motion/react';
import { useState } from 'react';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { IconButton } from '../../pieces/IconButton';
import { Modal } from '../../pieces/Modal';
import { Slider } from '../../pieces/Slider';
import { Switch } from '../../pieces/Switch';
import { TextArea } from '../../pieces/TextArea';
import { RangeGrid, rangeColor } from '../../widgets';
import { PresetMenu } from './PresetMenu';
import {
  EMPTY_RANGE,
  loadPreset,
  paintCell,
  RANGE_ACTIONS,
  type RangeAction,
  type RangeBlockAttrs,
  rangeAction,
  rangeShare,
} from './rangeBlock';

/**
 * Shortcuts for the slider, as fractions of 1. A button counts as pressed when the frequency
 * equals its value exactly, so at 0.6 none is. 0 is the eraser, because `paintCell` takes a hand
 * out at that frequency.
 */
const RANGE_FREQUENCY_CHOICES = [
  { label: '100%', value: 1 },
  { label: '75%', value: 0.75 },
  { label: '50%', value: 0.5 },
  { label: '25%', value: 0.25 },
  { label: 'Remove', value: 0 },
];

type AddRangeDialogProps = {
  isOpen?: boolean;
  /** What is changed. Without it a new range begins. */
  initial?: RangeBlockAttrs;
  /**
   * Gets the whole block, including the title, note and legend settings, not just the painted
   * hands.
   */
  onAdd: (range: RangeBlockAttrs) => void;
  onCancel: () => void;
};

/** Paints one range, by hand or from a preset. Whoever opens it also closes it. */
export const AddRangeDialog = ({ isOpen = true, initial = EMPTY_RANGE, onAdd, onCancel }: AddRangeDialogProps) => (
  <Modal isOpen={isOpen} onClose={onCancel} className="bg-black/60 backdrop-blur-sm">
    <RangePanel initial={initial} onAdd={onAdd} onCancel={onCancel} />
  </Modal>
);

/**
 * Holds the working copy and the brush. `initial` is read when the panel mounts; a new value for
 * it does not reach a panel that is already mounted.
 */
function RangePanel({ initial, onAdd, onCancel }: Required<Omit<AddRangeDialogProps, 'isOpen'>>) {
  // Replaced by new objects and never changed in place, since the first value may be the shared
  // `EMPTY_RANGE`. Clear empties the three records together but keeps the title and note, so the
  // note of an earlier preset is still recognised when the next one is loaded.
  const [block, setBlock] = useState(initial);
  const [action, setAction] = useState<RangeAction>(RANGE_ACTIONS[0]);
  const [frequency, setFrequency] = useState(1);
  // The hand painted last. It stays selected after Clear or a preset, and its details are then
  // read from the new block.
  const [selected, setSelected] = useState<string | null>(null);
  const [isChoosingPreset, setChoosingPreset] = useState(false);

  // The frequency painted is the one the grid passes, while the action comes from this panel. With
  // 3Bet chosen, 'AKs' at 0.5 is stored as 0.5, 'bg-danger' and '3bet'; a value of 0 drops the
  // hand from all three records.
  function paint(hand: string, value: number) {
    setSelected(hand);
    // Works from the latest block, not the one of this render, so that several cells painted
    // before the next render all stay.
    setBlock(now => paintCell(now, hand, value, action));
  }

  return (
    <motion.div
      role="dialog"
      aria-modal
      aria-label="Range"
      initial={{ x: '-100%' }}
      animate={{ x: 0 }}
      exit={{ x: '-100%' }}
      transition={{ type: 'spring', damping: 30, stiffness: 300 }}
      className="@container flex h-full w-full max-w-[1200px] flex-col border-line-strong border-r bg-raised shadow-raised"
    >
      <header className="relative flex shrink-0 items-center gap-2 border-line border-b py-3 pr-4 pl-6">
        <h2 className="type-title">Range</h2>
        <span className="type-small mr-auto w-14 text-right text-text-2" title="Share of all starting hands">
          {rangeShare(block)}
        </span>
        <Button look="quiet" onClick={() => setBlock({ ...block, range: {}, customColors: {}, actionMap: {} })}>
          Clear
        </Button>
        <Button icon={BookOpen} aria-expanded={isChoosingPreset} onClick={() => setChoosingPreset(!isChoosingPreset)}>
          Load Preset
        </Button>
        <IconButton icon={X} label="Close" onClick={onCancel} />
        {isChoosingPreset && (
          <PresetMenu
            onClose={() => setChoosingPreset(false)}
            onChoose={(preset, title) => {
              // The title decides the note: a preset from the list may give "Imported from preset:
              // RFI > UTG", the same one from the categories "Imported from preset: UTG". Words
              // the player typed stay.
              setBlock(loadPreset(block, preset, title));
              // The brush takes over the preset's action, so that hands added by hand continue the
              // loaded range. The action must be an id in `RANGE_ACTIONS`; `loadPreset` relies on
              // the same.
              setAction(rangeAction(preset.action)!);
              setChoosingPreset(false);
            }}
          />
        )}
      </header>
      <div className="flex min-h-0 flex-1 flex-col gap-4 p-4 @max-[799px]:overflow-y-auto @min-[800px]:flex-row @min-[800px]:gap-6 @min-[800px]:p-6">
        <div className="flex min-w-0 flex-1 flex-col gap-4 @max-[799px]:flex-none">
          {/* A square as large as fits, with room for the legend below it. */}
          <div className="min-h-0 flex-1 @max-[799px]:contents @min-[800px]:[container-type:size]">
            <div className={block.showLegend ? 'range-square-with-legend' : 'range-square'}>
              <RangeGrid
                range={block.range}
                legend={block.legends}
                showLegend={block.showLegend}
                customColors={block.customColors}
                actionMap={block.actionMap}
                currentFrequency={frequency}
                onCellClick={paint}
              />
            </div>
          </div>
          <TextArea
            label="Notes about this range"
            isLabelHidden
            placeholder="Add notes about this range..."
            rows={2}
            value={block.notes}
            onChange={event => setBlock({ ...block, notes: event.target.value })}
          />
        </div>
        <aside className="flex shrink-0 flex-col gap-5 @min-[800px]:w-[300px] @min-[800px]:overflow-y-auto">
          <ActionChoice chosen={action} onChoose={setAction} />
          <section>
            <Slider label="Frequency" value={frequency} onChange={setFrequency} format={wholePct} />
            <div className="mt-1 flex gap-1">
              {RANGE_FREQUENCY_CHOICES.map(({ label, value }) => (
                <button
                  key={label}
                  type="button"
                  aria-pressed={frequency === value}
                  onClick={() => setFrequency(value)}
                  className={classes(
                    'type-small h-8 flex-1 rounded-lg transition',
                    frequency === value ? 'bg-white/12 text-text' : 'text-text-2 hover:bg-card-hover hover:text-text',
                  )}
                >
                  {label}
                </button>
              ))}
            </div>
          </section>
          <Switch
            label="Show Legend"
            isOn={block.showLegend}
            onChange={showLegend => setBlock({ ...block, showLegend })}
          />
          {selected && <SelectedHand hand={selected} block={block} />}
          <footer className="mt-auto flex gap-2 pt-2">
            <Button look="main" className="flex-1" onClick={() => onAdd(block)}>
              Save Range
            </Button>
            <Button onClick={onCancel}>Cancel</Button>
          </footer>
        </aside>
      </div>
    </motion.div>
  );
}

/**
 * The buttons stand in two columns, so children five and six are the third row. Their extra margin
 * parts the first four actions from the last four and depends on the order of `RANGE_ACTIONS`.
 */
const ActionChoice = ({ chosen, onChoose }: { chosen: RangeAction; onChoose: (action: RangeAction) => void }) => (
  <section>
    <h3 className="type-small mb-2 font-medium">Action Type</h3>
    <div className="grid grid-cols-2 gap-1.5 [&>:nth-child(5)]:mt-1.5 [&>:nth-child(6)]:mt-1.5">
      {RANGE_ACTIONS.map(action => {
        // `paint` is set as a background image, not as a background colour, so it has to be a CSS
        // image value such as a gradient.
        const { paint, ink } = rangeColor(action.color);
        // Compares objects, not ids. This holds because `rangeAction` returns the very entries of
        // `RANGE_ACTIONS`; a copied action would leave no button pressed.
        const isChosen = action === chosen;
        return (
          <button
            key={action.id}
            type="button"
            aria-pressed={isChosen}
            onClick={() => onChoose(action)}
            style={isChosen ? { backgroundImage: paint, color: ink } : undefined}
            className={classes(
              'type-small flex h-9 items-center gap-2 rounded-control px-3 font-medium transition',
              isChosen ? 'ring-2 ring-white/50' : 'border border-line text-text-2 hover:bg-card-hover hover:text-text',
            )}
          >
            {!isChosen && <span className="size-2.5 rounded-full" style={{ backgroundImage: paint }} />}
            {action.label}
          </button>
        );
      })}
    </div>
  </section>
);

/**
 * Reads the hand from the current block at each render, so it follows further painting. A hand
 * that was removed or never painted shows 0% and None.
 */
function SelectedHand({ hand, block }: { hand: string; block: RangeBlockAttrs }) {
  const actionId = block.actionMap[hand];
  return (
    <section className="type-small rounded-control border border-line bg-card px-3 py-2 text-text-2">
      <p className="font-medium text-text">Selected: {hand}</p>
      <p>Frequency: {wholePct(block.range[hand] ?? 0)}</p>
      <p>Action: {actionId ? rangeAction(actionId)?.label : 'None'}</p>
    </section>
  );
}

/**
 * Rounds for display alone: 0.333 shows as 33%, while the block keeps the exact fraction.
 */
const wholePct = (fraction: number) => `${Math.round(fraction * 100)}%`;
