/*
 * Tells in words how a hand came to the player's decision. A finished hand gets a fixed line, a
 * hand in play tells the villain's last step, and other spots get an opening followed by their
 * action rows as clauses. Wordings are picked by a seed from the spot's id, so they vary between
 * spots yet stay the same for each one. The texts carry a marker for the hero's cards, which told
 * replaces at the end with the cards themselves.
 */
import { amountText } from '../../../drills/actionTexts';
import type { DrillSpot } from '../../../drills/drillSpot';
import { preflopSizesOf } from '../../../drills/preflopSizes';
import { preflopOpenerOf, startStackOf } from '../../../drills/seats';
import { SPOT_STREETS, spotStreetOf } from '../../../drills/spotPlay';
import { buildSpotActionRows, type SpotLineRow } from '../../../drills/spotRows';
import type { BettingStreet } from '../../../handHistory/handRecord';
import { capitalized } from '../../../words/forms';

/** How the hand came to the player, and what he is asked. */
export type SpotStory = {
  /** Text, and in between the hero's cards. */
  parts: (string | string[])[];
  /**
   * The pot and the question, kept apart from the text, so that a change in the pot alone doesn't
   * make another story.
   */
  tail: string;
  /** Another text is another story. */
  text: string;
};

/** What the openings below are told with. Sizes and stacks are in big blinds. */
type Facts = { where: string; hero: string; villain: string; stack: string; open: string; threeBet: string };
/**
 * The opening is always told, then at most one of the two others, by who raised first. A telling
 * that lacks them says nothing about the preflop action.
 */
type Telling = {
  opening: (facts: Facts) => string;
  /** Who raised first. */
  heroOpened?: (facts: Facts) => string;
  villainOpened?: (facts: Facts) => string;
};

/**
 * Stands in the texts for the hero's cards. It has to appear literally, since told splits the text
 * at it.
 */
const CARDS = '{cards}';
const PREFLOP_OPENINGS = [`You pick up ${CARDS}`, `You look down at ${CARDS}`, `You are dealt ${CARDS}`];
/**
 * Each piece ends with a space because the pieces are joined without a separator.
 */
const TELLINGS: Record<'srp' | '3bp' | '4bp', Telling[]> = {
  srp: [
    {
      opening: ({ where }) => `You pick up ${CARDS} ${where}. `,
      heroOpened: ({ open, villain }) => `You open to ${open}BB, ${villain} calls. `,
      villainOpened: ({ open, villain }) => `${villain} opens to ${open}BB, you call. `,
    },
    {
      opening: ({ stack }) => `Holding ${CARDS} at ${stack}BB effective. `,
      heroOpened: ({ open, hero, villain }) => `You raise to ${open}BB from ${hero}, ${villain} defends. `,
      villainOpened: ({ open, hero, villain }) => `${villain} opens ${open}BB, you flat from ${hero}. `,
    },
    {
      opening: ({ stack }) => `${stack}BB deep with ${CARDS}. `,
      heroOpened: ({ open, villain }) => `Your ${open}BB open gets called by ${villain}. `,
      villainOpened: ({ open, villain }) => `You call ${villain}'s ${open}BB open. `,
    },
  ],
  '3bp': [
    {
      opening: () => `You look down at ${CARDS} in a 3-bet pot. `,
      heroOpened: ({ open, threeBet, villain }) =>
        `You opened ${open}BB, ${villain} 3-bet to ${threeBet}BB, you called. `,
      villainOpened: ({ threeBet, villain }) => `${villain} opened, you 3-bet to ${threeBet}BB and got called. `,
    },
    { opening: ({ stack, where }) => `3-bet pot at ${stack}BB effective. You're holding ${CARDS} ${where}. ` },
  ],
  '4bp': [{ opening: ({ stack, where }) => `4-bet pot ${where}. ${CARDS} at ${stack}BB effective. ` }],
};
const POTS = [
  (pot: string) => `${pot}BB in the pot. `,
  (pot: string) => `Pot is ${pot}BB. `,
  (pot: string) => `${pot}BB to play for. `,
];
const QUESTIONS = ["What's your play?", "What's your move?", 'How do you proceed?', 'What do you do here?'];

