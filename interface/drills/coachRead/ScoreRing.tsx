/*
 * Draws a score as an arc in the color of its band; without a score the ring is grey and a dash
 * stands in the middle.
 */
import { ScoreArc } from '../../pieces/ScoreArc';
import { scoreBand } from './coachRead.view';

/**
 * Also taken off the radius, so the usual 84 px ring gets a radius of 37.
 */
const STROKE = 5;

/** A score from 0 to 100. Null draws no arc. */
export const ScoreRing = ({ score, size = 84 }: { score: number | null; size?: number }) => (
  <ScoreArc
    score={score}
    size={size}
    stroke={STROKE}
    radius={size / 2 - STROKE}
    durationMs={900}
    drawsIn
    color={score === null ? '#707277' : scoreBand(score).color}
  >
    <span className="font-bold leading-none" style={{ fontSize: size * 0.32 }}>
      {score ?? '—'}
    </span>
  </ScoreArc>
);
