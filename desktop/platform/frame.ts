/**
 * The window's own document: the menu bar, and below it the page in a frame. So the page has its space to itself, as under
 * a bar that the system draws: its full height, its fixed parts and its dialogs all end where the bar begins.
 * The page's script fills the bar and opens the menus.
 */
export const FRAME = `<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <title>Ostelvan</title>
  <meta name="theme-color" content="#111315" />
  <link rel="icon" href="data:image/svg+xml,${encodeURIComponent(icon())}" />
  <style>
    :root { color-scheme: dark; background: #111315; }
    body { margin: 0; height: 100vh; display: flex; flex-direction: column; overflow: hidden;
      font: 13px/20px system-ui, sans-serif; color: #a7a9ac; cursor: default; user-select: none; }
    iframe { flex: 1; min-height: 0; width: 100%; border: 0; background: #111315; }
    button { all: unset; box-sizing: border-box; cursor: default; }

    .menu-bar { position: relative; z-index: 2; flex: none; display: flex; align-items: center; height: 32px; padding: 0 6px;
      border-bottom: 1px solid rgb(255 255 255 / 6%); background: #111315; }
    .menu-bar button { padding: 2px 10px; border-radius: 6px; }
    .menu-bar button:hover { color: #f2f3f5; background: rgb(255 255 255 / 5%); }
    .menu-bar button[aria-expanded="true"] { color: #f2f3f5; background: rgb(255 255 255 / 8%); }
    .menu-bar button:focus-visible { outline: 2px solid #ee7b30; outline-offset: -2px; }

    .behind-menu { position: fixed; inset: 0; z-index: 1; }
    .menu { position: fixed; z-index: 3; min-width: 200px; padding: 4px; outline: none; border-radius: 10px;
      border: 1px solid rgb(255 255 255 / 12%); background: #1a1d1f; color: #f2f3f5; box-shadow: 0 12px 32px rgb(0 0 0 / 50%);
      animation: appear 0.12s cubic-bezier(0.22, 1, 0.36, 1); }
    .menu button { display: flex; justify-content: space-between; gap: 32px; width: 100%; padding: 5px 10px; border-radius: 6px; }
    .menu button:focus { background: rgb(255 255 255 / 8%); }
    .menu button:disabled { color: #707277; }
    .menu kbd { font: inherit; color: #a7a9ac; }
    .menu hr { margin: 4px 10px; border: 0; border-top: 1px solid rgb(255 255 255 / 6%); }
    @keyframes appear { from { opacity: 0; } }
  </style>
  <body>
    <div class="menu-bar" role="menubar"></div>
    <iframe src="/" title="Ostelvan" allow="clipboard-read; clipboard-write; fullscreen"></iframe>
    <script>
      const page = document.querySelector('iframe');
      page.style.zoom = localStorage.getItem('window:zoom') ?? 1;
      function zoomPage(step) {
        const zoom = step === 0 ? 1 : Math.min(3, Math.max(0.5, page.style.zoom * 1.1 ** step));
        page.style.zoom = zoom;
        localStorage.setItem('window:zoom', zoom);
      }
    </script>
  </body>
</html>`;

/** Also the sign that the system shows for the window. */
export function icon(): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><rect width="64" height="64" rx="14" fill="#1a1d1f"/><circle cx="32" cy="32" r="17" fill="none" stroke="#f2f3f5" stroke-width="7"/><circle cx="49" cy="49" r="6" fill="#ee7b30"/></svg>`;
}
