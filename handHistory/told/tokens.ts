import type { BettingStreet } from '../handRecord';
import { readCard, readFlop, readHolding } from './cardWords';
import type { ToldAction, ToldHolding, ToldSeat, ToldSize, ToldStreet } from './toldHand';

/** A word or a few that mean something for a hand. Everything else is left out. */
export type Token =
  /** `isWeak`: "and", behind which the same player goes on unless another is named. */
  | { kind: 'stop'; isWeak: boolean }
  /** `isAhead`: "to the flop", which says nothing about the words before it. */
  | { kind: 'street'; street: BettingStreet; told: ToldStreet; isAhead: boolean }
  | { kind: 'board'; told: ToldStreet[] }
  | { kind: 'player'; player: 'hero' | 'villain' | 'both' }
  /** `isOwner`: "the CO's bet" */
  | { kind: 'seat'; seat: ToldSeat; isOwner: boolean }
  /** What follows is named, not done: "his bet", "a raise". Null says nothing about who did it. */
  | { kind: 'owner'; player: 'hero' | 'villain' | null }
  | { kind: 'the' }
  /** "from", "on": a seat follows. */
  | { kind: 'place' }
  | { kind: 'versus' }
  /** "fires a bet", "puts in a raise": he does what is named. */
  | { kind: 'does' }
  /** "gets called by" */
  | { kind: 'suffers' }
  | { kind: 'by' }
  | { kind: 'action'; action: ToldAction; isAllIn: boolean; isFromCheck?: boolean; size?: ToldSize }
  /** All streets that are left are checked. */
  | { kind: 'checkDown' }
  | { kind: 'size'; size: ToldSize }
  | { kind: 'holding'; holding: ToldHolding }
  | { kind: 'won'; isWon: boolean | null };

type Rule = [pattern: RegExp, read: (match: RegExpExecArray, before: Token | undefined) => Token | null];

const act =
  (action: ToldAction, isAllIn = false) =>
  (): Token => ({ kind: 'action', action, isAllIn });
const seat =
  (name: ToldSeat) =>
  ([, owner]: RegExpExecArray): Token => ({ kind: 'seat', seat: name, isOwner: owner !== undefined });
const player = (name: 'hero' | 'villain' | 'both') => (): Token => ({ kind: 'player', player: name });
const noise = () => null;
const potShare = (share: number, isVague = false): Token => ({ kind: 'size', size: { of: 'pot', share, isVague } });

/** A whole word or several, with nothing glued to them. */
const words = (text: string) => new RegExp(`(?:${text})(?![a-z\\d])`, 'iy');
const seatWords = (text: string) => new RegExp(`(?:${text})(['’]s)?(?![a-z\\d+])`, 'iy');

