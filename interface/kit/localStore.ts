/** What the page keeps on this computer. Null when there is nothing, or when storage is forbidden. */
export function readLocal(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Null takes the key away. Storage may be full or forbidden. The value then holds until the page is loaded again. */
export function writeLocal(key: string, text: string | null) {
  try {
    if (text === null) localStorage.removeItem(key);
    else localStorage.setItem(key, text);
  } catch (error) {
    console.warn(`[Page] ${key} is not stored (non-fatal):`, error);
  }
}
