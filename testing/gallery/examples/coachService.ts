/*
 * Puts its own function in the place of window.fetch, so that questions to the coach are answered
 * in the page and other requests go on to the fetch found before. The questions of each chat stay
 * in memory until a reload, which lets a later answer quote the one before it.
 */
import type { CoachChatRequest } from '../../../bridge/service';
import { outside } from '../../../interface/service';

/** A coach who answers every question, and remembers those of its chat. `?fails=1` has him refuse. */
const wanted = new URLSearchParams(location.search);
const chats = new Map<string, string[]>();
const THINKS_MS = 1200;

const askOthers = window.fetch;
outside.serviceUrl = `${location.origin}/coached`;
Object.assign(window.ostelvan, { auth: { getToken: async () => ({ success: true, token: 'gallery' }) } });

window.fetch = async (address, options) => {
  const { pathname } = new URL(String(address), location.origin);
  if (pathname !== '/coached/v1/coach/chat') return askOthers(address, options);
  await new Promise(resolve => setTimeout(resolve, THINKS_MS));
  if (wanted.has('fails')) return Response.json({ message: 'The coach is out of reach.' }, { status: 500 });
  // A request without a chatId opens a chat, the first as "1". The reply returns that id, and
  // sending it again continues the chat.
  const { message, chatId = String(chats.size + 1), handId } = JSON.parse(String(options?.body)) as CoachChatRequest;
  const asked = chats.get(chatId) ?? [];
  chats.set(chatId, [...asked, message]);
  const content =
    asked.length > 0 ? `You asked "${asked.at(-1)}" before. **Fold** it then, too.` : `**Call** hand ${handId}.`;
  return Response.json({ status: 'accepted', data: { chatId, turnId: '1', turn: { status: 'done', content } } });
};
