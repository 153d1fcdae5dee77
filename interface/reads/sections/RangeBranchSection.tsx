// Only the gallery shows this.
import { Layers, Split } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import type { Branch } from '../../../reads/outlook/branch';
import type { ReadOutlook } from '../../../reads/outlook/buildReadOutlook';
import type { FacedBranch } from '../../../reads/outlook/facedBranch';
import type { FamilyRow } from '../../../reads/outlook/familyRows';
import type { OpenBranch } from '../../../reads/outlook/openBranch';
import { capitalized } from '../../../words/forms';
import { FloatingCard } from '../../pieces/FloatingCard';
import { ComboPipsChip } from '../CardTokens';
import { CLAIM_UNDERLINE } from '../ClaimLine';
import { LensTabs } from '../LensTabs';
import { ReadPanel, SectionEyebrow } from '../ReadPanel';
import type { BindClaim } from '../useEvidenceTooltip';
import { BucketStrip } from './BucketStrip';
import { FamilyRows, type HandRow, MixParts } from './FamilyRows';

/** What the player can do to see what follows: have the next card solved. */
export type OnSolveNext = (after: 'call' | 'check') => void;

/**
 * Shared by the section and both kinds of line. The section takes out range and branch and passes
 * these on unchanged.
 */
type BranchProps = {
  bind: BindClaim;
  /** Also tells what can't be known until the next card is solved. */
  showContinuation: boolean;
  /**
   * When it is absent, the notice about the next card is plain text and not a button.
   */
  onSolveNext?: OnSolveNext;
};
/**
 * The range may be null. Then the strip is left out, the heading speaks of the lines alone, and an
 * open branch loses its range tab.
 */
type RangeBranchSectionProps = BranchProps & Pick<ReadOutlook, 'range' | 'branch'>;

/** What his range holds, and what happens on each line from here. */
export function RangeBranchSection({ range, branch, ...more }: RangeBranchSectionProps) {
  // Worked out on each render, so the tabs follow changes of the branch and of showContinuation.
  const lenses = lensesOf(branch, more.showContinuation, range !== null);
  // The initial lens is read from the branch on the first render only. Later changes of the branch
  // are dealt with on the next line.
  const [chosen, setChosen] = useState(() => firstLens(branch));
  // A choice that the present tabs do not offer gives way to the first tab. After choosing 'bet'
  // on an open branch, a faced branch with call and raise shows 'call'. The choice itself is kept
  // and counts again once its tab returns. With no tabs at all this is undefined, and neither tabs
  // nor line are drawn.
  const lens = lenses.some(({ value }) => value === chosen) ? chosen : lenses[0]?.value;
  const isOpen = branch.mode === 'open';
  // Folds are hatched only on the tab where the player bets or raises, since on the others nothing
  // of his is there to fold to.
  const showsFolds = lens === (isOpen ? 'bet' : 'raise');
  // There is room for one hint. The meaning of the hatching goes before the hint about the missing
  // part of the range.
  const hint = showsFolds ? `hatched = folds to your ${isOpen ? 'bet' : 'raise'}` : range?.ghost?.hint;
  return (
    <ReadPanel className="space-y-4">
      <div>
        <SectionEyebrow
          icon={range ? Layers : Split}
          label={range ? range.eyebrow : 'The lines from here'}
          hint={range && hint}
        />
        {!isOpen && branch.stabCaption && <Caption>{branch.stabCaption}</Caption>}
        {range && <BucketStrip range={range} showsFolds={showsFolds} bind={more.bind} />}
      </div>
      {lens && (
        <>
          <LensTabs label="Lines from here" value={lens} onChange={setChosen} lenses={lenses} />
          <div key={lens} className="space-y-3 transition-opacity duration-250 starting:opacity-0">
            {isOpen ? (
              <OpenLine lens={lens} branch={branch} {...more} />
            ) : (
              <FacedLine lens={lens} branch={branch} {...more} />
            )}
          </div>
        </>
      )}
    </ReadPanel>
  );
}

/**
 * The lenses of both modes in one type. OpenLine deals with 'range', 'bet' and 'check', FacedLine
 * with 'call', 'raise' and 'pruned'.
 */
type Lens = 'range' | 'bet' | 'check' | 'call' | 'raise' | 'pruned';

