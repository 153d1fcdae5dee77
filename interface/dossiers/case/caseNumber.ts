/** The number of somebody's file follows from his name. "Hero" is PS-17434. */
export function caseNumberOf(name: string): string {
  let hash = 0;
  for (let index = 0; index < name.length; index++) hash = (hash * 31 + name.charCodeAt(index)) & 65535;
  return `PS-${String(hash).padStart(4, '0')}`;
}
