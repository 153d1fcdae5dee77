/** A number from 0 to 2^32 that stays the same for the same text. It chooses a wording, or a face for who has no picture. */
export function fnv1a(text: string): number {
  let hash = 2166136261;
  for (let index = 0; index < text.length; index++) hash = Math.imul(hash ^ text.charCodeAt(index), 16777619);
  return hash >>> 0;
}
