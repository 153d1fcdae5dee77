import { eitherOf } from './forms';

const NOT_SURE = "I'm not sure what you ask. Is it";

/** What the coach says where a question can mean several things. */
export const askBack = (offered: readonly string[]) => `${NOT_SURE} ${eitherOf(offered.map(words => `**${words}**`))}?`;

/** What a reply offers to choose from. */
export const offeredIn = (reply: string): string[] =>
  reply.startsWith(NOT_SURE) ? [...reply.matchAll(/\*\*(.+?)\*\*/g)].map(([, words]) => words!) : [];
