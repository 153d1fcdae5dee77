import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/**
 * A dialog that can be asked from anywhere and answers later. One host draws it; it shows `state` and calls `answer`.
 * Only one request is open: a second one answers the first with `cancelled`.
 */
export function createQuestion<Options, Answer>(cancelled: Answer) {
  type State = { isOpen: boolean; options: Options | null; request: number };
  const state = createStore<State>(() => ({ isOpen: false, options: null, request: 0 }));
  let isHosted = false;
  let settle: ((answer: Answer) => void) | null = null;

  const answer = (value: Answer) => {
    state.setState({ isOpen: false }); // the options stay for the closing dialog
    settle?.(value);
    settle = null;
  };

  return {
    answer,
    useState: () => useStore(state),
    isHosted: () => isHosted,
    ask(options: Options) {
      answer(cancelled);
      state.setState(({ request }) => ({ isOpen: true, options, request: request + 1 }));
      return new Promise<Answer>(resolve => {
        settle = resolve;
      });
    },
    /** Says that a host is there, until the function that it gives is called. */
    host() {
      isHosted = true;
      return () => {
        isHosted = false;
        answer(cancelled);
      };
    },
  };
}
