/*
 * Lists the detected sources as toggle rows and offers to import the ticked ones. No state is kept
 * here: the parent passes the selected ids down, a click on a row hands its id to onToggle, and
 * the new selection comes back through the props. The import button carries no ids either, so the
 * parent has to import what it holds as selected.
 */
import type { DetectedSource } from '../../bridge/requests/watcher';
import { sumOf } from '../../figures/sums';
import { classes } from '../look/classes';
import { MiddleCut } from '../pieces/MiddleCut';
import { RoomMark } from '../sessions/RoomMark';
import { RoundTick } from './marks';
import { countedFiles, joinRoomNames } from './phrases';
import { StepButtons } from './StepButtons';
import { StepHeading } from './StepHeading';

type FoundHandsStepProps = {
  sources: DetectedSource[];
  /** The ids of the sources to import. */
  selected: string[];
  onToggle: (id: string) => void;
  onImport: () => void;
  onChooseManually: () => void;
};

/** What lies on this computer, ready to be imported. */
export function FoundHandsStep({ sources, selected, onToggle, onImport, onChooseManually }: FoundHandsStepProps) {
  // Going through the sources instead of the ids leaves out a selected id that matches no source.
  // Such an id neither adds to the total nor enables the import button.
  const chosen = sources.filter(source => selected.includes(source.id));
  // Ticked sources with 2 and 3 files give 5, whatever an unticked one holds.
  const fileCount = sumOf(chosen, source => source.fileCount);
  // The heading names ticked and unticked sources alike, so it stays the same while the user
  // toggles. StepTitle cuts the accent off the end of the title by its length, so the joined names
  // must end with the last name.
  const names = sources.map(source => source.name);
  return (
    <>
      <StepHeading mascotSize={52} title={`Found hands from ${joinRoomNames(names)}`} accent={names.at(-1)}>
        Import them now. New sessions keep importing as they land.
      </StepHeading>
      <div className="-m-1 max-h-[380px] min-h-32 w-full max-w-xl space-y-2 overflow-y-auto p-1">
        {sources.map(source => (
          <SourceRow
            key={source.id}
            source={source}
            isSelected={selected.includes(source.id)}
            onToggle={() => onToggle(source.id)}
          />
        ))}
      </div>
      <StepButtons
        other="Choose rooms myself"
        onOther={onChooseManually}
        disabled={chosen.length === 0}
        onClick={onImport}
      >
        Import {countedFiles(fileCount)}
      </StepButtons>
    </>
  );
}

type SourceRowProps = { source: DetectedSource; isSelected: boolean; onToggle: () => void };

/**
 * The whole row is one button and aria-pressed tells its state, because the tick at its end is
 * only a picture.
 */
const SourceRow = ({ source, isSelected, onToggle }: SourceRowProps) => (
  <button
    type="button"
    aria-pressed={isSelected}
    onClick={onToggle}
    className={classes(
      'type-small flex w-full items-center gap-4 rounded-card border p-4 text-left transition',
      isSelected ? 'border-line-strong bg-card-hover' : 'border-line bg-card hover:bg-card-hover',
    )}
  >
    <RoomMark id={source.id} icon={source.icon} />
    <span className="min-w-0 flex-1">
      <span className="flex items-baseline gap-2">
        <span className="truncate font-semibold text-[15px]">{source.name}</span>
        <span className="shrink-0 text-text-2">{source.kind === 'tracker' ? 'Tracker archive' : 'Poker room'}</span>
      </span>
      <MiddleCut text={source.path} className="font-mono text-[12px] text-text-2" />
    </span>
    <span className="shrink-0 text-text-2">{countedFiles(source.fileCount)}</span>
    <RoundTick isOn={isSelected} />
  </button>
);
