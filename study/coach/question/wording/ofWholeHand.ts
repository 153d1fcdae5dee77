import { SHOWN } from '../holdings';
import { talkQuestion } from '../talk';
import { AFTER_FLOP, JUDGED, MISTAKES_OF_ALL, OF_ANY_PLAY, OF_LUCK, OF_OWN_PLAY, type Reading } from './reading';

/** How the hand was played, what it teaches, and luck. The first that fits counts. */
export const OF_WHOLE_HAND: readonly Reading[] = [
  // "Did he play it well, or was he lucky?" All that he did with the hand that he showed is told.
  {
    said: /\b(?:did|was|were|is) (?:he|she|they|villain)\b[^?]*\b(?:play(?:ed)? (?:it |that |this )?(?:well|ok(?:ay)?|good|right|bad(?:ly)?|fine|correctly)|punt(?:ed|ing)?|crazy|an idiot|(?:make|made) a mistake)\b|\b(?:call|shove|jam|bet|raise|all[- ]?in|play) (?:by|from) (?:him|her|them|villain)\b|\bhis (?:call|shove|jam|bet|raise|all[- ]?in|play)\b[^?]*\b(?:right|wrong|ok(?:ay)?|good|bad|mistake|crazy|stupid|correct)\b/i,
    not: /\bshould i\b|\bif i\b/i,
    isMeant: ({ condition }) => condition === null || condition.isTold,
    means: ({ streets }) => ({
      ...MISTAKES_OF_ALL,
      // "Was his call pre ok?"
      streets: streets.join() === 'preflop' ? streets : MISTAKES_OF_ALL.streets,
      subject: 'reply',
      holdings: [SHOWN],
      isAboutOpponent: true,
      preflop: null,
      seat: null,
    }),
  },
  // "What do I take away from this?"
  {
    said: /\b(?:what|how|anything|rule|lesson)\b[^?]*\b(?:next time|lessons?|learn|take ?away|take from (?:this|that|it)|remember|in (?:the )?future)\b|\bnext time\b[^?]*\bagain\b/i,
    of: OF_ANY_PLAY,
    means: MISTAKES_OF_ALL,
  },
  // "How would you play it, street by street?"
  {
    said: /\bstreet by street\b|\b(?:each|every) street\b|\bhow (?:would|should) (?:you|i) have played (?:this|that|the) (?:whole )?hand\b/i,
    not: /\b(?:pre-?flop|flop|turn|river)\b/i,
    of: OF_ANY_PLAY,
    isMeant: ({ holdings }) => holdings.length === 0,
    means: { ...MISTAKES_OF_ALL, subject: 'choice', isPast: false },
  },
  // "So he just got lucky on the last card?"
  {
    said: /\b(?:he|she|they|villain)\b[^?]*\b(?:lucky|luck(?:ed)? out|suck(?:ed)? ?out|binked|spiked)\b[^?]*\b(?:last card|river|turn|end)\b/i,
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
    means: MISTAKES_OF_ALL,
  },
  // "Could I have lost less?"
  {
    said: /\b(?:lost|lose|losing) less\b|\b(?:got|get|gotten|getting|way)\b[^?]{0,12}(?:out|away|off)\b[^?]{0,20}\bcheaper\b|\bsaved? (?:myself )?(?:some|any|a few) (?:money|chips|blinds|bbs?)\b/i,
    not: /\b(?:small(?:er)?|check|call|fold|bet|rais)/i,
    of: [...OF_LUCK, ...OF_OWN_PLAY],
    isMeant: ({ condition, depthBb, isAboutOpponent }) => !condition && !depthBb && !isAboutOpponent,
    means: talkQuestion({ ofHand: 'cheaper' }),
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
    means: MISTAKES_OF_ALL,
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
];
