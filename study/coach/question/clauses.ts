import { normalizePositionName } from '../../seatLabels';
import { BET, type Deed, deedIn, SEAT, SIZE_WORDS, sizeIn } from './deeds';
import { readHoldings } from './holdings';

/** A question taken apart: what it asks, and what it takes for given. */
export type Clauses = {
  /** The question without what it takes for given, and without the bet that is answered in it. */
  main: string;
  /** The same with that bet. */
  whole: string;
  /** All that is supposed or told to have been done, in its order. */
  given: Condition[];
  /** What counts of it. */
  condition: Condition | null;
  /** Who folds, by his seat: "if the SB folds". */
  folded: string[];
  /** It is about the other one's play. */
  isAboutOpponent: boolean;
  /** It supposes something that no solve knows, as in "if he is tired". */
  isUnclear: boolean;
};

/** "If he bets pot": what a question takes for given, where the hand may have gone another way. */
export type Condition = Deed & {
  by: Actor;
  /** "If CO bets" */
  seat: string | null;
  /** "If I bet and he raises": what the player does before. */
  after: Deed | null;
  /** "He bets pot. Should I call?" tells what has happened. */
  isTold: boolean;
};
type Actor = 'player' | 'opponent';

const HE = `(?:he|${SEAT})`;
const I = '(?:i|we|you)';

/** Words for a kind of player. No solve knows how these play: its opponent has no habits. */
const PLAYER_KIND =
  /\b(?:stations?|fish|fishy|whales?|nits?|maniacs?|lags?|tags?|rocks?|regs?|regulars?|beginners?|recreationals?|amateurs?|pros?)\b|\b(?:an?|most|some|good|bad|weak|strong|loose|tight|passive|aggressive|better|worse) (?:\w+ )?(?:players?|opponents?|villains?|people)\b|\b(?:somebody|someone|player) (?:who|that)\b|, who\b|\bblinds? (?:is|are|was|were)\b|\b(?:opponents|villains)\b|\b(?:people|nobody|everybody|everyone|population|pool|field)\b|(?<!\d )\bplayers\b/;
/** Neither has it another hand or pot, a street that is still to come, or the price that the opponent gets. */
const OTHER_DECISION =
  /\b(?:next|last|previous) (?:streets?|hands?|time|session|orbit)\b|\b(?:another|different|other) (?:flop|turn|river|board|card)\b|\b(?:give|lay|offer)(?:ing)? him\b|\bin an? [34]-?bet pot\b/;

const IF = '(?:if|when|after|once|unless|suppos(?:e|ing)|assum(?:e|ing)|imagin(?:e|ing)|in case|say)';
const REASON =
  '(?:because|since|as|given|considering|knowing|(?:i|we) (?:think|believe|guess|feel|know|suspect|expect|bet|am sure|have an? \\w+ that)|my (?:read|guess|feeling) is|(?:it )?(?:seems|looks|feels) like)';
const AND = '(?:and|but|so|then|now|also|that|like|even|maybe|probably|obviously)';

const BETWEEN_CLAUSES = new RegExp(
  ` ?[,;:] ?| (?=i (?:folded|called|checked|raised|shoved)\\b)(?<=\\b(?:flop|turn|river|bet|raised|me) )| -+ | (?=(?:if|unless|when the|once the) )| (?=(?:${AND} )*(?:${IF}|${REASON}) (?:that )?(?:${I}|${HE}|his) )| (?=(?:and|but) (?:then )?(?:${I}|${HE}) )`,
);
const CLAUSE = new RegExp(
  `^(?:${AND} )*(?<supposing>(?:${IF} (?:that )?)?)(?:(?:${AND}|${REASON}) )*(?:(?<opponent>he\\b|${SEAT}(?= (?:is|was|has|had|also|never|always|only|just|goes|[34]-?bet|\\w+(?:s|ed)\\b)))|(?<player>${I}\\b)|(?:his [\\w ]+ (?:is|are|was|were|seems?|looks?|makes?)\\b)) ?(?<deed>.*)`,
);
/** "If he bets what should I do": the question begins without a comma. */
const NEXT_QUESTION = new RegExp(
  ` (?:${AND} )*(?:(?:should|do|does|did|can|could|would|will|is|am|are|was) (?:${I}|he|it|this|that|my|an?|\\w+ing)\\b|(?:what|how|which|why)\\b|(?<!\\b(?:my|our|an?|the|to|half|sized|min|not|just|simply|only) )(?:call|fold|raise|check|bet|shove|jam)(?: or [\\w-]+)?$)`,
);

/**
 * A bet that somebody answers: "against a 3-bet", "call a half pot bet", "vs utg", "to btn's open", "his 4-bet from the sb". But "to
 * 3-bet" is a play of his own.
 */