const firstLens = (branch: Branch): Lens => (branch.mode === 'open' ? branch.defaultLens : 'call');

/**
 * Builds the tabs in the order the branch gives them. Returning an empty array inside flatMap
 * drops a lens, so filtering and labelling happen in one pass.
 */
function lensesOf(branch: Branch, showContinuation: boolean, hasRange: boolean): { value: Lens; label: string }[] {
  if (branch.mode === 'faced') {
    // A 'stab' gets no tab, as its caption already stands under the heading. 'pruned' is labelled
    // "If you raise" like a real raise, and only the opened tab tells that the rest is unknown.
    return branch.lenses.flatMap(lens =>
      lens === 'stab' ? [] : { value: lens, label: lens === 'call' ? 'If you call' : 'If you raise' },
    );
  }
  return branch.lenses.flatMap(({ id, label }) => {
    // The range tab needs a range. The check tab goes only when the line after the check is
    // unwalked and continuations are not to be shown, because then the notice about it would be
    // left out too.
    const isMissing = id === 'range' ? !hasRange : id === 'check' && !showContinuation && branch.checkUnwalked;
    return isMissing ? [] : { value: id, label: capitalized(label) };
  });
}

const Caption = ({ children }: { children: ReactNode }) => (
  <p className="text-[14.5px] text-text-2 leading-[1.7]">{children}</p>
);

/**
 * The key of a family becomes its claim, so 'sets' would give `fam-sets`, and a row without one
 * lights nothing. It is also taken out of the row, because FamilyRows spreads the row after
 * setting the React key, and a key inside would replace that.
 */
const familyRows = (rows: readonly FamilyRow[]): HandRow[] =>
  rows.map(({ key, ...row }) => ({ ...row, claim: key ? `fam-${key}` : undefined }));

/**
 * The line for an open branch. What is neither 'range' nor 'bet' is treated as the check.
 */
function OpenLine({
  lens,
  branch,
  bind,
  showContinuation,
  onSolveNext,
}: BranchProps & { lens: Lens; branch: OpenBranch }) {
  // These rows take the same `b-` claims as the segments of BucketStrip, so a row and its segment
  // point to the same evidence.
  if (lens === 'range') {
    return <FamilyRows rows={branch.rangeRows.map(row => ({ ...row, claim: `b-${row.role}` }))} bind={bind} />;
  }
  if (lens === 'bet') {
    if (!branch.bet) return <Caption>The solver's response line here isn't in the record.</Caption>;
    return (
      <>
        <Caption>{branch.bet.caption}</Caption>
        <FamilyRows rows={familyRows(branch.bet.rows)} bind={bind} />
      </>
    );
  }
  // The rows are drawn even when the caption for the check is missing, and the notice comes last,
  // only if continuations are wanted and the line is unwalked.
  return (
    <>
      {branch.check ? (
        <CheckCaption check={branch.check} />
      ) : (
        <Caption>His action after a check isn't in the record here.</Caption>
      )}
      <FamilyRows rows={familyRows(branch.stabRows)} bind={bind} />
      {showContinuation && branch.checkUnwalked && <UnwalkedNotice after="check" onSolveNext={onSolveNext} />}
    </>
  );
}

/** What he does after a check. How often his whole range bets, and the hands that fold and bluff, are cards of their own. */
function CheckCaption({ check }: { check: NonNullable<OpenBranch['check']> }) {
  const { lead, stabAgg, caption, captionRich, overlapDetail } = check;
  // Without the totals the mix is empty, so the lead gets no card and stays plain text. The
  // literal kinds are needed because MixParts looks up its colours by them.
  const mix = stabAgg
    ? [
        { kind: 'bet' as const, verb: 'Bet', freq: stabAgg.bet },
        { kind: 'check' as const, verb: 'Check', freq: stabAgg.check },
      ]
    : [];
  // The rich caption wins over the plain one. Its pieces are keyed by their text, so they must
  // differ from each other, and only a piece marked 'overlap' that also has its detail gets a
  // card.
  return (
    <Caption>
      <Explained
        card={
          mix.length > 0 && (
            <>
              <p className="type-small font-semibold">His whole range</p>
              <MixParts mix={mix} />
            </>
          )
        }
      >
        <b className="font-semibold text-text">{lead}</b>
      </Explained>
      {'. '}
      {captionRich
        ? captionRich.map(({ t, em, hover }) => (
            <Explained
              key={t}
              card={
                hover === 'overlap' &&
                overlapDetail && (
                  <>
                    <p className="type-caption text-text-2">The overlap · {overlapDetail.shareLabel} of his range</p>
                    <p className="my-2 flex flex-wrap gap-1">
                      {overlapDetail.combos.map(combo => (
                        <ComboPipsChip key={combo} combo={combo} />
                      ))}
                    </p>
                    <p className="type-small">{overlapDetail.sentence}</p>
                  </>
                )
              }
            >
              <span className={em ? EMPHASIS[em] : undefined}>{t}</span>
            </Explained>
          ))
        : caption}
    </Caption>
  );
}
/**
 * Keyed by the em value of a piece of the rich caption. A piece without one takes the style of the
 * caption around it.
 */
