import { parseBoardArchetype } from './boardArchetypes';
import type { PotType } from './hotspots';
import type { BoardScope, FlopTexture, PoolRead, PreflopSeat } from './poolRead';

/** What came on the turn or river. */
export const RUNOUT_LABELS = new Map([
  ['overcard', 'overcard'],
  ['flush_completing', 'flush completes'],
  ['straight_completing', 'straight completes'],
  ['board_pairing', 'board pairs'],
  ['brick', 'brick'],
]);

export const HERO_ROLE_LABELS: Record<PreflopSeat, Partial<Record<PotType, string>>> = {
  aggressor: { SRP: 'Preflop Raiser', '3BP': '3-Bettor', '4BP': '4-Bettor', '5BP': '5-Bettor' },
  caller: { SRP: 'Cold Caller', '3BP': '3-Bet Caller', '4BP': '4-Bet Caller', '5BP': '5-Bet Caller' },
  limper: {},
};
const BLINDS = new Set(['SB', 'BB']);

/** "As 3-Bettor · IP" */
export function heroRoleLabel({ role, potType, pos, exampleSpot }: PoolRead): string {
  const isBlindCaller = role === 'caller' && potType === 'SRP' && BLINDS.has(exampleSpot.heroPosition);
  const words = isBlindCaller ? 'Preflop Caller' : (HERO_ROLE_LABELS[role][potType] ?? 'Limper');
  return `As ${words} · ${pos.toUpperCase()}`;
}

/**
 * The high card of a flop: by the classes of the pool's tables, which put ace and king together, and by the top class of a board
 * archetype.
 */
export const HIGH_CARDS = new Map([
  ['A_or_K_high', { label: 'A high', short: 'A/K-high', span: 'A or K', words: 'A/K-high' }],
  ['broadway_high', { label: 'Broadway', short: 'Broadway', span: 'Q–T', words: 'broadway' }],
  ['middle_high', { label: 'Mid', short: 'Mid', span: '9–6', words: 'middle' }],
  ['low_high', { label: 'Low', short: 'Low', span: '5–2', words: 'low' }],
  ['A', { label: 'A high', short: 'A-high', span: 'A', words: 'ace-high' }],
  ['K', { label: 'K high', short: 'K-high', span: 'K', words: 'K-high' }],
  ['Q', { label: 'Q high', short: 'Q-high', span: 'Q', words: 'Q-high' }],
  ['B', { label: 'Broadway', short: 'Broadway', span: 'J–T', words: 'broadway' }],
  ['M', { label: 'Mid', short: 'Mid', span: '9–6', words: 'middle' }],
  ['L', { label: 'Low', short: 'Low', span: '5–2', words: 'low' }],
]);

export const highCardOf = (archetype: string) => HIGH_CARDS.get(parseBoardArchetype(archetype).top);

const TEXTURES: Record<FlopTexture, { label: string; phrase: string }> = {
  rainbow: { label: 'rainbow', phrase: 'rainbow flops (three suits — no flush draw on the flop)' },
  two_tone: { label: 'two-tone', phrase: 'two-tone flops (flush draw possible)' },
  monotone: { label: 'monotone', phrase: 'monotone flops (all one suit)' },
  paired: { label: 'paired', phrase: 'paired boards' },
};
export const textureLabel = (texture: FlopTexture) => TEXTURES[texture].label;

/** "This exploit applies on K high boards (K-high) and paired boards." Empty for a read that holds everywhere. */
export function boardScopeSentence({ high, texture }: BoardScope): string {
  const highCard = high && HIGH_CARDS.get(high);
  const phrases = [
    highCard && `${highCard.span} high boards (${highCard.words})`,
    texture && TEXTURES[texture].phrase,
  ].filter(Boolean);
  return phrases.length > 0 ? `This exploit applies on ${phrases.join(' and ')}.` : '';
}

/** "A-high two-tone boards". Null for a read that holds everywhere. */
export function boardScopeLabel({ high, texture }: BoardScope): string | null {
  const words = [high && HIGH_CARDS.get(high)?.short, texture && textureLabel(texture)].filter(Boolean);
  return words.length > 0 ? `${words.join(' ')} boards` : null;
}
