import { formatPctShort as pct } from '../../../poker/numberFormats';
import type { NodeRead } from '../../../readWorker/ranges/nodeRead';

type Curves = NonNullable<NodeRead['equityCurves']>;

export const STRIP = { width: 320, height: 120, left: 26, top: 8, plotWidth: 288, plotHeight: 94 };

/** Both ranges from their best hand to their worst, as the points of a line. */
export const curvePoints = (points: Curves['hero']) =>
  points
    .map(({ eq }, place) => {
      const x = STRIP.left + ((place + 0.5) / points.length) * STRIP.plotWidth;
      return `${x.toFixed(1)},${heightAt(eq).toFixed(1)}`;
    })
    .join(' ');
export const heightAt = (equity: number) => STRIP.top + (1 - equity) * STRIP.plotHeight;

/** "The top 62% of BTN's range is a favourite against BB's range." */
export function favouriteSentence({ hero }: Curves, seat: string, villainSeat: string): string {
  const place = hero.findIndex(({ eq }) => eq < 0.5);
  const share = place / hero.length;
  if (place < 0) return `Every ${seat} hand is a favourite against ${villainSeat}'s range.`;
  if (share <= 0.02) return `No ${seat} hand is a favourite against ${villainSeat}'s range.`;
  return `The top ${pct(share)} of ${seat}'s range is a favourite against ${villainSeat}'s range.`;
}

/** "BTN is ahead through 74% of the ranking." */
export function leadSentence({ hero, villain }: Curves, seat: string, villainSeat: string): string {
  const ahead = hero.filter(({ eq }, place) => eq > (villain[place]?.eq ?? 0)).length;
  const share = ahead / Math.max(1, hero.length);
  if (share >= 0.99) return `${seat} is ahead at every point of the ranking.`;
  if (share <= 0.01) return `${villainSeat} is ahead at every point of the ranking.`;
  return `${seat} is ahead through ${pct(share)} of the ranking.`;
}
