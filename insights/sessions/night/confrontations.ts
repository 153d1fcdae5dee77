import { VOV_ACTION } from '../../../classification/dimensions';
import { spotTypeId, THREE_BET_SPOTS } from '../../../classification/spotIds';
import { groupBy } from '../../../figures/groupBy';
import { pluralS } from '../../../words/forms';

/** How the hero and an opponent raised each other before the flop. */
export type Confrontation = ConfrontationCounts & { narrative: string | null };

export type ConfrontationCounts = {
  /** The opponent 3-bet the hero's open, and the hero folded, called or raised again. */
  threeBetYou: number;
  youFolded: number;
  youCalled: number;
  you4Bet: number;
  youThreeBetHim: number;
  /** The opponent went all-in. */
  shovedYou: number;
  youFoldedShove: number;
  youCalledShove: number;
  /** The hero went all-in over a raise of his. */
  youReshovedHim: number;
};

/** A decision before the flop, with the numbers that the classification gives it. */
export type PreflopDecision = {
  handId: number;
  name: string;
  isHero: 0 | 1;
  position: number;
  /** The position of the player whom the decision is about. */
  versus: number | null;
  spotType: number;
  isFacingAllIn: 0 | 1;
  action: number;
};

const { FOLD, CALL, RAISE, JAM } = VOV_ACTION;
const FACING_THREE_BET = spotTypeId('PREFLOP_FACE_3BET');

/** By the opponents' names. `decisions` are those of everybody, a hand's together. */
export function countConfrontations(decisions: PreflopDecision[]): Map<string, ConfrontationCounts> {
  const found = new Map<string, ConfrontationCounts>();
  for (const hand of groupBy(decisions, ({ handId }) => handId).values()) {
    for (const [name, counts] of countHand(hand)) {
      const total = found.get(name) ?? { ...NONE };
      for (const key of COUNTS) total[key] += counts[key];
      found.set(name, total);
    }
  }
  return found;
}

const NONE: ConfrontationCounts = {
  threeBetYou: 0,
  youFolded: 0,
  youCalled: 0,
  you4Bet: 0,
  youThreeBetHim: 0,
  shovedYou: 0,
  youFoldedShove: 0,
  youCalledShove: 0,
  youReshovedHim: 0,
};
const COUNTS = Object.keys(NONE) as (keyof ConfrontationCounts)[];

/** 3-bets count for each decision of the hero, all-ins once a hand. */
function countHand(hand: PreflopDecision[]): Map<string, ConfrontationCounts> {
  const found = new Map<string, ConfrontationCounts>();
  const others = hand.filter(({ isHero, name }) => !isHero && name.trim() !== '');
  for (const hero of hand.filter(({ isHero }) => isHero)) {
    const opponents = groupBy(
      others.filter(({ position }) => position === hero.versus),
      ({ name }) => name,
    );
    for (const [name, decisions] of opponents) {
      const has = (...actions: number[]) => decisions.some(({ action }) => actions.includes(action));
      const counts = found.get(name) ?? { ...NONE };
      const raises = hero.action === RAISE || hero.action === JAM;

      if (hero.spotType === FACING_THREE_BET && has(RAISE, JAM)) {
        if (hero.action === FOLD) counts.youFolded++;
        if (hero.action === CALL) counts.youCalled++;
        if (raises) counts.you4Bet++;
        counts.threeBetYou = counts.youFolded + counts.youCalled + counts.you4Bet;
      }
      if (THREE_BET_SPOTS.includes(hero.spotType) && raises) counts.youThreeBetHim++;
      if (hero.isFacingAllIn && has(JAM)) {
        counts.shovedYou = 1;
        if (hero.action === FOLD) counts.youFoldedShove = 1;
        if (hero.action === CALL) counts.youCalledShove = 1;
      }
      if (hero.action === JAM && has(RAISE)) counts.youReshovedHim = 1;
      if (COUNTS.some(key => counts[key] > 0)) found.set(name, counts);
    }
  }
  return found;
}

/** The most telling of them in a few words. Once is chance, so it takes two. */
export function narrateConfrontation(c: ConfrontationCounts): string | null {
  if (c.shovedYou >= 2) return `shoved on you ${c.shovedYou}×${answerToShoves(c)}`;
  if (c.youReshovedHim >= 2) return `you re-shoved on him ${c.youReshovedHim}×`;
  if (c.threeBetYou >= 2) return `3-bet you ${c.threeBetYou}×, ${answerToThreeBets(c)}`;
  return c.youThreeBetHim >= 2 ? `you 3-bet him ${c.youThreeBetHim}×` : null;
}

function answerToShoves({ shovedYou, youFoldedShove, youCalledShove }: ConfrontationCounts): string {
  if (youFoldedShove === shovedYou) return ', you folded every one';
  if (youCalledShove === shovedYou) return ', you called every one';
  return youCalledShove > 0 ? `, you called ${youCalledShove}` : '';
}

function answerToThreeBets({ threeBetYou, youFolded, youCalled, you4Bet }: ConfrontationCounts): string {
  if (you4Bet > 0) return `you 4-bet back ${you4Bet}`;
  if (youFolded === threeBetYou) return 'you folded every one';
  if (youCalled === threeBetYou) return 'you called every one';
  return `${youFolded} fold${pluralS(youFolded)} / ${youCalled} call${pluralS(youCalled)}`;
}
