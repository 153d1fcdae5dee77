import { capitalized } from '../../words/forms';
import {
  BOARD_SHAPE_LABELS,
  describeBoardArchetype,
  expandShapeCodes,
  hasTopClass,
  parseBoardArchetype,
} from './boardArchetypes';
import { archetypeFlop, exampleSpot, laterCards } from './exampleSpots';
import {
  domainOf,
  type FlopTexture,
  foldByHighCard,
  foldBySize,
  inThousands,
  type PoolRead,
  type PreflopSeat,
  pctLabel,
  type ReadBreakdown,
} from './poolRead';
import { POOL_TEXTURE_TENDENCIES, type PressureRow, type TextureDimension } from './pressureRows';
import { RUNOUT_LABELS, textureLabel } from './readWords';

export type PressureLine = { row: PressureRow; read: PoolRead };

/** Every line of the pool for which an example can be shown, with what it says. */
export const pressureLines = (): PressureLine[] =>
  POOL_TEXTURE_TENDENCIES.flatMap((row, index) =>
    hasBoardIllustration(row) ? [{ row, read: buildPressureLineRead(row, index) }] : [],
  );

const hasBoardIllustration = (row: PressureRow) =>
  (row.texture_breakdowns.archetype ?? []).some(({ value }) => hasTopClass(value)) ||
  (row.texture_breakdowns.suit ?? []).length > 1 ||
  row.salient_texture?.dim === 'paired';

/** What a bluff of each size, which costs a part of the pot, needs to break even. */
export const BREAK_EVEN_BY_SIZE = { '33': 0.248, '50': 0.333, '75': 0.429, '100': 0.5, overbet: 0.583 };

export function buildPressureLineRead(row: PressureRow, index: number): PoolRead {
  const { pot_type: potType, player_line: playerLine, street, facing, pos, lead_size: sizeToken, fold, n } = row;
  const breakeven = BREAK_EVEN_BY_SIZE[sizeToken];
  const isValue = row.card_type === 'get_paid';
  const role = heroRoleOf(row);
  const texture = exampleTextureOf(row);
  const archetype = headlineArchetypeOf(row);
  const flop = archetypeFlop(texture ?? 'rainbow', archetype ?? CLASS_ARCHETYPES.get(row.salient_texture?.value ?? ''));
  return {
    id: [potType, playerLine, street, facing, index].join('|'),
    type: isValue ? 'value' : 'attack',
    potType,
    street,
    facing,
    role,
    pos,
    playerLine,
    sizeToken,
    family: pressureFamilyOf(row),
    short: pressureShortLabel(row),
    situation: situationOf(row, archetype),
    pattern: `${capitalized(row.role)}, ${pos === 'ip' ? 'in position' : 'out of position'}`,
    pool: fold,
    breakeven,
    rate: fold,
    ownFold: fold,
    domain: domainOf(fold, breakeven),
    hasVillain: false,
    villainN: 0,
    grainLabel: '',
    confidence: 'pool',
    tier: 'hide',
    read: '',
    adjustment: isValue
      ? 'They call too light here. Value-bet thinner and skip the bluff.'
      : 'The pool over-folds this line. Apply pressure.',
    evidence: `${inThousands(n)} pool spots across the population.`,
    n,
    poolN: inThousands(n),
    size: foldBySize(row.size_breakdown),
    texture: foldByHighCard(row.texture_breakdowns.board),
    breakdown: breakdownOf(row),
    board: { high: highCardClassOf(row, archetype), texture },
    exampleSpot: exampleSpot({ potType, street, role, pos }, laterCards(flop, street, salientRunoutOf(row))),
    examples: [],
  };
}

/** Told by the row, since both players can sit anywhere. */
const heroRoleOf = ({ pot_type, role }: PressureRow): PreflopSeat =>
  pot_type === 'limped' ? 'limper' : role === 'the raiser' ? 'aggressor' : 'caller';

function highCardClassOf({ salient_texture: salient }: PressureRow, archetype: string | null): string | null {
  if (archetype) return parseBoardArchetype(archetype).top;
  return salient?.dim === 'board' ? salient.value : null;
}

/** The flop of the example: that of the headline, or else the suits to which the pool folds most. */
export function exampleTextureOf(row: PressureRow): FlopTexture | null {
  const { salient_texture: salient, texture_breakdowns } = row;
  if (salient?.dim === 'paired') return 'paired';
  // A flop of jacks and tens alone holds a pair, so it can't be of one suit.
  const isPair = headlineArchetypeOf(row) === 'B/HHH';
  const suits = (texture_breakdowns.suit ?? []).filter(({ value }) => !isPair || value !== 'monotone');
  // On a rainbow flop the next card completes no flush.
  const wanted = salient?.dim === 'suit' ? salient.value : salient?.value === 'flush_completing' ? 'two_tone' : null;
  return ((suits.find(({ value }) => value === wanted) ?? suits[0])?.value as FlopTexture) ?? null;
}

