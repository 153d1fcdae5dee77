/** Whoever types leaves the field first. Says whether there was one to leave. */
export function leaveField(): boolean {
  const focused = document.activeElement;
  if (!(focused instanceof HTMLElement) || !focused.matches('input, textarea, [contenteditable]')) return false;
  focused.blur();
  return true;
}