// The first that fits decides, so the longer ones stand first.
const RULES: Rule[] = [
  [/[.;!?\n]+(?!\d)|,(?!\d)/y, () => ({ kind: 'stop', isWeak: false })],
  [
    words('and then|and|then|but|before|after that|after|so|when|while|with action'),
    () => ({ kind: 'stop', isWeak: true }),
  ],

  // What sounds like play and is none.
  [words('open[- ]?end(?:er|ed)(?: straight)?(?: draw)?|oesd|gutshot|gutter|double gutter'), noise],
  [
    words(
      '(?:action )?(?:it |everyone |everybody |action |all )?folds? (?:around )?to (?:me|us|hero|him|villain|the)|(?:it |action )?folded (?:around )?to (?:me|us|hero|him|villain|the)|folded around|folds around',
    ),
    noise,
  ],
  [
    words(
      '(?:top|middle|bottom|second|third|over|under|two|one|a)[- ]?pair|pair(?:ed|s)?|overcards?|overs|kicker|fold equity|value|calling station|raise size|bet size|bet sizing|open size|checking range|calling range|raising range|betting range|pot odds|(?:single|3|4|5|three|four|limped)[- ]?(?:raised|bet|bets)?[- ]pot|srp|pot control|pot committed|pot (?:is|was|of|now)(?: now)? \\$?[\\d.,]+ ?(?:bbs?)?',
    ),
    noise,
  ],
  [
    /(?:into|pot is|pot was|pot of|pot:)\s*(?:a |the )?(?:pot (?:of )?)?[$€£]?[\d.,]+\s*(?:bbs?|big blinds)?(?![a-z\d])/iy,
    noise,
  ],
  [/\d+(?:-|\s)?(?:way|handed|outs?|callers?|players?|limpers?|hands|people|times in|nd|rd|th|st)(?![a-z])/iy, noise],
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
  [words("i['’]?(?:m|ve|d|ll)?|hero(?! (?:call|fold))|myself"), player('hero')],
  [
    words(
      "(?:he|she|they)(?:['’](?:s|d|ve|re))?|villain|vill?|v1?|opp(?:onent)?|fish|reg|whale|(?:the )?(?:guy|player)",
    ),
    player('villain'),
  ],
  [words('(?:by|from) (?:me|hero)'), player('hero')],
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

  [seatWords('utg ?\\+ ?1|utg1|under the gun ?(?:\\+|plus) ?(?:1|one)'), seat('UTG+1')],
  [seatWords('utg ?\\+ ?2|utg2'), seat('UTG+2')],
  [seatWords('utg|under the gun'), seat('UTG')],
  [seatWords('lj|lo-?jack|low ?jack'), seat('LJ')],
  [seatWords('hj|hi-?jack|high ?jack'), seat('HJ')],
  [seatWords('mp[12]?|middle position'), seat('MP')],
  [seatWords('ep|early position'), seat('EP')],
  [seatWords('co|cut-?\\s?off'), seat('CO')],
  [seatWords('btn|bu|but|button|dealer|otb'), seat('BU')],
  [seatWords('sb|small blind'), seat('SB')],
  [seatWords('bb|big blind'), seat('BB')],
  [words('from|in|on|at|out of|utg position|position'), () => ({ kind: 'place' })],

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
  [
    words('min-?\\s?(?:raises?|raised|opens?|opened|bets?|[345]-?bets?)|click(?:s|ed)?(?: it)? back'),
    () => ({ kind: 'action', action: 'raise', isAllIn: false, size: { of: 'bet', times: 2 } }),
  ],
  [
    words(
      '(?:re-?)?jam(?:s|med|ming)?|(?:open-?|re-?|over-?)?shov(?:e|es|ed|ing)|push(?:es|ed)?(?: all[- ]?in)?|rip(?:s|ped)?(?: it)?(?: in)?|ship(?:s|ped)?(?: it)?(?: in)?|(?:go|goes|went|moves?|moved|is|was)? ?all[- ]?in|stick(?:s)? it in|stack(?:s|ed)? off',
    ),
    act('jam', true),
  ],
  [
    words(
      'squeez(?:e|es|ed|ing)|iso(?:late)?s?(?:d|-raises?)?|re-?raises?|re-?raised|(?:[3-6]|three|four|five)[- ]?bets?|(?:[3-6]|three|four|five)[- ]?bet(?:ting|ted)|(?:makes?|made) it|bump(?:s|ed)?(?: it)?|cold ?4-?bets?',
    ),
    act('raise'),
  ],
  [
    words(
      'open-?limps?|open-?limped|limp(?:s|ed|ing)?(?: in| along| behind)?|over-?limps?|completes?(?! my| the| a| his)|completed(?! my| the| a| his)',
    ),
    act('limp'),
  ],
  [words('(?:open[- ]?)?rais(?:e|es|ed|ing)|opens?|opened|opening|rfi|steals?|stole'), act('raise')],
  [
    words(
      '(?:tank|snap|hero|quick|cold|over|insta)?[- ]?(?:calls?|called|calling)(?: it)?(?: off)?|flat(?:s|ted|ting)?(?:[- ]?calls?)?|smooth[- ]?calls?|defend(?:s|ed|ing)?|peel(?:s|ed)?|float(?:s|ed)?|come along|comes along|came along|look(?:s|ed)? (?:him|me) up|pay(?:s)? (?:him |me )?off|paid (?:him |me )?off|sticks? around|stuck around',
    ),
    act('call'),
  ],
  [
    words(
      '(?:delayed |continuation |range |value |donk |second |double |triple |lead |probe )?(?:bet|bets|betting)|c-?bets?|cbett?ed|c-bett?ed|barrel(?:s|ed|ing)?|donk(?:s|ed)?|leads?(?: out)?|led(?: out)?|prob(?:e|es|ed)|stab(?:s|bed)?|fir(?:e|es|ed)|b(?=\\d)',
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
  [words('over(?=[- ]?bet)'), () => potShare(1.25, true)],
  [words('small(?:ish)?|tiny|block(?:ing)?'), () => potShare(1 / 3, true)],
  [words('big|large|huge|chunky'), () => potShare(0.75, true)],
  [
    /(?:for\s+|to\s+)?([$€£]?)\s?(\d+(?:,\d{3})*(?:\.\d+)?|\.\d+)(k?)\s*(bbs?(?![a-z\d])|big blinds?|blinds|[€£$])?(\s*more)?(?![a-z\d]|[.,]\d)/iy,
    readAmount,
  ],

  [words('the'), () => ({ kind: 'the' })],
  [words('a|an|another|this|that'), () => ({ kind: 'owner', player: null })],
];

function readAmount([, sign, digits, thousand, unit, more]: RegExpExecArray): Token {
  const amount = Number(digits!.replace(/,/g, '')) * (thousand ? 1000 : 1);
  const isMoney = Boolean(sign || thousand || /[€£$]/.test(unit ?? ''));
  const size: ToldSize = { of: 'chips', amount, unit: isMoney ? 'money' : unit ? 'bb' : null, isMore: Boolean(more) };
  return { kind: 'size', size };
}

export function tokensOf(text: string): Token[] {
  const tokens: Token[] = [];
  let at = 0;
  while (at < text.length) {
    const special = readStreet(text, at) ?? readBoard(text, at) ?? readCards(text, at, tokens);
    if (special) {
      tokens.push(special.token);
      at = special.end;
      continue;
    }
    const found = RULES.find(([pattern]) => {
      pattern.lastIndex = at;
      return pattern.test(text);
    });
    if (found) {
      const [pattern, read] = found;
      pattern.lastIndex = at;
      const match = pattern.exec(text)!;
      const token = read(match, tokens.at(-1));
      if (token) tokens.push(token);
      at += match[0].length;
    } else {
      WORD.lastIndex = at;
      at += WORD.exec(text)?.[0].length ?? 1;
    }
    while (at < text.length && /[^\S\n]/.test(text[at]!)) at++;
  }
  return tokens;
}

const WORD = /[\p{L}\d'’]+/uy;

type Found = { token: Token; end: number };

const STREET =
  /(?:((?:to|see|sees|saw|seeing|hit|hits|hitting|make|made) (?:a |the )?)?(pre-?flop|flop|turn|river)(?:s|ed|ped|ing|ping)?)(?![a-z\d])(?! (?:over|up|around|out to))/iy;
const FILL =
  /(?:[\s:=([-]|\b(?:is|was|came|comes|come|the|of|falls|fell|brings|brought|reads|with|a|an|card|board|down|peels|hits|on|runs|goes|off-?suit|black|red|rolls|rolled|off|out)\b)*/y;
const BLANK = /(?:a )?(?:total )?(?:brick|blank|rag)(?:s|ed)?/iy;
const FLUSH_CARD =
  /[^.;\n]{0,40}?\b(?:flush|third (?:spade|heart|diamond|club)|completes? (?:the|my|his) flush)\b(?! draw)/iy;

/** "Flop K92 rainbow", "turn is the 7h", "a 7 on the turn". */
function readStreet(text: string, at: number): Found | null {
  if (at > 0 && /[\p{L}\d]/u.test(text[at - 1]!)) return null;
  const before = cardBefore(text, at);
  if (before) return before;
  STREET.lastIndex = at;
  const match = STREET.exec(text);
  if (!match) return null;
  const street = match[2]!.toLowerCase().replace('-', '') as BettingStreet;
  const isAhead = match[1] !== undefined;
  const behind = at + match[0].length;
  FILL.lastIndex = behind;
  const from = behind + FILL.exec(text)![0].length;
  if (street === 'preflop') return { token: { kind: 'street', street, told: { cards: [] }, isAhead }, end: behind };
  if (street === 'flop') {
    const flop = readFlop(text, from) ?? (text[from] === ',' ? readFlop(text, from + 2) : null);
    const told: ToldStreet = flop
      ? { cards: flop.cards, ...(flop.texture && { texture: flop.texture }) }
      : { cards: [] };
    return { token: { kind: 'street', street, told, isAhead }, end: flop?.end ?? behind };
  }
  const card = readCard(text, from);
  BLANK.lastIndex = from;
  const blank = card ? null : BLANK.exec(text);
  const end = card?.end ?? (blank ? from + blank[0].length : behind);
  FLUSH_CARD.lastIndex = end;
  const isFlushCard = FLUSH_CARD.test(text);
  const told = { cards: card ? [card.card] : [], ...(isFlushCard && { isFlushCard }) };
  return { token: { kind: 'street', street, told, isAhead }, end };
}

const STREET_BEHIND = /\s*(?:on the |on |in the )?(flop|turn|river)(?![a-z])/iy;

/** "on a K92 flop", "the 7h turn". */
function cardBefore(text: string, at: number): Found | null {
  const flop = readFlop(text, at);
  const card = flop ? null : readCard(text, at);
  const end = flop?.end ?? card?.end;
  if (end === undefined) return null;
  STREET_BEHIND.lastIndex = end;
  const match = STREET_BEHIND.exec(text);
  if (!match) return null;
  const street = match[1]!.toLowerCase() as BettingStreet;
  if ((street === 'flop') !== Boolean(flop)) return null;
  // "He bets 7 on the turn" is a bet.
  if (card && !card.card.suit && /\d/.test(text[at]!) && /(?:bets?|to|for|raises?)\s*$/i.test(text.slice(0, at)))
    return null;
  const told = flop ? { cards: flop.cards, ...(flop.texture && { texture: flop.texture }) } : { cards: [card!.card] };
  return { token: { kind: 'street', street, told, isAhead: true }, end: end + match[0].length };
}

const BOARD = /(?:final |full )?(?:board|runout|run out)(?: is| was|:| reads| of| runs out| ran out)?\s*/iy;

/** "Board K92 7 4", or three cards that stand alone. */
function readBoard(text: string, at: number): Found | null {
  if (at > 0 && /[\p{L}\d]/u.test(text[at - 1]!)) return null;
  BOARD.lastIndex = at;
  const named = BOARD.exec(text);
  const from = at + (named?.[0].length ?? 0);
  const flop = readFlop(text, from);
  if (!flop || (!named && !/[AKQJT]/i.test(text.slice(from, flop.end)))) return null;
  const told: ToldStreet[] = [{ cards: flop.cards, ...(flop.texture && { texture: flop.texture }) }];
  let end = flop.end;
  for (let more = 0; more < 2; more++) {
    const gap = /^[\s,/|-]{0,3}/.exec(text.slice(end))![0].length;
    const card = readCard(text, end + gap);
    if (!card || (!named && !card.card.suit)) break;
    told.push({ cards: [card.card] });
    end = card.end;
  }
  return { token: { kind: 'board', told }, end };
}

/** Two numbers such as "99" may be a bet. They are cards after "I have", or where no bet can stand. */
function readCards(text: string, at: number, tokens: Token[]): Found | null {
  if (at > 0 && /[\p{L}\d.$€£]/u.test(text[at - 1]!)) return null;
  const found = readHolding(text, at);
  if (!found) return null;
  const written = text.slice(at, found.end);
  // "88bb"
  if (/^\d+$/.test(written) && /^\s?(?:bbs?|x)(?![a-z])/i.test(text.slice(found.end, found.end + 5))) return null;
  const hasHolding = tokens.some(({ kind }) => kind === 'holding');
  if (/^\d+$/.test(written) && (hasHolding || /(?:\bto|\bfor|it)\s*$/i.test(text.slice(0, at)))) return null;
  return { token: { kind: 'holding', holding: found.holding }, end: found.end };
}
