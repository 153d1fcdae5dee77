/*
 * Lists opponents with their archetype, number of pots, a note and the net result against each.
 * The entries are shown in the order they arrive in, with no sorting or filtering here, so whoever
 * builds the ledger decides who appears and who comes first.
 */
import { shownSign } from '../../../figures/rounding';
import type { RegsLedger } from '../../../insights/sessions/archive/regsLedger';
import { countOf } from '../../../words/forms';
import { PlayerFace } from '../../avatars/PlayerFace';
import { formatSignedNumber } from '../../kit/figures';
import { ArchetypeChip } from '../../opponents/ArchetypeChip';
import {
  ARCHIVE_PALETTE,
  InsightCard,
  InsightCardLede,
  InsightCardTitle,
  InsightFigure,
} from '../../pieces/InsightCard';

/** The regular opponents who cost or pay the player most. */
export function RegsLedgerCard({ ledger: { entries } }: { ledger: RegsLedger }) {
  // With no entries the whole card goes, heading and advice included.
  if (entries.length === 0) return null;
  // The key joins room and name, because the same name can belong to different players in two
  // rooms. The net figure and its tone are both worked out at 0 decimals, so the colour follows
  // the number as shown and not the exact value; a shown zero counts as good.
  return (
    <InsightCard>
      <InsightCardTitle right="net BB in pots with each, all-time">Regs to avoid · seats to seek</InsightCardTitle>
      <InsightCardLede>
        Your head-to-head ledger. Don't take seats to the direct right of the names that own you, and table-select{' '}
        <span style={{ color: ARCHIVE_PALETTE.win }}>toward</span> the green.
      </InsightCardLede>
      <ul className="divide-y divide-line">
        {entries.map(({ villainName, roomId, archetype, hands, note, netBb }) => (
          <li key={`${roomId} ${villainName}`} className="flex items-center gap-4 py-3">
            <PlayerFace name={villainName} className="size-10 rounded-lg" />
            <div className="min-w-0 flex-1">
              <p className="flex items-center gap-2">
                <span className="truncate font-mono text-[13px] leading-5" title={villainName}>
                  {villainName}
                </span>
                <ArchetypeChip archetype={archetype} />
                <span className="shrink-0 text-[12px] text-text-2">{countOf(hands, 'pot')}</span>
              </p>
              <p className="type-small text-text-2">{note}</p>
            </div>
            <InsightFigure value={formatSignedNumber(netBb, 0)} tone={shownSign(netBb, 0) >= 0 ? 'good' : 'bad'} />
          </li>
        ))}
      </ul>
    </InsightCard>
  );
}
