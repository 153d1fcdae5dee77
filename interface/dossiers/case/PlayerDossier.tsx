/*
 * Puts together the paper layout of an opponent's file from his statistics, the population and the
 * patterns. His archetype and threshold figures are worked out first and feed the header, the
 * witness statements, the rap sheet and the counterplays. The lower part waits for the patterns: a
 * placeholder holds its room, then either pressure points with cross-spot insights or the general
 * report takes its place. Sections with an empty list are left out with their titles.
 */
import { X } from 'lucide-react';
import { useMemo } from 'react';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { classifyArchetype } from '../../../insights/opponents/archetype';
import { type Counterplays, counterplaysAgainst } from '../../../insights/opponents/counterplay';
import { buildStatThresholdInsights } from '../../../insights/opponents/statThresholds';
import type { VillainInsight } from '../../../insights/opponents/villainInsights';
import { buildVillainReads } from '../../../insights/pool/villainReads';
import { countOf } from '../../../words/forms';
import { FRAME_BLACK } from '../../caseFiles';
import { caseDate } from '../../opponents/seenDates';
import { AttackableLinesList } from '../../poolReads';
import type { VillainProfileData } from '../villainProfile';
import { CombatRecord } from './CombatRecord';
import { DossierHeader } from './DossierHeader';
import { Identikit } from './Identikit';
import { CrossSpotPatterns, IntelligenceReport } from './IntelligenceReport';
import { KeyStatsStrip } from './KeyStatsStrip';
import { KnownPositions } from './KnownPositions';
import { keyStats } from './keyStats.view';
import { CaseFileBackdrop, DossierPanel, DossierSection } from './paper';
import { rapSheet, SEVERITY_LABELS } from './rapSheet';
import { StatBars } from './StatBars';

/**
 * The loading and error states are settled by the caller, so the player is required here.
 */
type PlayerDossierProps = Omit<VillainProfileData, 'player' | 'loading' | 'error'> & {
  playerName: string;
  player: PlayerStatsRow;
  onClose: () => void;
};

/**
 * Taken from the front of the exploitable figures, so their given order decides which are quoted.
 */
const MOST_WITNESSES = 3;

/** An opponent's file on paper: who he is, what he does wrong, and how to use it. */
export function PlayerDossier({
  playerName,
  player,
  rooms,
  headToHead,
  population,
  insights,
  onClose,
  hasPatterns,
  ...lists
}: PlayerDossierProps) {
  // Depends on the player object alone. When the patterns arrive, the profile is merged and the
  // same object is kept, so archetype and figures are not worked out again.
  const type = useMemo(() => classifyArchetype(player), [player]);
  const figures = useMemo(() => buildStatThresholdInsights(player), [player]);
  // Kept between renders because Exploits has the counterplays among its memo dependencies. A new
  // object each time would make it build its reads again.
  const counterplays = useMemo(() => counterplaysAgainst(type.archetype), [type]);
  const witnesses = figures.exploitable.slice(0, MOST_WITNESSES);
  // Judged against the measured population, which may be absent, as the Identikit panel also
  // allows for.
  const offenses = rapSheet(figures, population.measured);

  // The note about too few hands follows the flag from the threshold figures, but its 100 is fixed
  // text and must be kept in step with that limit. The note stands beside the other sections and
  // does not replace them: statistics, positions and patterns are still shown for a small sample.
  return (
    <article className="relative flex min-h-full flex-col bg-[linear-gradient(135deg,#F0E0CC,#E8D5C0_40%,#DCC5AB)] text-ink">
      <CaseFileBackdrop />
      <div className="relative flex-1 px-10 pt-14 pb-10 max-md:px-5">
        <button
          type="button"
          aria-label="Close"
          onClick={onClose}
          className="absolute top-3 left-4 grid size-8 place-items-center rounded border border-ink/25 transition hover:bg-ink/10"
        >
          <X size={16} strokeWidth={1.75} aria-hidden />
        </button>
        <DossierHeader playerName={playerName} player={player} rooms={rooms} headToHead={headToHead} type={type} />
        <KeyStatsStrip stats={keyStats(player, headToHead)} />
        <StatBars player={player} />
        <div className="grid gap-x-10 lg:grid-cols-2">
          <div>
            {witnesses.length > 0 && (
              <DossierSection title="Witness statements">
                {witnesses.map(({ text }) => (
                  <DossierPanel key={text}>
                    <p className="text-[13px] leading-5">{text}</p>
                  </DossierPanel>
                ))}
              </DossierSection>
            )}
            {offenses.length > 0 && <RapSheet offenses={offenses} />}
            {lists.positionProfile.length > 0 && <KnownPositions positions={lists.positionProfile} />}
            {!figures.minimumHandsMet && (
              <div className="mt-6 text-[13px]">
                <p className="font-bold">Not enough hands to build a case file yet.</p>
                <p className="text-ink-2">Need at least 100 hands</p>
              </div>
            )}
          </div>
          <div className="pt-6">
            <Identikit player={player} population={population} />
            {lists.streetAggression.length > 0 && <CombatRecord streets={lists.streetAggression} />}
          </div>
        </div>
        {hasPatterns ? <Exploits {...lists} counterplays={counterplays} insights={insights} /> : <ComingReport />}
      </div>
      <footer
        className="relative flex flex-wrap justify-between gap-x-6 gap-y-1 px-10 py-3 font-mono text-[11px] text-paper/80 max-md:px-5"
        style={{ background: FRAME_BLACK }}
      >
        <span>File updated · {player.last_seen ? caseDate(player.last_seen) : '—'}</span>
        <span>— Analyst: Ostelvan</span>
        <span>
          {countOf(player.total_hands, 'hand')} · {type.archetype ?? 'Unknown'}
        </span>
      </footer>
    </article>
  );
}