/** A spot reads the same each time that it is shown. */
export function spotStory(spot: DrillSpot): SpotStory {
  // Comes before the live step, so a finished hand never asks for a move.
  if (spot.terminal) return told('Hand complete.', '', spot);
  // A missing pot is told as 0 in a hand being played and as 6.5 elsewhere.
  const pot = amountText(spot.potBB ?? (spot.decisionStep ? 0 : 6.5));
  if (spot.decisionStep) return told(liveStep(spot), `${pot}BB in the pot. What's your move?`, spot);

  // Adds the codes of the id's first two characters: "ab" gives 97 + 98 = 195, so entry 0 of three
  // texts and entry 3 of four. Past the end of a short id charCodeAt gives NaN, which counts as 0.
  const seed = [0, 1].reduce((sum, place) => sum + (spot._id.charCodeAt(place) || 0), 0);
  // The remainder stays within the list, so the assertion holds for every list that isn't empty.
  const oneOf = <Text>(texts: readonly Text[]) => texts[seed % texts.length]!;
  const rows = buildSpotActionRows(spot);
  const history =
    spot.street === 'PREFLOP'
      ? preflopOpening(spot, oneOf) + narratePreflopLine(rows)
      : postflopOpening(spot, oneOf) + postflopLine(rows, spotStreetOf(spot));
  return told(history, oneOf(POTS)(pot) + oneOf(QUESTIONS), spot);
}

function told(text: string, tail: string, { heroCards = '' }: DrillSpot): SpotStory {
  // Cuts "AhKd" into "Ah" and "Kd".
  const cards = heroCards.match(/../g) ?? [];
  // The cards go in before every piece but the first: "You pick up ", the two cards, " on the
  // button. ". Without exactly two cards the marker just disappears. Empty pieces, as when the
  // text starts with the marker, are dropped.
  const parts = text
    .split(CARDS)
    .flatMap((part, place) => (place > 0 && cards.length === 2 ? [cards, part] : part))
    .filter(part => part !== '');
  return { parts, tail, text };
}

type OneOf = <Text>(texts: readonly Text[]) => Text;

function preflopOpening(spot: DrillSpot, oneOf: OneOf): string {
  const { where, stack } = factsOf(spot);
  // A stack of 100 is taken as the usual one and not mentioned.
  return `${oneOf(PREFLOP_OPENINGS)} ${where}${stack === '100' ? '' : ` at ${stack}BB effective`}. `;
}

function postflopOpening(spot: DrillSpot, oneOf: OneOf): string {
  const facts = factsOf(spot);
  const sizes = preflopSizesOf(spot);
  // Without known sizes no telling can be filled in, so a neutral sentence gives only seat and
  // stack.
  if (!sizes) return `You have ${CARDS} ${facts.where} at ${facts.stack}BB effective. `;
  const { opening, heroOpened, villainOpened } = oneOf(TELLINGS[sizes.type]);
  const isOpener = preflopOpenerOf(spot.heroPosition ?? '', spot.villainPosition ?? '') === spot.heroPosition;
  // A telling without the matching line adds an empty string.
  return opening(facts) + ((isOpener ? heroOpened : villainOpened)?.(facts) ?? '');
}

function factsOf(spot: DrillSpot): Facts {
  const { heroPosition, villainPosition } = spot;
  // Without sizes the open would read "undefined", so only texts that don't name it may be used
  // then; both openings keep to this.
  const sizes = preflopSizesOf(spot);
  const hero = displaySeat(heroPosition ?? 'Hero');
  // "on the button" for BTN or BU, "in the BB" for most others, and a UTG seat stands bare, as
  // "UTG+1".
  return {
    where: /^(BTN|BU)$/.test(hero) ? 'on the button' : hero.startsWith('UTG') ? hero : `in the ${hero}`,
    hero,
    villain: displaySeat(villainPosition ?? 'Villain'),
    stack: String(Math.round(startStackOf(spot))),
    open: String(sizes?.openSize),
    threeBet: String(sizes && 'threeBetSize' in sizes ? sizes.threeBetSize : ''),
  };
}

/**
 * Matches UTG1 in upper or lower case; other seats pass through unchanged.
 */
export const displaySeat = (seat: string) => (seat.toUpperCase() === 'UTG1' ? 'UTG+1' : seat);

