/*
 * Draws the example opponents as paper cards that slide in one after another, each 0.08 seconds
 * behind the one above. The people come from EXAMPLE_VILLAINS, and TAG_LOOKS gives the colours of
 * their tags. The result is a text whose leading plus decides between green and the colour for
 * losses, so a winning figure must be written with its sign.
 */
import { Users } from 'lucide-react';
import { motion } from 'motion/react';
import { PlayerFace } from '../../avatars/PlayerFace';
import { EXAMPLE_VILLAINS } from '../../progress/exampleVillains';

/**
 * Keyed by the exact text of the tag. A tag without an entry here raises no error: its label would
 * just appear without a background of its own.
 */
const TAG_LOOKS: Record<string, string> = {
  Fish: 'bg-[#EE7B30] text-ink',
  TAG: 'bg-[#19A84E] text-ink',
  Nit: 'bg-[#8A8175] text-paper',
};

/** Three files, as the player will find them of everybody he sat with. */
export const OpponentsPicture = () => (
  <div className="w-80 space-y-2">
    {EXAMPLE_VILLAINS.map(({ name, tag, exploit, bb, hands }, place) => (
      <motion.div
        key={name}
        initial={{ y: 6, opacity: 0 }}
        animate={{ y: 0, opacity: 1 }}
        transition={{ duration: 0.3, delay: place * 0.08 }}
        className="type-small flex overflow-hidden rounded-control bg-paper text-left text-ink"
      >
        <PlayerFace name={name} className="size-14" />
        <div className="min-w-0 flex-1 px-3 py-1.5">
          <p className="flex items-center gap-2">
            <span className="truncate font-semibold">{name}</span>
            <span className={`rounded-full px-1.5 font-semibold text-[11px] leading-4 ${TAG_LOOKS[tag]}`}>{tag}</span>
            <span className="ml-auto shrink-0 text-ink-2">{hands}h</span>
          </p>
          <p className="flex justify-between gap-2">
            <span className="truncate text-ink-2 italic">→ {exploit}</span>
            <span className={`shrink-0 font-semibold ${bb.startsWith('+') ? 'text-green-ink' : 'text-stamp'}`}>
              {bb} bb/100
            </span>
          </p>
        </div>
      </motion.div>
    ))}
    <p className="type-small flex items-center justify-center gap-2 pt-1 text-text-2">
      <Users size={14} strokeWidth={1.75} />
      Known subjects · built from their hands
    </p>
  </div>
);