export const ANSWERED = new RegExp(
  `\\b(?:against|versus|vs\\.?|facing|over|into|call(?:s|ing)?|to(?= (?:an?|the|his|my|${SEAT})\\b))(?<article> (?:an?|the|his)\\b)?(?: (?<whose>me|my|${SEAT})\\b(?:'s)?)?(?: (?<bet>${SIZE_WORDS}(?:${BET}))s?\\b)?(?: (?:from|by) (?<from>${SEAT})\\b)?`,
  'g',
);
/** "Call 50bb" */
const CALLED_SIZE = /\bcall(?:s|ed|ing)? (?:for |off )?\d+(?:\.\d+)? ?bbs?\b/;
/** "A raise over my bet" */
const OVER_OWN = new RegExp(
  `\\b(?:to|over|against|on|with)? ?(?:my|our|your) (?<own>(?:[\\w%/.-]+ )*?(?:${BET}|check))\\b`,
);
/** "If he opens from utg" */
const FROM_SEAT = new RegExp(` (?:from |in |on )?(${SEAT})\\b`);
/** Told of the opponent, and known to the solve. */
const IN_SOLVE = /^has (?:the |a )?(?:range|nuts?) advantage$/;
const HIS_HAND = /\b(?:against|versus|vs\.?|beat|beating|him on) (?!my )((?:[\w'-]+ ?){1,3})/;

/** Takes plain words. */
export function readClauses(text: string): Clauses {
  const asked: string[] = [];
  const deeds: Condition[] = [];
  let isUnclear = PLAYER_KIND.test(text) || OTHER_DECISION.test(text) || namesHand(HIS_HAND.exec(text)?.[1] ?? '');
  let isSupposed = false;
  for (const clause of text.split(BETWEEN_CLAUSES)) {
    const { supposing, opponent, player, deed: told } = CLAUSE.exec(clause)?.groups ?? {};
    if (told === undefined) {
      if (/^(?:if|unless|when|once) /.test(clause))
        isUnclear = true; // "if the turn pairs"
      else asked.push(clause);
      continue;
    }
    // "If I bet and he raises" supposes both.
    isSupposed = Boolean(supposing) || (isSupposed && clause.startsWith('and '));
    const end = NEXT_QUESTION.exec(told)?.index ?? told.length;
    const said = told.slice(0, end);
    const deed = deedIn(said.replace(OVER_OWN, '').replace(FROM_SEAT, ''), !isSupposed);
    const isOfPlayer = player !== undefined && (!isSupposed || namesHand(said));
    const before = deeds.at(-1);
    if (opponent && deed) {
      const seat = opponent === 'he' ? FROM_SEAT.exec(said)?.[1] : opponent;
      const own = before?.by === 'player' ? before : deedIn(OVER_OWN.exec(said)?.groups?.own ?? '');
      deeds.push({
        by: 'opponent',
        seat: seat ? normalizePositionName(seat) : null,
        ...deed,
        after: own,
        isTold: !isSupposed,
      });
    } else if (player && isSupposed && deed && !before) {
      deeds.push({ by: 'player', seat: null, ...deed, after: null, isTold: false });
    } else if (isOfPlayer || IN_SOLVE.test(said)) {
      asked.push(clause);
      continue;
    } else isUnclear = true;
    asked.push(told.slice(end).trim());
  }
  const whole = asked.filter(Boolean).join(', ');
  // Who folds leaves everybody else what he had to decide.
  const isOut = ({ action, seat }: Condition) => action === 'fold' && seat !== null;
  const given = deeds.filter(deed => !isOut(deed));
  const answered = given.length === 0 ? answeredIn(whole) : null;
  return {
    main: answered ? whole.replace(answered.words, '') : whole,
    whole,
    given,
    condition: answered?.condition ?? given.at(-1) ?? null,
    folded: deeds.filter(isOut).map(({ seat }) => seat!),
    isAboutOpponent: isAboutOpponent(whole),
    isUnclear,
  };
}

const namesHand = (text: string) => readHoldings(text).some(holding => holding !== 'nothing');

const ABOUT_OPPONENT = new RegExp(
  `\\b(?:do|does|did|will|would|can|could|should|is|are|has|was|must|if|that|what|hands?|much|often|likely|chances?|odds|bluffs) ${HE}\\b|\\b(?:is|are|was|were|does|did|about|which of) his\\b|\\b(?:bet|call|fold|pay|raise)s? (?:to )?(?:me\\b|my ${SIZE_WORDS}(?:${BET}|check)\\b)|\\b(?:get|got|being|been|was) bluffed\\b|\\b(?:mak|gett?)(?:e|ing)? him (?:to )?fold\\b|\\bof his \\w+ (?:is|are)\\b`,
);
const isAboutOpponent = (text: string) => ABOUT_OPPONENT.test(text);

/** The bet that is answered where no clause tells of one. `words` are no play that is asked about. */
function answeredIn(main: string): { condition: Condition; words: string } | null {
  const called = CALLED_SIZE.exec(main)?.[0];
  if (called) {
    const bet = { action: 'bet', raise: null, size: sizeIn(called), street: null, isInstead: false } as const;
    return { condition: { by: 'opponent', seat: null, ...bet, after: null, isTold: true }, words: '' };
  }
  const isOpponents = isAboutOpponent(main);
  const own = isOpponents ? OVER_OWN.exec(main)?.groups?.own : undefined;
  const { bet, whose } =
    [...main.matchAll(ANSWERED)].find(({ groups }) => / an?$/.test(groups!.article ?? ''))?.groups ?? {};
  const words = own ?? bet;
  const deed = words && deedIn(words);
  if (!words || !deed) return null;
  const by = isOpponents ? 'player' : 'opponent';
  const seat = by === 'opponent' && whose ? normalizePositionName(whose) : null;
  return { condition: { by, seat, ...deed, after: null, isTold: false }, words };
}
