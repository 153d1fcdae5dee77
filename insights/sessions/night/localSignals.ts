/*
 * Turns a night's hands, arc, all-ins and recorded facts into signals and the story told of them.
 * What depends on playing order is read first, because the story builder takes it as input, and
 * the result then carries it again beside the finished narrative. A collection gets null for those
 * signals and no behavioral tags, while its red line and stack-offs are still read.
 */
import { sumOf } from '../../../figures/sums';
import { type AllInDecision, summarizeAllIns } from './allInActivity';
import { LONG_FOLD_RUN, readCardDead, readCardDeadChapter } from './cardDead';
import type { SignalHand } from './nightHands';
import type { SessionArc } from './sessionArc';
import { buildSessionStory, type StoryFacts } from './sessionStory';
import { readArcShape, readNoStopLoss, readRedLine, readStackOffs, readTiltAfterLoss } from './signals';
import type { TextureTag } from './textureTags';

/** What is known of a night besides its hands. */
export type NightContext = Pick<StoryFacts, 'bucket' | 'tableCount' | 'collection' | 'isRunning' | 'seed'>;

/** What the records of the hands tell. */
export type RecordedFacts = Pick<StoryFacts, 'allInEv' | 'collision' | 'bluff'>;

/** The signals of a night and the story made of them. Picked hands have no course, so what rests on one is missing. */
export function readLocalSignals(
  hands: SignalHand[],
  arc: SessionArc | null,
  recorded: RecordedFacts,
  allIns: AllInDecision[],
  context: NightContext,
) {
  const { bucket, collection } = context;
  const cardDead = collection ? null : readCardDead(hands);
  const tiltAfterLoss = collection ? null : readTiltAfterLoss(hands);
  // The closing result is the last point's running total, so an arc passed in here must have at
  // least one point.
  const arcShape = arc && !collection ? readArcShape(arc.peakBb, arc.troughBb, arc.points.at(-1)!.cumulativeBb) : null;
  const chapter = cardDead?.fired ? readCardDeadChapter(hands, LONG_FOLD_RUN) : null;
  const results = new Map(hands.map(({ handId, bb }) => [handId, bb]));
  // An all-in whose hand is not among `hands` gets a result of 0.
  const resultOf = (handId: number) => results.get(handId) ?? 0;

  const narrative = buildSessionStory({
    ...context,
    ...recorded,
    hands,
    arcShape,
    tiltAfterLoss,
    netBb: sumOf(hands, ({ bb }) => bb),
    cardDead: cardDead && { ...cardDead, chapter },
    allIn: bucket === 'cash' ? summarizeAllIns(allIns, resultOf, recorded.allInEv) : null,
  });
  return {
    story: {
      redLine: readRedLine(hands),
      tiltAfterLoss,
      arcShape,
      cardDead,
      stackOff: readStackOffs(hands),
      narrative,
    },
    behavioralTags: bucket === 'cash' && !collection ? behavioralTagsOf(hands) : [],
  };
}

/**
 * Gives one tag or none: 45 bb down for 40 hands reads "Stuck 45bb+ for 40 hands".
 */
function behavioralTagsOf(hands: SignalHand[]): TextureTag[] {
  const { fired, depthBb, handsStuck } = readNoStopLoss(hands);
  if (!fired) return [];
  return [{ id: 'no-stop-loss', label: `Stuck ${depthBb}bb+ for ${handsStuck} hands`, dotColor: '#E74C3C' }];
}
