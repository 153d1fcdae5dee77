import { sumOf } from '../../../figures/sums';
import { actionKindOf, actionSizeOf, isSizedAggression } from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import type { SolveCombo } from '../../../poker/solverNode';
import { BIG_BLIND_CHIPS } from '../../../solver/street';
import { choiceAt, gradeAction, type SolvedAction } from '../../grading';
import { findCombo } from '../../nodePolicy';
import { unknownReason } from '../../noGrade';
import { codeWords, nounWords } from '../../playWords';
import { isRareLine } from '../../rareLine';
import type { Asked } from '../question/asked';
import type { AskedSize } from '../question/sizes';
import { chipsOf, timesApart } from '../spot/nodeMeant';
import type { Spot } from '../spot/spot';
import type { StudiedPlay } from '../spot/studiedPlays';

/** Less than that nobody has to care about. */
export const LEAST_LOSS_BB = 0.05;

/** What each play is worth there, in the mean of these hands. Null where the solve can't know it. */
export function playsWith(spot: Spot, combos: readonly SolveCombo[]): SolvedAction[] | null {
  const { node, errorChips, isPlayed, isOtherSize, play } = spot;
  const isUnknown = isPlayed && combos.length === 1 && unknownReason(play.noGrade);
  if (isOtherSize || isUnknown || isRareLine(node)) return null;
  const grades = combos.flatMap(combo => {
    const grade = gradeAction(node, combo, { code: choiceAt(node.menu, combo.frequencies) }, errorChips);
    return grade ? { weight: combo.input_weight || LEAST_WEIGHT, plays: grade.actions } : [];
  });
  const all = sumOf(grades, ({ weight }) => weight);
  const meanOf = (place: number, figureOf: (play: SolvedAction) => number) =>
    sumOf(grades, ({ weight, plays }) => (weight / all) * figureOf(plays[place]!));
  return (
    grades[0]?.plays.map((play, place) => ({
      ...play,
      frequency: meanOf(place, ({ frequency }) => frequency),
      evBb: meanOf(place, ({ evBb }) => evBb),
      lossBb: meanOf(place, ({ lossBb }) => lossBb),
    })) ?? null
  );
}
const LEAST_WEIGHT = 1e-6;

/** The same for the player's own hand. */
export function ownPlays(spot: Spot): SolvedAction[] | null {
  const own = findCombo(spot.node, spot.combo);
  return own ? playsWith(spot, [own]) : null;
}

/** "a bet of 6bb" */
export const nameOf = ({ actionId }: Pick<SolvedAction, 'actionId'>) => nounWords(codeWords(actionId));
export const sizeBbOf = ({ actionId }: Pick<SolvedAction, 'actionId'>) => chipsToBb(actionSizeOf(actionId));

/** What was played there, or the size of the solve that comes nearest to it. */
export function playedAmong(plays: readonly SolvedAction[], { row, action }: StudiedPlay): SolvedAction | undefined {
  const { playedActionId = '' } = row;
  const exact = plays.find(({ actionId }) => actionId === playedActionId);
  if (exact || !isSizedAggression(playedActionId))
    return exact ?? plays.find(({ actionId }) => actionKindOf(actionId) === actionKindOf(playedActionId));
  const sizes = plays.filter(({ actionId }) => isSizedAggression(actionId));
  const distanceOf = ({ actionId }: SolvedAction) =>
    action.allin ? -actionSizeOf(actionId) : timesApart(actionSizeOf(actionId), action.amountBB! * BIG_BLIND_CHIPS);
  return sizes.toSorted((a, b) => distanceOf(a) - distanceOf(b))[0];
}

/** Null for "bigger". */
export const chipsNamed = ({ node, odds }: Spot, size: AskedSize) =>
  chipsOf(size, { potChips: node.pot, otherChips: odds.betAmountBB * BIG_BLIND_CHIPS });

/** "Half pot?" The size of the solve that comes nearest to the one that is named. "Bigger?" leads to the best one that is, or else the next. */
export function sizeNamed(
  sizes: readonly SolvedAction[],
  spot: Spot,
  { size }: Pick<Asked, 'size'>,
  beside: SolvedAction,
  best?: SolvedAction,
): SolvedAction | undefined {
  if (!size) return undefined;
  const chips = chipsNamed(spot, size);
  const chipsIn = ({ actionId }: SolvedAction) => actionSizeOf(actionId);
  if (chips) return sizes.toSorted((a, b) => timesApart(chipsIn(a), chips) - timesApart(chipsIn(b), chips))[0];
  const isLarger = 'than' in size && size.than === 'larger';
  const such = sizes.filter(one => (isLarger ? chipsIn(one) > chipsIn(beside) : chipsIn(one) < chipsIn(beside)));
  const byDistance = (a: SolvedAction, b: SolvedAction) =>
    Math.abs(chipsIn(a) - chipsIn(beside)) - Math.abs(chipsIn(b) - chipsIn(beside));
  return best && such.includes(best) ? best : such.toSorted(byDistance)[0];
}

/** Whether a deed that is named puts in more than a call. */
export const isRaise = (deed: string) => /^(?:bet|raise|open|\d-bet|all-in)$/.test(deed);
