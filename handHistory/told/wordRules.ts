/*
 * Turns the words in which players tell a poker hand into tokens, through an ordered table that
 * pairs each pattern with a reader. The first rule that fits at a place in the text decides, so
 * moving a rule can change how a whole phrase is read. The patterns written here are sticky: they
 * match only at their own lastIndex, which a successful exec moves past the match and a failed one
 * sets back to 0. That position lives on the shared regex objects, so whoever runs the rules must
 * set it before each try. The small builders ahead of the table make the tokens that recur, and
 * amounts in chips, blinds or money go through one reader at the end.
 */
import { timesOf } from './amounts';
import { ownerSeat, SEAT, SEAT_WORDS } from './seatWords';
import type { Token } from './tokens';
import type { ToldAction, ToldSeat, ToldSize } from './toldHand';

/**
 * The reader gets the match and the token that came before it. Null means that the words were
 * recognised but give no token. Only the rule for a bare "pot" looks at the earlier token: after
 * an action or a size, as in "bets pot", it means a bet of the full pot, and anywhere else it
 * yields null.
 */
type WordRule = [pattern: RegExp, read: (match: RegExpExecArray, before: Token | undefined) => Token | null];

/**
 * Called once while the table is built, it returns the reader that makes a fresh token on each
 * match. A raise made here carries no level, because "raises" alone doesn't tell how many raises
 * came before; wordings that do tell it go through raiseOf. Of the rules that use it, only the one
 * for jams passes true, so a plain call or bet isn't marked as all-in even if it was.
 */
const act =
  (action: ToldAction, isAllIn = false) =>
  (): Token => ({ kind: 'action', action, isAllIn });
/**
 * The level counts raises, with the open as 1, so a 3-bet has level 2. The rule for "3-bet" to
 * "6-bet" gets there in two ways that must agree: "4-bet" gives the digit 4 - 1 = 3, while
 * "four-bet" fills the second of the three word groups, index 1, and 1 + 2 = 3. A new word group
 * in that pattern has to keep this order.
 */
const raiseOf = (level: number): Token => ({ kind: 'action', action: 'raise', isAllIn: false, level });
/**
 * Takes the first capture group of the pattern as the owner and asks only whether it took part in
 * the match, not what it says. The patterns from ownerSeat therefore have to keep that group first
 * and leave it unset where no owner is named; another capture group ahead of it would turn up here
 * as an owner.
 */
const seat =
  (name: ToldSeat) =>
  ([, owner]: RegExpExecArray): Token => ({ kind: 'seat', seat: name, isOwner: owner !== undefined });
/**
 * For rules that tell nothing but who it is. The rules for opponents build their tokens
 * themselves, because they add a name, as for "fish", or a deed, as for "the caller".
 */
const player = (name: 'hero' | 'villain' | 'both') => (): Token => ({ kind: 'player', player: name });
/**
 * Shared by the rules that swallow words which would otherwise be taken for play. "didn't raise"
 * is matched as a whole by the rule for denials, so "raise" never reaches the later rule for
 * raises. This works only while such rules stand ahead of the ones they guard against.
 */
const noise = () => null;
/**
 * The share is a fraction of the pot and not a percentage: "75%" arrives as 75 / 100 = 0.75, "3/4"
 * as 3 / 4 = 0.75 and "1.5x pot" as 1.5. That last form has its own rule ahead of the one for a
 * plain "1.5x", which would otherwise take the number as a multiple of the bet. Words without a
 * figure, such as "small" for a third or "big" for three quarters, set isVague, so that a guess
 * can be told from a stated size.
 */
const potShare = (share: number, isVague = false): Token => ({ kind: 'size', size: { of: 'pot', share, isVague } });

/** A whole word or several, with nothing glued to them. */
const words = (text: string) => new RegExp(`(?:${text})(?![a-z\\d])`, 'iy');

/** The opponent, whatever else he is called. */
export const VILLAIN = 'villain';

