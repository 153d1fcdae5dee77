/*
 * Ties the key of a poker term to the card component that explains it, the card's width and the
 * side it opens on.
 */
import type { ComponentType } from 'react';
import {
  ActionMixCard,
  type AnalysisCardProps,
  BlockerCard,
  BoardCard,
  EquityCard,
  PotOddsCard,
  RangeFitCard,
  SprCard,
} from './AnalysisCards';

/**
 * The map is built with these keys, so a misspelt one fails to compile. It is exposed with plain
 * string keys, so any text can be looked up, and an unknown one gives undefined.
 */
export type AnalysisType = 'range' | 'equity' | 'blocker' | 'odds' | 'mix' | 'board' | 'spr';
type AnalysisCard = { Card: ComponentType<AnalysisCardProps>; width: string; opens: 'above' | 'below' };

/** The card that explains each kind of poker term. */
export const ANALYSIS_CARDS: ReadonlyMap<string, AnalysisCard> = new Map<AnalysisType, AnalysisCard>([
  ['range', { Card: RangeFitCard, width: 'w-[360px]', opens: 'above' }],
  ['equity', { Card: EquityCard, width: 'w-[380px]', opens: 'below' }],
  ['blocker', { Card: BlockerCard, width: 'w-[360px]', opens: 'below' }],
  ['odds', { Card: PotOddsCard, width: 'w-[320px]', opens: 'above' }],
  ['mix', { Card: ActionMixCard, width: 'w-[300px]', opens: 'above' }],
  ['board', { Card: BoardCard, width: 'w-[320px]', opens: 'above' }],
  ['spr', { Card: SprCard, width: 'w-[320px]', opens: 'above' }],
]);
