/** The page on which the user says who he is. The form comes back to the address it was opened with. */
export const signInPage = () =>
  page(`
    <h1>Sign in to Ostelvan</h1>
    <p>This service runs on your own computer. Any name will do; the same name finds the same account.</p>
    <form method="post">
      <label for="name">Name</label>
      <input id="name" name="name" autocomplete="username" maxlength="100" required autofocus />
      <button>Sign in</button>
    </form>`);

export const wrongRequestPage = () =>
  page('<h1>This link does not work</h1><p>Start the sign-in again in Ostelvan.</p>');

const page = (content: string) => `<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>Ostelvan</title>
  <style>
    :root { color-scheme: dark; background: #111315; color: #f2f3f5; font: 15px/1.5 system-ui, sans-serif; }
    body { display: grid; place-content: center; min-height: 100vh; margin: 0; }
    main { width: min(320px, 100vw - 32px); }
    h1 { margin: 0; font-size: 22px; line-height: 1.3; }
    p { margin: 8px 0 24px; color: #a7a9ac; }
    label { display: block; margin-bottom: 6px; font-weight: 500; }
    input, button { box-sizing: border-box; width: 100%; height: 40px; border-radius: 10px; font: inherit; }
    input { padding: 0 12px; border: 1px solid rgb(255 255 255 / 16%); background: #1a1d1f; color: inherit; }
    button { margin-top: 16px; border: 0; background: #ee7b30; color: #111315; font-weight: 600; cursor: pointer; }
    :focus-visible { outline: 2px solid #ee7b30; outline-offset: 2px; }
  </style>
  <main>${content}
  </main>
</html>`;
