/*
 * Chooses the colours of a read by the surface on which it is drawn. OnMaterial puts the material
 * into a React context and wraps its children in MaterialColors, which sets the matching --read-*
 * variables on an element that makes no box of its own. Components then take verdict colours from
 * useLook and the neutral ones from the variables. Context reaches through a portal, but CSS
 * variables are inherited along the DOM, which is why MaterialColors can also be used alone.
 */
import { type CSSProperties, createContext, type ReactNode, useContext } from 'react';
import type { ReadConfidence, ReadType } from '../../insights/pool/poolRead';
import { MANUAL_PALETTE } from './palette';

/** Reads stand on the paper of case files and on the dark instrument of the field manual, and are drawn alike on both. */
type Material = 'paper' | 'instrument';

type Look = {
  verdicts: Record<ReadType, { label: string; color: string; glyph: string }>;
  more: string;
  less: string;
  /** Around a chosen mark. */
  variables: CSSProperties;
};

/**
 * Both looks have to set the same variables. The casts let custom properties pass as
 * CSSProperties, but they also keep the compiler from noticing one that is left out.
 */
const LOOKS: Record<Material, Look> = {
  paper: {
    verdicts: {
      attack: { label: 'Attack', color: 'var(--color-green-ink)', glyph: '▲' },
      restraint: { label: 'Ease Off', color: '#8A5510', glyph: '≈' },
      value: { label: 'Get Paid', color: '#24587F', glyph: '$' },
    },
    more: 'var(--color-green-ink)',
    less: 'var(--color-stamp)',
    variables: {
      '--read-text': 'var(--color-ink)',
      '--read-soft': 'var(--color-ink-2)',
      '--read-line': 'rgb(44 30 16 / 16%)',
      '--read-fill': 'rgb(44 30 16 / 8%)',
      '--read-bar': 'rgb(44 30 16 / 26%)',
      '--read-ground': '#F1E3D0',
    } as CSSProperties,
  },
  instrument: {
    verdicts: {
      attack: { label: 'Attack', color: MANUAL_PALETTE.orange, glyph: '▲' },
      restraint: { label: 'Ease Off', color: MANUAL_PALETTE.gold, glyph: '≈' },
      value: { label: 'Get Paid', color: MANUAL_PALETTE.green, glyph: '$' },
    },
    more: MANUAL_PALETTE.green,
    less: MANUAL_PALETTE.red,
    variables: {
      '--read-text': 'var(--color-text)',
      '--read-soft': 'var(--color-text-2)',
      '--read-line': 'rgb(255 255 255 / 11%)',
      '--read-fill': 'rgb(255 255 255 / 6%)',
      '--read-bar': 'rgb(255 255 255 / 22%)',
      '--read-ground': 'var(--color-ground)',
    } as CSSProperties,
  },
};

/**
 * The default gives useLook an answer without a provider, but the --read-* variables are set only
 * below a MaterialColors.
 */
const MaterialContext = createContext<Material>('instrument');

export function OnMaterial({ material, children }: { material: Material; children: ReactNode }) {
  // MaterialColors has to stand inside the provider, because useLook reads the nearest one above
  // it and would otherwise give the colours of the surrounding material.
  return (
    <MaterialContext value={material}>
      <MaterialColors>{children}</MaterialColors>
    </MaterialContext>
  );
}

/** Needed again around what is drawn elsewhere in the page, such as a drawer: colours don't follow it there. */
export const MaterialColors = ({ children }: { children: ReactNode }) => (
  <div className="contents" style={useLook().variables}>
    {children}
  </div>
);

export function useLook() {
  const material = useContext(MaterialContext);
  return { ...LOOKS[material], isPaper: material === 'paper' };
}

/**
 * The dots are counted out of the three that ConfidenceDots draws.
 */
export const CONFIDENCE_LEVELS: Record<ReadConfidence, { label: string; sub: string; dots: number }> = {
  confirmed: { label: 'Confirmed', sub: 'High confidence', dots: 3 },
  light: { label: 'Lightly confirmed', sub: 'Pool read, echoed by this player', dots: 2 },
  pool: { label: 'Pool tendency', sub: 'Thin sample — leaning on the pool', dots: 1 },
};
/** Where nobody's own hands are meant. */
export const POPULATION_WIDE = 'Population-wide';
