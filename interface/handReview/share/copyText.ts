/** Copies where the page may write to the clipboard, and otherwise as if the text had been selected by hand. */
export async function copyText(text: string) {
  if (navigator.clipboard && isSecureContext) {
    try {
      return await navigator.clipboard.writeText(text);
    } catch (error) {
      console.error('Failed to copy:', error);
    }
  }
  const area = document.createElement('textarea');
  area.value = text;
  area.style.cssText = 'position: fixed; left: -999999px; top: -999999px';
  document.body.append(area);
  area.select();
  const isCopied = document.execCommand('copy');
  area.remove();
  if (!isCopied) throw new Error('The page may not copy');
}
