import type { Rate } from '../findings/difference';
import { insightScore, pctText } from '../findings/finding';
import type { ActionShares } from '../patternsContext';
import type { PatternEvalContext } from './patternRule';
import type { SpotProfile } from './spotProfiles';

/** When a pattern holds and how much it matters. It is the same for whomever it is told of. */
export type RuleLogic = {
  condition: (context: PatternEvalContext) => boolean;
  score: (context: PatternEvalContext) => number;
  /** What he must do unlike the others, where the text says that he does. */
  asks?: Asked[] | ((own: PatternEvalContext) => Asked[]);
  /** How often he folds, where the pattern is about a part of its spots. */
  foldPct?: (context: PatternEvalContext) => number;
  /** Figures for the texts, besides the rates of the profiles. */
  words?: (context: PatternEvalContext) => Record<string, number | string>;
  /** The place of the text that fits, when there are several. */
  textIndex?: (context: PatternEvalContext) => number;
  /** The pots that the pattern is about, by their label. All when left out. */
  pots?: RegExp;
};

/** A rate of a profile by the profile's alias, as in "cbet.checkPct". */
export type RateName = `${string}.${keyof ActionShares}`;

/** He does this more than the others, or less, in all of these places together. */
export type Asked = { side: 'high' | 'low'; of: RateName[] };
export const more = (...of: RateName[]): Asked => ({ side: 'high', of });
export const less = (...of: RateName[]): Asked => ({ side: 'low', of });

export function findRate(name: RateName, context: PatternEvalContext): Rate | null {
  const profile = context.profiles[name.split('.')[0]!];
  return profile ? { pct: rateOf(context, name), opps: profile.opps } : null;
}

/** Fails when the profile is missing, and with it the rule. */
export function rateOf({ profiles }: PatternEvalContext, name: RateName): number {
  const [alias, rate] = name.split('.') as [string, keyof ActionShares];
  return profiles[alias]![rate];
}

/** The rates of all profiles by their names. */
export const ratesOf = ({ profiles }: PatternEvalContext): Record<string, number> =>
  Object.fromEntries(
    Object.entries(profiles).flatMap(([alias, profile]) => RATES.map(rate => [`${alias}.${rate}`, profile[rate]])),
  );

const RATES = ['foldPct', 'callPct', 'checkPct', 'betPct', 'raisePct', 'betRaisePct'] satisfies (keyof ActionShares)[];

/** The fewest decisions in any of these. */
export const leastOpps = (...parts: { opps: number }[]) => Math.min(...parts.map(({ opps }) => opps));

export const profilesOf = ({ profiles }: PatternEvalContext, ...aliases: string[]): SpotProfile[] =>
  aliases.map(alias => profiles[alias]!);

/** He does one thing often, and then another: each rate has its least percentage. */
export function chain(street: string, least: Record<RateName, number>, factor = 1): RuleLogic {
  const links = Object.entries(least) as [RateName, number][];
  const aliases = links.map(([name]) => name.split('.')[0]!);
  return {
    condition: context => links.every(([name, pct]) => rateOf(context, name) >= pct),
    score: context => {
      const share = links.reduce((product, [name]) => (product * rateOf(context, name)) / 100, 1);
      return insightScore(share, leastOpps(...profilesOf(context, ...aliases)), street) * factor;
    },
  };
}

/** As in "62% F / 58% R". The aliases begin with their streets. */
export const ratesByStreet = (rates: (readonly [alias: string, pct: number])[]) =>
  rates.map(([alias, pct]) => `${pctText(pct)} ${alias.charAt(0).toUpperCase()}`).join(' / ');

/** "flopCR" is "flop". */
export const streetWord = (alias: string) => alias.replace('CR', '');
