/*
 * Draws the square portrait of an archetype with a glow in its accent colour and fine scan lines
 * over the picture. One flag, isDimmed, weakens the glow and the picture together and leaves out
 * the caption; the dossier does not pass it and gets the full form.
 */
import type { ArchetypeCard } from '../../../insights/archetypes/archetypeTables';
import { characterPicture } from '../../poolReads/ArchetypeFace';
import { faded, MANUAL_PALETTE } from '../../poolReads/palette';
import { ARCHETYPE_PORTRAIT_SIZE } from './displayPieces';

/** The portrait of a kind of player as on an old screen. In the middle of the stage it also tells the figures it is known by. */
export function ArchetypeFrame({ card, isDimmed = false }: { card: ArchetypeCard; isDimmed?: boolean }) {
  const { name, slug, accent, pack } = card;
  const color = MANUAL_PALETTE[accent];
  // The frame fills its parent up to ARCHETYPE_PORTRAIT_SIZE and stays square. The scan lines lie
  // over the picture but let the pointer through, so a surrounding control still gets its clicks.
  // The caption is hidden from screen readers, which get the name from the alt text.
  return (
    <div
      className="relative mx-auto aspect-square w-full overflow-hidden rounded-[28px] border-4 border-[#23272a] bg-ground"
      style={{
        maxWidth: ARCHETYPE_PORTRAIT_SIZE,
        boxShadow: `0 0 0 1px rgb(255 255 255 / 8%), 0 24px 70px ${faded(color, isDimmed ? 8 : 30)}`,
      }}
    >
      <img
        src={characterPicture(slug)}
        alt={name}
        draggable={false}
        className="size-full object-cover"
        style={{ opacity: isDimmed ? 0.78 : 1 }}
      />
      <div
        className="pointer-events-none absolute inset-0 bg-[repeating-linear-gradient(0deg,rgb(0_0_0/7%)_0_1px,transparent_1px_4px)] shadow-[inset_0_0_60px_rgb(0_0_0/55%)]"
        aria-hidden
      />
      {!isDimmed && (
        <p
          className="absolute top-3 left-3 rounded-lg bg-ground/85 px-2 py-1 text-left font-mono font-semibold text-[11px] leading-4 [@media(max-height:680px)]:text-[14px]"
          style={{ color }}
          aria-hidden
        >
          ▸ {name.toUpperCase()}
          <br />
          VPIP {pack.style.vpip}
          <br />
          PFR&nbsp; {pack.style.pfr}
        </p>
      )}
    </div>
  );
}
