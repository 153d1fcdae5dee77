import type { ServiceHand } from '../../bridge/service';

/** What a text can advise: a play, that it depends on the opponent, or nothing, with a reason. */
export type Advised = Play | 'depends' | 'silent';
export type Verdict = 'fine' | 'inaccuracy' | 'mistake' | 'ungraded';
type Play = keyof typeof NAMES;

const NAMES = {
  fold: /\bfold/i,
  call: /\bcall/i,
  check: /\bcheck/i,
  bet: /(?<![345]-)\bbet\b/i,
  raise: /\b(raise|open\b|[345]-?bet)/i,
  'all-in': /\b(all-?in|shove|jam)\b/i,
};
const PLAYS = Object.keys(NAMES) as Play[];
const PLAY = '(?:go )?(fold|call|check|bet|raise|open|[345]-?bet|all-?in|shove|jam)';
const DEPENDS = /\bdepends on\b|\bit depends\b/i;
const SILENCE =
  /can't judge|has no answer|no chart|can't answer|don't understand|knows too little|practically never plays this line, so/i;

/** Where a sentence names one more play as good. */
const ALSO_GOOD = [
  new RegExp(`(?:an?|the) ${PLAY}[^.,:;]*? (?:is|are) (?:as good|worth as much|no mistake|right either way)`, 'gi'),
  new RegExp(`best play is to ${PLAY}`, 'gi'),
  new RegExp(`(?:an?|the) ${PLAY}[^.,:;]*? (?:wins|earns|is worth) [\\d.]+bb more than`, 'gi'),
];

/** All that the heading, the comment and the coach advise, each read by itself. */
export function advisedIn(texts: { heading: string; comment: string; coach: string }): Advised[] {
  const { heading, comment, coach } = texts;
  const isMixed = /charts mix|it's close/i.test(heading); // the coach tells how
  const inHeading = isMixed ? [] : advisedWith(heading, '');
  // The comment names no play in bold, so only its sure sentences count.
  const inComment = advisedWith('', comment).filter(play => play !== 'silent');
  return [...new Set([...inHeading, ...inComment, ...advisedByCoach(coach)])];
}

/** He says the play in bold, behind a bold line that names the decision. */
function advisedByCoach(answer: string): Advised[] {
  const text = answer.replace(/^\*\*(?:Before|On) the [^*]+\*\*\s*/gm, '');
  const lead = [...text.matchAll(/\*\*([^*]+)\*\*/g)]
    .map(([, words]) => words!)
    .find(words => playsIn(words).length > 0 || DEPENDS.test(words));
  if (lead) return advisedWith(lead, text);
  const plain = advisedWith('', text);
  return plain[0] === 'silent' && DEPENDS.test(text) ? ['depends'] : plain;
}

/** `lead` is what a text says first of all. */
function advisedWith(lead: string, text: string): Advised[] {
  if (DEPENDS.test(lead)) return ['depends'];
  if (SILENCE.test(lead)) return ['silent'];
  const also = ALSO_GOOD.flatMap(pattern => [...text.matchAll(pattern)].flatMap(([, play]) => playsIn(play!)));
  // "An all-in with K4o wins 0.4bb" advises it, "... loses 0.4bb" the opposite.
  const own: Play[] = /\bloses \d/.test(lead) ? ['fold'] : playsIn(lead.replace(/ (?:against|behind|after) .*/i, ''));
  const plays = new Set([...own, ...also]);
  return plays.size > 0 ? [...plays] : ['silent'];
}

const playsIn = (words: string) => PLAYS.filter(play => NAMES[play].test(words));

/** What the last decision of a played hand is told to be. Before the flop only the heading says so. */
export function verdictOn({ headline, studyDecisions }: NonNullable<ServiceHand['analysis']>): Verdict {
  const last = studyDecisions.at(-1);
  if (last?.graded && last.label) return last.label === 'correct' ? 'fine' : last.label;
  if (/\bwas a mistake\b|\bcost \d/.test(headline)) return 'mistake';
  return /\bwas right\b/.test(headline) ? 'fine' : 'ungraded';
}
