import { ArrowRight } from 'lucide-react';
import { Button } from '../pieces';
import { type HandDecision, useReplay, useReplayStore } from '../replay';
import { useStudy, useStudyDecisionLoader } from '../solves';
import { useUnknownNode } from '../solves/unknownNode';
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
  const next = decisions.find(({ hero, index }) => hero && index > decision.index);
  const place = useDecisionNode();
  const artifact = useStudy(
    ({ graph, playedArtifacts }) =>
      place && (graph.artifacts[place.artifactId] ?? playedArtifacts[place.artifactId] ?? null),
  );
  const unknown = useUnknownNode({ artifact, node: place?.node });
  const { menu, aggregate } = place?.node ?? {};
  const seat = decision.seat || 'Villain';
  return (
    <div className="space-y-4">
      {menu && aggregate && !unknown ? (
        <>
          <p>With everything that {seat} can hold here, the solver plays:</p>
          <div className="h-2 rounded-full" style={{ background: mixBackground(menu, aggregate) }} aria-hidden />
          <ActionMixLegend menu={menu} mix={aggregate} />
        </>
      ) : (
        <p>{seat} decides next.</p>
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
