/*
 * Tells what the next street may bring, as one line with the cards to fear and to hope for.
 * Figures on whether the opponent bets again come first; the count of the deck speaks only where
 * there are none. The cards of the look-ahead are attached to either line, but without a line
 * nothing is returned.
 */
import { type CopyPart, copyParts, copyText } from '../copy/copy';
import type { ReadDecision } from '../readDecision';
import type { DeckCounts, LookAhead, NextCardChip } from './nextCards';

/** What comes on the next street. */
export type TurnLine = {
  eyebrow: string;
  parts: CopyPart[];
  sweat: NextCardChip[];
  welcome: NextCardChip[];
  /** Told from the cards alone, for nobody knows what he does there. */
  fromDeck: boolean;
  deck: DeckCounts | null;
};

export function buildTurnLine(decision: ReadDecision, lookAhead: LookAhead | null): TurnLine | null {
  const told = pressureLine(decision) ?? deckLine(decision, lookAhead);
  const { sweat = [], welcome = [], counts: deck = null } = lookAhead ?? {};
  return told && { ...told, sweat, welcome, deck };
}
type Line = Pick<TurnLine, 'eyebrow' | 'parts' | 'fromDeck'>;

/** What follows a call. */
function pressureLine({ facts, seed }: ReadDecision): Line | null {
  const pressure = facts.FUTURE_PRESSURE;
  if (!pressure) return null;
  const eyebrow = copyText('legacy.turn.eyebrow.faced');
  const { to_street: toStreet, villain_bets_again_freq: bets } = pressure;
  const slots = { toStreet, barrelPhrase: barrelPhrase(bets) };
  if (pressure.counterfactual) {
    // An improve share that is not given counts as unknown, not as zero, and gets the plain
    // wording.
    const improves = pressure.equity_improve_share;
    const tail = improves !== undefined && improves < FEW_OUTS ? 'few_outs' : 'plain';
    return { eyebrow, parts: copyParts(`legacy.turn.counterfactual.${tail}`, slots), fromDeck: false };
  }
  const folds = pressure.hero_folds_to_next_barrel;
  // Between the limits, as at 0.5, the hand neither gives up nor stays often enough to say so, and
  // it is worded like a missing figure.
  const how = folds === null ? 'unknown' : folds >= 0.6 ? 'surrender' : folds <= 0.35 ? 'stays' : 'unknown';
  const parts = copyParts(`legacy.turn.barrel.${how}`, slots, { seed, salt: 25 });
  // A branch reached less than a quarter of the time gets a note added, so the line isn't taken
  // for the usual course.
  const isRare = pressure.branch_freq < 0.25;
  return { eyebrow, parts: isRare ? [...parts, ...copyParts('legacy.turn.barrel.rare_note')] : parts, fromDeck: false };
}

const FEW_OUTS = 0.1;

/**
 * The limits are tried from the top down: 0.7 misses 0.85 and gives "far more often than not". All
 * below 0.45 shares the last phrase.
 */
function barrelPhrase(freq: number): string {
  if (freq >= 0.85) return 'almost every time';
  if (freq >= 0.65) return 'far more often than not';
  return freq >= 0.45 ? 'about half the time' : 'a real share of the time';
}

/** Who is ahead can be hurt, and who is behind can be helped. To a fold neither matters. */
function deckLine({ seed, truths, played }: ReadDecision, lookAhead: LookAhead | null): Line | null {
  if (!lookAhead || played.play === 'fold') return null;
  const { counts, sweat, welcome } = lookAhead;
  const { gains, losses, total, best, worst } = counts;
  if (gains + losses === 0 || sweat.length + welcome.length === 0) return null;
  const eyebrow = copyText('outlook.deck_turn_eyebrow');
  // A hand that is behind is told of its gains alone, and needs a best card and at least two
  // gains. Exactly 0.5 counts as ahead.
  if (truths.equity < 0.5) {
    if (!best || gains < 2) return null;
    return { eyebrow, parts: copyParts('outlook.deck_turn.behind', { gains, total, best }), fromDeck: true };
  }
  // As many gains as losses count as favor.
  const isFavor = gains >= losses;
  const stem = isFavor ? 'turn_favor' : 'turn_against';
  const parts = copyParts(
    `outlook.deck_turn.${isFavor ? 'favor' : 'against'}`,
    {
      bestTail: best ? copyText(`outlook.clause.${stem}.best_named`, { best }) : '.',
      worstTail: worst ? copyText(`outlook.clause.${stem}.worst_named`, { worst }) : '.',
    },
    { seed, salt: 22 },
  );
  return { eyebrow, parts, fromDeck: true };
}
