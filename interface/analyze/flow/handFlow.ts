import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { createLatest } from '../../kit/latest';
import { NOTHING_TOLD, type ToldHand } from './toldHand';

type HandFlow = {
  told: ToldHand;
  /** A listed hand that covers the told one, whose analysis may go on meanwhile. */
  opened: ToldHand | null;
  /** The listed hand that was chosen last. */
  openedId: string | null;
  /** It is on its way. What is on screen stays until it comes. */
  isHandLoading: boolean;
  isSignInAsked: boolean;
};

const NOTHING_OPENED = { opened: null, openedId: null, isHandLoading: false };

export const handFlow = createStore<HandFlow>(() => ({
  told: NOTHING_TOLD,
  ...NOTHING_OPENED,
  isSignInAsked: false,
}));

/** The hand that is on screen. */
export const shownHand = ({ opened, told }: HandFlow) => opened ?? told;

export const useHandFlow = <T>(select: (flow: HandFlow) => T) => useStore(handFlow, select);
export const useShownHand = <T>(select: (hand: ToldHand) => T) => useHandFlow(flow => select(shownHand(flow)));

/** The readings of listed hands. */
export const openings = createLatest();

/** Leads back to the hand that is being told or analysed. */
export function closeOpenedHand() {
  openings.drop();
  handFlow.setState(NOTHING_OPENED);
}

export type Run = ReturnType<typeof currentRun>;
let ending = new AbortController();

/**
 * Begins a telling and ends the one before it: what still comes for that one changes nothing. Whatever listens for a run
 * stops with its `signal`.
 */
export function beginRun(first: Partial<ToldHand> = {}) {
  ending.abort();
  ending = new AbortController();
  handFlow.setState({ told: { ...NOTHING_TOLD, ...first } });
  closeOpenedHand();
  return currentRun();
}

export function currentRun() {
  const { signal } = ending;
  return {
    signal,
    change(changes: Partial<ToldHand> | ((told: ToldHand) => Partial<ToldHand>)) {
      if (signal.aborted) return;
      const { told } = handFlow.getState();
      handFlow.setState({ told: { ...told, ...(typeof changes === 'function' ? changes(told) : changes) } });
    },
  };
}

/** For what the player writes and attaches. */
export function changeShown(changes: Partial<ToldHand>) {
  const { opened, told } = handFlow.getState();
  if (opened) handFlow.setState({ opened: { ...opened, ...changes } });
  else handFlow.setState({ told: { ...told, ...changes } });
}
