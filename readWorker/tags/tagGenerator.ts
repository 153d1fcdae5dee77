import { blockerTags } from './blockerTags';
import { type Decision, type JudgedHand, readDecision } from './decision';
import type { SnapshotContext } from './snapshotContext';
import type { SolverTag } from './solverTag';
import { actionTags, boardTags, handTags, positionTags, potOddsTags, rangeTags, sprTags } from './spotTags';
import { mixTags, reasoningTags, strategyTags } from './strategyTags';
import type { TagBlock } from './tagBlock';

/** In the order in which the tags are listed. */
const FAMILIES: ((decision: Decision) => SolverTag[])[] = [
  actionTags,
  handTags,
  boardTags,
  rangeTags,
  blockerTags,
  sprTags,
  potOddsTags,
  positionTags,
  strategyTags,
  mixTags,
  reasoningTags,
];

/** What can be said of a decision in a word, each once. */
export function generateTags(block: TagBlock, context: SnapshotContext, judged: JudgedHand | null): SolverTag[] {
  const decision = readDecision(block, context, judged);
  return [...new Set(FAMILIES.flatMap(tagsOf => tagsOf(decision)))];
}
