import { SEAT } from './seatWords';
import { AMOUNT, DEED, HOLDING, readStacks, stackIn } from './stacks';
import { readStraddle } from './straddle';
import type { ToldGame } from './toldHand';
import { blindsOf } from './toldTable';

/** What a description says about the game, and the text without it: a stack must not be read as a bet. */
export function readGame(description: string): { game: ToldGame; text: string } {
  const game: ToldGame = {
    isTournament: null,
    players: null,
    blinds: null,
    speaksMoney: false,
    heroActs: null,
    hasAnte: null,
    straddle: null,
    stacks: {},
    raises: null,
  };
  let text = description;
  for (const { pattern, read } of FACTS) {
    text = text.replace(pattern, (...match) => {
      const groups = match.filter(part => typeof part === 'string' || part === undefined) as string[];
      const left = read(game, groups);
      return left === false ? match[0] : (left ?? ' ');
    });
  }
  // Who names an ante, or blinds in chips, and no game plays a tournament. At $2/$5, an ante is one of a cash game.
  const bb = game.blinds?.bb ?? (game.hasAnte ? LEAST_CHIPS : 0);
  if (bb >= (game.hasAnte ? 10 : LEAST_CHIPS)) game.isTournament ??= true;
  return { game, text: readStacks(readStraddle(text, game), game) };
}

const LEAST_CHIPS = 100;

/** `read` answers false for words that only look like it, or else what is to stay of them. */
type Fact = { pattern: RegExp; read: (game: ToldGame, groups: string[]) => string | false | undefined };

const LARGEST_ANTE_BB = 1.5;
const chipsIn = (amount: string) => stackIn(amount).amount;

const FACTS: Fact[] = [
  {
    // "Villain is 28/22, 3-bets 9%": how he plays other hands.
    pattern:
      /(?<![.\d])(\d{2})\/(\d{1,2})(?:\/\d{1,2})?\b(?![.]\d|\/|%| *pot)|\b(?:vpip|pfr|af|[345]-?bets?|folds?(?: to \S+)?)[: ]*1?\d(?:\.\d)?%(?! *(?:of )?(?:the )?pot)/gi,
    read: (_, [, vpip, pfr]) => (vpip && Number(vpip) <= Number(pfr) ? false : undefined),
  },
  {
    // "A 1-3 game"
    pattern:
      /\b(\d)-(\d{1,2})(?:(?= (?:live|cash|nl|no.limit|home|game|table|hold|at (?:the|a|my)\b))|\b(?<=\b(?:nlh?e?|live|cash) \d-\d+))/gi,
    read: (game, [, small, big]) => setBlinds(game, Number(small), Number(big)),
  },
  {
    // "1/2, I'm in the SB"
    pattern: /(?<=^\s*(?:live |online |playing )*)(\d+)\/(\d+)(?=[ ,.;:])(?! *(?:p\b|pot|of|psb))/gi,
    read: (game, [, small, big]) => setBlinds(game, Number(small), Number(big)),
  },
  {
    pattern:
      /(blinds?(?: are| were| at| of)?:? *|stakes:? *|level:? *|playing +|at +|in +(?:a +)?)?([$€£])?(\d+(?:,\d{3})*(?:\.\d+)?k?) ?\/ ?[$€£]?(\d+(?:,\d{3})*(?:\.\d+)?k?)(?:(?: ?\/ ?| ?\(| ?a)[$€£]?(\d+(?:,\d{3})*k?)(?![\w%])\)?)?(?:( +(?:pot|p\b|of))|( *(?:live|cash|nl|no.limit|home|game|zoom|\d-max|blinds)))?/gi,
    read: (game, [, words, sign, small, big, third, pot, behind]) => {
      const [sb, bb] = [chipsIn(small!), chipsIn(big!)];
      // "2/3 pot" is a bet.
      const isFraction = !words && !sign && !behind && !third && bb < 10 && Number.isInteger(bb);
      if (pot || isFraction || setBlinds(game, sb, bb) === false) return false;
      if (behind) game.isTournament ??= false;
      // "500/1000/125" names an ante, "2/5/10" a straddle.
      if (third && chipsIn(third) <= bb) game.hasAnte = true;
      else if (third) game.straddle = { player: null, size: stackIn(third) };
    },
  },
  {
    // "With a 1bb ante", "BB ante 1000". In "15bb ante 1bb" the first amount is a stack.
    pattern: new RegExp(
      `(?:\\b(no|without|w\\/o|zero|before)(?: +(?:any|an?|the))*[ -]+)?(?:\\b(?:with|w\\/|and|an?) +)*(?:[\\d.]+% *|${AMOUNT}[- ]*)?(?:\\b(?:big blind|bb|button|btn|full) +)?\\bantes?\\b(?:(?: *(?:is|are|was|of|at|:|=))* *${AMOUNT})?`,
      'gi',
    ),
    read: (game, [, no, before, behind]) => {
      game.hasAnte = no === undefined;
      const isAnte = (amount = '') => {
        const stack = stackIn(amount);
        return (
          (stack.unit === 'bb' ? stack.amount : stack.amount / (game.blinds?.bb ?? stack.amount)) <= LARGEST_ANTE_BB
        );
      };
      const isBehind = behind !== undefined && isAnte(behind);
      const others = [before && (isBehind || !isAnte(before)) ? before : '', behind && !isBehind ? behind : ''];
      return ` ${others.filter(Boolean).join(' ')} `;
    },
  },
  {
    pattern: /\b(?:sng|sit ?(?:&|n|and) ?go|spins?(?: ?(?:&|n|and) ?go)?)\b/gi,
    read: game => {
      game.isTournament = true;
      game.hasAnte ??= false;
    },
  },
  {
    pattern:
      /\b(?:mtt|tourn[ae]ment|tourney|final table|(?:hyper|super)?-? ?turbo|bubble|satellite|pko|icm|main event)\b/gi,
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
      if (Number(before ?? behind) === 0) return false;
      game.blinds = blindsOf(Number(before ?? behind) / 100);
      game.isTournament ??= false;
    },
  },
  {
    pattern:
      /(?<!\b(?:he|she|villain|v|opp|him|her|who)(?:['’]s| is| was)? )\b(?:(?:me|i['’]?m|i am|hero|hero is|i was) )?(?:(oop|out of position)|ip|in position)\b/gi,
    read: (game, [, first]) => {
      game.heroActs = first ? 'first' : 'last';
    },
  },
  {
    pattern: /\b(\d+)[- ]?(?:max|handed)\b/gi,
    read: (game, [, count]) => {
      game.players = Number(count);
    },
  },
  {
    // "Final table, 6 left", "9 players, UTG ..."
    pattern:
      /(?<![.\d])([2-9]) (?:(?:players? |people )?(?:left|remaining)\b(?! to act| behind)|players\b(?<=(?:^|[,.]) *\d players)(?=[,.]))/gi,
    read: (game, [, count]) => {
      game.players ??= Number(count);
    },
  },
  {
    pattern: /\b(two|three|four|five|six|seven|eight|nine|ten)[- ]?(?:max|handed)\b/gi,
    read: (game, [, word]) => {
      game.players = COUNTS.indexOf(word!.toLowerCase()) + 2;
    },
  },
  {
    // "BTN covers me": who it is stays in the text.
    pattern: / +covers?\b(?: +(?:him|me|us|her|everyone|everybody|the table))?/gi,
    read: () => undefined,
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
      /\b(?:single[- ]raised|srp|([345])(?:[- ]?bet|b)|(three|four|five)[- ]?bet)(?:[- ]?pot)?\b(?<=pot|srp|single[- ]raised)(?: \(?\$?[\d.]+ ?bbs?\)?)?/gi,
    read: (game, [, digit, word]) => {
      game.raises = digit ? Number(digit) - 1 : word ? COUNTS.indexOf(word.toLowerCase()) + 1 : 1;
    },
  },
];

