/** What the browser shows when it comes back from the sign-in. It closes by itself. */
export function authPage({ isSuccess, heading, message }: { isSuccess: boolean; heading: string; message: string }) {
  const colour = isSuccess ? '#EE7B30' : '#E74C3C';
  // Paths within the 52 by 52 picture: a tick, or a cross whose strokes run from 19,19 to 33,33
  // and from 33,19 to 19,33.
  const sign = isSuccess ? 'm17 26 6 6 12-13' : 'm19 19 14 14m0-14L19 33';
  // heading and message are escaped because a message can come from the query of the callback
  // address. The bar fills in 2s, matching the 2000 ms after which the script closes the window.
  return `<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>Ostelvan</title>
  <style>
    :root { color-scheme: dark; background: #111315; color: #f2f3f5; font: 15px/1.5 Inter, system-ui, sans-serif; }
    body { display: grid; place-content: center; justify-items: center; min-height: 100vh; margin: 0; text-align: center; }
    main { width: min(320px, 100vw - 32px); }
    svg { fill: none; stroke: ${colour}; stroke-width: 3; stroke-linecap: round; stroke-linejoin: round; }
    h1 { margin: 16px 0 0; font-size: 22px; font-weight: 600; line-height: 1.3; }
    p { margin: 8px 0 24px; color: #a7a9ac; overflow-wrap: anywhere; }
    .bar { height: 3px; border-radius: 2px; background: rgb(255 255 255 / 8%); overflow: hidden; }
    .bar::after { content: ""; display: block; height: 100%; background: ${colour}; animation: fill 2s linear forwards; }
    @keyframes fill { from { width: 0; } to { width: 100%; } }
  </style>
  <main>
    <svg width="52" height="52" aria-hidden="true"><circle cx="26" cy="26" r="24" /><path d="${sign}" /></svg>
    <h1>${escaped(heading)}</h1>
    <p>${escaped(message)}</p>
    <div class="bar"></div>
  </main>
  <script>setTimeout(() => window.close(), 2000);</script>
</html>`;
}

/**
 * Replaces in a single pass, so the ampersands it inserts are not escaped again: <b> becomes
 * &#60;b&#62;.
 */
const escaped = (text: string) => text.replace(/[&<>"']/g, character => `&#${character.charCodeAt(0)};`);
