import type { ToldGame, ToldPlayer, ToldSeat } from './toldHand';

/** What a description says about the game, and the text without it: a stack must not be read as a bet. */
export function readGame(description: string): { game: ToldGame; text: string } {
  const game: ToldGame = {
    isTournament: null,
    players: null,
    blinds: null,
    speaksMoney: false,
    hasAnte: false,
    hasStraddle: false,
    stacks: {},
    raises: null,
  };
  let text = description;
  for (const { pattern, read } of FACTS) {
    text = text.replace(pattern, (...match) => {
      const groups = match.filter(part => typeof part === 'string' || part === undefined) as string[];
      return read(game, groups) === false ? match[0] : ' ';
    });
  }
  return { game, text };
}

/** `read` answers false for words that only look like it. */
type Fact = { pattern: RegExp; read: (game: ToldGame, groups: string[]) => unknown };

const BB = '(?:bbs?|big blinds?|blinds)';
const NUMBER = '(\\d+(?:\\.\\d+)?)';
const SEAT = '(?:utg(?:\\+[12])?|lj|hj|mp|ep|co|cutoff|btn|bu|button|sb|small blind|bb|big blind)';
const PERSON = `(?:i|i['’]?m|hero|he|she|they|villain|${SEAT})`;

const FACTS: Fact[] = [
  {
    pattern:
      /(blinds?(?: are| were| at| of)?:? *|stakes:? *|playing +|at +)?([$€£])?(\d+(?:\.\d+)?)(k)? ?\/ ?[$€£]?(\d+(?:\.\d+)?)(k)?(?: ?\/ ?\d+k?)?(?:( +(?:pot|p\b|of))|( +(?:live|cash|nl|no.limit|home|game|zoom|\d-max|blinds)))?/gi,
    read: (game, [, words, sign, small, smallK, big, bigK, pot, behind]) => {
      const sb = Number(small) * (smallK ? 1000 : 1);
      const bb = Number(big) * (bigK ? 1000 : 1);
      // "2/3 pot" is a bet.
      const isFraction = !words && !sign && !behind && bb < 10 && Number.isInteger(bb);
      if (pot || isFraction || sb >= bb || sb < bb / 4) return false;
      game.blinds = { sb, bb };
      game.speaksMoney = true;
      if (behind) game.isTournament ??= false;
    },
  },
  {
    pattern:
      /\b(?:mtt|tournament|tourney|sng|sit ?(?:&|n|and) ?go|final table|bubble|satellite|pko|icm|main event)\b/gi,
    read: game => {
      game.isTournament = true;
    },
  },
  {
    pattern: /\b(?:cash(?: game)?|zoom|live)\b/gi,
    read: game => {
      game.isTournament ??= false;
    },
  },
  {
    pattern: /\b(?:nl ?(\d+)|(\d+) ?nl)\b/gi,
    read: (game, [, before, behind]) => {
      game.blinds = blindsOf(Number(before ?? behind) / 100);
      game.isTournament ??= false;
    },
  },
  {
    pattern: /\b(?:with |bb )?antes?\b/gi,
    read: game => {
      game.hasAnte = true;
    },
  },
  {
    pattern: /\bstraddl(?:e|es|ed|ing)\b(?: (?:is |was )?(?:on|to|of|for))?(?: \$?\d+ ?(?:bbs?)?(?![\d/]))?/gi,
    read: game => {
      game.hasStraddle = true;
    },
  },
  {
    pattern: /\b(\d+)[- ]?(?:max|handed)\b/gi,
    read: (game, [, count]) => {
      game.players = Number(count);
    },
  },
  {
    pattern: /\b(two|three|four|five|six|seven|eight|nine|ten)[- ]?(?:max|handed)\b/gi,
    read: (game, [, word]) => {
      game.players = COUNTS.indexOf(word!.toLowerCase()) + 2;
    },
  },
  {
    pattern: /\b(?:full[- ]ring|FR)\b/g,
    read: game => {
      game.players = 9;
    },
  },
  {
    pattern:
      /(\b(?:go|goes|going|went|get|got|are|were|is|was|it['’]s|be) +)?\b(?:heads[- ]?up|HU)\b( +(?:to|on|pot|against|vs|with|into|now))?/gi,
    read: (game, [, before, behind]) => {
      if (!before && !behind) game.players = 2;
    },
  },
  {
    pattern: /\b(?:single[- ]raised|srp|([345])[- ]?bet|(three|four|five)[- ]?bet)(?:[- ]?pot)?\b(?<=pot|srp)/gi,
    read: (game, [, digit, word]) => {
      game.raises = digit ? Number(digit) - 1 : word ? COUNTS.indexOf(word.toLowerCase()) + 1 : 1;
    },
  },
  {
    // "Stacks: CO 100, BTN 45bb"
    pattern: new RegExp(`\\bstacks?(?: are| were)?:? +((?:${SEAT} [\\d.]+ ?${BB}?(?:, | and )?)+)`, 'gi'),
    read: (game, [, list]) => {
      for (const [, who, stack] of list!.matchAll(new RegExp(`(${SEAT}) ${NUMBER}`, 'gi'))) {
        game.stacks[personOf(who!)] = Number(stack);
      }
    },
  },
  // "I have 40bb", "BTN (32bb)", "he started with 60bb": one player's.
  {
    pattern: new RegExp(
      `\\b(${PERSON})(?: *\\( *| +(?:have|has|had|start(?:s|ed)?(?: the hand)? with|sit(?:s|ting)?(?: on| with)?|is sitting on|sitting on|with)(?: (?:about|around|only|a))? +)${NUMBER} ?(?:${BB}|x)(?: +(?:stack|deep|effective))?(?: *\\))?(?! +(?:behind|left|more))`,
      'gi',
    ),
    read: (game, [, who, stack]) => {
      game.stacks[personOf(who!)] = Number(stack);
    },
  },
  {
    pattern: new RegExp(
      `(?:\\( *)?(?:with +)?${NUMBER} ?(?:${BB}|x)?[- ]+(?:deep|effective|eff\\b|stacks?|starting stacks?|each\\b)(?: +stacks?| +deep)?(?: *\\))?`,
      'gi',
    ),
    read: (game, [, stack]) => {
      game.stacks.all = Number(stack);
    },
  },
  {
    pattern: new RegExp(
      `\\b(?:effective(?: stacks?)?|eff\\.?|stacks?|depth|deep)(?: +(?:is|are|was|were|of|at|with))*:? *${NUMBER} ?${BB}?`,
      'gi',
    ),
    read: (game, [, stack]) => {
      game.stacks.all = Number(stack);
    },
  },
  // What is left on a later street tells nothing about the start.
  { pattern: new RegExp(`(?:with +)?${NUMBER} ?(?:${BB})? +(?:behind|left)\\b`, 'gi'), read: () => undefined },
  { pattern: /\b(?:i|he|she|villain|hero) +covers?\b(?: +(?:him|me|her|everyone))?/gi, read: () => undefined },
];

const COUNTS = ['two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten'];

/** A room names a table by a hundred big blinds: "NL25". */
export function blindsOf(bb: number) {
  const sb = Math.floor((bb * 100) / 2) / 100;
  return { sb: bb === 0.25 ? 0.1 : sb, bb };
}

const SEATS: [words: RegExp, seat: ToldSeat][] = [
  [/^(?:btn|bu|button)$/i, 'BU'],
  [/^(?:sb|small blind)$/i, 'SB'],
  [/^(?:bb|big blind)$/i, 'BB'],
  [/^(?:co|cutoff)$/i, 'CO'],
];

function personOf(words: string): ToldPlayer {
  if (/^(?:i|i['’]?m|hero)$/i.test(words)) return 'hero';
  if (/^(?:he|she|they|villain)$/i.test(words)) return 'villain';
  return SEATS.find(([pattern]) => pattern.test(words))?.[1] ?? (words.toUpperCase() as ToldSeat);
}

/** Cuts out what the player asks, which is no part of the hand. */
export function readQuestion(description: string): { text: string; hasQuestion: boolean } {
  let hasQuestion = false;
  const text = description.replace(QUESTION, (_, before: string) => {
    hasQuestion = true;
    return `${before}. `;
  });
  return { text, hasQuestion };
}

const QUESTION =
  /(^|[\s,.;:!?-])(?:(?:and |so |but |now )*(?:should|shall|do|can|could|must|would|did) (?:i|we|hero|you)\b|what (?:do|should|would|now|to do|is|are|about|next|'s)\b|what now|(?:call|fold|shove|jam|raise|bet|check|open|3-?bet|hero)(?= *\?)|how (?:do|should|would|to|about|big|much)\b|is (?:it|this|that|a|my|calling|folding|raising|betting|shoving)\b|was (?:it|this|that|my)\b|(?:call|fold|raise|shove|jam|check|bet)(?:,? (?:call|fold|raise|shove|jam|check|bet))*,? or (?:call|fold|raise|shove|jam|check|bet|give up)\b|(?:i['’]?m |i am )?not sure\b|(?:any )?thoughts\b|to (?:call|fold|bet|raise) or\b|easy (?:call|fold)\b|good (?:call|fold)\b|(?:my )?(?:action|decision|turn)(?= *(?:\?|$|\.)))(?:[^?\n.]|\.(?=\d))*(?:\?+|(?=[.\n])|$)/gi;
