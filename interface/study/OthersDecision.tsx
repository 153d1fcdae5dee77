import { ArrowRight } from 'lucide-react';
import { Button } from '../pieces';
import { type HandDecision, useReplay, useReplayStore } from '../replay';
import { studyHandKey, useStudy, useStudyDecisionLoader } from '../solves';
import { mixBackground } from './actionMix';
import { ChartRangeMiniGrid } from './preflop/ChartRangePair';
import { ActionMixLegend } from './ranges/ActionMixLegend';
import { useHandDecisions } from './timeline/handDecision';
import { useDecisionNode } from './useDecisionNode';

/** While somebody else decides: what the solver does in his place, and the way to the player's own turn. */
export function OthersDecision({ decision }: { decision: HandDecision }) {
  const replay = useReplayStore();
  const hand = useReplay(state => state.hand);
  useStudyDecisionLoader(hand);
  const spot = useStudy(study => (String(study.handId) === String(studyHandKey(hand)) ? study.spot : null));
  const { decisions } = useHandDecisions();
  const next = decisions.find(({ hero, index }) => hero && index > decision.index);
  const { menu, aggregate } = useDecisionNode()?.node ?? {};
  const seat = decision.seat || 'Villain';
  const chart = spot && Object.values(spot.players).find(player => player.seat === decision.seat);
  return (
    <div className="space-y-4">
      {menu && aggregate ? (
        <>
          <p>With everything that {seat} can hold here, the solver plays:</p>
          <div className="h-2 rounded-full" style={{ background: mixBackground(menu, aggregate) }} aria-hidden />
          <ActionMixLegend menu={menu} mix={aggregate} />
        </>
      ) : (
        <>
          <p>It is {seat}’s turn.</p>
          {/* Against several players there is a chart of one of them only. */}
          {chart && decision.street === 'preflop' && (
            <ChartRangeMiniGrid
              label={`${seat}’s chart to this flop`}
              range={chart.range}
              isSolving={false}
              highlighted={-1}
            />
          )}
        </>
      )}
      {next && (
        <Button look="quiet" className="-ml-3" onClick={() => replay.getState().seekToDecision(next.index)}>
          Go to your decision
          <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
        </Button>
      )}
    </div>
  );
}
