import type { CoachChunk } from '../../bridge/service';

/** A burst of text is shown within this time. */
const REVEAL_MS = 250;
const FRAME_MS = 16;
/** After a pause the text goes on from where it was, and doesn't jump. */
const LONGEST_FRAME_MS = 100;

/** Turns pieces of text that come in bursts into a text that grows steadily. `onText` gets what is to be shown, once a frame. */
export function createPacedTextReveal(onText: (text: string) => void, { revealMs = REVEAL_MS } = {}) {
  let target = '';
  /** In characters, with fractions. */
  let revealed = 0;
  let perMs = 0;
  let nextSeq = 0;
  let isFrozen = false;
  let isStopped = false;
  let frame: number | null = null;
  let lastFrameAtMs = 0;

  function setTarget(text: string) {
    if (!text.startsWith(target.slice(0, Math.floor(revealed)))) revealed = 0;
    target = text;
    perMs = (text.length - revealed) / revealMs;
    requestFrame();
  }

  function requestFrame() {
    if (frame === null && Math.floor(revealed) < target.length) frame = schedule(onFrame);
  }

  function onFrame(atMs: number) {
    frame = null;
    if (isStopped) return;
    const sinceMs = lastFrameAtMs ? Math.min(LONGEST_FRAME_MS, atMs - lastFrameAtMs) : FRAME_MS;
    lastFrameAtMs = atMs;
    revealed = Math.min(target.length, revealed + Math.max(1, perMs * sinceMs));
    onText(target.slice(0, wholeSigns(target, Math.floor(revealed))));
    requestFrame();
    if (frame === null) lastFrameAtMs = 0;
  }

  /** A piece that is missing, late or doubled stops the text until a whole one comes. */
  function append({ delta = '', seq, reset }: CoachChunk) {
    if (reset) {
      target = '';
      revealed = 0;
      isFrozen = false;
      nextSeq = seq ?? nextSeq;
    }
    if (seq !== undefined) {
      isFrozen ||= seq !== nextSeq;
      nextSeq = seq + 1;
    }
    if (!isFrozen) setTarget(target + delta);
  }

  return {
    /** Answers whether the event carried text. */
    push(event: CoachChunk | null | undefined): boolean {
      if (isStopped || !event) return false;
      if (typeof event.content === 'string') {
        setTarget(event.content);
        return event.content !== '';
      }
      if (typeof event.delta !== 'string') return false;
      append(event);
      return event.delta !== '';
    },
    stop() {
      isStopped = true;
      if (frame !== null) unschedule(frame);
    },
  };
}

/** An emoji is two units long, and half of it is a question mark. */
function wholeSigns(text: string, length: number): number {
  const last = text.charCodeAt(length - 1);
  return length < text.length && last >= 0xd800 && last <= 0xdbff ? length + 1 : length;
}

const hasFrames = 'requestAnimationFrame' in globalThis;
const schedule = (draw: (atMs: number) => void): number =>
  hasFrames ? requestAnimationFrame(draw) : (setTimeout(() => draw(Date.now()), FRAME_MS) as unknown as number);
const unschedule = (frame: number) => (hasFrames ? cancelAnimationFrame(frame) : clearTimeout(frame));
