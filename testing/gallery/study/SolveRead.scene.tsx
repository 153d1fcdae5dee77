/*
 * Shows a studied hand and, in a column beside it, what is said of the decision on show. Read
 * takes the node, solve, combo and positions from the study store and asks for the read that
 * belongs to them. A failed read shows its reason and an unfinished one a loader; a finished one
 * becomes the card of a hand if it has a chain, and otherwise the article of a range. Both get the
 * same seats and share one light context, so what they light up goes through the same place.
 */
import { useMemo } from 'react';
import { HandStandingPanel } from '../../../interface/reads/hand/HandStandingPanel';
import { SolverReadCard } from '../../../interface/reads/hand/SolverReadCard';
import { HandLightContext, useRangesLight } from '../../../interface/reads/handLight';
import { seatsAt } from '../../../interface/reads/node/nodeRead.view';
import { RangeReadArticle } from '../../../interface/reads/range/RangeReadArticle';
import type { Seats } from '../../../interface/reads/range/rangeStory';
import { type LedgerReadState, SolveReadingLoader, useStudyRead } from '../../../interface/solveReads';
import { shownNode, shownSolve, useStudy } from '../../../interface/solves';
import { buildNodeAnnotations } from '../../../reads/annotations/nodeAnnotations';
import { claimHands, isAboutHands } from '../../../reads/claimHands';
import { StudiedHand } from '../examples/StudiedHand';

export const room = 'window';

/**
 * Beside whatever decision the ranges show stands all that is said of it: the whole card of a hand with everything that its hosts
 * leave out, and the whole article of a range. `?width=280` makes the column narrow.
 */
export const Scene = () => (
  <div className="flex h-full">
    <StudiedHand />
    <section
      data-coach-column
      aria-label="Read"
      className="shrink-0 overflow-y-auto p-4"
      style={{ width: Number(new URLSearchParams(location.search).get('width') ?? 500) }}
    >
      <Read />
    </section>
  </div>
);

function Read() {
  const node = useStudy(shownNode);
  const artifactId = useStudy(study => shownSolve(study)?.id);
  const combo = useStudy(study => study.combo);
  const positions = useStudy(study => study.artifact?.viewer.positions);
  // Without a node or a solve there is nothing to ask for, and null says so. The hook is called
  // all the same, because React needs the same hooks in the same order at each render.
  const read = useStudyRead(node && artifactId ? { artifactId, nodeIndex: node.node_index, combo } : null);
  // The memo gives the hook the same object for as long as the node stays the same. Without it
  // each render would make a new one.
  const light = useRangesLight(useMemo(() => node && { nodeIndex: node.node_index, board: node.board }, [node]));
  // These early returns have to stay below all the hooks above, or the number of hooks would
  // change with the status.
  if (read.status === 'failed') return <p role="alert">{read.failReason}</p>;
  if (read.status !== 'ready') return <SolveReadingLoader />;
  // A read is asked for only when there is a node, so a ready one is taken to have both the node
  // and the positions.
  const seats = seatsAt(node!, positions!);
  return (
    <HandLightContext value={light}>
      {read.chain ? <HandRead read={read} seats={seats} chain={read.chain} /> : <RangeRead read={read} seats={seats} />}
    </HandLightContext>
  );
}

/**
 * What both parts below get. Read renders them only once the status is ready, and they count on
 * that where they take nodeRead as present.
 */
type Told = { read: LedgerReadState; seats: Seats };

/**
 * The chain comes as a prop of its own because Read has already checked that it is there; the type
 * of the read would still allow it to be missing.
 */
function HandRead({ read, seats, chain }: Told & { chain: NonNullable<LedgerReadState['chain']> }) {
  const { seat, villainSeat } = seats;
  const { nextStreet, record } = read;
  const nodeRead = read.nodeRead!;
  // Depends on the two seats and not on the object around them, which Read asks for anew at each
  // render. Without a record the pot is undefined and the rest still goes to the card.
  const context = useMemo(
    () => ({
      nextStreet,
      record,
      potBB: record?.decision_math.pot_bb,
      positions: { hero: seat, villain: villainSeat },
    }),
    [nextStreet, record, seat, villainSeat],
  );
  // Ties the search for a claim's hands to this read, so the card needs to give only the claim and
  // the phrase. The function stays the same until the read changes.
  const handsOf = useMemo(
    () => (claim: string, phrase: string) => claimHands(claim, phrase, { nodeRead, chain, record }),
    [nodeRead, chain, record],
  );
  return (
    <SolverReadCard
      chain={chain}
      context={context}
      handsOf={handsOf}
      hasHands={isAboutHands}
      insert={<HandStandingPanel chain={chain} nodeRead={nodeRead} />}
    />
  );
}

/**
 * The combo is null, as this tells of the range as a whole. Missing tags count as an empty list,
 * while a missing block is passed on as it is.
 */
function RangeRead({ read: { nodeRead, tags, tagBlock }, seats }: Told) {
  const { seat, villainSeat } = seats;
  const annotations = useMemo(
    () =>
      buildNodeAnnotations({ tags: tags ?? [], block: tagBlock, nodeRead: nodeRead!, combo: null, seat, villainSeat }),
    [tags, tagBlock, nodeRead, seat, villainSeat],
  );
  return <RangeReadArticle nodeRead={nodeRead!} {...seats} facing="here" annotations={annotations} />;
}
