import type { CoachQuestion } from '../coachQuestion';
import { JUDGED } from '../coachQuestion';
import { isKind, readHoldings, SHOWN } from '../holdings';
import { talkQuestion } from '../talk';
import {
  AFTER_FLOP,
  ANY_PLAY,
  MISTAKES_OF_ALL,
  OF_ANY_PLAY,
  OF_LUCK,
  OF_OWN_PLAY,
  type Reading,
  SEVERAL_TIMES,
} from './reading';

/** "Was his call on the turn ok?" "Is it a good call with A9?" */
export function ofHisPlay(
  { holdings, actions, streets, preflop }: CoachQuestion,
  text: string,
): Partial<CoachQuestion> {
  return {
    subject: 'hisVerdict',
    // "So his K7 he play strange? Bet 5 blinds"
    actions: actions.length > 0 ? actions : SHOVED.test(text) ? ['all-in'] : readPlays(text),
    holdings: [...holdings, SHOWN],
    streets: streets.length === 0 && SEVERAL_TIMES.test(text) ? [...AFTER_FLOP] : streets,
    isAboutOpponent: true,
    // "Is it normal to limp there?"
    preflop: preflop?.raises === 0 && actions.includes('call') ? preflop : null,
    seat: null,
  };
}

/** The same, but another question beside it stays as it was read. */
function ofPlayJudged(question: CoachQuestion, text: string): Partial<CoachQuestion> {
  const { actions } = question;
  const judged = readPlays(HIS_PLAY_JUDGED.exec(text)?.[0] ?? '');
  const isOther = actions.length > 0 && judged.length > 0 && !actions.some(type => judged.includes(type));
  return isOther ? {} : ofHisPlay(question, text);
}
const SHOVED = /\b(?:shov|jamm|push)(?:e[ds]?|ing)\b|\ball[- ]?in\b/i;
/** "Have called", "have bet" */
const DONE = '(?:just |rather |even |\\w+ly )?(?:\\w{2,}ed|bet|gone|done|put|[345]-?bet)\\b';
const readPlays = (text: string) => ANY_PLAY.filter(play => new RegExp(`\\b${play}(?:s|e?d)?\\b`, 'i').test(text));

const GOOD_OR_BAD =
  '(?:good|bad|right|wrong|correct|fine|ok(?:ay)?|terrible|awful|dumb|stupid|crazy|strange|weird|odd|loose|standard|normal|usual|legit(?:imate)?|sensible|reasonable|(?:an? )?mistake)\\b';
const PLAY = '\\b(?:check|call|shove|jam|bet|raise|all[- ]?in|fold|lead|play)\\b';
const HIM = '(?:him|her|them|villain)\\b';
const HE = '(?:he|she|they|villain|somebody|someone)';
const HIS_PLAY_JUDGED = new RegExp(
  [
    `\\b${GOOD_OR_BAD} ${PLAY}(?: (?:by|from|of) ${HIM})?`,
    `\\b(?:he|she|they|villain) play (?:it )?${GOOD_OR_BAD}`,
    `\\b(?:his|her|their) (?:\\w+ ){0,2}${PLAY}[^?]*\\b${GOOD_OR_BAD}`,
    `\\b${GOOD_OR_BAD} (?:of|by|from|for) ${HIM}`,
    `\\b${GOOD_OR_BAD} (?:that|if|when) ${HE} (?:\\w+ )?(?:check|call|fold|bet|raise|shove|jam)`,
    `\\bhow ${GOOD_OR_BAD} (?:is|was) (?:his|her|their) `,
  ].join('|'),
  'i',
);

const OTHER_PLAY =
  /\bshould i (?:just )?check (?=(?:on )?the (?:flop|turn|river))|\b(?:next time (?:maybe |perhaps |i |just |better |should |will |can )*|(?:would|['’]d) (?:have|of|['’]ve) (?:just |simply )?)(?:check|call|fold|bet|raise)(?:e?d)?\b/i;

/** "Ace-high boards" */
const highCardsIn = (text: string) =>
  [...text.matchAll(/\b(ace|king|queen|jack|ten|nine|eight)[- ]?high\b/gi)].map(
    ([, rank]) => `${rank!.toLowerCase()} high`,
  );

