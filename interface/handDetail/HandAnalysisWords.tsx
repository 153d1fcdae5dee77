/*
 * Lays out an analysis as a heading with score and summary, followed by a list of decisions.
 * `decisionsView` picks the decisions worth a row, and `linked` prepares each comment before
 * `CoachMarkdown` renders it. Nothing is loaded or stored here.
 */
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import type { GlossaryHit } from '../../study/glossary/glossaryHits';
import { HandScoreBadge } from '../handReview';
import { Card } from '../pieces/Card';
import { ToneBadge } from '../pieces/ToneBadge';
import type { HandAnalysisRecord } from '../replay';
import { MistakeBadge } from '../table/analysis/MistakeBadge';
import { CoachMarkdown, linkGlossaryTerms, linkSolverPhrases } from '../widgets';
import { decisionsView } from './handDetail.view';

/** What the service says of the hand, and of each decision in it. */
export function HandAnalysisWords({ analysis }: { analysis: HandAnalysisRecord }) {
  const { headline, tlDr, handScore, glossaryHits } = analysis;
  // A score of 0 still gets its badge, because only null and undefined are left out. An empty
  // headline, on the other hand, falls back to "Analysis".
  return (
    <Card aria-label="Analysis">
      <header className="flex items-start gap-4">
        {handScore != null && <HandScoreBadge score={handScore} />}
        <div className="min-w-0">
          <h2 className="type-title">{headline || 'Analysis'}</h2>
          {tlDr && <p className="mt-1 max-w-[72ch] text-text-2">{tlDr}</p>}
        </div>
      </header>
      <ol>
        {decisionsView(analysis).map(({ index, snapshot, street, action, comment, mistake }) => (
          <li key={index} className="mt-6 border-line border-t pt-5">
            <h3 className="mb-3 flex items-center gap-3 font-semibold">
              {street && <ToneBadge>{street}</ToneBadge>}
              {action}
            </h3>
            <div className="grid gap-4 @min-[760px]:grid-cols-[minmax(0,1fr)_300px]">
              <div className="min-w-0 max-w-[72ch]">
                {comment && (
                  <CoachMarkdown currentSnapshot={snapshot}>{linked(comment, snapshot, glossaryHits)}</CoachMarkdown>
                )}
              </div>
              <div>
                <MistakeBadge mistake={mistake} isVisible />
              </div>
            </div>
          </li>
        ))}
      </ol>
    </Card>
  );
}

function linked(comment: string, snapshot: DecisionSnapshot, hits: GlossaryHit[] | undefined) {
  // Solver phrases go first, and the terms linked on the way are handed to the glossary step
  // together with the changed text. The second step has to work on `text`, not on `comment`, or
  // the first links would be lost.
  const { text, linkedTerms } = linkSolverPhrases(comment, snapshot);
  // A decision's own hits win over those of the hand, even when its list is empty. Only a missing
  // list falls back.
  return linkGlossaryTerms(text, snapshot.glossaryHits ?? hits, linkedTerms);
}
