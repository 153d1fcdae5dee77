/*
 * Lets the user tick the rooms he plays in, on a grid of tiles drawn from ROOM_SETUP_GUIDES. The
 * parent owns the picked ids: a tile reports its room's id to onToggle and is drawn anew when the
 * list comes back. Going on needs at least one picked room, skipping needs none.
 */
import { classes } from '../look/classes';
import { RoomMark } from '../sessions/RoomMark';
import { RoundTick } from './marks';
import { ROOM_SETUP_GUIDES, type RoomSetupGuide } from './roomSetupGuides';
import { StepButtons } from './StepButtons';
import { StepHeading } from './StepHeading';

type RoomPickerStepProps = {
  picked: string[];
  onToggle: (room: string) => void;
  onContinue: () => void;
  onSkip: () => void;
};

/**
 * The number on the button is the length of picked, not the count of lit tiles. An id without a
 * guide would be counted but have no tile, so the parent should pass only ids that have one.
 */
export const RoomPickerStep = ({ picked, onToggle, onContinue, onSkip }: RoomPickerStepProps) => (
  <>
    <StepHeading mascotSize={64} title="Where do you play?">
      Pick the rooms you sit in. Add more anytime.
    </StepHeading>
    <div className="grid w-full max-w-2xl grid-cols-4 gap-3">
      {ROOM_SETUP_GUIDES.map(room => (
        <RoomTile key={room.id} room={room} isPicked={picked.includes(room.id)} onToggle={() => onToggle(room.id)} />
      ))}
    </div>
    <StepButtons other="Skip for now" onOther={onSkip} disabled={picked.length === 0} onClick={onContinue}>
      Continue
      {picked.length > 0 && (
        <span
          className="grid h-5 min-w-5 place-items-center rounded-full bg-black/15 px-1.5 text-[12px]"
          aria-hidden // every tile says whether it is picked
        >
          {picked.length}
        </span>
      )}
    </StepButtons>
  </>
);

type RoomTileProps = { room: RoomSetupGuide; isPicked: boolean; onToggle: () => void };

/**
 * The tick is placed absolutely in the corner, so it comes and goes without moving the icon or the
 * name. An empty icon is turned into null for RoomMark.
 */
const RoomTile = ({ room, isPicked, onToggle }: RoomTileProps) => (
  <button
    type="button"
    aria-pressed={isPicked}
    onClick={onToggle}
    className={classes(
      'type-small relative flex h-20 flex-col items-center justify-center gap-2 rounded-card border font-medium transition',
      isPicked
        ? 'border-accent/60 bg-card-hover'
        : 'border-line bg-card text-text-2 hover:bg-card-hover hover:text-text',
    )}
  >
    <RoomMark id={room.id} icon={room.icon || null} className="size-9" />
    {room.name}
    {isPicked && (
      <span className="absolute top-2 right-2">
        <RoundTick isOn />
      </span>
    )}
  </button>
);