/** The first raise opens. The last of these also stands for all further ones. */
const RAISE_VERBS = {
  hero: ['open to', '3-bet to', '4-bet to', '5-bet to'],
  other: ['opens to', '3-bets to', '4-bets to', '5-bets to'],
};
/**
 * Actions without an entry here are told by their own name in lower case.
 */
const VERBS: Record<string, { hero: string; other: string }> = {
  Call: { hero: 'call', other: 'calls' },
  Check: { hero: 'check', other: 'checks' },
  Bet: { hero: 'bet', other: 'bets' },
  Raise: { hero: 'raise to', other: 'raises to' },
  'All-In': { hero: 'jam for', other: 'jams for' },
};

/** "BTN opens to 2.5BB and it folds to you. " */
export function narratePreflopLine(rows: readonly SpotLineRow[]): string {
  // Posted blinds aren't told and don't count as actions.
  const played = rows.filter(({ isBlind }) => !isBlind);
  const clauses: string[] = [];
  let raises = 0;
  for (const row of played) {
    if (row.isFold) continue;
    // "Raise", "Bet" and the likes of "3-Bet" move the count of raises on. An "All-In" doesn't,
    // and takes its verb from VERBS.
    const isRaise = /^(Raise|Bet|\d-Bet)$/.test(row.action);
    const verbs = RAISE_VERBS[row.isHero ? 'hero' : 'other'];
    // The count runs across all players: a BTN raise to 2.5 and the hero's raise to 9 give "BTN
    // opens to 2.5BB, you 3-bet to 9BB". From the fourth raise on the last verb is used.
    clauses.push(clauseOf(row, isRaise ? verbs[Math.min(raises, verbs.length - 1)] : undefined));
    if (isRaise) raises++;
  }
  // Only the last action matters here: folds between other actions are skipped silently.
  const isFoldedToHero = played.at(-1)?.isFold ?? false;
  if (clauses.length === 0) return isFoldedToHero ? 'It folds to you. ' : 'You act first. ';
  return `${capitalized(clauses.join(', '))}${isFoldedToHero ? ' and it folds to you' : ''}. `;
}

/** Earlier streets are named: "Flop: BB checks, you bet 2BB, BB calls. BB checks. " */
const postflopLine = (rows: readonly SpotLineRow[], current: BettingStreet) =>
  SPOT_STREETS.slice(1)
    .map(street => {
      // Without a raise verb each row takes its own from VERBS, so raises here are told as "raises
      // to" and not counted.
      const clauses = rows.filter(row => row.street === street && !row.isFold).map(row => clauseOf(row));
      // A street without a told action leaves no trace, not even its name.
      if (clauses.length === 0) return '';
      return street === current
        ? `${capitalized(clauses.join(', '))}. `
        : `${capitalized(street)}: ${clauses.join(', ')}. `;
    })
    .join('');

function clauseOf({ position, action, amount, isHero }: SpotLineRow, raiseVerb?: string): string {
  const verb = raiseVerb ?? VERBS[action]?.[isHero ? 'hero' : 'other'] ?? action.toLowerCase();
  // Without an amount only the first word is kept, so "raises to" becomes "raises" and no "to" is
  // left hanging.
  const told = amount ? `${verb} ${amount.replace(/bb$/i, 'BB')}` : verb.split(' ')[0];
  return `${isHero ? 'you' : displaySeat(position)} ${told}`;
}

/** What the villain has just done in a hand that is being played. */
function liveStep({ street, villainPosition, lastVillainStep: step }: DrillSpot): string {
  const shown = (street ?? step?.street ?? '').toLowerCase();
  // A step from another street is old news, and the text then says "Action on you". If the spot
  // names no street, the step's own street is shown and it always fits.
  const isOfStreet = step && (!street || step.street.toLowerCase() === shown);
  return `${capitalized(shown)}: ${isOfStreet ? villainStep(displaySeat(villainPosition ?? 'Villain'), step) : 'Action on you. '}`;
}

function villainStep(villain: string, { type, bb }: NonNullable<DrillSpot['lastVillainStep']>): string {
  // A check has no amount to tell. Of the other types, all but a bet are told as a raise.
  if (type === 'check') return `${villain} checks. `;
  return `${villain} ${type === 'bet' ? 'bets' : 'raises to'} ${amountText(bb)}BB. `;
}
