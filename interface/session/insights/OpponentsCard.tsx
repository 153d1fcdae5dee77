/*
 * Lists the opponents of a session, with a read on each and the hero's net against them in big
 * blinds. OpponentsCard picks the wording of title and lede and passes each entry to Opponent,
 * which decides how many lines of advice to show and hands each one to Read. Nothing here sorts or
 * filters: the rows stand in the order of the given array. No state is kept, so what is shown
 * follows from the props alone.
 */
import { Crosshair, type LucideIcon, Swords } from 'lucide-react';
import { shownSign } from '../../../figures/rounding';
import type { SessionOpponent } from '../../../insights/sessions/night/opponents';
import { PlayerFace } from '../../avatars/PlayerFace';
import { formatSignedNumber } from '../../kit/figures';
import { classes } from '../../look/classes';
import { ArchetypeChip } from '../../opponents/ArchetypeChip';
import { ARCHIVE_PALETTE, InsightCardLede, InsightCardTitle } from '../../pieces/InsightCard';

/**
 * The name of an opponent is the React key of his row, so no name may occur twice in the list.
 */
type OpponentsCardProps = {
  opponents: SessionOpponent[];
  /** The hands were picked, not played one after the other. */
  collection?: boolean;
  /** Its big blinds rise, so that their sum is neither won nor lost. */
  isTournament?: boolean;
};

/** Whom the hero met often, and what it brought him. */
export function OpponentsCard({ opponents, collection = false, isTournament = false }: OpponentsCardProps) {
  if (opponents.length === 0) return null;
  return (
    <section>
      <InsightCardTitle>{collection ? 'Who you played against' : 'Who you fought tonight'}</InsightCardTitle>
      <InsightCardLede>
        {collection ? 'Your net' : "The night's dynamics, and your net"} in the pots that you and each player chose to
        enter. Folded blinds don't count.
      </InsightCardLede>
      <ul className="space-y-4">
        {opponents.map(opponent => (
          <Opponent key={opponent.name} opponent={opponent} isTournament={isTournament} />
        ))}
      </ul>
    </section>
  );
}

/**
 * The net is shown in tournaments too, but without arrow or colour, so that it doesn't read as a
 * win or a loss. Elsewhere the sign and the text are both asked for 0 decimals; change the two
 * together, or the colour may contradict the figure.
 */
function Opponent({ opponent, isTournament }: { opponent: SessionOpponent; isTournament: boolean }) {
  const { name, archetype, confrontation, exploit, tendencyTag, netBb, arrow } = opponent;
  // An empty narrative counts as none. With a narrative, the exploit below it is smaller and its
  // icon fainter; without one, the exploit takes the full look. The tendency tag is a last resort,
  // shown only when both are missing.
  const narrative = confrontation?.narrative;
  return (
    <li className="flex gap-3">
      <PlayerFace name={name} className="size-9 rounded-lg" />
      <div className="min-w-0 flex-1">
        <p className="flex items-center gap-2">
          <span className="truncate font-mono text-[13px] leading-5" title={name}>
            {name}
          </span>
          <ArchetypeChip archetype={archetype} />
        </p>
        {narrative && (
          <Read icon={Swords} iconColor="text-text-2">
            {narrative}
          </Read>
        )}
        {exploit && (
          <Read icon={Crosshair} iconColor={narrative ? 'text-accent/60' : 'text-accent'} isSmall={Boolean(narrative)}>
            {exploit}
          </Read>
        )}
        {!narrative && !exploit && tendencyTag && <p className="type-small text-text-2">{tendencyTag}</p>}
      </div>
      <span
        className="shrink-0 font-semibold text-[15px] text-text-2 leading-5"
        style={
          isTournament ? undefined : { color: shownSign(netBb, 0) >= 0 ? ARCHIVE_PALETTE.win : ARCHIVE_PALETTE.rose }
        }
      >
        {!isTournament && (
          <span className="mr-1 text-[11px]" aria-hidden>
            {arrow}
          </span>
        )}
        {formatSignedNumber(netBb, 0)}
      </span>
    </li>
  );
}

type ReadProps = { icon: LucideIcon; iconColor: string; isSmall?: boolean; children: string };

/**
 * The icon is hidden from screen readers, so the text must make sense without it.
 */
const Read = ({ icon: Icon, iconColor, isSmall, children }: ReadProps) => (
  <p className={classes('mt-1 flex gap-2 text-text-2', isSmall ? 'text-[12px] leading-[18px]' : 'type-small')}>
    <Icon size={14} strokeWidth={1.75} className={classes('mt-[3px] shrink-0', iconColor)} aria-hidden />
    {children}
  </p>
);
