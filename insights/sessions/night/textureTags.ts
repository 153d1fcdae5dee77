import { REGULARS } from '../../opponents/archetype';
import type { AGameDrift } from './aGameDrift';
import type { SessionOpponent } from './opponents';
import type { ArcShape } from './signals';

/** A word or two about what kind of night it was. */
export type TextureTag = { id: string; label: string; dotColor: string };

type Texture = {
  aGameDrift: Pick<AGameDrift, 'tiltSignature' | 'cards'>;
  /** Null where the big blinds have no sum, as in a tournament. */
  arcShape: Pick<ArcShape, 'shape' | 'peakBb' | 'troughBb'> | null;
  opponents: Pick<SessionOpponent, 'hands' | 'archetype'>[];
  tableCount: number | null;
};

type Rule = Omit<TextureTag, 'label'> & { label: (texture: Texture) => string; when: (texture: Texture) => boolean };

const TAGS: Rule[] = [
  { id: 'tilt-prone', label: () => 'Tilt-prone', dotColor: '#E74C3C', when: t => t.aGameDrift.tiltSignature },
  { id: 'high-variance', label: () => 'High variance', dotColor: '#F39C12', when: t => isSwingy(t.arcShape) },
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
  { id: 'reg-battle', label: () => 'Reg battle', dotColor: '#707277', when: t => isRegBattle(t.opponents) },
  {
    id: 'multi-table',
    label: t => `Ran ${t.tableCount} tables deep`,
    dotColor: '#4bde80',
    when: t => (t.tableCount ?? 0) >= 4,
  },
];

/** By the swing that its chart tells. A steady climb goes far, too, but without any luck to speak of. */
const isSwingy = (arc: Texture['arcShape']) =>
  arc !== null && !arc.shape.startsWith('steady') && arc.peakBb - arc.troughBb >= 40;

const MANY_HANDS = 50;

/** Most of those who sat there for long are regulars. */
function isRegBattle(opponents: Texture['opponents']): boolean {
  const settled = opponents.filter(({ hands }) => hands >= MANY_HANDS);
  return settled.filter(({ archetype }) => REGULARS.has(archetype)).length > settled.length / 2;
}

export const textureTagsOf = (texture: Texture): TextureTag[] =>
  TAGS.filter(({ when }) => when(texture)).map(({ id, label, dotColor }) => ({
    id,
    label: label(texture),
    dotColor,
  }));
