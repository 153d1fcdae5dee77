/** Any server that speaks the usual chat-completions protocol. */
export type ModelSettings = { url: string; model: string; key: string };

/** Null while the player has named no server. Then nothing leaves this computer. */
export function modelSettings(settings: NodeJS.ProcessEnv = process.env): ModelSettings | null {
  const { OSTELVAN_MODEL_URL: url, OSTELVAN_MODEL: model = '', OSTELVAN_MODEL_KEY: key = '' } = settings;
  if (!url) return null;
  if (key && UNENCRYPTED.test(url)) {
    console.error(
      '[LocalService] The language model is not asked: without encryption its key must stay on this computer',
    );
    return null;
  }
  return { url: url.replace(/\/+$/, ''), model, key };
}

const UNENCRYPTED = /^http:\/\/(?!(?:localhost|127(?:\.\d+){3}|\[::1\])(?:[:/]|$))/i;

export type Message = { role: 'system' | 'user' | 'assistant'; content: string };

/** What the model answers in the form of the schema. Null, and a line in the log, where no answer comes. */
export async function askModel(
  settings: ModelSettings,
  messages: readonly Message[],
  schema: object,
  signal: AbortSignal,
): Promise<string | null> {
  try {
    const response = await post(settings, messages, schema, signal);
    if (!response.ok) return failed(`answered with status ${response.status}`);
    const answer = (await response.json()) as { choices?: { message?: { content?: unknown } }[] } | null;
    const content = answer?.choices?.[0]?.message?.content;
    return typeof content === 'string' ? content : failed('gave no text');
  } catch {
    // The error itself may name the key.
    return failed(signal.aborted ? 'took too long' : 'gave no readable answer');
  }
}

const post = ({ url, model, key }: ModelSettings, messages: readonly Message[], schema: object, signal: AbortSignal) =>
  fetch(`${url}/chat/completions`, {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...(key && { authorization: `Bearer ${key}` }) },
    body: JSON.stringify({
      model,
      messages,
      temperature: 0,
      response_format: { type: 'json_schema', json_schema: { name: 'answer', strict: true, schema } },
    }),
    redirect: 'error', // text and key go where the player has sent them, and nowhere else
    signal,
  });

function failed(how: string): null {
  console.warn(`[LocalService] The language model ${how} (non-fatal)`);
  return null;
}
