/*
 * Turns the figures of one night into a few coloured tags. textureTagsOf asks each rule in TAGS
 * about the same Texture and keeps those that hold, so several tags can come out or none, in the
 * order of the table. Labels are functions because one of them names the table count, and they are
 * called only for rules that held.
 */
import { RECREATIONALS } from '../../opponents/archetype';
import type { SessionOpponent } from './opponents';

/** A word or two about what kind of night it was. */
export type TextureTag = { id: string; label: string; dotColor: string };

type Texture = {
  tiltSignature: boolean;
  /** In big blinds. */
  peakToTrough: number;
  threeBetPct: number;
  threeBetBaseline: number | null;
  opponents: Pick<SessionOpponent, 'hands' | 'archetype'>[];
  tableCount: number | null;
};

type Rule = Omit<TextureTag, 'label'> & { label: (texture: Texture) => string; when: (texture: Texture) => boolean };

const TAGS: Rule[] = [
  { id: 'tilt-prone', label: () => 'Tilt-prone', dotColor: '#E74C3C', when: t => t.tiltSignature },
  { id: 'high-variance', label: () => 'High variance', dotColor: '#F39C12', when: t => t.peakToTrough >= 40 },
  {
    id: 'three-bet-heavy',
    label: () => '3-bet heavy',
    dotColor: '#EE7B30',
    // Strictly more than two points above the baseline: with 8 as usual, 10 gives no tag and 10.5
    // does. Null means nothing to compare with, so no tag.
    when: t => t.threeBetBaseline !== null && t.threeBetPct > t.threeBetBaseline + 2,
  },
  { id: 'reg-battle', label: () => 'Reg battle', dotColor: '#707277', when: t => isRegBattle(t.opponents) },
  {
    id: 'multi-table',
    label: t => `Ran ${t.tableCount} tables deep`,
    dotColor: '#4bde80',
    // A null count is taken as 0 and fails, which keeps "null" out of the label.
    when: t => (t.tableCount ?? 0) >= 4,
  },
];

const MANY_HANDS = 50;

/** Somebody sat there for long, and isn't known for weak play. */
const isRegBattle = (opponents: Texture['opponents']) =>
  opponents.some(({ hands, archetype }) => hands >= MANY_HANDS && !RECREATIONALS.has(archetype));

export const textureTagsOf = (texture: Texture): TextureTag[] =>
  TAGS.filter(({ when }) => when(texture)).map(({ id, label, dotColor }) => ({
    id,
    label: label(texture),
    dotColor,
  }));