type ExploitsProps = Pick<VillainProfileData, 'spotBreakdown' | 'sizeSlices' | 'showdownByLine' | 'lineData'> & {
  counterplays: Counterplays;
  insights: VillainInsight[];
};

/** Where he folds too much or too little. Without such lines, everything else that is known of him takes their place. */
function Exploits({
  spotBreakdown: spots,
  sizeSlices,
  showdownByLine,
  lineData,
  counterplays,
  insights,
}: ExploitsProps) {
  // The memo compares the lists by identity, so they must be replaced and not changed in place for
  // new reads to appear.
  const pressurePoints = useMemo(
    () => buildVillainReads({ spots, sizeSlices, showdownByLine, lineData }, counterplays),
    [spots, sizeSlices, showdownByLine, lineData, counterplays],
  );
  // The two branches share the insights differently. Without pressure points the report shows up
  // to six insights of any family. With them only the correlation family follows, up to four, and
  // the remaining insights are not shown.
  if (pressurePoints.length === 0) return <IntelligenceReport insights={insights} />;
  return (
    <>
      <DossierSection title="Pressure Points">
        <AttackableLinesList reads={pressurePoints} />
      </DossierSection>
      <CrossSpotPatterns insights={insights} />
    </>
  );
}

/**
 * Draws the offenses in the order it receives them, so the sorting that its kicker promises has to
 * be done before. The severity indexes both the word and its colour. The offense text is the React
 * key and must differ from line to line.
 */
const RapSheet = ({ offenses }: { offenses: ReturnType<typeof rapSheet> }) => (
  <DossierSection title="Rap sheet">
    <DossierPanel kicker="Recurring offenses · sorted by severity">
      {offenses.map(({ text, stat, severity }) => (
        <p
          key={text}
          className="flex items-baseline justify-between gap-4 border-ink/15 border-t border-dashed py-1.5 text-[13px] leading-5 first-of-type:border-0"
        >
          <span>
            {text} <span className="text-[11px] text-ink/60">{stat.display}</span>
          </span>
          <b className="font-mono text-[11px]" style={{ color: SEVERITY_LABELS[severity].color }}>
            {SEVERITY_LABELS[severity].label}
          </b>
        </p>
      ))}
    </DossierPanel>
  </DossierSection>
);

/** Keeps the room of what a moment later is known of him. */
const ComingReport = () => (
  <div className="mt-6 grid animate-loading gap-2 pt-9 lg:grid-cols-2" aria-hidden>
    <div className="h-36 rounded-md bg-ink/6" />
    <div className="h-36 rounded-md bg-ink/6" />
  </div>
);
