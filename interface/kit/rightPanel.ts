const panels = new Set<HTMLElement>();

/**
 * For a panel at the right edge of the window: `<aside ref={standsAtRight}>`. Toasts appear beside it, so that none lies on
 * its title and its close button.
 */
export function standsAtRight(panel: HTMLElement | null) {
  if (!panel) return;
  const resized = new ResizeObserver(tellWidth);
  panels.add(panel);
  resized.observe(panel);
  return () => {
    resized.disconnect();
    panels.delete(panel);
    tellWidth();
  };
}

function tellWidth() {
  const widthPx = Math.max(0, ...[...panels].map(panel => panel.offsetWidth));
  document.documentElement.style.setProperty('--right-panel', `${widthPx}px`);
}
