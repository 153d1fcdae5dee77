import { shallow } from 'zustand/shallow';
import { actionRevealDelay } from '../../../drills/actionPace';
import { sumOf } from '../../../figures/sums';
import { cardsOf, createReplay } from '../../replay';
import type { DrillHand } from '../drillTable';

/** So much later than a reveal should have come to its end, it has got stuck. */
const STALLED_AFTER_MS = 1500;

/** The last hand that any table has shown. Who comes back to it has seen how it came there. */
let lastReplayHandKey: string | null = null;

/** Shows the hand in play on a replay of its own. What has newly come is told step by step. */
export function createLiveHandReplay() {
  const replay = createReplay();
  let shown = { key: null as string | null, length: 0 };
  let nextStep: ReturnType<typeof setTimeout> | undefined;
  let guard: ReturnType<typeof setTimeout> | undefined;
  let isPaused = false;

  const scriptNow = () => (replay.getState().hand as DrillHand | null)?.actionScript ?? [];
  const stepsAhead = () => scriptNow().slice(replay.getState().currentActionIndex + 1);
  const showStep = (index: number) => replay.getState().setCurrentActionIndex(Math.max(0, index));
  const showAll = () => showStep(scriptNow().length - 1);

  /** What the hero has just done himself is no news to him. */
  function revealNext() {
    clearTimeout(nextStep);
    const [next] = stepsAhead();
    if (!next || isPaused) return;
    const reveal = () => {
      showStep(replay.getState().currentActionIndex + 1);
      revealNext();
    };
    if (next._meta?.optimistic) reveal();
    else nextStep = setTimeout(reveal, actionRevealDelay(next));
  }

  /** Timers get lost, and then the player would never have his turn. */
  function guardReveal() {
    clearTimeout(guard);
    const steps = stepsAhead();
    if (steps.length === 0 || isPaused) return;
    const leftMs = sumOf(steps, actionRevealDelay);
    guard = setTimeout(() => {
      const { currentActionIndex: idx } = replay.getState();
      console.warn('[DrillPlayView] step chain stalled, snapping to tail', { idx, tail: scriptNow().length - 1 });
      showAll();
    }, leftMs + STALLED_AFTER_MS);
  }
  replay.subscribe(({ hand, currentActionIndex }) => [hand, currentActionIndex], guardReveal, { equalityFn: shallow });

  function stop() {
    clearTimeout(nextStep);
    clearTimeout(guard);
  }

  return {
    replay,
    isAtTail: () => stepsAhead().length === 0,

    show(hand: DrillHand) {
      clearTimeout(nextStep);
      const { initializeWithHand, setHand } = replay.getState();
      const key = handKeyOf(hand);
      const { actionScript: script = [], analysisData } = hand;
      const isSame = key !== null && key === shown.key;
      const isShorter = script.length < shown.length;
      shown = { key, length: script.length };
      if (isSame) {
        setHand(hand);
        // An action that was taken back.
        if (isShorter) showAll();
        return revealNext();
      }
      const isKnown = (key !== null && key === lastReplayHandKey) || script.some(({ _meta }) => _meta?.clientActionId);
      lastReplayHandKey = key;
      initializeWithHand(hand, [], analysisData ?? null);
      if (isKnown) showAll();
      else revealNext();
    },
    /** Nothing happens unseen while something lies over the table, until the function that it gives is called. */
    pause() {
      isPaused = true;
      stop();
      return () => {
        isPaused = false;
        revealNext();
        guardReveal();
      };
    },
    stop,
  };
}

/** Null for a hand by which it can't be known again. */
function handKeyOf(hand: DrillHand): string | null {
  const id = hand._id ?? hand.handId ?? hand.id ?? hand.header?.handid;
  if (id !== undefined && id !== '') return String(id);
  const { card1, card2, card3 } = hand.board ?? {};
  const [first = '', second = ''] = cardsOf(hand.preflopSummary?.cards);
  const flop = [card1, card2, card3].join('');
  return first || second || flop ? `cards:${first}-${second}-${flop}` : null;
}
