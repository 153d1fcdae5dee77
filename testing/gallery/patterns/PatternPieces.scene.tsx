/*
 * Shows the small pieces that patterns are made of: pills, health bars, score rings and the toggle
 * for what is reviewed. Only the toggle changes anything, through the state held here.
 */
import { useState } from 'react';
import { BetaTag, MarkReviewedToggle, PatternHealthBars, PatternPill, ScoreRing } from '../../../interface/patterns';

/**
 * Each state brings just the figures given for it, and "dormant" none. The state is also the key,
 * so two entries can't share one.
 */
const HEALTH = [
  { state: 'chronic', recentSessionHits: 7, recentWindow: 10 },
  { state: 'occasional', recentSessionHits: 1 },
  { state: 'faded', sessionsSince: 4 },
  { state: 'dormant' },
];

export function Scene() {
  const [isReviewed, setReviewed] = useState(false);
  return (
    <>
      <div className="flex items-center gap-2">
        <PatternPill tone="street" text="River" />
        <PatternPill tone="hot" text="3-bet" />
        <PatternPill text="SRP" />
        <BetaTag />
      </div>
      <div className="flex flex-wrap items-center gap-4">
        {HEALTH.map(health => (
          <PatternHealthBars key={health.state} pattern={{ health }} />
        ))}
      </div>
      <div className="flex items-center gap-4 text-accent">
        {[0, 42, 100].map(severity => (
          <ScoreRing key={severity} value={severity} />
        ))}
        <MarkReviewedToggle reviewed={isReviewed} onToggle={() => setReviewed(!isReviewed)} />
      </div>
    </>
  );
}
