import { readGame, readQuestion } from './game';
import { mendSteps } from './mendSteps';
import { readSteps } from './readSteps';
import { SEAT, UNKNOWN_SEAT } from './seatWords';
import { spellOut } from './shorthand';
import type { ToldHand } from './toldHand';
import { withoutTypos } from './typos';

/** Reads a description with all that was added to it later, which counts more. */
export function readDescription(description: string): ToldHand {
  const [text = '', ...additions] = spellOut(withoutTypos(inPlainLetters(description.slice(0, LONGEST)))).split(
    ADDITION,
  );
  // "2/5" is an answer to the question for the blinds.
  const answers = additions.map(addition => addition.replace(/^(?=\s*\$?[\d.]+ ?[/-] ?\$?[\d.]+\s*$)/, 'blinds '));
  const [unknownSeat = null] = UNKNOWN_SEAT.exec(text) ?? [];
  // "The CO" answers which seat "BB2" is.
  const seat = unknownSeat && answers.find(answer => ONLY_SEAT.test(answer));
  if (unknownSeat && !seat) return { ...answers.map(readPart).reduce(amended, readPart(text)), unknownSeat };
  const others = answers.filter(answer => answer !== seat);
  return others.map(readPart).reduce(amended, readPart(seat ? text.replaceAll(unknownSeat, seat.trim()) : text));
}

const ONLY_SEAT = new RegExp(`^\\s*(?:(?:it|he)(?:['’]s| is| was)? +)?(?:(?:the|in|on) +)*${SEAT}\\W*$`, 'i');

/** Nobody tells a hand at such length, and reading takes its time. */
const LONGEST = 10_000;

/** What the screens put between a description and its mending, and before the text of pictures. */
const ADDITION = /\n\s*(?:Correction|Additional info):\s*/i;
const HEADINGS = /^Screenshots? (?:\d+ of \d+ )?from the same hand:$/gim;

function readPart(description: string): ToldHand {
  const part = readAround(readQuestion(description));
  if (!part.hasQuestion || part.cards.size > 0) return part;
  const asked = readAround(readQuestion(description, true));
  // "Can I call with KJo? UTG shoved 15bb": the play is told beside the question, which only names the cards.
  return part.steps.length > 0 && asked.cards.size > 0 ? { ...part, cards: asked.cards } : asked;
}

function readAround(question: ReturnType<typeof readQuestion>): ToldHand {
  const { game, text } = readGame(question.text);
  const isFlushDraw = FLUSH_DRAW.test(text);
  return { game, hasQuestion: question.hasQuestion, hasFlushDraw: isFlushDraw, unknownSeat: null, ...readSteps(text) };
}

const FLUSH_DRAW = /(?<!back-?door |bd |no |his |missed )(?:flush draw|\bn?fd\b)/i;

/** "♠" is an s, and "½" is two figures. */
function inPlainLetters(text: string): string {
  const plain = text.replace(HEADINGS, '').replace(/[\ufe0e\ufe0f]/g, '');
  return plain.replace(/[♠♤♥♡♦♢♣♧½⅓⅔¼¾×–—’]/g, sign => SIGNS[sign]!);
}

const SIGNS: Record<string, string> = {
  '♠': 's',
  '♤': 's',
  '♥': 'h',
  '♡': 'h',
  '♦': 'd',
  '♢': 'd',
  '♣': 'c',
  '♧': 'c',
  '½': '1/2',
  '⅓': '1/3',
  '⅔': '2/3',
  '¼': '1/4',
  '¾': '3/4',
  '×': 'x',
  '–': '-',
  '—': ', ',
  '’': "'",
};

function amended(told: ToldHand, more: ToldHand): ToldHand {
  const { stacks, ...game } = more.game;
  const given = Object.fromEntries(Object.entries(game).filter(([, value]) => value !== null));
  const { steps, streets, cards, seats } = mendSteps(told, more);
  const unnamed = Object.values(more.unnamed).some(Boolean) ? more.unnamed : told.unnamed;
  return {
    game: {
      ...told.game,
      ...given,
      speaksMoney: told.game.speaksMoney || game.speaksMoney,
      stacks: { ...told.game.stacks, ...stacks },
    },
    steps,
    streets: {
      ...streets,
      ...Object.fromEntries(Object.entries(more.streets).filter(([, told]) => told.cards.length > 0)),
    },
    namesStreet: told.namesStreet || more.namesStreet,
    unnamed,
    cards: new Map([...cards, ...more.cards]),
    seats: { ...seats, ...more.seats },
    winner: more.winner ?? told.winner,
    hasQuestion: told.hasQuestion || more.hasQuestion,
    hasFlushDraw: told.hasFlushDraw || more.hasFlushDraw,
    unknownSeat: null,
  };
}