const COUNTS = ['two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten'];

/** False for two numbers that can be no blinds. */
function setBlinds(game: ToldGame, sb: number, bb: number): false | undefined {
  if (bb === 0 || sb > bb || sb < bb / 4) return false;
  game.blinds = { sb, bb };
  game.speaksMoney = true;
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

const PLAY =
  '(?:re-?|min-? ?|open-? ?)?(?:call|fold|raise|shove|jam|push|ship|rip|check|bet|flat|[3-5]-?bet|squeeze|iso(?:late)?|limp|defend)(?: it)?|(?:go )?all[- ]?in';
/** "Just 3-bet jam?", and nothing else. */
const PLAY_ASKED = `(?<=(?:^|[.,;!?\\n]) *)(?:just |ok |easy |standard )*(?:(?:${PLAY})[ -]?)+(?= *\\?)`;
/** The question in all its parts, up to the question mark, or the end of the sentence. */
const QUESTION = new RegExp(
  `(^|[\\s,.;:!?-])(?:${[
    '(?:and |so |but |now )*(?:should|shall|do|can|could|must|would|did) (?:i|we|hero|you)\\b',
    "(?:and |so |but |now )*what (?:do|should|would|now|to do|is|are|about|next|'s)\\b",
    '(?:and |so |but |now |next|what|plan|line|ideas?|advice)+(?= *\\?)',
    // "Turn x jam?" tells what the other one did.
    `(?<!\\bx |\\ba ${SEAT} )(?:${PLAY}|open|hero)(?= *(?:(?:here|now|right|then) *)?\\?)`,
    PLAY_ASKED,
    `i (?:${PLAY})(?= *\\?)`,
    'how (?:do|should|would|to|about|big|much)\\b',
    // "The turn is a six" asks nothing.
    '(?<=(?:^|[.,;!?\\n]|\\b(?:and|so|but)) *)is (?:it|this|that|a|my|calling|folding|raising|betting|shoving)\\b',
    'was (?:it|this|that|my)\\b(?=[^.\\n]*\\?)',
    // "SB 3-bet, fold or call?" tells his play first.
    `(?<!${SEAT} )(?:${PLAY}|open)(?:,? (?:${PLAY}))*,? or (?:${PLAY}|open|give up)\\b`,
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
  `(^|[\\s,.;:!?-])(?:(?:should|shall|do|can|could|must|would) (?:i|we|hero|you)|what (?:do|should|would) (?:i|we|hero|you) do|how (?:do|should) (?:i|we|you) play|is it (?:right|ok|correct|good) to)(?: (?:${PLAY}|open)(?:,? or (?:${PLAY}))*)?\\b|(?:${PLAY}|open),? or (?:${PLAY})\\b|${PLAY_ASKED}`,
  'gi',
);