const EMPHASIS = { num: 'font-bold text-text', key: 'font-semibold text-good', coda: 'text-text-2' };

/**
 * Any falsy card leaves the children bare, which lets callers write a condition directly in front
 * of the card. With a card they sit in a button, so the keyboard can reach them too.
 */
const Explained = ({ card, children }: { card: ReactNode; children: ReactNode }) =>
  card ? (
    <FloatingCard content={card} isUntouchable openAfterMs={0} className="w-[258px] p-3">
      <button type="button" className={CLAIM_UNDERLINE}>
        {children}
      </button>
    </FloatingCard>
  ) : (
    children
  );

/**
 * The line for a faced branch. 'pruned' and 'call' return early, so everything below them is the
 * raise.
 */
function FacedLine({
  lens,
  branch,
  bind,
  showContinuation,
  onSolveNext,
}: BranchProps & { lens: Lens; branch: FacedBranch }) {
  if (lens === 'pruned') return <PrunedNotice />;
  if (lens === 'call') {
    return (
      <>
        <Caption>{branch.callCaption}</Caption>
        {showContinuation && branch.callUnwalked && <UnwalkedNotice after="call" onSolveNext={onSolveNext} />}
      </>
    );
  }
  // The raise tab can be there without any data for it, and then this text stands in place of the
  // rows.
  if (!branch.raise) {
    return (
      <Caption>
        The solver's answer to a raise here is not in the record, so there is nothing honest to show. The call line is
        what carries this spot.
      </Caption>
    );
  }
  // Caption takes nothing but children, so the claim about the hands that continue is bound to a
  // div around it.
  return (
    <>
      <p {...bind('foldraise')} className="cursor-help text-[14px]">
        ▾ {branch.raise.foldsLine}
      </p>
      <div {...bind('eqcont')}>
        <Caption>{branch.raise.caption}</Caption>
      </div>
      <FamilyRows rows={familyRows(branch.raise.rows)} bind={bind} />
    </>
  );
}

/**
 * The dashed frame shared by both forms of UnwalkedNotice and by PrunedNotice. The full width and
 * left alignment make the button look like the plain text version.
 */
const NOTICE =
  'block w-full rounded-control border border-white/14 border-dashed p-3 text-left text-[13.5px] leading-5';

/** A button for whoever can have the next card solved. */
function UnwalkedNotice({ after, onSolveNext }: { after: 'call' | 'check'; onSolveNext?: OnSolveNext }) {
  // Written once, because both the paragraph and the button show it.
  const text = <span className="text-text-2">◌ What happens on the next card is not in this record yet.</span>;
  if (!onSolveNext) return <p className={NOTICE}>{text}</p>;
  return (
    <button
      type="button"
      className={`${NOTICE} hover:border-accent hover:bg-accent/5`}
      onClick={() => onSolveNext(after)}
    >
      {text} <span className="float-right whitespace-nowrap font-semibold text-accent">Solve the next card ▸</span>
    </button>
  );
}

/**
 * Takes the place of the whole raise line, so no folds line and no rows appear beside it. It takes
 * no props, as its text is the same for every hand.
 */
const PrunedNotice = () => (
  <div className={NOTICE}>
    <p className="font-semibold">◌ Not in the record</p>
    <p className="mt-1 text-text-2">
      The solver raises here some of the time, but the library pruned what happens after, his folds, calls, and 3-bets
      against your raise are unknown. We won’t guess. The call line is fully on record, and it carries the read.
    </p>
  </div>
);
