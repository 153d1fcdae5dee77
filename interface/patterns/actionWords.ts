/** How an action is told, and how bright its word is. */
type ActionWords = { pastTense: string; noun: string; tone: ActionTone };
export type ActionTone = keyof typeof ACTION_TONE_CLASSES;

export const ACTION_TONE_CLASSES = {
  faint: 'text-white/40',
  muted: 'text-white/70',
  full: 'text-white',
  good: 'text-good',
  accent: 'text-accent',
};

/**
 * The keys are the verbs as actionVerbOf returns them, which is why "allin" has no hyphen. In a
 * Map, a word such as "constructor" finds nothing, where a plain object would give an inherited
 * member.
 */
const ACTIONS = new Map<string, ActionWords>(
  Object.entries({
    fold: { pastTense: 'folded', noun: 'fold', tone: 'faint' },
    call: { pastTense: 'called', noun: 'call', tone: 'good' },
    check: { pastTense: 'checked', noun: 'check', tone: 'muted' },
    bet: { pastTense: 'bet', noun: 'bet', tone: 'accent' },
    raise: { pastTense: 'raised', noun: 'raise', tone: 'accent' },
    allin: { pastTense: 'shoved', noun: 'shove', tone: 'full' },
  }),
);

/** The verb of a text such as "Raise 12bb" or "All-in 45". */
export function actionVerbOf(action: unknown): string | null {
  const text = String(action ?? '')
    .trim()
    .toLowerCase();
  // Spellings that begin with "all" become "allin" first, since the split cuts only at spaces and
  // underscores and would leave "all-in" whole. Empty text splits into one empty string, which
  // becomes null.
  return text.startsWith('all') ? 'allin' : text.split(/[\s_]+/)[0] || null;
}

const wordsOf = (action: unknown) => ACTIONS.get(actionVerbOf(action) ?? '');
/**
 * A verb without an entry stands for itself, so "limp 1bb" is told as "limp".
 */
export const actionPastTenseOf = (action: unknown) => wordsOf(action)?.pastTense ?? actionVerbOf(action);
export const actionNounOf = (action: unknown) => wordsOf(action)?.noun ?? actionVerbOf(action);
export const actionToneOf = (action: unknown): ActionTone => wordsOf(action)?.tone ?? 'muted';
