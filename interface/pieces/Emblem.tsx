/** The application's sign, as it stands on the desktop. */
export function Emblem({ size = 40, label }: { size?: number; label?: string }) {
  // The drawing is 64 units wide and scales with `size`: at 40, the 7-unit ring is 4.375px thick.
  // Without a label it is hidden from screen readers.
  return (
    <svg
      viewBox="0 0 64 64"
      width={size}
      height={size}
      className="shrink-0"
      role={label ? 'img' : undefined}
      aria-label={label}
      aria-hidden={!label}
    >
      <rect width="64" height="64" rx="14" fill="var(--color-raised-2)" />
      <circle cx="32" cy="32" r="17" fill="none" stroke="var(--color-text)" strokeWidth="7" />
      <circle cx="49" cy="49" r="6" fill="var(--color-accent)" />
    </svg>
  );
}
