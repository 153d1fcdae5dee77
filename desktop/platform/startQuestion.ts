import { createHash } from 'node:crypto';
import { isFromOurPage } from './access';
import { ORIGIN } from './address';
import { icon } from './frame';
import type { StartedWindow } from './windowStart';

export type StartQuestion = {
  title: string;
  text: string;
  /** The file that it is about. */
  path: string;
  /** The first is what most should do. */
  choices: { value: string; label: string }[];
};

/** The browser itself would focus a button only in the first question of a window. */
const FOCUS_FIRST = `document.querySelector('button').focus()`;

const HEADERS = {
  'content-type': 'text/html; charset=utf-8',
  'cache-control': 'no-store',
  'content-security-policy': [
    "default-src 'none'; style-src 'unsafe-inline'; img-src data:",
    `script-src 'sha256-${createHash('sha256').update(FOCUS_FIRST).digest('base64')}'`,
  ].join('; '),
};

let asked = 0;

type Started = Pick<StartedWindow, 'secret' | 'browser' | 'answerWith' | 'holdRequests'>;

/**
 * Asks the player something before there is anything that could show our page. Answers the value of his choice, or null when he
 * would rather quit. Then the window waits for the next question, or for the page.
 */
export function askInWindow(started: Started, question: StartQuestion): Promise<string | null> {
  const { secret, browser, answerWith, holdRequests } = started;
  const id = String(++asked);
  console.warn(`[Main] ${question.title}: ${question.path}`);
  return new Promise(resolve => {
    void browser.ended.then(() => resolve(null));
    answerWith((request, response) => {
      if (!isFromOurPage(request, secret)) return response.writeHead(403).end();
      const answer = new URL(request.url!, ORIGIN).searchParams;
      const choice = answer.get('choice');
      // A double click on the last answer is none to this question.
      if (choice === null || answer.get('question') !== id) {
        return response.writeHead(200, HEADERS).end(pageFor(question, id));
      }
      holdRequests();
      response.writeHead(303, { location: '/' }).end();
      resolve(choice || null);
    });
  });
}

const pageFor = ({ title, text, path, choices }: StartQuestion, id: string) => `<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <title>Ostelvan</title>
  <style>
    :root { color-scheme: dark; background: #111315; color: #f2f3f5; font: 15px/24px Inter, system-ui, sans-serif; }
    body { display: grid; place-content: safe center; min-height: 100vh; margin: 0; }
    main { width: min(520px, 100vw - 64px); padding: 32px 0; }
    h1 { margin: 24px 0 0; font-size: 20px; line-height: 28px; font-weight: 600; }
    p { margin: 8px 0 0; color: #a7a9ac; }
    code { display: block; margin-top: 16px; padding: 12px 16px; border-radius: 10px; background: rgb(255 255 255 / 4%);
      font: 13px/20px "JetBrains Mono", ui-monospace, monospace; overflow-wrap: anywhere; user-select: text; }
    form { display: flex; flex-wrap: wrap; gap: 8px; margin-top: 24px; }
    button { height: 40px; padding: 0 16px; border: 1px solid rgb(255 255 255 / 12%); border-radius: 10px;
      background: none; color: inherit; font: inherit; font-weight: 500; }
    button:hover { background: rgb(255 255 255 / 5%); }
    button:first-of-type { border: 0; background: #ee7b30; color: #15140f; font-weight: 600; }
    button:focus-visible { outline: 2px solid #ee7b30; outline-offset: 2px; }
  </style>
  <main>
    <img src="data:image/svg+xml,${encodeURIComponent(icon())}" alt="" width="48" height="48" />
    <h1>${escaped(title)}</h1>
    <p>${escaped(text)}</p>
    <code>${escaped(path)}</code>
    <form>
      <input type="hidden" name="question" value="${id}" />
      ${[...choices, { value: '', label: 'Quit' }]
        .map(({ value, label }) => `<button name="choice" value="${value}">${label}</button>`)
        .join('\n      ')}
    </form>
  </main>
  <script>${FOCUS_FIRST}</script>
</html>`;

const escaped = (text: string) => text.replace(/[&<>"']/g, character => `&#${character.charCodeAt(0)};`);