/** What players write, and what it means. The first rule that fits decides, so the longer ones stand first. */
export const WORD_RULES: WordRule[] = [
  [/[.;!?\n]+(?!\d)|,(?!\d)/y, ([sign]) => ({ kind: 'stop', isWeak: false, isEnd: sign !== ',' })],
  // "River spot: I open ..."
  [/:(?=\s+(?:i|hero|we)\b)/iy, () => ({ kind: 'stop', isWeak: true, isEnd: true })],
  [words('and then|and|then|but|before|after that|so|when|while|with action'), () => ({ kind: 'stop', isWeak: true })],
  [words('after'), () => ({ kind: 'stop', isWeak: true, isBackwards: true })],

  // What sounds like play and is none.
  [words('(?:cold )?[3-5]-?bet(?:ting)?(?: (?:spot|situation|hand|question|decision)|(?=: +[a-z]))'), noise],
  [
    words(
      "(?:(?:did|does|do|had|has|have|was|is|would|could)(?:n't| not)|didnt|doesnt|wasnt|never|not|instead of|rather than) (?:actually )?(?:a |an |the |by )?[\\w-]+",
    ),
    noise,
  ],
  [words('open[- ]?end(?:er|ed)(?: straight)?(?: draw)?|oesd|gutshot|gutter|double gutter'), noise],
  [
    words(
      '(?:it |everyone |everybody |action |all )?fold(?:s|ed)? (?:back |around )*to(?: (?:me|us|hero|him)|(?= (?:the )?villain))|fold(?:s|ed) around|(?:both |the )?blinds fold(?:ed)?',
    ),
    noise,
  ],
  [
    words(
      `(it |everyone |everybody |everyone else |action |all )?fold(?:s|ed)? (?:back |around )*to(?= (?:the )?${SEAT})`,
    ),
    ([, everybody]) => ({ kind: 'foldsTo', isEverybody: everybody !== undefined }),
  ],
  [words('hand (?:#|no\\.? ?)?(?:1|one)'), noise],
  // "JJ vs 3-bet: I open, he 3-bets"
  [/(?:vs\.?|versus|facing) (?:an? )?([3-5])-?bet(?![a-z])(?=.*\b\1-?bet)/isy, noise],
  [words('(?:to|on) my (?:direct |immediate )?(?:left|right)'), noise],
  [
    words(
      'gives? up(?= and (?:check|x))|gave up(?= and check)|(?:top|middle|bottom|second|third|over|under|two|one|a)[- ]?pair|pair(?:ed|s)?|overcards?|overs|kicker|fold equity|value|calling station|raise size|bet size|bet sizing|open size|checking range|calling range|raising range|betting range|pot odds|(?:single|3|4|5|three|four|limp(?:ed)?)[- ]?(?:raised|bet|bets)?[- ]pot|srp|pot control|pot committed|pot (?:is|was|of|now)(?: now)? \\$?[\\d.,]+ ?(?:bbs?)?',
    ),
    noise,
  ],
  [
    /(?:into|pot is|pot was|pot of|pot:)\s*(?:a |the )?(?:pot (?:of )?)?[$€£]?[\d.,]+\s*(?:bbs?|big blinds)?(?![a-z\d])/iy,
    noise,
  ],
  [
    /(?:(\d)|(an?|one|single)|(two|a couple(?: of)?)|(three)|(four)|(five)) (?:(?:other|cold) )?(?:(callers?|(?:people |players |others |guys )?call(?:ed)?)|limp(?:er)?s?|(?:people|players|others|guys) limp(?:ed)?)(?![a-z]| (?:calls?|folds?|called|folded)\b)/iy,
    ([, digit, ...words]) => ({
      kind: 'crowd',
      action: words[5] ? 'call' : 'limp',
      count: digit ? Number(digit) : words.findIndex(Boolean) + 1,
    }),
  ],
  [/limps?,? (?:and )?(?:a )?limps?(?![a-z])/iy, () => ({ kind: 'crowd', action: 'limp', count: 2 })],
  [
    words('(?:it )?(?:limps?|limped) (?:around )?to (?:me|us|hero|him)'),
    () => ({ kind: 'crowd', action: 'limp', count: 1 }),
  ],
  [
    /\d+(?:-|\s)?(?:way(?: to (?:a|the) flop)?|handed|outs?|callers?|players?|limpers?|hands|people|times in|nd|rd|th|st)(?![a-z])/iy,
    noise,
  ],
  [
    words(
      '(?:everyone|everybody|all|they all) (?:else )?folds? (?:except|but)(?: for)?|(?:everyone|everybody|the rest) else folds?|the rest folds?|others fold',
    ),
    noise,
  ],
  [words('of course|on tilt|in position|out of position|oop|ip|in the hand|on this|on that|as played'), noise],

  [
    words('(?:checks?|checked) (?:it )?(?:all the way )?down(?: to (?:the )?(?:river|showdown))?'),
    () => ({ kind: 'checkDown' }),
  ],
  [
    words(
      '(?:goes |went |it )?(?:checks?|checked|x)(?:[ -]|\\/|, )(?:checks?|checked|x)|xx|(?:checks?|checked|checking) (?:it )?(?:through|around)|(?:goes|went) check,? check',
    ),
    () => ({ kind: 'action', action: 'check', isAllIn: false, isFromCheck: true }),
  ],

  [words('(?:both of us|we both|both players|both|we|everyone|everybody)'), player('both')],
  [
    words(
      "i['’]?(?:m|ve|d|ll)?|hero(?! (?:call|fold))|(?<!\\b(?:an?|the|my|his|i|he|she|they|villain|btn|button|co|sb|bb|hj|utg) )hero|myself",
    ),
    player('hero'),
  ],
  [
    words("(?<=\\b(?:i['’]?m|i am|i was|me|hero|as) (?:the |an? )?)(?:chip ?leader|big stack|short ?stack|shorty)"),
    noise,
  ],
  [
    words('(?:villain|vill?|v) ?[12]|fish|reg|whale|maniac|nit|chip ?leader|big stack|short ?stack|shorty'),
    ([name]) => ({ kind: 'player', player: 'villain', name: name.toLowerCase() }),
  ],
  [
    words(
      "(?:he|she|they)(?:['’](?:s|d|ve|re))?|some(?:body|one)|(?:the )?(?:(?:first|second|other|original|only) )?(?:guy|player|limper|caller|opener|(?:pre-?flop )?raiser)|(?:one of the|1|one) (?:players|limpers?|callers)",
    ),
    ([who]) => {
      // Looks for the name of a doer inside the matched words: "the first caller" contains
      // "caller" and gives 'call', "limpers" contains "limper" and gives 'limp'. "He" or "the
      // other guy" contains none, and did stays undefined. The pattern ignores case, so the words
      // are lowered before the comparison.
      const did = (['limp', 'call', 'raise', 'open'] as const).find(action =>
        who.toLowerCase().includes(`${action}er`),
      );
      // Opening is raising first, so an opener is noted as one who raised; the tokens have no
      // separate action for it. Where did is undefined, the spread adds no key at all. No name is
      // set either, unlike in the rules for "villain" or "fish", since these words don't tell
      // which opponent is meant.
      return { kind: 'player', player: 'villain', ...(did && { did: did === 'open' ? 'raise' : did }) };
    },
  ],
  [words('villain|vill?|v|opp(?:onent)?'), () => ({ kind: 'player', player: 'villain', name: VILLAIN })],
  [words('(?:in front|ahead) of (?:me|us)|before (?:me|us)'), () => ({ kind: 'ahead' })],
  [words('who'), () => ({ kind: 'who' })],
  [
    words(
      `(?:by|from) (?:me|hero)|me(?=\\)| (?:(?:the )?${SEAT}|(?:with|w\\/|calls?|folds?|checks?|bets?|raises?|\\d)(?![a-z])))`,
    ),
    player('hero'),
  ],
  [words("my|hero['’]s"), () => ({ kind: 'owner', player: 'hero' })],
  [words("his|her|their|(?:villain|opp|opponent)['’]?s"), () => ({ kind: 'owner', player: 'villain' })],
  [words('facing|face|faced'), () => ({ kind: 'owner', player: 'villain' })],
  [words('vs\\.?|versus|against|v\\.'), () => ({ kind: 'versus' })],
  [words('by'), () => ({ kind: 'by' })],
  [
    words(
      '(?:get|gets|got|getting|was|were|am|is|been|be)(?= (?:\\w+ )?(?:called|raised|re-?raised|check-?raised|[345]-?bet|squeezed|jammed|shoved|flatted))',
    ),
    () => ({ kind: 'suffers' }),
  ],
  [
    words(
      'makes?(?= a )|made(?= a )|fire[sd]?(?= (?:a|another) )|puts? in|puts? out|throws? (?:in|out)|puts?(?= (?:me|him) all)',
    ),
    () => ({ kind: 'does' }),
  ],

  ...SEAT_WORDS.map(([words, name]): WordRule => [ownerSeat(words), seat(name)]),
  [words('from|in|on|at|out of|utg position|position'), ([word]) => ({ kind: 'place', isFrom: /^from/i.test(word) })],

  [
    /(?:check|x|c)\s?[-/]?\s?(?:min-?)?(?:raises?|raised|raising|r|shoves?|shoved|jams?|jammed)(?![a-z\d])/iy,
    ([text]) => ({
      kind: 'action',
      action: /j|sh/i.test(text) ? 'jam' : 'raise',
      isAllIn: /j|sh/i.test(text),
      isFromCheck: true,
    }),
  ],
  [
    /(?:check|x)\s?[-/]\s?(?:calls?|called|calling|c)(?![a-z\d])/iy,
    () => ({ kind: 'action', action: 'call', isAllIn: false, isFromCheck: true }),
  ],
  [
    /(?:check|x)\s?[-/]\s?(?:folds?|folded|f)(?![a-z\d])/iy,
    () => ({ kind: 'action', action: 'fold', isAllIn: false, isFromCheck: true }),
  ],
  // "I open 22 for a min-raise" is one deed.
  [
    words('(?:for|to|with) (?:an? |the )?min-?\\s?(?:raise|open)(?<=\\b(?:open|rais)[^.;!?]* min-?\\s?\\w+)'),
    () => ({ kind: 'size', size: { of: 'bet', times: 2 } }),
  ],
  [
    words('min-?\\s?(?:raises?|raised|opens?|opened|bets?|[345]-?bets?)|click(?:s|ed)?(?: it)? back'),
    () => ({ kind: 'action', action: 'raise', isAllIn: false, size: { of: 'bet', times: 2 } }),
  ],
  [
    words(
      '(?:re-?)?jam(?:s|med|ming)?|(?:open-?|re-?|over-?)?shov(?:e|es|ed|ing)|push(?:es|ed)?(?: all[- ]?in)?|rip(?:s|ped)?(?: it)?(?: in)?|ship(?:s|ped)?(?: it)?(?: in)?|(?:go|goes|went|moves?|moved|is|was)? ?all[- ]?in|mov(?:es?|ed|ing) in|stick(?:s)? it in|g[eo]ts? (?:it|the money|all the money|it all)(?: all)? in|stack(?:s|ed)? off',
    ),
    act('jam', true),
  ],
  [
    /(?:cold[- ]?)?(?:([3-6])|(three)|(four)|(five))[- ]?bet(?:s|ting|ted)?(?![a-z\d])/iy,
    ([, digit, ...words]) => raiseOf(digit ? Number(digit) - 1 : words.findIndex(Boolean) + 2),
  ],
  [
    words(
      "squeez(?:e|es|ed|ing)|iso(?:late)?s?(?:'?d|-raises?)?|re-?raises?|re-?raised|(?:makes?|made) it|bump(?:s|ed)?(?: it)?",
    ),
    act('raise'),
  ],
  [
    words(
      'open[- ]?limps?|open[- ]?limped|limp(?:s|ed|ing)?(?: in| along| behind)?|over-?limps?|completes?(?! my| the| a| his)|completed(?! my| the| a| his)',
    ),
    act('limp'),
  ],
  [words('open[- ]?rais(?:e|es|ed|ing)|opens?|opened|opening|rfi|steals?|stole'), () => raiseOf(1)],
  [words('rais(?:e|es|ed|ing)'), act('raise')],
  [
    words(
      '(?:tank|snap|hero|quick|cold|over|insta)?[- ]?(?:calls?|called|calling)(?: it)?(?: off)?|flat(?:s|ted|ting)?(?:[- ]?calls?)?|smooth[- ]?calls?|defend(?:s|ed|ing)?|peel(?:s|ed)?|float(?:s|ed)?|come along|comes along|came along|look(?:s|ed)? (?:him|me) up|pay(?:s)? (?:him |me )?off|paid (?:him |me )?off|sticks? around|stuck around',
    ),
    act('call'),
  ],
  [
    /over-?\s?bet(?:s|ting)?(?![a-z])/iy,
    () => ({ kind: 'action', action: 'bet', isAllIn: false, size: { of: 'pot', share: 1.25, isVague: true } }),
  ],
  [
    words(
      '(?:delayed |continuation |range |value |donk |second |double |triple |lead |probe )?(?:bet|bets|betting)|c-?bets?|cbett?ed|c-bett?ed|barrel(?:s|ed|ing)?|donk(?:s|ed)?|leads?(?: out)?|led(?: out)?|prob(?:e|es|ed)|stab(?:s|bed)?|fir(?:e|es|ed)|b(?= ?\\d)',
    ),
    act('bet'),
  ],
  [
    words(
      '(?:tank|snap|open|hero)?[- ]?(?:folds?|folded|folding)|muck(?:s|ed)?|gives? (?:it )?up|gave (?:it )?up|lays? (?:it )?down|laid (?:it )?down|let(?:s)? it go',
    ),
    act('fold'),
  ],
  [
    words('checks?(?: back| behind| it)?|checked(?: back| behind| it)?|checking(?: back| behind)?|x|taps?|xb'),
    act('check'),
  ],

  [
    words('i win|won|wins?|double(?:s|d)? up|scoop(?:s|ed)?|tak(?:e|es) it down|took it down|drag(?:s|ged)?|good for'),
    () => ({ kind: 'won', isWon: true }),
  ],
  [words('lost|loses?|bust(?:s|ed)?(?: out)?|was beat(?:en)?|got stacked'), () => ({ kind: 'won', isWon: false })],
  [words('chop(?:s|ped)?|split(?:s)?(?: the pot)?|tied?'), () => ({ kind: 'won', isWon: null })],

  // Sizes
  [words('min(?:imum)?'), () => ({ kind: 'size', size: { of: 'bet', times: 2 } })],
  [/(\d+(?:\.\d+)?)\s*(?:x|times)\s+(?:the )?pot(?![a-z])/iy, ([, n]) => potShare(Number(n))],
  [/(\d+(?:\.\d+)?)\s*(?:x|times)(?![a-z\d])/iy, ([, n]) => ({ kind: 'size', size: { of: 'bet', times: Number(n) } })],
  [/(\d+(?:\.\d+)?)\s*(?:%|percent)(?:\s*(?:of\s*)?(?:the\s*)?pot)?/iy, ([, n]) => potShare(Number(n) / 100)],
  [
    /(\d)\s?\/\s?(\d)(?:\s*(?:of\s+)?(?:the\s+)?p(?:ot)?)?(?![a-z\d/])/iy,
    ([, over, under]) => potShare(Number(over) / Number(under)),
  ],
  [words('two[- ]thirds(?:[- ](?:of )?(?:the )?pot)?'), () => potShare(2 / 3)],
  [words('three[- ]quarters?(?:[- ](?:of )?(?:the )?pot)?'), () => potShare(0.75)],
  [words('half(?:[- ](?:of )?(?:the )?pot)?'), () => potShare(0.5)],
  [words('(?:a |one[- ])?third(?:[- ](?:of )?(?:the )?pot)?'), () => potShare(1 / 3)],
  [words('(?:a |one[- ])?quarter(?:[- ](?:of )?(?:the )?pot)?'), () => potShare(0.25)],
  [words('(?:full[- ])?pot[- ]?sized?|full pot|psb'), () => potShare(1)],
  [words('(?:the )?pot'), (_, before) => (before?.kind === 'action' || before?.kind === 'size' ? potShare(1) : null)],
  [words('small(?:ish)?|tiny|block(?:ing)?'), () => potShare(1 / 3, true)],
  [words('big|large|huge|chunky'), () => potShare(0.75, true)],
  [
    /(?:for\s+|to\s+)?([$€£]?)\s?(\d+(?:,\d{3})*(?:\.\d+)?|\.\d+)([km]?)\s*(bbs?(?![a-z\d])|big blinds?|bigs|blinds|dollars|bucks|euros?|[€£$])?(\s*more)?(?![a-z\d]|[.,]\d)/iy,
    readAmount,
  ],

  [words('the'), () => ({ kind: 'the' })],
  [words('a|an|another|this|that'), () => ({ kind: 'owner', player: null })],
];

