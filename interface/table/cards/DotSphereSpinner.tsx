/*
 * Paints a turning sphere of dots on a canvas for as long as the component is mounted. The effect
 * hands the canvas to draw, which asks dotSphereAt for the dots of each moment and gives back the
 * function that stops its loop. React calls that function before the effect runs again, so two
 * loops never paint on one canvas.
 */
import { useReducedMotion } from 'motion/react';
import { useEffect, useRef } from 'react';
import { dotSphereAt } from './dotSphere';

/** Something is being studied. */
export function DotSphereSpinner({ size = 40, dots = Math.round(size * 3.2) }: { size?: number; dots?: number }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const isStill = useReducedMotion() ?? false;
  useEffect(() => draw(canvas.current!, size, dots, isStill), [size, dots, isStill]);
  return <canvas ref={canvas} className="shrink-0" style={{ width: size, height: size }} aria-hidden />;
}

/** Draws until the function that it gives is called. */
function draw(canvas: HTMLCanvasElement, sizePx: number, dots: number, isStill: boolean) {
  const context = canvas.getContext('2d')!;
  const sharpness = devicePixelRatio || 1;
  // Setting the width resets the context, so the scale and the fill style must come after it. At a
  // sharpness of 2, a spinner of 40 has 80 canvas pixels but is still drawn in units of 40.
  canvas.width = canvas.height = Math.round(sizePx * sharpness);
  context.scale(sharpness, sharpness);
  context.fillStyle = '#fff';

  const startedMs = performance.now();
  let frame = 0;
  const drawFrame = () => {
    context.clearRect(0, 0, sizePx, sizePx);
    for (const dot of dotSphereAt(isStill ? null : (performance.now() - startedMs) / 1000, sizePx, dots)) {
      context.globalAlpha = dot.opacity;
      context.beginPath();
      context.arc(dot.x, dot.y, dot.radius, 0, 2 * Math.PI);
      context.fill();
    }
    if (!isStill) frame = requestAnimationFrame(drawFrame);
  };
  drawFrame();
  return () => cancelAnimationFrame(frame);
}
