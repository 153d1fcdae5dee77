/** What a question can be about. */
export type Subject = (typeof SUBJECTS)[number]['subject'] | 'reply' | 'replyHands' | 'talk';

/** What is asked of the opponent's play in the same words. */
export const OF_OPPONENT: Partial<Record<Subject, Subject>> = {
  callWorth: 'reply',
  choice: 'reply',
  comparison: 'reply',
  frequency: 'reply',
  options: 'reply',
  sizing: 'reply',
  bettingRange: 'replyHands',
  valueBets: 'replyHands',
  mistakes: 'bluffs',
  review: 'bluffs',
  verdict: 'reply',
  defence: 'reply',
};

/** These are true whoever the opponent is: they follow from the chips alone, or from no hand at all. */
export const EXACT_SUBJECTS: readonly Subject[] = ['odds', 'pot', 'neededBluffs', 'neededFolds', 'talk'];

/**
 * Joins patterns into one that matches where any of them does, so that a long list can stand on
 * several lines: /a|b/ and /^c$/ become /a|b|^c$/. A ^ or $ binds just its own alternative, and so
 * does a lookahead at its start. Only the source is taken over, so a flag on one of the patterns
 * would be lost. With no pattern at all the result would match every text, and its subject would
 * take all questions that get that far. It has to stand above `SUBJECTS`, which calls it while the
 * module loads.
 */
const anyOf = (...patterns: RegExp[]) => new RegExp(patterns.map(({ source }) => source).join('|'));

/** "Are small pairs ok?" Which of them are played, the whole range tells. */
export const KINDS_OF_HANDS =
  /\b(?:suited (?:connectors?|aces|kings|gappers?)|(?:small|low|medium|big|pocket) pairs|broadways?)\b/;