/**
 * Being a function declaration, it is hoisted and can be named in the table above, which is built
 * when the module loads; a const arrow function in this place would fail there. The parameters
 * follow the order of the capture groups in the amount pattern, so a group added there has to be
 * added here too.
 */
function readAmount([, sign, digits, thousand, unit, more]: RegExpExecArray): Token {
  // The commas between thousands must go first, as Number('1,250') is NaN while '1250' gives 1250.
  // The digits group isn't optional in the pattern, hence the assertion. The thousand group always
  // takes part but may be empty, so timesOf also gets an empty string.
  const amount = Number(digits!.replace(/,/g, '')) * timesOf(thousand);
  // A currency sign in front, a "k" or "m" behind the figures, or a currency after them each make
  // it money. "$12", "2k" and "12 bucks" all count, "12 blinds" doesn't. The unit group is
  // undefined where nothing follows the figures, which is why it falls back to an empty string
  // before the test.
  const isMoney = Boolean(sign || thousand || /[€£$]|dollars|bucks|euro/i.test(unit ?? ''));
  // Money is decided first, and any other unit that the pattern allows means big blinds: "$12"
  // gets 'money' and "12bb" gets 'bb'. A bare "12" gets null, which leaves the unit open for
  // whoever knows the rest of the hand. In "12 more" the last group is filled and isMore becomes
  // true, which marks the amount as coming on top of something.
  const size: ToldSize = { of: 'chips', amount, unit: isMoney ? 'money' : unit ? 'bb' : null, isMore: Boolean(more) };
  return { kind: 'size', size };
}
