const INPUT_EVENTS = ['keydown', 'pointerdown', 'pointermove', 'wheel', 'touchstart'];
const TOLD_EVERY_MS = 200;

/** Tells when the player does something, though not of every single movement, and knows where the pointer is. */
export function followInput(tell: () => void) {
  const pointer = { clientX: 0, clientY: 0 };
  let toldAtMs = 0;
  const onInput = (event: Event) => {
    if (event instanceof MouseEvent) {
      pointer.clientX = event.clientX;
      pointer.clientY = event.clientY;
    }
    if (Date.now() - toldAtMs < TOLD_EVERY_MS) return;
    toldAtMs = Date.now();
    tell();
  };
  for (const type of INPUT_EVENTS) addEventListener(type, onInput, { capture: true, passive: true });
  return pointer;
}
