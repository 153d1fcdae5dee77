import open from 'open';

/** Opens a web address in the player's default browser. Other kinds of address could start programs: they are ignored. */
export async function openExternal(address: string, onFailed?: (reason: string) => void) {
  if (!/^https?:\/\//.test(address)) return;
  const warn = (reason: unknown) => {
    console.warn(`[Main] Could not open ${address} (non-fatal):`, reason);
    onFailed?.('The browser could not be opened');
  };
  try {
    // Mostly it answers before anything has opened: only the end of the program tells.
    const opener = await open(address);
    const judge = (code: number | null) => code && warn(`exit code ${code}`);
    if (opener.exitCode === null) opener.once('exit', judge);
    else judge(opener.exitCode);
  } catch (error) {
    warn(error);
  }
}
