/** The colour of a result in big blinds. */
export function signedToneOf(bb: number): string {
  if (bb === 0) return 'var(--color-text-2)';
  return bb > 0 ? 'var(--color-good)' : 'var(--color-bad)';
}
