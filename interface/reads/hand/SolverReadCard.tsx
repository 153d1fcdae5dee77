/*
 * Turns a step chain and its context into the card that explains a hand. `readCard` derives the
 * outlook, the name of the play, the reasons and the tags in one go, and the component only
 * chooses what to show of them. A play with a name gets `ReadWordCard`, one without gets
 * `VerdictCard`. The `content` prop picks the sections, and in the full view a button and two
 * toggles open more. One `bind` from the tooltip hook is handed to the sections that show claims,
 * and the tooltip itself is drawn once, at the end.
 */
import { type ReactNode, useMemo, useState } from 'react';
import type { FiredRead } from '../../../reads/fired/firedRead';
import { buildFiredReads } from '../../../reads/fired/firedReads';
import { buildReadOutlook } from '../../../reads/outlook/buildReadOutlook';
import type { ChipId, OutlookChip } from '../../../reads/outlook/chips';
import type { ReadContext } from '../../../reads/readDecision';
import { classifyReadWord, type ReadWord } from '../../../reads/readWord/readWord';
import type { HandRefs } from '../../../reads/wholeRange/handRefs';
import type { StepType } from '../../../readWorker/steps/evidenceStep';
import type { StepChain } from '../../../readWorker/steps/stepChain';
import { classes } from '../../look';
import { SupportingLinesList } from '../ClaimLine';
import { NextStreetSection } from '../sections/NextStreetSection';
import { type OnSolveNext, RangeBranchSection } from '../sections/RangeBranchSection';
import { RangeEdgeSection } from '../sections/RangeEdgeSection';
import { RemovalSection } from '../sections/RemovalSection';
import { ShowdownStanding } from '../sections/ShowdownStanding';
import { TransitionFlowSection } from '../sections/TransitionFlowSection';
import { useEvidenceTooltip } from '../useEvidenceTooltip';
import { DevHeader, MathRows } from './DeveloperParts';
import { FiredReadsList } from './FiredReadsList';
import { ReadWordCard } from './ReadWordCard';
import { SpotHeader } from './SpotHeader';
import { VerdictCard } from './VerdictCard';

/**
 * "full" adds the spot header, the next street, removal, the supporting lines and the math to what
 * the other two show. "range" leaves out the headline card and `insert`.
 */
type ReadCardContent = 'full' | 'range' | 'read';

type SolverReadCardProps = {
  chain: StepChain;
  context: ReadContext;
  /** "read" is the headline with its reasons, "range" what lies behind it. Only the gallery shows more than "read". */
  content?: ReadCardContent;
  /** The cards lie beside the card already. */
  embedded?: boolean;
  /** Begins with the headline alone. */
  isCompact?: boolean;
  /**
   * Only the starting value of the dev toggle. A later change of the prop has no effect on a
   * mounted card.
   */
  isDeveloper?: boolean;
  /**
   * Matters only for a play with a name, since `VerdictCard` always gets the mix for its own bar.
   */
  solverLine?: boolean;
  /**
   * False hides the whole row below the sections, so the dev toggle goes together with the math.
   */
  hasMath?: boolean;
  /**
   * Shown by both cards, apart from the tags that are derived here.
   */
  chips?: ReactNode;
  /**
   * Goes to `ReadWordCard` alone. A play without a name shows the bar of `VerdictCard` instead.
   */
  policy?: ReactNode;
  /** Somebody else's words about the decision. They stand in the place of the lead. */
  prose?: ReactNode;
  /** Stands in the place of the coach's words. */
  note?: ReactNode;
  /** Stands after the headline. */
  insert?: ReactNode;
  /** See `useEvidenceTooltip`. */
  handsOf?: (claim: string, phrase: string) => HandRefs | null;
  hasHands?: (claim: string) => boolean;
  /**
   * Reaches only `RangeBranchSection`, so it plays no part where the outlook has a river ledger.
   */
  onSolveNext?: OnSolveNext;
};

