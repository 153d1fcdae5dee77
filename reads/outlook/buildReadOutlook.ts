/*
 * Turns a solved step chain into everything the screen says about one decision. The chain is first
 * read into a ReadDecision, from which the range buckets, next-card outlook and lead story are
 * derived; these then feed the panels, chips and evidence. The order matters, because the chips
 * must know the lead's tag and the supporting lines whether a suit twin is shown. Parts that don't
 * apply come back as null, while the paragraph falls back to plain figures when no story fits.
 */
import type { Card } from '../../poker/cards';
import { formatBbShort } from '../../poker/numberFormats';
import { type EvidenceProvenance, type MatchGrade, provenanceBadge } from '../../readWorker/steps/provenance';
import type { StepChain } from '../../readWorker/steps/stepChain';
import { STREET_WORDS } from '../../study/solves';
import { type CopyPart, copyText } from '../copy/copy';
import { composeMechanismLead, type MechanismId } from '../mechanisms/composeLead';
import { mechanismContext } from '../mechanisms/mechanism';
import { plainLead } from '../mechanisms/plainLead';
import { buildRangeBuckets, type RangeBucketRow, tellBucketsApart } from '../range/rangeBuckets';
import { rangeRoles } from '../range/rangeRoles';
import { type ReadContext, type ReadDecision, readDecision } from '../readDecision';
import { type Branch, buildBranch } from './branch';
import { buildOutlookChips, type OutlookChip } from './chips';
import { buildSuitTwin, type SuitTwin } from './contrast';
import { buildEvidenceMap, type EvidenceMap } from './evidence';
import { buildDecisionMathRows, type MathRow } from './mathRows';
import { buildNextStreetChips } from './nextCards';
import { buildShapeBar, type ShapeBar } from './rangeShape';
import { buildRemovalCard, type RemovalCard } from './removal';
import { buildShowdownLedger, type ShowdownLedger } from './showdown';
import { buildSupportingLines, type SupportingLine } from './supportingLines';
import { buildTransitionVerdict, type TransitionVerdict } from './transition';
import { buildTurnLine, type TurnLine } from './turnLine';
import { buildVerdict, type Verdict } from './verdict';

/** Everything that is said about a decision, with the evidence behind its marked words. */
export type ReadOutlook = {
  state: EvidenceProvenance;
  stance: 'open' | 'faced';
  header: {
    /** "Flop · BTN vs BB" */
    line: string;
    hero: Card[];
    board: Card[];
    /** What is faced: "4.5bb" */
    bet: string | null;
    tag: { text: string; grade: MatchGrade };
  };
  verdict: Verdict;
  /** The paragraph that says why. `mech` is the story it tells, null where none fits. */
  read: { parts: CopyPart[]; mech: MechanismId | null };
  chips: OutlookChip[];
  /**
   * Depends on the showdown price fact, not on the street being the river.
   */
  river: ShowdownLedger | null;
  /**
   * Null when no buckets could be built, so a panel present has at least one row.
   */
  range: RangePanel | null;
  branch: Branch;
  turn: TurnLine | null;
  suitTwin: SuitTwin | null;
  removal: RemovalCard | null;
  shapeBar: ShapeBar | null;
  transition: TransitionVerdict | null;
  supporting: SupportingLine[];
  math: MathRow[];
  /**
   * Joins the general claims, "lead" where a story was found, and one claim per chip. A later pair
   * replaces an earlier one with the same claim, so the names must stay distinct.
   */
  evidence: EvidenceMap;
  /** For developers: how far the decision is explained, and by which steps. */
  dev: { gate: string; chain: { step: string; sal: string }[] };
};

export type RangePanel = {
  eyebrow: string;
  buckets: RangeBucketRow[];
  /** How much of his range the player's cards have taken out. */
  ghost: { frac: number; hint: string } | null;
};

/**
 * Without positions in the context the header line is the street alone, as the missing part is
 * filtered out before joining.
 */
export function buildReadOutlook(chain: StepChain, context: ReadContext = {}): ReadOutlook {
  const decision = readDecision(chain, context);
  const { facts, isFacing, state, board, hero, street } = decision;
  const roles = rangeRoles(facts.RANGE);
  const buckets = buildRangeBuckets(decision, roles);
  // Built once and shared by the lead, chips, branch, turn line and evidence, so that they all
  // speak of the same next cards.
  const lookAhead = buildNextStreetChips(context.nextStreet, board);
  const lead = composeMechanismLead(mechanismContext(decision, lookAhead));
  const suitTwin = buildSuitTwin(decision);
  // Passing the lead's tag keeps a chip from repeating what the paragraph says.
  const chips = buildOutlookChips(decision, { lookAhead, leadTag: lead?.tag ?? null });
  const { positions } = context;
  return {
    state,
    stance: isFacing ? 'faced' : 'open',
    header: {
      line: [STREET_WORDS[street], positions && `${positions.hero} vs ${positions.villain}`]
        .filter(Boolean)
        .join(' · '),
      hero,
      board,
      bet: formatBbShort(facts.PRICE?.to_call_bb),
      tag: provenanceBadge(state),
    },
    verdict: buildVerdict(decision),
    read: lead ? { parts: lead.parts, mech: lead.mech } : { parts: plainLead(decision), mech: null },
    chips,
    river: buildShowdownLedger(facts.SHOWDOWN_PRICE),
    range: buckets.length > 0 ? rangePanel(decision, buckets) : null,
    branch: buildBranch(decision, buckets, lookAhead),
    turn: buildTurnLine(decision, lookAhead),
    suitTwin,
    removal: buildRemovalCard(decision),
    shapeBar: buildShapeBar(decision),
    transition: buildTransitionVerdict(facts.TRANSITION),
    supporting: buildSupportingLines(decision, suitTwin !== null),
    math: buildDecisionMathRows(decision),
    evidence: new Map([
      ...buildEvidenceMap(decision, buckets, lookAhead),
      ...(lead ? [['lead', lead.evidence] as const] : []),
      ...chips.map(({ claim, evidence }) => [claim, evidence] as const),
    ]),
    dev: {
      gate: `GATE ${chain.readiness.verdict} · chain ${chain.steps.length} steps`,
      chain: chain.steps.map(({ type }) => {
        // Each step of the chain must have a candidate of its type, with a salience; otherwise
        // this throws and the whole outlook fails, though the result is only for developers.
        const { salience } = chain.all_candidates.find(candidate => candidate.type === type)!;
        return { step: type, sal: salience!.toFixed(2) };
      }),
    },
  };
}

function rangePanel({ isFacing, played, isLastToAct, facts }: ReadDecision, buckets: RangeBucketRow[]): RangePanel {
  const { REMOVES: removes } = facts;
  // Facing a bet is decided first, whatever is played. After that a bet looks at his response, and
  // what remains is split by who acts last.
  const eyebrow = isFacing
    ? 'bet_made_of'
    : played.play === 'bet'
      ? 'villain_response'
      : isLastToAct
        ? 'checks_to_you'
        : 'arrives_with';
  // Only the panel's rows go through tellBucketsApart; the branch and the evidence are handed the
  // list as built. The ghost is tested on the share removed from one region but drawn as a share
  // of the whole range: 0.2 of a region that is 0.3 of the range gives 0.06.
  return {
    eyebrow: copyText(`outlook.range_eyebrow.${eyebrow}`),
    buckets: tellBucketsApart(buckets),
    ghost:
      removes && removes.removed_share > 0.05
        ? { frac: removes.removed_share * removes.share, hint: copyText('outlook.range_strip_hint') }
        : null,
  };
}
