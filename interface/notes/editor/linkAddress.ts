const SAFE_ADDRESS = /^(https?:\/\/|mailto:)\S/i;
const MAIL_ADDRESS = /^[^\s@:/]+@[^\s@:/]+\.[^\s@:/]+$/;
/** "example.com", "example.com:8080/a", but not "script:". */
const WEB_ADDRESS = /^[^\s:/]+\.[^\s:/]+(:\d+)?([/?#]\S*)?$/;

/** Notes link to pages of the web and to mail addresses, and to nothing else that a click could start. */
export const isLinkAddress = (address: string | null | undefined) => SAFE_ADDRESS.test(address ?? '');

/** The whole address for what somebody typed, such as "example.com". Null for what can't be linked. */
export function linkAddress(typed: string): string | null {
  const text = typed.trim();
  if (isLinkAddress(text)) return text;
  if (MAIL_ADDRESS.test(text)) return `mailto:${text}`;
  return WEB_ADDRESS.test(text) ? `https://${text}` : null;
}
