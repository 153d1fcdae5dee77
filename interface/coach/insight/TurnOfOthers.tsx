import type { PlayerRanges } from '../../../reads/preflop/rangeRows';
import { PreflopRangesPanel } from '../../decisionPanel';
import { cardsOf, type HandAnalysisRecord, type HandDecision, useReplay } from '../../replay';
import { OthersDecision } from '../../study';

type TurnOfOthersProps = { decision: HandDecision; analysis: HandAnalysisRecord | null };

/** While somebody else decides: what he does with all that he can hold, and with what everybody came there. */
export function TurnOfOthers({ decision, analysis }: TurnOfOthersProps) {
  const hand = useReplay(replay => replay.hand);
  const playerRanges = useReplay(replay => replay.analysisData?.playerRanges) ?? analysis?.playerRanges;
  return (
    <>
      <OthersDecision decision={decision} />
      <PreflopRangesPanel
        playerRanges={playerRanges as PlayerRanges | null}
        heroPos={hand?.info?.heroPos}
        heroHand={cardsOf(hand?.preflopSummary?.cards).join('')}
      />
    </>
  );
}
