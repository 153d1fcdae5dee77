import open from 'open';

/** Opens a web address in the player's default browser. Other kinds of address could start programs: they are ignored. */
export async function openExternal(address: string) {
  if (!/^https?:\/\//.test(address)) return;
  try {
    await open(address);
  } catch (error) {
    console.warn(`[Main] Could not open ${address} (non-fatal):`, error);
  }
}
