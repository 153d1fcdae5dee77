/*
 * Turns the raw text of a model's answer into a told line of play, or null. The text is parsed as
 * JSON, then held against the schema, and only what fits is rebuilt in the program's own terms:
 * seat names, cards and sizes. The type casts rest on that check, so the schema and the answer's
 * type have to change together.
 */
import type { BettingStreet } from '../../../../handHistory/handRecord';
import type { LineDeed, LinePlayer, LineSize, ToldLine, ToldSeat } from '../../../../handHistory/told/line';
import type { ToldCard, ToldTexture } from '../../../../reading/cardsOf';
import lineSchema from './data/lineSchema.json';

/** What `lineSchema.json` describes. */
type LineAnswer = {
  table: {
    isTournament: boolean | null;
    players: number | null;
    smallBlind: number | null;
    bigBlind: number | null;
    hasAnte: boolean | null;
  };
  hero: { seat: string | null; cards: string[]; isSuited: boolean | null };
  stacks: { player: string; amount: number; unit: 'bb' | 'money' }[];
  streets: {
    street: BettingStreet;
    cards: string[];
    texture: ToldTexture | null;
    deeds: { player: string; action: LineDeed['action']; amount: number | null; unit: LineSize['unit'] | null }[];
  }[];
  question: BettingStreet | null;
};

/** The line of play in a model's answer, or null where it isn't what was asked for. Further fields count for nothing. */
export function readLineAnswer(content: string): ToldLine | null {
  let answer: unknown;
  try {
    answer = JSON.parse(content);
  } catch {
    return null;
  }
  return fits(answer, lineSchema) ? lineOf(answer as LineAnswer) : null;
}

function lineOf({ table, hero, stacks, streets, question }: LineAnswer): ToldLine {
  // A big blind of null or 0 leaves the blinds null. With a big blind of 2 and no small blind
  // told, the small one becomes 1.
  const { smallBlind, bigBlind } = table;
  // Only exactly two cards make a hand: with one card, or with a third in `more`, the hero's cards
  // are null.
  const [first, second, ...more] = hero.cards.map(cardOf);
  return {
    table: {
      isTournament: table.isTournament,
      players: table.players,
      blinds: bigBlind ? { sb: smallBlind ?? bigBlind / 2, bb: bigBlind } : null,
      hasAnte: table.hasAnte,
    },
    hero: {
      seat: hero.seat === null ? null : (playerOf(hero.seat) as ToldSeat),
      cards: first && second && more.length === 0 ? { cards: [first, second], isSuited: hero.isSuited } : null,
    },
    stacks: stacks.flatMap(({ player, amount, unit }) =>
      amount > 0 ? { of: playerOf(player) as LinePlayer | 'all', size: { unit, amount } } : [],
    ),
    streets: Object.fromEntries(
      streets.map(({ street, cards, texture, deeds }) => [
        street,
        {
          cards: cards.map(cardOf),
          ...(texture && { texture }),
          deeds: deeds.map(({ player, action, amount, unit }) => ({
            player: playerOf(player) as LinePlayer,
            action,
            size: amount && amount > 0 && unit ? { unit, amount } : null,
          })),
        },
      ]),
    ),
    question,
  };
}

const playerOf = (name: string) => (name === 'BTN' ? 'BU' : name);

const CARD = /^(10|[2-9TJQKA])([cdhs])?$/i;
/**
 * "10h" gives T and h, and "k" gives K with a null suit. Text that is no card gives null for both
 * instead of failing.
 */
function cardOf(text: string): ToldCard {
  const [, rank, suit] = CARD.exec(text) ?? [];
  return {
    rank: rank ? (rank === '10' ? 'T' : rank.toUpperCase()) : null,
    suit: (suit?.toLowerCase() as ToldCard['suit']) ?? null,
  };
}

type Schema = {
  $ref?: string;
  anyOf?: Schema[];
  type?: string | string[];
  enum?: unknown[];
  required?: string[];
  properties?: Record<string, Schema>;
  items?: Schema;
};

/** Whether a value has the form of a schema, as far as ours use the language of schemas. */
function fits(value: unknown, schema: Schema): boolean {
  // Only the last part of a reference counts, and it is looked up among the definitions of the
  // whole schema, however deep the check has come.
  if (schema.$ref) return fits(value, (lineSchema.$defs as Record<string, Schema>)[schema.$ref.split('/').at(-1)!]!);
  if (schema.anyOf) return schema.anyOf.some(one => fits(value, one));
  if (schema.enum && !schema.enum.includes(value)) return false;
  const type = value === null ? 'null' : Array.isArray(value) ? 'array' : typeof value;
  // `typeof` knows no integers, so 3 fits both "number" and "integer", while 2.5 fits only
  // "number".
  const isWhole = Number.isInteger(value);
  if (schema.type && ![schema.type].flat().some(one => one === type || (one === 'integer' && isWhole))) return false;
  if (Array.isArray(value)) return value.every(one => fits(one, schema.items!));
  if (type !== 'object') return true;
  const members = value as Record<string, unknown>;
  // Only required members are checked, so an array's schema needs `items`, and an object's needs
  // `required` and `properties`. A missing member is undefined, which is none of the JSON types.
  return schema.required!.every(name => fits(members[name], schema.properties![name]!));
}
