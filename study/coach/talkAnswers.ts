/*
 * Turns a talk that isn't about a certain hand into the text of its answer. The talk is a union
 * told apart by which key it has, and the first key found picks the branch: a question back, a
 * fixed sentence, explanations of terms, or a verdict on figures. Explanations and verdicts share
 * the same labels and averages, and a figure named without a value falls back from the verdict to
 * the explanation. The state is constant tables alone, so an answer depends on nothing but the
 * talk.
 */
import { roundTo } from '../../figures/rounding';
import { ARCHETYPE_DESCRIPTIONS } from '../../insights/opponents/archetype';
import { PLAYERS_IN_GENERAL, type PopulationStat, sideOfPlayer } from '../../insights/opponents/population';
import { STAT_DISPLAY_RANGES } from '../../insights/opponents/statThresholds';
import { askBack } from '../../words/askBack';
import { capitalized } from '../../words/forms';
import { GLOSSARY } from '../glossary/glossary';
import { OWN_WORDS } from './question/ownWords';
import type { Courtesy, Figure, HandMatter, Talk, Term } from './question/talk';

/** The answer to what needs no hand. */
export function talkAnswer(talk: Exclude<Talk, { ofHand: HandMatter }>): string {
  if ('mayMean' in talk) return askBack(talk.mayMean.map(({ words }) => words));
  if ('courtesy' in talk) return COURTESIES[talk.courtesy];
  if ('ofWhichHand' in talk) return NAME_THE_HAND;
  if ('terms' in talk) return talk.terms.map(meaningOf).join('\n\n');
  // Only a talk with figures is left here, which the compiler proves by narrowing. A new kind of
  // talk needs its own branch above.
  return verdictOnFigures(talk.figures);
}

const NAME_THE_HAND =
  'Which hand do you mean? Name the whole of it, for instance: "And with AQ suited?" or "And with a flush draw?"';

const COURTESIES: Record<Courtesy, string> = {
  thanks: "You're welcome.",
  greeting: 'Hello! What do you want to know of this hand?',
  farewell: 'See you at the tables.',
  help: 'I read the solve of this hand. Ask me what to do with your hand or any other, what a play wins, how your opponent plays and what he can hold, or what a bet needs to pay for itself.',
  agreement: 'All right. What else do you want to know of this hand?',
  foreign: 'I understand only English.',
};

function meaningOf(term: Term): string {
  if ('stat' in term)
    return `**${labelOf(term.stat)}.** ${COUNTS[term.stat]} Players in general have ${averageWords(term.stat)}.`;
  if ('word' in term) return `**${capitalized(term.word)}.** ${OWN_WORDS[term.word]}`;
  if ('player' in term) return `**${term.player}.** ${ARCHETYPE_DESCRIPTIONS[term.player]}.`;
  // Each slug must be a key of the glossary: for an unknown one `get` gives undefined, and taking
  // it apart throws.
  const { name, definition } = GLOSSARY.get(term.slug)!;
  return `**${name}.** ${definition}`;
}

/** What the statistics count, which the glossary doesn't tell. */
const COUNTS: Record<PopulationStat, string> = {
  vpip_pct: 'How many hands a player plays by choice, with a call or a raise. A blind alone counts for nothing.',
  pfr_pct: 'How many hands a player raises before the flop.',
  gap: 'How many hands a player plays without a raise: his VPIP less his PFR.',
  three_bet_pct: 'How often a player raises again behind an open.',
  fold_to_3bet_pct: 'How often a player folds when his open is raised.',
  cbet_flop_pct: 'How often a player who raised before the flop goes on with a bet there.',
  fold_to_cbet_pct: 'How often a player folds on the flop to a bet of who raised before it.',
  steal_pct: 'How often a player opens from the CO, the BTN or the SB when everybody before him has folded.',
  fold_to_steal_pct: 'How often a player folds a blind to an open.',
  wtsd_pct: 'How often a player who has seen the flop goes to the showdown.',
  wsd_pct: 'How often a player wins at the showdown.',
  wwsf_pct: 'How often a player who has seen the flop wins the pot.',
  aggression_factor: 'How many bets and raises a player makes for each call after the flop.',
};

/**
 * Each stat that can be asked for needs an entry in the display ranges, or reading its label
 * throws.
 */
const labelOf = (asked: PopulationStat) => Object.values(STAT_DISPLAY_RANGES).find(({ stat }) => stat === asked)!.label;
/**
 * The aggression factor is a ratio of plays and not a share of hands, so it alone goes without a
 * percent sign.
 */
const figureWords = (stat: PopulationStat, value: number) =>
  stat === 'aggression_factor' ? `${roundTo(value, 1)}` : `${roundTo(value, 1)}%`;
const averageWords = (stat: PopulationStat) => figureWords(stat, PLAYERS_IN_GENERAL.stats![stat].avg);

/** "Is 24/18 good?" */
function verdictOnFigures(figures: readonly Figure[]): string {
  // A VPIP of 24 and a PFR of 18 become `vpip_pct: 24` and `pfr_pct: 18` in one record, so that
  // they can be judged like a player's statistics. A stat told twice keeps its last value.
  const player = { total_hands: 1, ...Object.fromEntries(figures.map(({ stat, value }) => [stat, value])) };
  const sideOf = (stat: PopulationStat) => sideOfPlayer(player, stat, PLAYERS_IN_GENERAL);
  // Read by place: VPIP has to come first and PFR second. With 24 and 18 the gap is 6; with a
  // single figure `pfr` is undefined and no gap is added.
  const [vpip, pfr] = figures;
  // Each may be usual, and what lies between them not.
  const gap = pfr && sideOf('gap') !== 'normal' ? [{ stat: 'gap' as const, value: vpip!.value! - pfr.value! }] : [];
  // A null value means that the stat was named without a number, so there is nothing to judge and
  // its meaning is told instead.
  return [...figures, ...gap]
    .map(({ stat, value }) =>
      value === null
        ? meaningOf({ stat })
        : `A ${labelOf(stat)} of ${figureWords(stat, value)} is **${sideOf(stat)}**: players in general have ${averageWords(stat)}.`,
    )
    .join(' ');
}
