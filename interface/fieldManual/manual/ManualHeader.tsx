/*
 * Draws the top of the manual for the mode it is handed: headline, lead text, a link to the
 * archetypes, a close button that goes to '/players' and, when more than one mode is offered, a
 * button for each. The chosen mode lives with the caller: a press passes the mode object to
 * onChoose, and the header changes only when a new mode comes back as a prop. The heading is keyed
 * by the mode's id, so a change of mode mounts it afresh and its entrance animation runs again.
 * The backdrop is pure decoration, which takes no pointer events and is hidden from screen
 * readers.
 */
import { ChevronsUp, Info, type LucideIcon, Shield, X, Zap } from 'lucide-react';
import { motion } from 'motion/react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { classes } from '../../look/classes';
import { drawer } from '../../look/motion';
import { IconButton } from '../../pieces/IconButton';
import { ArchetypesLink } from './ArchetypesLink';
import type { ManualMode } from './manualModes';

/**
 * Keyed by the union of mode ids, so a new id in ManualMode does not compile until it has an icon
 * here.
 */
const MODE_ICONS: Record<ManualMode['id'], LucideIcon> = { attack: ChevronsUp, respect: Shield, snap: Zap };

/**
 * The mode on show and the modes on offer come in separately. Nothing here checks the live flag of
 * a mode, so the caller must leave out of modes whatever may not be chosen.
 */
type ManualHeaderProps = { mode: ManualMode; modes: ManualMode[]; onChoose: (mode: ManualMode) => void };

/** What the manual is about, and what else it can tell. */
export function ManualHeader({ mode, modes, onChoose }: ManualHeaderProps) {
  const navigate = useNavigate();
  // The three parts are set side by side with no space added, so the strings must bring their own:
  // 'Where the pool ' + 'misreads' + ' your bets.' reads as one sentence, while '.' follows
  // 'strong' directly.
  const [before, emphasized, after] = mode.headline;
  const Icon = MODE_ICONS[mode.id];
  // Matters only in a low window, where the lead is hidden until the info button opens it.
  // Elsewhere that button is hidden and the lead is in view whatever the state says. The state
  // sits outside the keyed heading, so it survives a change of mode.
  const [isLeadOpen, setLeadOpen] = useState(false);
  return (
    <header className="relative flex flex-wrap items-start justify-between gap-x-8 gap-y-3 pt-7 pb-5 low:items-center low:gap-x-2 low:pt-1 low:pb-1">
      <div className="min-w-0 flex-1 basis-[420px] low:basis-[320px]">
        <p className="type-caption text-text-2 low:sr-only">Population Field Manual</p>
        <motion.h1
          key={mode.id}
          className="mt-1.5 flex items-center gap-3 text-balance font-bold text-[34px] leading-[40px] tracking-[-0.02em] low:m-0 low:gap-2 low:text-[18px] low:leading-8"
          initial={{ opacity: 0, y: 6 }}
          animate={{ opacity: 1, y: 0 }}
          transition={drawer}
        >
          <Icon size={28} strokeWidth={2.25} className="shrink-0" style={{ color: mode.accent }} aria-hidden />
          <span>
            {before}
            <em style={{ color: mode.accent }}>{emphasized}</em>
            {after}
          </span>
          <IconButton
            icon={Info}
            label="What this is"
            aria-expanded={isLeadOpen}
            onClick={() => setLeadOpen(!isLeadOpen)}
            className="hidden low:inline-grid"
          />
        </motion.h1>
        <p className={classes('mt-2 max-w-[76ch] text-text-2', !isLeadOpen && 'low:hidden')}>{mode.lead}</p>
      </div>
      <div className="flex items-center gap-2 low:gap-0">
        <ArchetypesLink />
        <button
          type="button"
          aria-label="Close"
          onClick={() => navigate('/players')}
          className="inline-flex h-10 low:h-8 items-center gap-2 rounded-full px-3 font-mono text-[12px] text-text-2 transition hover:bg-white/6 hover:text-text"
        >
          <X size={14} strokeWidth={2} aria-hidden />
          <span className="max-md:hidden">CLOSE</span>
        </button>
      </div>
      {modes.length > 1 && (
        <nav aria-label="Mode" className="flex w-full gap-2">
          {modes.map(each => {
            const ModeIcon = MODE_ICONS[each.id];
            // Compared by id and not by object, so the current mode is found even if it is not the
            // same object as its entry in modes.
            const isCurrent = each.id === mode.id;
            return (
              <button
                key={each.id}
                type="button"
                aria-pressed={isCurrent}
                onClick={() => onChoose(each)}
                className={classes(
                  'flex items-center gap-2.5 border-b-2 px-3 py-2 text-left transition hover:bg-white/4',
                  isCurrent ? 'text-text' : 'border-transparent text-text-2',
                )}
                style={isCurrent ? { borderColor: each.accent } : undefined}
              >
                <ModeIcon
                  size={20}
                  strokeWidth={2}
                  style={isCurrent ? { color: each.accent } : undefined}
                  aria-hidden
                />
                <span>
                  <b className="block text-[15px] leading-5">{each.label}</b>
                  <span className="type-caption" style={isCurrent ? { color: each.accent } : undefined}>
                    {each.sub}
                  </span>
                </span>
              </button>
            );
          })}
        </nav>
      )}
    </header>
  );
}

/** A glow and a field of dots behind the upper right corner. In a low window the filters would cut through it. */
export const ManualBackdrop = () => (
  <div className="pointer-events-none absolute inset-x-0 top-0 h-[380px] overflow-hidden low:hidden" aria-hidden>
    <div className="-top-[90px] -right-[70px] absolute h-[360px] w-[380px] animate-[arrive_1.1s_var(--ease-calm)] bg-[radial-gradient(closest-side,rgb(238_123_48/20%),transparent)]" />
    <div className="absolute top-0 right-0 h-[300px] w-[440px] animate-[arrive_1.2s_var(--ease-calm)_0.2s_backwards] bg-[radial-gradient(rgb(255_255_255/16%)_1px,transparent_1px)] [background-size:15px_15px] [mask-image:radial-gradient(farthest-side_at_100%_0,#000,transparent)]" />
  </div>
);
