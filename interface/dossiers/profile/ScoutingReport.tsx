/*
 * Sorts a player's insights into two short lists, what can be exploited and what is merely
 * observable, and draws each under its heading. Without insights it shows a message that depends
 * on whether there are too few hands. Correlation insights get the card for combined habits, the
 * others the card for a single pattern.
 */
import { Radar } from 'lucide-react';
import type { VillainInsight } from '../../../insights/opponents/villainInsights';
import { EmptyState } from '../../pieces/EmptyState';
import { PatternCard } from './PatternCard';
import { ProfileInsightCard } from './ProfileInsightCard';

const SECTIONS = {
  exploit: { title: 'Exploitable', tone: 'text-accent', subtitle: 'Patterns you can target' },
  tendency: { title: 'Patterns', tone: 'text-text-2', subtitle: 'Observable tendencies' },
};
/**
 * Each list is cut from the front, so the order of the incoming insights decides which ones are
 * seen.
 */
const MOST = { exploit: 3, tendency: 5 };

/** What to do against him, and what else shows. What he does well is left out. */
export function ScoutingReport({ insights, hasFewHands }: { insights: VillainInsight[]; hasFewHands: boolean }) {
  if (insights.length === 0) {
    const picture = <Radar size={32} strokeWidth={1.5} aria-hidden />;
    return hasFewHands ? (
      <EmptyState
        picture={picture}
        title="Not enough data for insights yet"
        text="Play more hands against this player"
      />
    ) : (
      <EmptyState picture={picture} title="None of the habits that we look for in spots and lines stands out yet" />
    );
  }
  const isPattern = ({ family }: VillainInsight) => family === 'correlation';
  const others = insights.filter(insight => !isPattern(insight));
  const exploits = others.filter(({ kind }) => kind === 'exploit').slice(0, MOST.exploit);
  // Correlations land here whatever their kind, and come first so that the cut spares them. With 2
  // correlations and 6 tendencies, both correlations and the first 3 tendencies are shown.
  const patterns = [...insights.filter(isPattern), ...others.filter(({ kind }) => kind === 'tendency')];
  return (
    <div className="flex flex-col gap-6">
      <PatternsSection kind="exploit" insights={exploits} />
      <PatternsSection kind="tendency" insights={patterns.slice(0, MOST.tendency)} />
    </div>
  );
}

function PatternsSection({ kind, insights }: { kind: keyof typeof SECTIONS; insights: VillainInsight[] }) {
  // An empty group vanishes along with its heading. The number beside the title counts the
  // insights left after the cut.
  if (insights.length === 0) return null;
  const { title, tone, subtitle } = SECTIONS[kind];
  return (
    <section>
      <h4 className={`type-caption ${tone}`}>
        {title} <span className="opacity-60">{insights.length}</span>
      </h4>
      <p className="type-small mb-2 text-text-2">{subtitle}</p>
      <div className="flex flex-col gap-2">
        {insights.map(insight =>
          insight.family === 'correlation' ? (
            <ProfileInsightCard key={insight.key} insight={insight} />
          ) : (
            <PatternCard key={insight.key} insight={insight} />
          ),
        )}
      </div>
    </section>
  );
}
