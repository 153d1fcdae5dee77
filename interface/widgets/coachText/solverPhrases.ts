/*
 * Links phrases in the coach's text to solver cards, where the snapshot has the data for them. The
 * groups are tried in their listed order, each with a check on the snapshot, and a group's first
 * phrase found in the text gets the link. The types used so far go in and come back enlarged, so a
 * caller with several pieces can pass them on.
 */
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import type { AnalysisType } from '../cards/analysisTypes';
import phrases from './data/solverPhrases.json';
import { linkFirstMention } from './linkFirstMention';

/**
 * Of what a check returns, only its truthiness counts.
 */
type PhraseGroup = { type: AnalysisType; phrases: string[]; check: (snapshot: DecisionSnapshot) => unknown };

/** The first listed phrase that a text has is linked, wherever it stands. */
export const SOLVER_PHRASE_GROUPS: PhraseGroup[] = [
  {
    type: 'range',
    phrases: phrases.range,
    check: ({ solver }) => solver?.rangeAdvantage || solver?.heroRange || solver?.villainRange,
  },
  {
    type: 'equity',
    phrases: phrases.equity,
    // Asks for the type, since an equity of 0 is falsy but can be shown.
    check: ({ solver }) => typeof solver?.handFeatures?.equityVsRange === 'number' || solver?.rangeAdvantage,
  },
  { type: 'blocker', phrases: phrases.blocker, check: ({ solver }) => solver?.blockerImpact },
  {
    type: 'odds',
    phrases: phrases.odds,
    check: ({ snapshotInput }) => snapshotInput?.potOdds || snapshotInput?.pot_bb,
  },
  { type: 'mix', phrases: phrases.mix, check: ({ solver }) => solver?.comboStrategy?.topActions?.length },
  {
    type: 'board',
    phrases: phrases.board,
    check: ({ solver, snapshotInput }) => solver?.boardAnalysis || snapshotInput?.board,
  },
  {
    type: 'spr',
    phrases: phrases.spr,
    check: ({ snapshotInput }) => snapshotInput?.stack_bb && snapshotInput.pot_bb,
  },
];
/**
 * Holds for one call, so a comment in several pieces can have more links in all.
 */
export const MAX_SOLVER_PHRASE_LINKS = 3;

/** Links a few phrases of a text to what the solver found out about them, one for each type that isn't used yet. */
export function linkSolverPhrases(
  text: string | null | undefined,
  snapshot: DecisionSnapshot | null | undefined,
  usedTypes: ReadonlySet<string> = new Set(),
) {
  // A copy, so the caller's set stays as it was.
  const newUsedTypes = new Set(usedTypes);
  const linkedTerms: string[] = [];
  let linked = text ?? '';
  if (!linked || !snapshot) return { text: linked, linkedTerms, newUsedTypes };

  for (const { type, phrases, check } of SOLVER_PHRASE_GROUPS) {
    if (linkedTerms.length === MAX_SOLVER_PHRASE_LINKS) break;
    if (newUsedTypes.has(type) || !check(snapshot)) continue;
    for (const phrase of phrases) {
      const found = linkFirstMention(linked, phrase, `solver://${type}`);
      if (!found) continue;
      linked = found.text;
      // Goes to the glossary linker, which passes over terms with such a name.
      linkedTerms.push(found.mention.toLowerCase());
      newUsedTypes.add(type);
      break;
    }
  }
  return { text: linked, linkedTerms, newUsedTypes };
}
