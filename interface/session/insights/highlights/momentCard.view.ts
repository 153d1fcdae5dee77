import { lossText } from '../../../../study/lossOfHand';
import type { LiveStudyRow } from '../../../replay/analysis/liveStudy';
import { describeHandStudyStatus } from '../../../replay/analysis/studyStatus';
import type { Moment } from './highlights.view';
import { MOMENT_KINDS } from './momentKind';

/** What the card of a moment shows. */
export function momentCardView(moment: Moment, liveRow: LiveStudyRow | null, isBiggest: boolean) {
  const { milestone, kind, hand, score } = moment;
  const { title = '', value, type, time, noSolver } = milestone;
  const isCoached = hand !== null && describeHandStudyStatus(hand, liveRow).coached;
  const details = textOf(milestone.details);
  const { cards, position, potInfo } = parseMomentDetails(details) ?? {};
  return {
    ...MOMENT_KINDS[kind],
    title: (isCoached && hand?.analysis?.headline) || title,
    value: formatMomentValue(textOf(value)),
    valueTone: isBiggest ? ('biggest' as const) : toneOf(textOf(type), textOf(value)),
    cards: cards ?? [],
    place: [position, potInfo].filter(Boolean).join(' · '),
    details: cards ? null : details,
    time: textOf(time),
    score: noSolver ? null : score,
    loss: lossView(moment),
    hasNoSolver: Boolean(noSolver || hand?.analysis?.studyUnsupported),
  };
}

/** "Mistake −2.8bb". Several have one price, to which inaccuracies add theirs: "Mistake and more −3.4bb". */
function lossView({ hasMistakes: isMistake, mistakes, inaccuracies, lossBb }: Moment) {
  const loss = lossText(lossBb);
  const worst = isMistake
    ? `${mistakes > 1 ? 'Mistakes' : 'Mistake'}${inaccuracies > 0 ? ' and more' : ''}`
    : inaccuracies > 1
      ? 'Inaccuracies'
      : 'Inaccuracy';
  return loss && { isMistake, text: `${worst} ${loss}` };
}

/** What comes from the service may be anything. */
const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

function toneOf(type: string, value: string): 'good' | 'bad' | 'none' {
  if (type === 'win' || value.startsWith('+')) return 'good';
  return type === 'loss' || value.startsWith('-') ? 'bad' : 'none';
}

/** "+12.5 BB" and "-40 big blinds" become "+12.5bb" and "-40bb". */
const formatMomentValue = (value: string) => value.replace(/\s*(BB|big blinds?)\s*/gi, 'bb');

const CARD = '[2-9TJQKA][hdcs]';
const HAND_DETAILS = new RegExp(`^(${CARD})(${CARD})\\s+from\\s+([a-z]+(?:\\+\\d)?)(?:,\\s*(.*))?$`, 'i');
const TWO_CARDS = new RegExp(`(${CARD})(${CARD})`, 'i');

/** Reads "AhKd from BTN, 3-bet pot". In any other text it finds two cards, or nothing. */
export function parseMomentDetails(details: string) {
  const [, card, other, position, potInfo] = HAND_DETAILS.exec(details) ?? [];
  if (card && other) return { cards: [card, other], position, potInfo };
  const [, found, next] = TWO_CARDS.exec(details) ?? [];
  return found && next ? { cards: [found.toUpperCase(), next.toUpperCase()] } : null;
}