/** Why a hand plays as it does: its name, a sentence, and the proof. */
export function SolverReadCard(props: SolverReadCardProps) {
  // Without `content` the card shows everything, so a host that wants the headline alone has to
  // ask for "read".
  const { chain, context, content = 'full', embedded = false, isCompact = false, isDeveloper = false } = props;
  const {
    solverLine = true,
    hasMath = true,
    chips,
    policy,
    prose,
    note,
    insert,
    handsOf,
    hasHands,
    onSolveNext,
  } = props;
  // Both inputs are compared by identity. A host that builds a new chain or context on each render
  // makes the whole outlook be derived anew each time, while the toggles below reuse the last
  // result.
  const { outlook, word, reads, tags } = useMemo(() => readCard(chain, context), [chain, context]);
  // Goes one way: the button sets it to true and then disappears, and nothing closes the sections
  // again. "range" shows its sections whatever this says.
  const [hasMore, setMore] = useState(!isCompact);
  const [isMathOpen, setMathOpen] = useState(false);
  const [dev, setDev] = useState(isDeveloper);
  // Takes the current `dev`, so flipping the toggle reaches the tooltips as well as the header and
  // the math rows.
  const { bind, tipNode } = useEvidenceTooltip(outlook.evidence, { dev, handsOf, hasHands });

  // Beside a comment the lead would tell the same once more.
  const read = prose === undefined ? outlook.read.parts : null;
  // Decides about the header, the wider spacing, the button and the continuation in the range
  // section, so these stay away from "read" and "range".
  const isFull = content === 'full';
  // `river` chooses between two sections: with a ledger the showdown standing is drawn, without
  // one the range with its branch. `shapeBar`, `transition`, `turn` and `removal` each leave out
  // their section when they are empty.
  const { range, branch, river, shapeBar, transition, turn, removal, supporting, verdict } = outlook;
  return (
    <div className={classes('space-y-4', isFull && 'space-y-6')}>
      {dev && <DevHeader dev={outlook.dev} />}
      {isFull && <SpotHeader header={outlook.header} embedded={embedded} />}
      {content !== 'range' &&
        (word ? (
          <ReadWordCard
            word={word}
            mix={verdict.mix}
            bind={bind}
            read={read}
            solverLine={solverLine}
            chips={chips}
            policy={policy}
            prose={prose}
            note={note}
          >
            <FiredReadsList reads={reads} tags={tags} bind={bind} />
          </ReadWordCard>
        ) : (
          <VerdictCard
            verdict={verdict}
            read={read}
            chips={tags}
            bind={bind}
            hostChips={chips}
            prose={prose}
            note={note}
          >
            <FiredReadsList reads={reads} bind={bind} />
          </VerdictCard>
        ))}
      {content !== 'range' && insert}
      {isFull && !hasMore && (
        <button
          type="button"
          onClick={() => setMore(true)}
          className="type-caption min-h-8 text-text-2 hover:text-text"
        >
          Open the full read ▸
        </button>
      )}
      {(content === 'range' || (isFull && hasMore)) && (
        <>
          {river ? (
            <ShowdownStanding ledger={river} bind={bind} />
          ) : (
            <RangeBranchSection
              range={range}
              branch={branch}
              bind={bind}
              showContinuation={isFull}
              onSolveNext={onSolveNext}
            />
          )}
          {shapeBar && <RangeEdgeSection shape={shapeBar} bind={bind} />}
          {transition && <TransitionFlowSection transition={transition} bind={bind} />}
        </>
      )}
      {isFull && hasMore && (
        <>
          {turn && <NextStreetSection turn={turn} bind={bind} />}
          {removal && <RemovalSection removal={removal} bind={bind} />}
          <SupportingLinesList supporting={supporting} bind={bind} />
          {hasMath && (
            <div>
              <p className="flex justify-between">
                <Toggle isOn={isMathOpen} onToggle={setMathOpen}>
                  The math {isMathOpen ? '▴' : '▾'}
                </Toggle>
                <Toggle isOn={dev} onToggle={setDev}>
                  dev
                </Toggle>
              </p>
              {isMathOpen && <MathRows rows={outlook.math} dev={dev} />}
            </div>
          )}
        </>
      )}
      {tipNode}
    </div>
  );
}

/**
 * `onToggle` receives the new state and not the click event, so a state setter can be passed as it
 * is.
 */
type ToggleProps = { isOn: boolean; onToggle: (isOn: boolean) => void; children: ReactNode };

const Toggle = ({ isOn, onToggle, children }: ToggleProps) => (
  <button
    type="button"
    aria-pressed={isOn}
    onClick={() => onToggle(!isOn)}
    className={classes('type-small min-h-8', isOn ? 'text-text' : 'text-text-2 hover:text-text')}
  >
    {children}
  </button>
);

/** A tag says nothing beside a reason that says it better. */
const TOLD_BY: Partial<Record<ChipId, StepType>> = {
  freeroll: 'SHOWDOWN_PRICE',
  bluffcatch: 'SHOWDOWN_PRICE',
  induce: 'BRANCH_CONTRAST',
  letbluff: 'BRANCH_CONTRAST',
  newdanger: 'TRANSITION',
  keepin: 'RAISE_RESPONSE',
  rangepress: 'RANGE_SHAPE',
};

/**
 * The order matters: the fired reads need the class of the name and the `mech` of the outlook, and
 * the tags are then weighed against the reads that fired.
 */
function readCard(chain: StepChain, context: ReadContext) {
  const outlook = buildReadOutlook(chain, context);
  // Null means that the play has no name. The card then falls back to the verdict, and the tags go
  // to that card instead of to the list of reasons.
  const word: ReadWord | null = classifyReadWord(chain);
  // Without a name `cls` is undefined, and the reads are built all the same.
  const fired = buildFiredReads(chain, { cls: word?.cls, mech: outlook.read.mech, record: context.record });
  // Collected from all fired reads, before those about removal are filtered out below.
  const types = new Set(fired.map(({ type }) => type));
  // What the cards remove has a section of its own.
  const isTold = ({ type }: FiredRead) => outlook.removal !== null && (type === 'REMOVES' || type === 'UNBLOCKS');
  // 'freeroll' is dropped once a SHOWDOWN_PRICE read has fired. A chip that `TOLD_BY` does not
  // list looks up undefined, which is not among the types, so it stays. The cast only satisfies
  // the type checker.
  const isRepeated = ({ id }: OutlookChip) => types.has(TOLD_BY[id] as StepType);
  return {
    outlook,
    word,
    reads: fired.filter(read => !isTold(read)),
    tags: outlook.chips.filter(chip => !isRepeated(chip)),
  };
}
