/*
 * Chooses and lays out the explanation of one solver node from the state of its read. The outer
 * component provides the light that links words to hands, and the inner one branches in a fixed
 * order: detail part, unfinished read, whole range, then one combo. Annotations are built there
 * and handed down, while the panel on the player's range builds its own. The action filter sits in
 * the study store, not in these components.
 */
import { ChevronRight, Grid3x3 } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import type { SolveSide, SolveViewerNode } from '../../../poker/solverNode';
import { buildNodeAnnotations, type NodeAnnotation } from '../../../reads/annotations/nodeAnnotations';
import { claimHands, isAboutHands } from '../../../reads/claimHands';
import type { NodeRead } from '../../../readWorker/ranges/nodeRead';
import { EmptyState } from '../../pieces/EmptyState';
import { type LedgerReadState, SolveReadingLoader } from '../../solveReads';
import { useStudy, useStudyStore } from '../../solves';
import { ActionFrequencyBars } from '../../widgets';
import { AnnotationChips } from '../AnnotationChips';
import { PendingReadCard } from '../hand/ReadWordCard';
import { SolverReadCard } from '../hand/SolverReadCard';
import { HandLightContext, useRangesLight } from '../handLight';
import { PolicyBar, PolicyGrid } from '../range/PolicyGrid';
import { policyTiles } from '../range/policy.view';
import { RangeReadArticle } from '../range/RangeReadArticle';
import { RangeReadsList } from '../range/RangeReadsList';
import { type Seats, useRangeStory } from '../range/rangeStory';
import { useEvidenceTooltip } from '../useEvidenceTooltip';
import { MarkedProse } from './MarkedProse';
import {
  facingPhrase,
  failureText,
  handPolicy,
  pendingEyebrow,
  policyBars,
  seatsAt,
  untoldAnnotations,
} from './nodeRead.view';

type NodeReadViewProps = {
  node: SolveViewerNode;
  positions: Record<SolveSide, string>;
  read: LedgerReadState;
  /** Null reads the whole range. */
  combo: string | null;
  /** "summary" is why, "detail" what both ranges are made of. */
  part?: 'summary' | 'detail';
  /** Puts what is played above the read, as tiles that filter the grid. Otherwise it stands in it, in a few lines. */
  hasTiles?: boolean;
  /** The coach's words about the decision, or what stands in their place. */
  prose?: ReactNode;
  /** What is said where the coach has no words. */
  note?: ReactNode;
  /** What the player did. */
  played?: string | null;
  /** Leads to both ranges. */
  onOpenRange?: () => void;
};

/** Why a decision of a solve is played so, by a hand or by the whole range. Its words light their hands in the ranges. */
export function NodeReadView(props: NodeReadViewProps) {
  const { node } = props;
  // Memoised so that the light gets the same object until the node changes.
  const place = useMemo(() => ({ nodeIndex: node.node_index, board: node.board }), [node]);
  return (
    <HandLightContext value={useRangesLight(place)}>
      <ReadOfNode {...props} />
    </HandLightContext>
  );
}

function ReadOfNode(props: NodeReadViewProps) {
  const { node, positions, read, combo, part = 'summary', hasTiles = false, prose, note } = props;
  const { status, nodeRead, chain, tags, tagBlock, failReason } = read;
  const { seat, villainSeat } = seatsAt(node, positions);
  // Without the node read or its tags there is nothing to build from. A null combo asks for the
  // annotations of the whole range.
  const annotations = useMemo(
    () =>
      nodeRead && tags
        ? buildNodeAnnotations({ tags, block: tagBlock, nodeRead, seat, villainSeat, combo })
        : NO_ANNOTATIONS,
    [nodeRead, tags, tagBlock, seat, villainSeat, combo],
  );
  const seats = { seat, villainSeat };
  const filter = useActionFilter();
  // A null combo matches no row, so the mix is null for the whole range, and neither bars nor
  // tiles of a hand are drawn.
  const mix = useMemo(() => handPolicy(node, combo), [node, combo]);
  const bars = !hasTiles && mix ? <ActionFrequencyBars mix={policyBars(mix)} /> : null;

  // Has to stay above the returns below, since React needs the same hooks in the same order on
  // each render.
  const study = useStudyStore();

  // Comes before the status check, so the ranges show as soon as a node read exists, even while
  // the status is still "deepening". Without one nothing is drawn.
  if (part === 'detail') {
    return (
      nodeRead && (
        <RangeReadArticle
          nodeRead={nodeRead}
          {...seats}
          facing=""
          annotations={annotations}
          part="detail"
          onVillainLens={study.getState().setVillainLens}
        />
      )
    );
  }
  // With tiles and no prose a loader stands in for the card, and a note is not shown yet.
  // Otherwise the card carries the prose, or the note in its place.
  if (status === 'idle' || status === 'building' || status === 'deepening') {
    if (hasTiles && !prose) return <SolveReadingLoader />;
    return <PendingReadCard eyebrow={pendingEyebrow(node)} policy={bars} prose={prose ?? note} />;
  }
  // The whole range needs only the node read. The chain is asked for further down, where a combo
  // is chosen.
  if (!combo) {
    return nodeRead ? (
      <RangeReadArticle
        nodeRead={nodeRead}
        {...seats}
        facing={facingPhrase(node)}
        annotations={annotations}
        part="summary"
        filter={hasTiles ? filter : undefined}
      />
    ) : (
      <EmptyState
        title="No range read here"
        text={`The node-level read could not be built (${failReason ?? 'unknown'}).`}
      />
    );
  }
  // A combo needs both the chain and the node read. If either is lacking, the coach's words or the
  // note still stand above the failure text, so a failed read doesn't take them away.
  return (
    <div className="space-y-4">
      {hasTiles && mix && <PolicyGrid mix={mix} who={combo} isOfHand played={props.played} filter={filter} />}
      {chain && nodeRead ? (
        <HandRead {...props} {...seats} nodeRead={nodeRead} chain={chain} annotations={annotations} policy={bars} />
      ) : (
        <>
          {prose ?? note}
          <EmptyState title={`No read for ${combo} here`} text={failureText(failReason)} />
        </>
      )}
      {props.onOpenRange && nodeRead && (
        <YourRange {...seats} nodeRead={nodeRead} read={read} onOpen={props.onOpenRange} />
      )}
    </div>
  );
}