/** What stands for a class of flops when nothing is known of its parts. */
const CLASS_ARCHETYPES = new Map([
  ['A_or_K_high', 'A/HML'],
  ['broadway_high', 'Q/HML'],
  ['middle_high', 'M/MML'],
  ['low_high', 'L/LLL'],
  ['overcard', 'Q/HML'],
]);

const CLASS_TOPS = new Map([
  ['A_or_K_high', 'AK'],
  ['broadway_high', 'QB'],
  ['middle_high', 'M'],
  ['low_high', 'L'],
  ['overcard', 'KQBML'], // nothing comes over an ace
]);

/** The flops to which the pool folds most, among those that the headline can mean. */
function headlineArchetypeOf({ salient_texture: salient, texture_breakdowns }: PressureRow): string | null {
  if (salient?.dim === 'archetype' || salient?.dim === 'arch_runout') return salient.value.split('@')[0]!;
  const tops = CLASS_TOPS.get(salient?.value ?? '');
  const canBe = (archetype: string) => {
    const { top, shape } = parseBoardArchetype(archetype);
    const canPair = shape[0] === shape[1] || shape[1] === shape[2];
    return (!tops || tops.includes(top)) && (salient?.dim !== 'paired' || canPair);
  };
  return texture_breakdowns.archetype?.find(({ value }) => canBe(value))?.value ?? null;
}

function salientRunoutOf({ salient_texture: salient }: PressureRow): string | null {
  if (salient?.dim === 'runout') return salient.value;
  return salient?.dim === 'arch_runout' ? salient.value.split('@')[1]! : null;
}

/** The headline, its flops in words and at its end, and its rate rounded as it is everywhere. */
function situationOf({ headline, fold }: PressureRow, archetype: string | null): string {
  const told = expandShapeCodes(headline)
    .replace(/\swhen the flop is[^.]*(?=\.)/i, '')
    .replace(/\d+%/, pctLabel(fold));
  const shape = archetype && BOARD_SHAPE_LABELS.get(parseBoardArchetype(archetype).shape);
  return shape ? `${told} Especially on ${shape.replace(/ (?=\d)/g, ', ')} boards.` : told;
}

const DIMENSIONS: { dimension: TextureDimension; kind: string; labelOf: (value: string) => string }[] = [
  { dimension: 'archetype', kind: 'Board archetype', labelOf: describeBoardArchetype },
  {
    dimension: 'runout',
    kind: 'Run-out',
    labelOf: runout => (runout === 'brick' ? 'blank' : RUNOUT_LABELS.get(runout)!),
  },
  { dimension: 'suit', kind: 'Suit', labelOf: suit => textureLabel(suit as FlopTexture) },
];

const breakdownOf = ({ texture_breakdowns, salient_texture: salient }: PressureRow): ReadBreakdown[] =>
  DIMENSIONS.flatMap(({ dimension, kind, labelOf }) => {
    const slices = texture_breakdowns[dimension] ?? [];
    const vals = slices.map(({ value, fold }) => ({
      label: labelOf(value),
      fold,
      raw: value,
      peak: salient?.dim === dimension && salient.value === value,
    }));
    return vals.length > 1 ? [{ kind, vals }] : [];
  });

/** What each step of a line is called. A bet is named by what came before it. */
export function lineVerbs({ player_line, role, pos }: Pick<PressureRow, 'player_line' | 'role' | 'pos'>): string[] {
  let [hasBet, hasChecked] = [false, false];
  return player_line.split('>').map(token => {
    const firstBet = role === 'the raiser' ? 'c-bet' : pos === 'ip' ? 'stab' : 'lead';
    const bet = hasBet ? 'barrel' : hasChecked ? 'stab' : firstBet;
    hasBet ||= /[br]/.test(token);
    hasChecked ||= token === 'x' || token === 'xc';
    return LINE_VERBS.get(token) ?? bet;
  });
}

const LINE_VERBS = new Map([
  ['x', 'check'],
  ['xc', 'check-call'],
  ['xr', 'check-raise'],
  ['c', 'call'],
  ['r', 'raise'],
]);
const SIZE_WORDS = { '33': 'small', '50': 'half', '75': '¾', '100': 'pot', overbet: 'overbet' };

/** "stab half", "check-raise" */
function pressureShortLabel(row: PressureRow): string {
  const verb = lineVerbs(row).at(-1)!;
  return verb.endsWith('raise') ? verb : `${verb} ${SIZE_WORDS[row.lead_size]}`;
}

function pressureFamilyOf({ player_line, facing }: PressureRow): string {
  const earlier = player_line.split('>');
  const last = earlier.pop()!;
  if (earlier.some(token => ['xr', 'r', 'br'].includes(token))) return 'gear-change transition';
  if (last.endsWith('r')) return 'raise';
  if (earlier.length > 0 && earlier.every(token => token === 'x')) return 'delayed stab';
  return facing === 'vs_donk' ? 'lead probe' : 'cbet barrel';
}