/** The first that fits a question decides, so what says more stands first. Texts come in plain words. */
export const SUBJECTS = [
  { subject: 'nextCards', asked: /(?:what|which) (?:turns|rivers|runouts)\b/ },
  // One size or one seat after the other has no answer.
  {
    subject: 'unknown',
    asked: /\b(?:which|what) (?:siz(?:e|es|ing) .*\bfolds?\b|seats?\b|positions?\b)|\b(?:me|i) or (?:him|he)\b/,
  },
  {
    subject: 'nextCards',
    asked: /\b(?:chances?|odds|likely|often) .*\b(?:hit(?:ting)?|improv(?:e|ing)|complet(?:e|ing))\b/,
  },
  // "Does he ever raise worse?" asks how they stand against the player's hand.
  {
    subject: 'standing',
    asked:
      /\bhe\b.* (?:call|bet|rais|shov|jam|fold|pay)\w* (?:with |by )?(?:worse|better|weaker|stronger)(?! than\b)|\b(?:have|has|hold|got|is|are) (?:this |that |it |my hand )?the (?:\w+ )?nuts\b/,
  },
  { subject: 'equity', asked: /\b(?:kill|hurt|ruin|help|chang)\w* my (?:hand|equity)\b/ },
  // "How big should my bluff be?" asks for no bluffs.
  { subject: 'sizing', asked: /\bhow (?:big|large|small|much) should (?:i|my)\b/ },
  { subject: 'opponentRange', asked: /\bcapped\b/ },
  { subject: 'mistakes', asked: /^(?:is|was) (?:it|that|this) wrong\b/ },
  {
    subject: 'bettingRange',
    asked: /\bwith an? (?:worse|better|weaker|stronger) (?:ace|king|queen|jack|pair|kicker)\b/,
  },
  { subject: 'odds', asked: /^is (?:this|that|it|\d+ ?bbs?) an? (?:big|small|large) (?:bet|raise)\b/ },
  { subject: 'blockers', asked: /\bblock(?!\w*[- ]?bet)/ },
  {
    subject: 'frequency',
    asked:
      /\b(?:likely|likelihood|chances?|odds|probability)\b.* (?:he|him|his)\b.*\b(?:fold|call|bet|rais|check|shov|jam)/,
  },
  {
    subject: 'bettingRange',
    asked: /^(?!.*\b(?:ahead of|against|vs|versus) his).*(?<!\/ ?)\b(?:bett|rais|call|check|fold|shov|jamm)ing range/,
  },
  // "Must" and "need" ask for the price of a play, and not for what anybody does.
  { subject: 'defence', asked: /defen[sc]|defend|\bmdf\b|how wide .*call|\bmust i call so\b/ },
  {
    subject: 'neededFolds',
    asked: anyOf(
      /fold equity|\b(?:he must|must he) (?:\w+ )?fold|need (?:him to|a) fold/,
      /\bmust (?:\w+ ){0,5}(?:work|get through|succeed)/,
    ),
  },
  { subject: 'neededBluffs', asked: /^(?=.*\b(?:must|need)\b)(?=.*\b(?:he|his)\b).*\bbluff/ },
  { subject: 'impliedOdds', asked: /implied odds|deep stack/ },
  {
    subject: 'commitment',
    asked: anyOf(
      /commit|\bspr\b|how deep|(?:effective|my|his) stack|how many (?:bbs|chips)\b(?!.*\b(?:call|pay|middle|pot)\b)|left behind/,
      /how much .*behind|equity .*(?:must|need).*(?:shov|jam|push|all[- ]?in)/,
    ),
  },
  {
    subject: 'pot',
    asked: anyOf(
      /(?:how (?:big|large|much)|what) (?:is|was|will|would) (?:in )?(?:the )?pot\b/,
      /^(?:the )?pot(?: size)?$|size of the pot|\bin the (?:middle|pot)\b/,
      /(?:how (?:much|big)|what) is (?:an? )?(?:half|third|quarter|two[- ]thirds|\d+ ?%).*\bpot$/,
    ),
  },
  {
    subject: 'verdict',
    asked: anyOf(
      /\b(?:is|was|were) (?:my|it|i|that|this|the|(?!king\b)\w+ing)\b(?!.*\b(?:hand|range|equity|ace|king|queen|jack|kicker|pair|price|odds|board|card|for (?:me|him|my|his))\b).*\b(?:good|right|fine|ok|okay|alright|correct|reasonable|standard|enough)\b/,
      /\bdid i (?:bet|raise|call|fold|check|size|open)\b.*\b(?:enough|right|correctly|well|ok)\b/,
    ),
  },
  {
    subject: 'mistakes',
    asked: anyOf(
      /\b(?:is|was|did|am) (?:my|that|this|the|it|i|\w+ing)\b.* too (?:big|small|large|high|low|much|little|thin|loose|light|tight|weak|passive|aggressive)/,
      /\b(?:was|is) (?:it|that|this) (?:\w+ )?(?:bad|dumb|stupid|weak|terrible|horrible|spewy|nitty)\b/,
      /^did i bluff\b|\bdid i (?:win|get) the most\b|\bleave .*on the table\b|\blesson\b|\bwhy did i lose\b|\bdo (?:\w+ )?differently\b/,
    ),
  },
  { subject: 'sizing', asked: /\d ?(?:bb|%).*\btoo (?:big|small|large|much|little)\b|\bor \d+(?:\.\d+)? ?(?:x|bb|%)/ },
  { subject: 'threeBet', asked: /how does the 3-?bet .*chang/ },
  {
    subject: 'preflopRange',
    asked:
      /^(?!.*(?:\bsiz|how (?:big|large|small|much))).*(?:preflop.*range|opening range|(?:opening|calling) ?\/ ?calling range|\bopen(?:s|ing)?\b)/,
  },
  { subject: 'choice', asked: /^(?:should|can|could|would) i (?:\w+ )?bluff/ },
  // "I'm worried about a flush."
  { subject: 'opponentRange', asked: /\b(?:worr(?:y|ied)|afraid|scared|concerned) (?:about|of)\b/ },
  {
    subject: 'standing',
    asked: anyOf(
      /\b(?:better|stronger|weaker|worse) than (?!(?:an? |the )?(?:bet|call|check|fold|rais|all|jam|shov))/,
      /\b(?:worse|better|weaker|stronger) hands?\b(?! to\b)|\b(?:hands?|combos|what|who) .*\bbeat(?:s|ing)?\b/,
      /what beats|\blos(?:e|ing) to\b|\bdominated\b|bluff-? ?catch|\bhands? am i behind\b|\b(?:do|am|can) i (?:\w+ )?beat(?:ing)?\b/,
    ),
  },
  // "Is calling better, so that he keeps bluffing?"
  { subject: 'choice', asked: /^(?:is|was|would) (?:an? )?(?:call|check|bet|fold|rais|shov|jam)\w* (?:\w+ )?better\b/ },
  // Whoever asks whether to bluff or to bet for value wants to know what to do with his hand.
  {
    subject: 'choice',
    asked:
      /(?:^|, )(?:should|can|could|do|would) i .*\b(?:bluff(?:ing|ed)?|value)\b|good (?:\w+ ){0,3}bluff|\bbluff or\b|^is an? .*bluff\b.* (?:good|fine|ok|okay|possible)\b|is (?:this|it) a value/,
  },
  {
    subject: 'bluffs',
    asked:
      /bluff|\bpolari[sz]ed\b|\b(?:is|are) he (?:\w+ )?strong\b|\brepresent|\bhis (?:bet|raise|size|sizing) means?\b/,
  },
  {
    subject: 'comparison',
    asked: anyOf(
      /^(?:and |but |so |ok |hm+ )*(?:why|how come|really|are you (?:really )?sure|huh|no way|wait what)$/,
      /^why (?:is|was) (?:this|that|it)\b|^i do not (?:understand|get (?:it|that|this)|agree)\b|\bmakes? no sense$/,
    ),
  },
  {
    subject: 'callWorth',
    asked: anyOf(
      /(?:profitable|good|right|correct) call|call (?:profitable|good|right|correct)/,
      /can i call|(?:is|was) (?:it|this|that|my) (?:a )?call|enough (?:equity )?to call|\bmaths?\b/,
    ),
  },
  {
    subject: 'odds',
    asked: anyOf(
      /\bodds\b(?! (?:that|he|of|i)\b)|\bpriced?\b|\blaid\b|\bhow much .*\bput in\b|break-? ?even/,
      /(?:equity|percent|percentage)\b.*\b(?:must|need)|\bneed .*equity/,
      /\bmust i? ?(?:be (?:good|ahead|right|best)|win)\b|how much (?:is (?:the|a) call|did he bet)/,
      /what did he bet|how (?:big|much|large) (?:is|was) his (?:\w+ )?(?:bet|raise|open|[345]-bet)|what .*\bmust call$|how (?:much|many (?:chips|bbs)) (?:must i|is it to|does it cost to|do i must) ?(?:pay|call)|\b\d to 1\b/,
    ),
  },
  {
    subject: 'options',
    asked:
      /options?\b|^which (?:\w+ )?is (?:better|best|worse)\b|\bsolver output\b|alternatives?|what else|compare(?!.*\brange)/,
  },
  { subject: 'valueBets', asked: /value[- ]?bet|bet(?:ting)? for value/ },
  {
    subject: 'rangeAdvantage',
    asked: anyOf(
      /(?:range|nuts?) (?:advantage|edge)|(?:whose|who has).*range|range.*(?:ahead|better|strong)/,
      /who is (?:the )?(?:ahead|favou?r)|who has (?:the )?(?:more|most|nuts|stronger)/,
      /^(?:is|was|does|did|do) .*\b(?:flop|turn|river|board|card|(?:the|this|that) (?:ace|king|queen|jack|ten|nine|eight|seven|six|five|four|three|two|deuce))\b.*\b(?:good|bad|great|better|scary|favou?rs?|help|hurt|hit|suit)\b.*\b(?:me|my|him|his)\b/,
    ),
  },
  {
    subject: 'equity',
    asked: anyOf(
      /equity|(?:good|strong) enough(?! to call)|\b(?:coin ?)?flip\b|\bmy hand compare\b|\bhow good is my\b|\b(?:is|was) he (?:ahead|behind)\b|\bis my (?:ace|king|queen|jack|kicker|pair|\w+ pair) (?:still )?(?:good|ok)\b|\b(?:top|bottom) of my range|(?:against|versus|vs|ahead of) his (?:\w+ )?range/,
      /(?:am|was) i (?:ahead|behind|beat|good|winning|drawing dead)\b|how strong|where do i stand/,
      /(?:chances?|likely|odds|probability) .*\b(?:win|winning|ahead|best hand)\b|\bmy chances/,
      /win probability|\bwin at showdown|\bbest hand\b|hand (?:is )?(?:the )?best|\bgood (?:\w+ )?(?:at|for) (?:a |the )?showdown\b|\bshowdown value\b/,
    ),
  },
  {
    subject: 'opponentRange',
    asked: anyOf(
      /\b(?:he|btn|sb|bb|co|hj|lj|mp|utg\S*)\b.*\b(?:ranges?|has|have|hold(?:s|ing)?)\b/,
      /\bhis (?!bet|rais|call|check|fold|shov)(?:\w+ )?(?:range|hands?|combos)\b/,
    ),
  },
  {
    subject: 'bettingRange',
    asked: anyOf(
      /betting range|(?:whole|entire) range|^what is my (?:[\w-]+ )*range\b|\bany two\b|what do i bet|what range (?:do|should|would) (?:i|we)/,
      /(?:which|what|how many) (?:(?:kind of|value|of my) )?hands|^(?:my )?range$/,
      KINDS_OF_HANDS,
      // "What's the worst ace I can shove?" All of them are told.
      /\b(?:worst|weakest|lowest|minimum|which|what|any) (?:hand|ace|king|queen|jack|pair)s? (?:to\b|(?:that )?(?:(?:should|can|could|would|do) )?(?:i|he)\b)/,
      /(?:bet|raise|call|jam|shove|push|all-?in|fold)(?: (?:the )?(?:flop|turn|river))? with(?= *$| on | here)/,
    ),
  },
  {
    subject: 'rangeDuel',
    asked: anyOf(
      /range (?:vs\.?|versus|against) range|ranges? compare/,
      /^(?:am|do) i (?:in|out of|have) position|position matter/,
    ),
  },
  { subject: 'opponentRange', asked: /^(?!.*\b(?:i|my|me)\b).*\b(?:likely|likelihood|chances?|odds|probability)\b/ },
  { subject: 'unknown', asked: /\b(?:likely|likelihood|chances?|odds|probability)\b/ },
  {
    subject: 'sizing',
    asked:
      /\bsiz(?:e|es|ing)\b|how (?:big|large|small)(?! an? (?!bet|rais|open|[345]-bet))|how much (?:should i|do i|to) (?:bet|raise|open|[345]-bet)|how much$/,
  },
  // "Should I bet on this wet board?" asks for a play, and not for the board.
  { subject: 'choice', asked: /^(?:should|can|could|would) i (?:\w+ )?(?:bet|check|call|fold|raise|shove|jam)\b/ },
  {
    subject: 'nextCards',
    asked:
      /(?<!\b(?:his|my|your|these|free) )\bcards?\b|\bouts\b|(?:best|worst|good|bad) (?:turn|river|runout)s?\b(?! (?:play|bet|action|line|decision|siz))/,
  },
  {
    subject: 'board',
    asked: anyOf(
      /draws? on (?:the )?board|texture|(?:board|flop|turn|river) (?:favou?r|hit|chang|wet|dry)/,
      /(?:wet|dry) board|how does (?:this|the) .*chang/,
    ),
  },
  {
    subject: 'comparison',
    asked: /(?:would|does|will) an? (?:check|bet|call|fold|raise|jam|shove|all-?in) (?:cost|lose)\b|\b(?:earn|gain)/,
  },
  {
    subject: 'mistakes',
    asked: anyOf(
      /\b(?:bad|losing|terrible) (?:call|fold|bet|raise|check|shove)|mistake|leaks?\b|misplay|overplay|\b(?:mess|screw)(?:ed)? up\b|my fault\b|\bhow bad (?:is|was)\b|wrong|error|blunder|\bcost\b|\blos(?:e|t|ing)\b.*\bev\b|how much did i (?:lose|give)/,
      /\btoo (?:passive|aggressive|tight|loose|weak|nitty|early|soon|late)(?:ly)?\b|\b(?:miss(?:ed)?|los[et]) (?:\w+ )?(?:value|most)\b/,
      /\b(?:play|played) (?:it|this|that) (?:differently|better)\b|\b(?:learn from|do i improve)\b/,
    ),
  },
  { subject: 'options', asked: /\bev\b|expected value|how much (?:do|will|would) i (?:win|make)\b/ },
  { subject: 'frequency', asked: /how (?:often|frequent)|frequenc|what (?:percent|%|share|part)|percentage|\bmix\b/ },
  {
    subject: 'comparison',
    asked: anyOf(
      /^why\b|(?:what|how) about (?:a |an |the )?(?:\w+er )?(?:check|bet|call|fold|rais|jam|shov|all)/,
      /should i ever|what if i/,
    ),
  },
  {
    subject: 'review',
    asked:
      /analy[sz]e|analysis|explain|elaborate|review|summar|\brate (?:my|this|the|it)\b|walk me through|tell me (?:about|more)|more detail|did (?:i|he) (?:play|do)/,
  },
  {
    subject: 'choice',
    asked: anyOf(
      /should i|\b(?:do|can|would) i play\b|\bplayable\b|\brisky\b|\bplan\b|\bhow (?:can|could|do) i (?:win|get|make) more\b|\bworth it\b/,
      /what (?:to do|now|(?:do|would|should|does|will|can) (?:i|we|you|he|the solver|solver|gto)\b(?! have))/,
      /(?:best|better|right|correct|optimal|the|my|your) (?:play|move|action|line|choice|decision)\b|\bgto\b/,
      /how (?:do|should|would) (?:i|you) play|\bclose\b|\b(?:action|response|proceed)\b/,
      /(?:which|what) (?:play|line|option)|how to play|\bthoughts\b|solver line/,
      /^(?:can|could|do|must) i (?:\w+ )?(?:have enough to )?(?:continue|give up|go on)\b/,
    ),
  },
  {
    subject: 'sizing',
    asked:
      /^(?:(?:is|was|(?:what|how) about|why) )?(?:an? )?(?:half|full|third|two[- ]thirds|quarter|pot|small|big|\d+ ?%|\d ?\/ ?\d(?: pot)?(?= |$))/,
  },
] as const;