/** "One rule for draws?", "What do I remember for ace-high boards?", "A heuristic for the river?" */
export function lessonIn(_question: CoachQuestion, message: string): Partial<CoachQuestion> {
  // What stands before it belongs to something else.
  const text = message.split(/[.!?]+\s+/).findLast(sentence => sentence.trim()) ?? message;
  const streets = AFTER_FLOP.filter(street => new RegExp(`\\b${street}s?\\b`, 'i').test(text));
  const isOfBoard = /\b(?:boards|flops|textures?)\b|\b(?:board|flop) like (?:this|that)\b/i.test(text);
  return {
    ...MISTAKES_OF_ALL,
    subject: isOfBoard ? 'boardLesson' : 'lesson',
    holdings: isOfBoard ? highCardsIn(text) : readHoldings(text).filter(isKind),
    streets: isOfBoard ? ['flop'] : streets.length > 0 ? streets : MISTAKES_OF_ALL.streets!,
    card: null,
    preflop: null,
    seat: null,
  };
}

/** How the hand was played, what it teaches, and luck. The first that fits counts. */
export const OF_WHOLE_HAND: readonly Reading[] = [
  // "Did he play it well, or was he lucky?" All that he did with the hand that he showed is told.
  {
    said: /\b(?:did|was|were|is) (?:he|she|they|villain)\b[^?]*\b(?:play(?:ed)? (?:[\w ]{1,25} )?(?:well|ok(?:ay)?|good|right|bad(?:ly)?|fine|correctly)|(?:over|mis)play(?:ed|ing)?|punt(?:ed|ing)?|crazy|an idiot|(?:make|made) a mistake)\b|\b(?:he|she|they|villain) (?:\w+ )?made an? (?:\w+ )?mistake\b/i,
    not: /\bshould i\b|\bif i\b/i,
    isMeant: ({ condition }) => condition === null || condition.isTold,
    means: ({ streets }, text, before) => ({
      ...MISTAKES_OF_ALL,
      // "Did he play it well before the flop?"
      streets: streets.join() === 'preflop' ? streets : MISTAKES_OF_ALL.streets,
      // "How often does AK call that?" "So he made a mistake?"
      ...(before && before.actions.length > 0 && /^\W*so\b/i.test(text)
        ? { streets: before.streets, actions: before.actions }
        : {}),
      subject: 'hisVerdict',
      holdings: [SHOWN],
      isAboutOpponent: true,
      card: null,
      preflop: null,
      seat: null,
    }),
  },
  // "Should he have raised the turn with it?", "Was he right to call?", "What would you do with his hand?"
  {
    said: new RegExp(
      [
        `\\b(?:should|ought)(?:n['’]?t)? ${HE} (?:to )?(?:\\w+ )?have ${DONE}`,
        `\\b${HE} (?:\\w+ )?(?:should|ought to)(?:n['’]?t)?(?: not| never)? have ${DONE}`,
        `\\b(?:was|is) (?:he|she|villain) (?:\\w+ )?${GOOD_OR_BAD} to (?:check|call|pay|fold|bet|raise|shove|jam|go)\\b`,
        `\\b${GOOD_OR_BAD} (?:of|for) ${HIM} to\\b`,
        '\\b(?:play(?:ed)?|do|done) (?:it )?(?:with )?(?:his|her|their) (?:hand|cards)\\b',
        '\\bin (?:his|her|their) (?:place|shoes)\\b',
      ].join('|'),
      'i',
    ),
    isMeant: ({ condition }) => !condition?.after,
    means: (question, text) => ({ ...ofPlayJudged(question, text), isPast: true, condition: null, size: null }),
  },
  // "He just calls my 3-bet with A4s? Isn't that bad?"
  {
    said: new RegExp(
      `\\b(?:he|she|they|villain) (?:\\w+ )?(?:calls?|called|folds?|folded|raises?|raised|bets?|shoves?|shoved|jams?|jammed)\\b[^.!]*\\b(?:is|was|isn['’]?t|wasn['’]?t) (?:that|it|this) (?:not )?(?:\\w+ )?${GOOD_OR_BAD}`,
      'i',
    ),
    not: /\b(?:for me|should i|do i|can i)\b/i,
    of: ['reply', 'replyHands', 'hisReason', 'opponentRange', 'mistakes'],
    isMeant: ({ condition }) => !condition?.after,
    means: (question, text) => ({ ...ofPlayJudged(question, text), condition: null }),
  },
  // "So his 86s jam is bad?", "Is it a good call from him?"
  {
    said: HIS_PLAY_JUDGED,
    not: /\b(?:(?:should|do|did|can|could|was|am) i|my (?!\w+ (?:says?|said|thinks?|would)\b)|(?:call|fold|rais)ing|(?:to|against|vs) (?:his|her|their))\b/i,
    of: ['reply', 'replyHands', 'hisReason', 'opponentRange', 'choice'],
    // What stands behind it, as in "shld be a call", belongs to it.
    isMeant: ({ subject, condition }, before) =>
      (condition === null || condition.isTold) && (subject !== 'choice' || before?.subject === 'hisVerdict'),
    means: (question, text, before) => (question.subject === 'choice' ? { ...before } : ofPlayJudged(question, text)),
  },
  // "Next time maybe I check the flop?", "My wife would have checked it. Any good?" names a play in place of his own.
  {
    said: OTHER_PLAY,
    not: /\b(?:if|when|because|against) (?:he|she|they|villain)\b|\b(?:nit|fish|tight|loose|reads?|bluffs|never|always)\b/i,
    of: ['unknown'],
    isMeant: ({ condition, size }) => !condition && !size,
    means: (_, text) => ({
      subject: 'comparison',
      actions: readPlays(OTHER_PLAY.exec(text)![0]),
      streets: AFTER_FLOP.filter(street => new RegExp(`\\b${street}\\b`, 'i').test(text)),
      holdings: [],
      hisWay: null,
      isAboutOpponent: false,
      isPast: true,
    }),
  },
  // "How do I know next time that it's a call?", "It's close, you say. What makes you choose one or the other?"
  {
    said: /\bhow (?:do|can|should|would|will) i (?:know|choose|tell|decide|recogni[sz]e|see)\b[^?]*\b(?:next time|in (?:the )?future)\b|\b(?:what|which|how)\b[^?]*\b(?:choose|pick|decide|prefer)\b[^?]*\bone or the other\b|\bwhat (?:makes|decides|tips)\b[^?]*\b(?:choose|pick|decide|prefer|one or the other|it|scales?|balance)\b/i,
    of: [...OF_ANY_PLAY, 'comparison', 'source', 'options'],
    means: { subject: 'turningPoint', actions: [], size: null, isPast: false },
  },
  // "What do I take away from this?"
  {
    said: /\b(?:what|how|anything|rule|lesson)\b[^?]*\b(?:next time|lessons?|learn|take ?away|take from (?:this|that|it)|remember|in (?:the )?future)\b|\bnext time\b[^?]*\bagain\b/i,
    of: OF_ANY_PLAY,
    means: lessonIn,
  },
  // "Is there a rule of thumb for one pair?"
  {
    said: /\brules? of thumb\b|\bheuristic\b|\b(?:one|an?) (?:simple |easy |golden |general )?rule (?:for|about|on|when|how)\b/i,
    of: OF_ANY_PLAY,
    isMeant: ({ condition, size, depthBb }) => !condition && !size && !depthBb,
    means: lessonIn,
  },
  // "So he just got lucky on the last card?", "Did he get lucky?"
  {
    said: /\b(?:did|was|were|is|so) (?:he|she|they|villain) (?:\w+ )?(?:get |got )?lucky\b|\b(?:he|she|they|villain)\b[^?]*\b(?:lucky|luck(?:ed)? out|suck(?:ed)? ?out|binked|spiked)\b[^?]*\b(?:last card|river|turn|end)\b/i,
    not: /\bi (?:play|did|do)\b|\bouts\b/i,
    of: [...OF_LUCK, 'opponentRange', 'standing', 'bluffs'],
    means: talkQuestion({ ofHand: 'luck' }),
  },
  // "Did I play it badly, or was he lucky?"
  {
    said: /\b(?:or|just|only|was i|was (?:it|that|this))\b[^?]*\b(?:(?:un)?luck(?:y|ily)?|coolers?|coolered|bad beat|suck(?:ed)? ?out)\b/i,
    not: /\b(?:did|does) (?:he|she|they|villain) (?:play|do)\b|\bif i\b/i,
    of: OF_LUCK,
    // "Was the last call good or just luck?" is about that call.
    isMeant: ({ streets, actions }) => streets.length !== 1 || actions.length === 0,
    means: talkQuestion({ ofHand: 'fault' }),
  },
  // "Where must I raise to win more?" Street by street, how often the solver does so tells.
  {
    said: /\b(?:where|(?:which|what) street) (?:(?:i|do|did|must|should|could|can|would|have|to) )+(?:raised?|bet)\b/i,
    of: [...OF_OWN_PLAY, ...JUDGED],
    isMeant: ({ streets, isAboutOpponent, condition }) => streets.length === 0 && !isAboutOpponent && !condition,
    means: ({ actions }) => ({ ...talkQuestion({ ofHand: 'street' }), actions }),
  },
  // "Lost 67bb with kings, where should I have got off?", "Did I lose more than I had to?"
  {
    said: /\bwhere (?:should|could|must|do|did|was) (?:i|we)\b[^?]*\b(?:get|got|gotten|getting|jump(?:ed)?|bail(?:ed)?) (?:off|out|away)\b|\bwhere (?:should|could|must) (?:i|we) (?:(?:have|of|['’]ve) )?(?:fold|stop|give up|given up|gave up|let)|\b(?:lost|lose) more than (?:i )?(?:had to|ha(?:ve|d) to|need|necessary|should)/i,
    of: [...OF_LUCK, ...OF_OWN_PLAY, 'source'],
    isMeant: ({ condition, isAboutOpponent }) => !condition && !isAboutOpponent,
    means: talkQuestion({ ofHand: 'cheaper' }),
  },
  // "Could I have lost less?"
  {
    said: /\b(?:lost|lose|losing) (?:less|(?:about |basically )?(?:the|my) (?:minimum|least))\b|\b(?:got|get|gotten|getting|way)\b[^?]{0,12}(?:out|away|off)\b[^?]{0,20}\bcheaper\b|\bsaved? (?:myself )?(?:some|any|a few) (?:money|chips|blinds|bbs?)\b/i,
    not: /\b(?:small(?:er)?|check|call|fold|bet|rais|shov|jam|all[- ]?in)/i,
    of: [...OF_LUCK, ...OF_OWN_PLAY],
    isMeant: ({ condition, depthBb, isAboutOpponent }) => !condition && !depthBb && !isAboutOpponent,
    means: talkQuestion({ ofHand: 'cheaper' }),
  },
  // "Where did I lose the most, river call or earlier?", "Which street was the worst one?"
  {
    said: /\b(?:where|which (?:street|play|decision|one|part))\b[^?]*\b(?:most|biggest|worst|costliest|dearest)\b|\b(?:biggest|worst|costliest|dearest) (?:mistake|error|play|decision|street)\b/i,
    of: JUDGED,
    means: talkQuestion({ ofHand: 'dearest' }),
  },
  // "All my mistakes added up?"
  {
    said: /\bin total\b|\btotal (?:damage|cost|loss)\b|\bal(?:l |l)?together\b|\badded up\b|\badd (?:it|them|that|everything) (?:all )?up\b/i,
    of: JUDGED,
    isMeant: ({ size }) => size === null,
    means: talkQuestion({ ofHand: 'givenUp' }),
  },
  {
    said: /\b(?:won|win) more with (?:this|that|it)\b|\b(?:get|got|gotten|win|won|make|made) more (?:out of|from|off) (?:him|her|them|it|this|that)\b|\bmore value\b/i,
    not: /\b(?:bet|siz|rais|call|check)/i,
    of: OF_ANY_PLAY,
    means: talkQuestion({ ofHand: 'winMore' }),
  },
  // "Did I play it ok apart from the river?"
  {
    said: /\b(?:apart from|except(?: for)?|besides|other than) the (?:river|turn|flop)\b/i,
    of: JUDGED,
    isMeant: ({ streets }) => streets.length === 1,
    means: ({ streets }) => ({ streets: AFTER_FLOP.filter(street => !streets.includes(street)), actions: [] }),
  },
  // "Where did I punt it?", "Did I lose value somewhere?" asks for the dearest play of all.
  {
    said: /\b(?:some|any)?where\b|\boverall\b/i,
    of: JUDGED,
    isMeant: ({ streets, actions }) => streets.length + actions.length === 0,
    means: MISTAKES_OF_ALL,
  },
  // "My fault or the cards?"
  {
    said: /\b(?:(?:un)?luck(?:y|ily)?|coolers?|coolered|bad beat|fault|variance|(?:run|ran|running) (?:so )?bad)\b/i,
    of: ['mistakes'],
    isMeant: ({ streets, actions }) => streets.length !== 1 && actions.length === 0,
    means: talkQuestion({ ofHand: 'fault' }),
  },
  // "One sentence for my notebook, please." Who asks for his mistakes, or for luck, says so.
  {
    said: /./,
    not: /\b(?:(?:un)?luck\w*|cool(?:er|ered|ers)|beat|variance|mistakes?|errors?|wrong|faults?|bad(?:ly)?|inaccura\w*|leaks?|punt\w*|dumb|stupid|silly|idiot|cost|los[et]\w*|damage|total|where|else|other|others|second|well|fine|right|perfect\w*|nothing|worst|blame|out of (?:him|her|them))\b/i,
    of: ['mistakes'],
    isMeant: question => question.streets.length === 4 && !question.isPast,
    means: lessonIn,
  },
];
