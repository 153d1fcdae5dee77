/*
 * Works out where a replay stands in its hand, and moves it by streets or single actions. All of
 * it rests on the hand's actionScript, where entries with isNewStreet open a street and the others
 * are actions. Before the hand the index is -1 and showBlindsPhase is true. The moves keep nothing
 * themselves: they read the replay store and write back to it.
 */
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import type { Replay, ReplayHand } from '../replay';
import { BETTING_STREETS } from '../replay/hand/replayHand';

export type CockpitStreet = {
  street: string;
  label: string;
  isActive: boolean;
  /**
   * A street can be reached without any action on it; start is null then.
   */
  isReached: boolean;
  hasMistake: boolean;
  /** Where the script has its first action; -1 is before the hand. Null when nobody acted. */
  start: number | null;
};

const LABELS = { preflop: 'PRE', flop: 'FLOP', turn: 'TURN', river: 'RIV' };

/** "RIV" for "RIVER" */
export const streetLabel = (street: string) =>
  LABELS[street.toLowerCase() as keyof typeof LABELS] ?? street.toUpperCase();

type Shown = {
  hand: ReplayHand | null;
  activeStreet: string;
  snapshots: readonly DecisionSnapshot[] | undefined;
};

export function cockpitStreets({ hand, activeStreet, snapshots = [] }: Shown): CockpitStreet[] {
  const script = hand?.actionScript ?? [];
  const starts = firstActions(hand);
  return BETTING_STREETS.map(street => ({
    street,
    label: streetLabel(street),
    isActive: street === activeStreet,
    isReached: street === 'preflop' || script.some(entry => entry.isNewStreet && entry.street === street),
    hasMistake: snapshots.some(snapshot => snapshot.mistake && snapshot.street?.toLowerCase() === street),
    start: street === 'preflop' ? -1 : (starts.get(street) ?? null),
  }));
}

/**
 * Maps each street to the index of its first action, passing over the entry that opens it. If the
 * flop opens at 4 and is acted on at 5 and 6, it gets 5.
 */
function firstActions(hand: ReplayHand | null): Map<string, number> {
  const starts = new Map<string, number>();
  let dealt = 'preflop';
  for (const [index, entry] of (hand?.actionScript ?? []).entries()) {
    if (entry.isNewStreet) {
      dealt = entry.street;
      continue;
    }
    const street = (entry.street as string | undefined)?.toLowerCase() ?? dealt; // older hands may not say
    if (!starts.has(street)) starts.set(street, index);
  }
  return starts;
}

type Position = Pick<ReturnType<Replay['getState']>, 'hand' | 'currentActionIndex' | 'showBlindsPhase'>;

/** Posts and showdown are no streets of the cockpit. */
export function activeStreetAt({ hand, currentActionIndex }: Position): string {
  // The entry at the index counts as shown. At -1 the slice is empty, which makes the street
  // preflop.
  const shown = hand?.actionScript?.slice(0, currentActionIndex + 1) ?? [];
  return shown.findLast(({ street }) => street)?.street.toLowerCase() ?? 'preflop';
}

export const isAtStart = ({ currentActionIndex, showBlindsPhase }: Position) =>
  currentActionIndex < 0 && showBlindsPhase;

/**
 * Without a script the last index is -1, so a replay without a hand is at its end from the start.
 */
export const isAtEnd = ({ hand, currentActionIndex }: Position) =>
  currentActionIndex >= (hand?.actionScript?.length ?? 0) - 1;

/**
 * Both fields belong together, as isAtStart asks for both.
 */
const BEFORE_THE_HAND = { currentActionIndex: -1, showBlindsPhase: true };

/** Whoever steps by hand ends the playing. */
export const cockpitMoves = {
  // A start of null stops the playing but moves nothing.
  toStreet(replay: Replay, { start }: CockpitStreet) {
    replay.getState().setAutoPlay(false);
    if (start === -1) replay.setState(BEFORE_THE_HAND);
    else if (start !== null) replay.setState({ currentActionIndex: start, showBlindsPhase: false });
  },
  previous(replay: Replay) {
    const { currentActionIndex, setAutoPlay, setCurrentActionIndex } = replay.getState();
    setAutoPlay(false);
    // The step back from the first entry must also bring the blinds phase back, which setting the
    // index alone wouldn't say.
    if (currentActionIndex === 0) replay.setState(BEFORE_THE_HAND);
    else if (currentActionIndex > 0) setCurrentActionIndex(currentActionIndex - 1);
  },
  next(replay: Replay) {
    const state = replay.getState();
    const { hand, currentActionIndex, setAutoPlay, setCurrentActionIndex } = state;
    setAutoPlay(false);
    if (isAtStart(state)) {
      // Goes straight to the first action: if entry 0 opens a street and entry 1 is a bet, the
      // index becomes 1. Without any action it becomes 0.
      const first = hand?.actionScript?.findIndex(entry => !entry.isNewStreet) ?? -1;
      replay.setState({ currentActionIndex: Math.max(0, first), showBlindsPhase: false });
    } else if (!isAtEnd(state)) setCurrentActionIndex(currentActionIndex + 1);
  },
};
