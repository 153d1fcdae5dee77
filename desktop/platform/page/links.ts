/** Links to the web open in the player's own browser, and nothing opens a second window of ours. */
export function handOverLinks(openExternal: (address: string) => void) {
  const isOurs = (address: string) => new URL(address, location.href).origin === location.origin;

  const onClick = (event: MouseEvent) => {
    const link = (event.target as Element).closest?.<HTMLAnchorElement>('a[href]');
    if (!link || event.button === 2) return;
    const opensWindow =
      event.button === 1 || event.ctrlKey || event.metaKey || event.shiftKey || link.target === '_blank';
    if (!isOurs(link.href)) openExternal(link.href);
    else if (!opensWindow) return;
    event.preventDefault();
  };
  addEventListener('click', onClick, true);
  addEventListener('auxclick', onClick, true);

  window.open = address => {
    if (address && !isOurs(String(address))) openExternal(String(address));
    return null;
  };
}
