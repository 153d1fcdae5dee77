import type { AGameDrift } from './aGameDrift';

/** A word or two about what kind of night it was. */
export type TextureTag = { id: string; label: string; dotColor: string };

type Texture = {
  aGameDrift: Pick<AGameDrift, 'tiltSignature' | 'cards'>;
  /** How far the night went both ways, in big blinds. */
  swingBb: number;
  /** Somebody sat there for many hands. */
  regBattle: boolean;
  tableCount: number | null;
};

type Rule = Omit<TextureTag, 'label'> & { label: (texture: Texture) => string; when: (texture: Texture) => boolean };

const TAGS: Rule[] = [
  { id: 'tilt-prone', label: () => 'Tilt-prone', dotColor: '#E74C3C', when: t => t.aGameDrift.tiltSignature },
  { id: 'high-variance', label: () => 'High variance', dotColor: '#F39C12', when: t => t.swingBb >= 40 },
  {
    id: 'three-bet-heavy',
    label: () => '3-bet heavy',
    dotColor: '#EE7B30',
    when: t =>
      t.aGameDrift.cards.some(
        ({ stat, tone, sessionValue, baselineValue }) =>
          stat === '3-Bet' && tone === 'warn' && sessionValue > baselineValue,
      ),
  },
  { id: 'reg-battle', label: () => 'Reg battle', dotColor: '#707277', when: t => t.regBattle },
  {
    id: 'multi-table',
    label: t => `Ran ${t.tableCount} tables deep`,
    dotColor: '#4bde80',
    when: t => (t.tableCount ?? 0) >= 4,
  },
];

export const textureTagsOf = (texture: Texture): TextureTag[] =>
  TAGS.filter(({ when }) => when(texture)).map(({ id, label, dotColor }) => ({
    id,
    label: label(texture),
    dotColor,
  }));
