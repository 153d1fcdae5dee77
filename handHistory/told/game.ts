import { timesOf } from './amounts';
import { SEAT, seatCalled } from './seatWords';
import type { ToldGame, ToldPlayer, ToldStack } from './toldHand';

/** What a description says about the game, and the text without it: a stack must not be read as a bet. */
export function readGame(description: string): { game: ToldGame; text: string } {
  const game: ToldGame = {
    isTournament: null,
    players: null,
    blinds: null,
    speaksMoney: false,
    heroActs: null,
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

const BB = '(?:bbs?|big blinds?|bigs|blinds)';
/** "$1,500", "25k", "40bb", as one group. */
const STACK = `((?:[$€£] ?)?\\d+(?:,\\d{3})*(?:\\.\\d+)?[km]?(?: ?(?:${BB}|x|dollars|bucks|chips)(?![a-z])| ?[$€£])?)`;
/** The words with which a description begins to tell the play. */
const DEED = '(?:raise|open|bet|call|fold|limp|jam|shove|check|flop|defend|squeeze|3b)';
const PERSON = `(?:i|i['’]?(?:m|ve)|hero|he|she|they|villain|opp(?:onent)?|fish|reg|whale|${SEAT})`;
const HAS =
  '(?:have|has|had|got|have got|has got|start(?:s|ed)?(?: the hand)? with|sit(?:s|ting)?(?: on| with)?|is sitting on|sitting on|with|w/)(?: (?:about|around|only|a))?';
/** "I have 99" and "he has 2" tell of cards. */
const LARGE = `[$€£]|\\d{3}|\\d+,\\d{3}|\\d+(?:,\\d{3})*(?:\\.\\d+)?(?:[km]| ?(?:${BB}|x|dollars|bucks|chips)(?![a-z]))`;
/** Nobody opens to so much: "BTN 150bb" is his stack. */
const DEEP = `(?:[3-9]\\d|\\d{3})(?:\\.\\d+)? ?${BB}(?![a-z])`;
/** "BTN 12bb jams" */
const ANY_STACK = `(?:[5-9]|\\d{2,3}) ?${BB}(?![a-z])`;
const HOLDING = '[2-9TJQKA]{2}[so]?\\b';

const FACTS: Fact[] = [
  {
    pattern: new RegExp(`(?<![\\d.])(${ANY_STACK})(?= +(?:mtt|tournament|tourney|sng|cash)\\b)`, 'gi'),
    read: (game, [, stack]) => {
      game.stacks.all = stackIn(stack!);
    },
  },
  {
    // "A 1-3 game"
    pattern: /\b(\d)-(\d{1,2})(?= (?:live|cash|nl|no.limit|home|game|table|hold|at (?:the|a|my)\b))/gi,
    read: (game, [, small, big]) => {
      game.blinds = { sb: Number(small), bb: Number(big) };
      game.speaksMoney = true;
    },
  },
  {
    pattern:
      /(blinds?(?: are| were| at| of)?:? *|stakes:? *|playing +|at +|in +(?:a +)?)?([$€£])?(\d+(?:\.\d+)?)(k)? ?\/ ?[$€£]?(\d+(?:\.\d+)?)(k)?(?: ?\/ ?\d+k?)?(?:( +(?:pot|p\b|of))|( *(?:live|cash|nl|no.limit|home|game|zoom|\d-max|blinds)))?/gi,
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
      /\b(?:mtt|tournament|tourney|sng|sit ?(?:&|n|and) ?go|spins?(?: ?(?:&|n|and) ?go)?|final table|bubble|satellite|pko|icm|main event)\b/gi,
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
    pattern: /\b(?:me|i['’]?m|i am|hero|hero is|i was) (?:(oop|out of position)|ip|in position)\b/gi,
    read: (game, [, first]) => {
      game.heroActs = first ? 'first' : 'last';
    },
  },
  {
    pattern: /\b(?:with |bb )?antes?\b(?:(?: of)? \$?\d[\d.,]*k?\b)?/gi,
    read: game => {
      game.hasAnte = true;
    },
  },
  {
    pattern: new RegExp(
      `\\b(?:${SEAT} +)?straddl(?:e|es|ed|ing)\\b(?: (?:is |was )?(?:on|to|of|for))?(?: \\$?\\d+ ?(?:bbs?)?(?![\\d/]))?(?: +${SEAT}(?= *\\.))?`,
      'gi',
    ),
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
    // "Heads-up on the flop" tells nothing of the table, "heads-up on the button" does.
    pattern:
      /(\b(?:go|goes|going|went|get|got|are|were|is|was|it['’]s|be) +)?\b(?:heads[- ]?up|HU)\b( +(?:to|on(?! the b)|pot|against|vs|with|into|now))?/gi,
    read: (game, [, before, behind]) => {
      if (!before && !behind) game.players = 2;
    },
  },
  {
    pattern:
      /\b(?:single[- ]raised|srp|([345])(?:[- ]?bet|b)|(three|four|five)[- ]?bet)(?:[- ]?pot)?\b(?<=pot|srp)(?: \(?\$?[\d.]+ ?bbs?\)?)?/gi,
    read: (game, [, digit, word]) => {
      game.raises = digit ? Number(digit) - 1 : word ? COUNTS.indexOf(word.toLowerCase()) + 1 : 1;
    },
  },
  {
    // "Stacks: CO 100, BTN 45bb"
    pattern: new RegExp(`\\bstacks?(?: are| were)?:? +((?:${SEAT} ${STACK}(?:, | and )?)+)`, 'gi'),
    read: (game, [, list]) => {
      for (const [, who, stack] of list!.matchAll(new RegExp(`(${SEAT}) ${STACK}`, 'gi'))) {
        game.stacks[personOf(who!)] = stackIn(stack!);
      }
    },
  },
  // "BTN (32bb) raises", "hero (CO, 150bb)", "hero BTN 150bb", "CO with 30bb opens": who it is stays in the text.
  {
    pattern: new RegExp(
      `(?<=\\b(${PERSON})) *(?:\\( *(?=${LARGE})${STACK} *\\)|, *(?=${LARGE})${STACK} *(?=\\))|(?=${DEEP})${STACK}| +(?=${ANY_STACK})${STACK}(?= +(?:min-?)?(?:opens|raises|limps|jams|shoves)\\b)| +(?:with|w/) +(?=${LARGE})${STACK}(?:(?= +(?!and (?:the )?${SEAT}\\b)[a-z])|(?<=\\b(?:from|in|on|at) [^.,;]*)))`,
      'gi',
    ),
    read: (game, [, who, ...stacks]) => {
      game.stacks[personOf(who!)] = stackIn(stacks.find(Boolean)!);
    },
  },
  // "I have 40bb", "he started with $60": one player's.
  {
    pattern: new RegExp(
      `\\b(${PERSON}) +${HAS} +(?=${LARGE})${STACK}(?: +(?:stack|deep|effective|to start(?: with)?|in front(?: of \\w+)?))?(?! +(?:behind|left|more))`,
      'gi',
    ),
    read: (game, [, who, stack]) => {
      game.stacks[personOf(who!)] = stackIn(stack!);
    },
  },
  {
    pattern: new RegExp(
      `(?:\\( *)?(?:with +)?${STACK}(?:[- ]+(deep)|[- ]+(?:effective|eff\\b|stacks?|starting stacks?|each\\b))(?: +stacks?| +deep)?(?: *\\))?`,
      'gi',
    ),
    read: (game, [, stack, deep]) => {
      const { amount, unit } = stackIn(stack!);
      game.stacks.all = { amount, unit: unit ?? (deep ? 'bb' : null) };
    },
  },
  {
    pattern: new RegExp(
      `\\b(?:effective(?: stacks?)?|eff\\.?(?: stacks?)?|stacks?|depth|deep(?:er)?|shallower)(?: +(?:is|are|was|were|of|at|with))*[:,]? *${STACK}`,
      'gi',
    ),
    read: (game, [, stack]) => {
      game.stacks.all = stackIn(stack!);
    },
  },
  // "BTN vs BB, 100bb. I open", "8bb on the BTN": before anybody has done something.
  {
    pattern: new RegExp(
      `(\\d{1,3}(?:\\.\\d+)? ?${BB}(?![a-z]))(?<=(?:^|[,.;\\n]|\\bvs? ${SEAT}) *[^,.;\\n]*)(?<=^(?:(?!${DEED})[^])*)(?= *(?:[.,;?\\n]|$|(?:in|on|at|left|${SEAT})\\b)|(?<=\\b${ANY_STACK}) +(?:with )?${HOLDING})`,
      'gi',
    ),
    read: (game, [, stack]) => {
      game.stacks.all ??= stackIn(stack!);
    },
  },
  {
    // "50/100, 2000 chips"
    pattern: new RegExp(`(?<=^(?:(?!${DEED})[^])*)\\b(\\d[\\d,.]*k? chips)\\b`, 'gi'),
    read: (game, [, stack]) => {
      game.stacks.all ??= stackIn(stack!);
    },
  },
  {
    // "On the BTN with AJo and 30bb"
    pattern: new RegExp(`(?<=\\bwith \\S+) (?:and )?(?=${DEEP})${STACK}`, 'gi'),
    read: (game, [, stack]) => {
      game.stacks.hero = stackIn(stack!);
    },
  },
  // What is left on a later street tells nothing about the start.
  { pattern: new RegExp(`(?:with +)?${STACK} +(?:behind|left)\\b`, 'gi'), read: () => undefined },
  { pattern: /\b(?:i|he|she|villain|hero) +covers?\b(?: +(?:him|me|her|everyone))?/gi, read: () => undefined },
];

/** "25k" are chips, which count like money. */
function stackIn(text: string): ToldStack {
  const times = timesOf(/\d([km])/i.exec(text)?.[1]);
  const amount = Number.parseFloat(text.replace(/[^\d.]/g, '')) * times;
  const isMoney = times > 1 || /[$€£]|dollars|bucks|chips/i.test(text);
  return { amount, unit: isMoney ? 'money' : /[a-z]/i.test(text) ? 'bb' : null };
}

const COUNTS = ['two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten'];

/** A room names a table by a hundred big blinds: "NL25". */
export function blindsOf(bb: number) {
  const sb = Math.floor((bb * 100) / 2) / 100;
  return { sb: bb === 0.25 ? 0.1 : sb, bb };
}

function personOf(words: string): ToldPlayer {
  if (/^(?:i|i['’]?m|hero)$/i.test(words)) return 'hero';
  if (/^(?:he|she|they|villain|opp(?:onent)?|fish|reg|whale)$/i.test(words)) return 'villain';
  return seatCalled(words)!;
}

/**
 * Cuts out what the player asks, which is no part of the hand. Where the hand is told in the question, only the words that ask:
 * "Should I 3-bet AJo on the BTN against a CO open?"
 */
export function readQuestion(description: string, isTold = false): { text: string; hasQuestion: boolean } {
  // "Is KTo an open from UTG?"
  const withoutVerdict = description.replace(ASKED_VERDICT, '$1');
  let hasQuestion = withoutVerdict !== description || IS_HIS_TURN.test(description);
  const text = withoutVerdict.replace(isTold ? ASKING : QUESTION, (_, before: string) => {
    hasQuestion = true;
    return isTold ? before : `${before}. `;
  });
  return { text, hasQuestion };
}

/** "Folds to me on the button", and no word of what he does. */
const IS_HIS_TURN = new RegExp(`\\bfold(?:s|ed) (?:back |around )*to (?:me|hero)\\b(?![^]*\\b${DEED})`, 'i');

const PLAY = '(?:re-?)?(?:call|fold|raise|shove|jam|push|check|bet|flat|[3-5]-?bet)|(?:go )?all[- ]?in';
/** The question in all its parts, up to the question mark, or the end of the sentence. */
const QUESTION = new RegExp(
  `(^|[\\s,.;:!?-])(?:${[
    '(?:and |so |but |now )*(?:should|shall|do|can|could|must|would|did) (?:i|we|hero|you)\\b',
    "(?:and |so |but |now )*what (?:do|should|would|now|to do|is|are|about|next|'s)\\b",
    '(?:and |so |but |now |next|what|plan|line|ideas?|advice)+(?= *\\?)',
    // "Turn x jam?" tells what the other one did.
    `(?<!\\bx |\\ba ${SEAT} )(?:${PLAY}|open|hero)(?= *(?:(?:here|now|right|then) *)?\\?)`,
    `i (?:${PLAY})(?= *\\?)`,
    'how (?:do|should|would|to|about|big|much)\\b',
    // "The turn is a six" asks nothing.
    '(?<=(?:^|[.,;!?\\n]|\\b(?:and|so|but)) *)is (?:it|this|that|a|my|calling|folding|raising|betting|shoving)\\b',
    'was (?:it|this|that|my)\\b(?=[^.\\n]*\\?)',
    `(?:${PLAY})(?:,? (?:${PLAY}))*,? or (?:${PLAY}|give up)\\b`,
    "(?:i['’]?m |i am )?not sure\\b",
    '(?:any )?thoughts\\b',
    'to (?:call|fold|bet|raise) or\\b',
    '(?:easy|good) (?:call|fold)\\b',
    '(?:my )?(?:action|decision|turn)(?= *(?:\\?|$|\\.))',
  ].join('|')})(?:[^?\\n.]|\\.(?=\\d))*(?:\\?+|(?=[.\\n])|$)`,
  'gi',
);

const ASKED_VERDICT = new RegExp(`\\bis (${HOLDING}) (?:still )?an? (?:\\w+ )?(?:${PLAY}|open)\\b`, 'gi');

const ASKING = new RegExp(
  `(^|[\\s,.;:!?-])(?:(?:should|shall|do|can|could|must|would) (?:i|we|hero|you)|what (?:do|should|would) (?:i|we|hero|you) do|how (?:do|should) (?:i|we|you) play|is it (?:right|ok|correct|good) to)(?: (?:${PLAY}|open)(?:,? or (?:${PLAY}))*)?\\b|(?:${PLAY}|open),? or (?:${PLAY})\\b`,
  'gi',
);
