import { VOV_ACTION } from '../../classification/dimensions';
import { spotTypeId } from '../../classification/spotIds';
import lineSpotLabels from './data/lineSpotLabels.json';

/** Short words for spots, and for the lines that led to them. */

/** What somebody did on an earlier street. */
export type LineStep = { spotTypeId: number; actionId: number };

/** "20:4>50:2" are the steps of a line, the first one first. */
export const parseLineKey = (linePrefix: string): LineStep[] =>
  linePrefix.split('>').map(step => {
    const [spotTypeId = 0, actionId = 0] = step.split(':').map(Number);
    return { spotTypeId, actionId };
  });

export const isAggressiveAction = (actionId: number) => actionId >= VOV_ACTION.BET && actionId <= VOV_ACTION.JAM;

/** "20:4>52:3" is "c-bet → call barrel". */
export const describeLinePrefix = (linePrefix: string) => parseLineKey(linePrefix).map(describeStep).join(' → ');

const OPEN_SPOT = spotTypeId('PREFLOP_RFI_OPP');
const LIMPED_SPOT = spotTypeId('PREFLOP_LIMP_OPP');

/** What somebody did who came into a pot without a raise: such spots are named after one of the two ways. */
export function entryWord({ spotTypeId, actionId }: LineStep): string | null {
  if (spotTypeId !== OPEN_SPOT && spotTypeId !== LIMPED_SPOT) return null;
  if (actionId === VOV_ACTION.CALL) return 'limp';
  return spotTypeId === LIMPED_SPOT && isAggressiveAction(actionId) ? 'iso-raise' : null;
}

const LINE_SPOT_LABELS = new Map(Object.entries(lineSpotLabels));
const ACTION_ID_WORDS = ['?', 'fold', 'check', 'call', 'bet', 'raise', 'jam'];

function describeStep(step: LineStep): string {
  const { spotTypeId, actionId } = step;
  const entry = entryWord(step);
  if (entry) return entry;
  const spot = LINE_SPOT_LABELS.get(String(spotTypeId)) ?? `spot ${spotTypeId}`;
  const action = ACTION_ID_WORDS[actionId] ?? '?';
  const isAnswer = spot.startsWith('vs');
  if (!isAnswer) return actionId >= VOV_ACTION.BET ? spot : action;
  const answered = spot.replace('vs ', '');
  if (actionId === VOV_ACTION.CALL) return `call ${answered}`;
  if (actionId === VOV_ACTION.FOLD) return `fold to ${answered}`;
  return `${action} vs ${answered}`;
}

/** "Facing C-Bet (MW)" is "C-Bet multiway". */
export const shortSpotLabel = (displayName: string) =>
  displayName
    .replace(/\s*Opportunity/gi, '')
    .replace(/^Facing an?\s/i, '')
    .replace(/^Facing\s+/i, '')
    .replace(/\s*\(HU\)/gi, '')
    .replace(/\s*\((Multiway|MW)\)/gi, ' multiway')
    .replace(/^Raise First In$/i, 'RFI')
    .trim();

/** Whether a bet is answered in the spot. Blind defence is one, and so is the chance to check-raise. */
export const isFacingSpotName = (displayName: string) => /facing|blind defense|check-raise opp/i.test(displayName);
