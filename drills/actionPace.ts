import type { ActionScriptEntry } from '../handHistory/handRecord';

/** How long the player looks at the table before the next thing happens, in milliseconds. */
const ACTION_REVEAL_DELAYS = {
  fold: 320,
  check: 550,
  call: 700,
  bet: 850,
  raise: 850,
  post: 180,
  deal: 500,
  other: 550,
};

export function actionRevealDelay(entry: ActionScriptEntry): number {
  const type = entry.isNewStreet ? 'deal' : entry.action.type.toLowerCase();
  return ACTION_REVEAL_DELAYS[type as 'other'] ?? ACTION_REVEAL_DELAYS.other;
}