/**
 * One shared array, so that memos that depend on the annotations don't run again while there are
 * none.
 */
const NO_ANNOTATIONS: NodeAnnotation[] = [];

/**
 * Two selectors with one field each: a single one that built this object would return a new one at
 * each call and would need a shallow comparison.
 */
function useActionFilter() {
  const active = useStudy(study => study.actionFilter);
  const onChange = useStudy(study => study.setActionFilter);
  return { active, onChange };
}

type HandReadProps = NodeReadViewProps &
  Seats & {
    nodeRead: NodeRead;
    chain: NonNullable<LedgerReadState['chain']>;
    annotations: readonly NodeAnnotation[];
    policy: ReactNode;
  };

function HandRead(props: HandReadProps) {
  const { node, seat, villainSeat, read, nodeRead, chain, annotations, policy, prose, note } = props;
  const { record, nextStreet } = read;
  // Here "hero" is the seat that acts at this node, which need not be the player's. A node.pot of
  // 65 gives a potBB of 6.5.
  const context = useMemo(
    () => ({ nextStreet, record, positions: { hero: seat, villain: villainSeat }, potBB: node.pot / 10 }),
    [nextStreet, record, seat, villainSeat, node],
  );
  // MarkedProse runs an effect that depends on this function. A new one at each render would put
  // the light out and on again each time while a phrase is marked.
  const handsOf = useMemo(
    () => (claim: string, phrase: string) => claimHands(claim, phrase, { nodeRead, chain, record }),
    [nodeRead, chain, record],
  );
  const untold = useMemo(() => untoldAnnotations(annotations, chain), [annotations, chain]);
  // This is false when no policy or price tag is left, so the card gets no empty row. Two lists
  // keep the policy tags first and let the limit of three apply to them alone.
  const chips = untold.some(({ slot }) => slot === 'policy' || slot === 'price') && (
    <>
      <AnnotationChips annotations={untold} slots={['policy']} max={3} isQuiet />
      <AnnotationChips annotations={untold} slots={['price']} isQuiet />
    </>
  );
  return (
    <SolverReadCard
      chain={chain}
      context={context}
      content="read"
      embedded
      solverLine={false}
      hasMath={false}
      chips={chips}
      policy={policy}
      prose={prose && <MarkedProse handsOf={handsOf}>{prose}</MarkedProse>}
      note={note}
      handsOf={handsOf}
      hasHands={isAboutHands}
    />
  );
}

type YourRangeProps = Seats & { nodeRead: NodeRead; read: LedgerReadState; onOpen: () => void };

const MOST_READS = 3;

/** What all the other hands do that the player could hold, and the way to both ranges. */
function YourRange({ nodeRead, read: { tags, tagBlock }, seat, villainSeat, onOpen }: YourRangeProps) {
  const { reads, tips, hands } = useRangeStory(nodeRead, { seat, villainSeat }, null);
  const { bind, tipNode } = useEvidenceTooltip(tips, hands);
  // Built with a null combo, unlike the annotations of the hand above, because this panel speaks
  // of the whole range.
  const annotations = useMemo(
    () =>
      tags ? buildNodeAnnotations({ tags, block: tagBlock, nodeRead, seat, villainSeat, combo: null }) : NO_ANNOTATIONS,
    [tags, tagBlock, nodeRead, seat, villainSeat],
  );
  return (
    <section className="flex flex-col gap-3 rounded-2xl bg-white/2 p-4">
      <button
        type="button"
        onClick={onOpen}
        className="group -m-2 block w-[calc(100%+16px)] rounded-xl p-2 text-left hover:bg-white/4"
      >
        <span className="type-small flex items-center gap-2 font-semibold">
          Your range here
          <span className="ml-auto flex items-center gap-1.5 font-normal text-text-2 group-hover:text-text">
            <Grid3x3 size={16} strokeWidth={1.75} aria-hidden />
            Open ranges
            <ChevronRight size={16} strokeWidth={1.75} aria-hidden />
          </span>
        </span>
        <PolicyBar tiles={policyTiles(nodeRead.policy.mix)} isNamed className="mt-2 h-[34px]" />
      </button>
      <AnnotationChips annotations={annotations} slots={['range']} max={2} isQuiet />
      {reads.length > 0 && <RangeReadsList reads={reads.slice(0, MOST_READS)} bind={bind} />}
      {tipNode}
    </section>
  );
}
