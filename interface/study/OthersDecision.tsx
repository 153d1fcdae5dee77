/*
 * Fills the place of a read while the decision in view belongs to another player. It draws the
 * solver's mix over the whole range when there is a node that is no rare line and makes no dear
 * bets; otherwise one plain sentence stands there. Below either, a button seeks the replay to the
 * hero's next decision, if one follows.
 */
import { ArrowRight } from 'lucide-react';
import { makesDearBets } from '../../study/price/potOdds';
import { isRareLine } from '../../study/rareLine';
import { Button } from '../pieces';
import { type HandDecision, useReplay, useReplayStore } from '../replay';
import { useStudyDecisionLoader } from '../solves';
import { mixBackground } from './actionMix';
import { ActionMixLegend } from './ranges/ActionMixLegend';
import { useHandDecisions } from './timeline/handDecision';
import { useDecisionNode } from './useDecisionNode';

/** While somebody else decides: what the solver does in his place, and the way to the player's own turn. */
export function OthersDecision({ decision }: { decision: HandDecision }) {
  const replay = useReplayStore();
  const hand = useReplay(state => state.hand);
  useStudyDecisionLoader(hand);
  const { decisions } = useHandDecisions();
  // The comparison is strict: with decision 3 in view and hero decisions at 1 and 5, this finds 5.
  // After the hero's last decision it is undefined, and the button is left out.
  const next = decisions.find(({ hero, index }) => hero && index > decision.index);
  // The hook may give nothing, and the empty object keeps the destructuring from throwing.
  const { node } = useDecisionNode() ?? {};
  const seat = decision.seat || 'Villain';
  return (
    <div className="space-y-4">
      {node && !isRareLine(node) && !makesDearBets(node) ? (
        <>
          <p>With everything that {seat} can hold here, the solver plays:</p>
          <div
            className="h-2 rounded-full"
            style={{ background: mixBackground(node.menu, node.aggregate) }}
            aria-hidden
          />
          <ActionMixLegend menu={node.menu} mix={node.aggregate} />
        </>
      ) : (
        <p>Here {seat} decides, not you.</p>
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
