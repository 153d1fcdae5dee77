import { splitClaimLinks } from '../../reads/copy/copy';
import { classes } from '../look';
import { ClaimText } from './ClaimLine';
import type { BindClaim } from './useEvidenceTooltip';

/** "*He bets often*, so wait." with its main words brighter, and its marked ones to point at. */
export const EmphasisText = ({ text, bind }: { text: string; bind: BindClaim }) =>
  // Every other piece stands between asterisks.
  text.split('*').map(
    (piece, place) =>
      piece && (
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text have no other name
        <span key={place} className={classes(place % 2 === 1 && 'text-text')}>
          <ClaimText parts={splitClaimLinks(piece)} bind={bind} />
        </span>
      ),
  );
