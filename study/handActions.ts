import type { HandRecord, ScriptAction, ScriptStreet } from '../handHistory/handRecord';

/** What was decided on a street. Bets that came back are no decisions. */
export const actionsOn = ({ actionScript }: HandRecord, street: ScriptStreet): ScriptAction[] =>
  actionScript.filter(
    (entry): entry is ScriptAction => !entry.isNewStreet && entry.street === street && isDecision(entry),
  );

export const isDecision = ({ action, street }: ScriptAction) => action.type !== 'bet-returned' && street !== 'showdown';
