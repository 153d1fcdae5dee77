/*
 * Lays out one archetype card as a full page, with a portrait column on the left and a grid of
 * sections on the right. The card arrives complete, and ArchetypeDossier hands it with one accent
 * colour to Identity and Leaks, while the sections in between read the numbers of card.pack
 * directly. SignatureSpots gets just the name and looks up its own data. Nothing here holds state:
 * leaving goes through onBack, and the animations run when the parts mount. The section delays
 * rise from 0.05 to 0.25 seconds in reading order, so a new section needs a delay that fits
 * between its neighbours.
 */
import { ArrowLeft, Crosshair } from 'lucide-react';
import { motion } from 'motion/react';
import { archetypePlaybook } from '../../../insights/archetypes/archetypeReads';
import type { ArchetypeCard } from '../../../insights/archetypes/archetypeTables';
import { useKeys } from '../../kit/keys';
import { ARCHETYPE_ICONS, faded, MANUAL_PALETTE } from '../../poolReads/palette';
import { CompositionBar } from '../CompositionBar';
import { ArchetypeFrame } from './ArchetypeFrame';
import { ArchetypeRadar } from './ArchetypeRadar';
import { ARCHETYPE_EASE, RevealSection, StatBar, StatFigure, StatGrid } from './displayPieces';
import { SignatureSpots } from './SignatureSpots';

/**
 * The owner of the page decides what going back means. PlayerArchetypesPage closes the dossier
 * there and keeps the chosen card.
 */
type ArchetypeDossierProps = { card: ArchetypeCard; onBack: () => void };

/** How a kind of player plays, and how to play against it. */
export function ArchetypeDossier({ card, onBack }: ArchetypeDossierProps) {
  // Escape and the button at the top run the same callback, so both ways out behave alike.
  useKeys({ Escape: onBack });
  // This one colour marks what is typical of the card: radar, bars, highlighted figures, spots and
  // leaks. Figures without a colour stay neutral, and the fold figures are red whatever the accent
  // is.
  const color = MANUAL_PALETTE[card.accent];
  const { style, preflop, showdown, radar } = card.pack;
  // The written list fixes the order from early to late position, whatever the order of keys in
  // rfi_by_pos. With { CO: 28, LJ: 14 } the result is LJ 14, then CO 28, and the three other
  // positions get no bar. flatMap filters and maps in one pass, because an empty array adds
  // nothing.
  const openRaises = ['LJ', 'HJ', 'CO', 'BTN', 'SB'].flatMap(position => {
    const value = preflop.rfi_by_pos[position];
    // Just undefined drops a position. A raise frequency of 0 is a real reading and keeps its bar,
    // which a plain truthiness test would lose.
    return value === undefined ? [] : [{ position, value }];
  });
  return (
    <div
      className="h-full overflow-y-auto"
      style={{ background: `radial-gradient(50% 60% at 12% 20%, ${faded(color, 12)}, transparent)` }}
    >
      <div className="mx-auto max-w-[1320px] px-6 pt-5 pb-16 max-md:px-4">
        <button
          type="button"
          // biome-ignore lint/a11y/noAutofocus: the card that was pressed is gone, and this leads back to it
          autoFocus
          onClick={onBack}
          className="type-caption -ml-2 inline-flex h-8 items-center gap-2 rounded-lg px-2 text-text-2 transition hover:bg-white/6 hover:text-text"
        >
          <ArrowLeft size={14} strokeWidth={2} aria-hidden />
          Character select
        </button>
        <div className="mt-3 flex items-start gap-8 max-lg:flex-col">
          <Identity card={card} color={color} />
          <div className="@container min-w-0 flex-1 self-stretch">
            <div className="grid gap-4 @3xl:grid-cols-2">
              <RevealSection title="Style fingerprint" delay={0.05}>
                <ArchetypeRadar axes={radar} color={color} />
                <p className="mt-2 text-center text-[13px] text-text-2 leading-5">
                  Relative to all eight. A larger shape means more extreme, not better.
                </p>
              </RevealSection>
              <RevealSection title="Pre-flop range" delay={0.1}>
                <h3 className="type-caption mb-2 text-text-2">Open-raise by position</h3>
                <div className="flex flex-col gap-1.5">
                  {openRaises.map(({ position, value }) => (
                    <StatBar key={position} label={position} value={value} color={color} />
                  ))}
                </div>
                <hr className="my-4 border-line" />
                <StatGrid>
                  <StatFigure label="3-bet" value={preflop.three_bet} color={color} />
                  <StatFigure label="4-bet" value={preflop.four_bet} color={color} />
                  <StatFigure label="Cold-call" value={preflop.cold_call} />
                  <StatFigure label="Limp" value={preflop.limp} />
                  <StatFigure label="Fold→steal" value={preflop.fold_to_steal} />
                </StatGrid>
              </RevealSection>
              <RevealSection title="Post-flop pressure" delay={0.15}>
                <h3 className="type-caption mb-2 text-text-2">Bet / barrel frequency</h3>
                <StatGrid>
                  <StatFigure label="Flop c-bet" value={style.cbet_flop} color={color} />
                  <StatFigure label="Turn barrel" value={style.barrel_turn} color={color} />
                  <StatFigure label="River barrel" value={style.barrel_river} color={color} />
                  <StatFigure label="Stab" value={style.stab_turn} />
                </StatGrid>
                <hr className="my-4 border-line" />
                <h3 className="type-caption mb-2 text-text-2">Fold to bet by street</h3>
                <StatGrid>
                  <StatFigure label="Flop" value={style.fold_to_cbet_flop} color={MANUAL_PALETTE.red} />
                  <StatFigure label="Turn" value={style.fold_to_cbet_turn} color={MANUAL_PALETTE.red} />
                  <StatFigure label="River" value={style.fold_to_cbet_river} color={MANUAL_PALETTE.red} />
                </StatGrid>
              </RevealSection>
              <RevealSection title="At showdown" delay={0.2}>
                <p className="mb-4 text-[14px] text-text-2 leading-[22px]">
                  What this archetype shows up with, board-relative, when a line reaches showdown.
                </p>
                <CompositionBar composition={showdown.composition} barFrom={0} legendFrom={0.01} />
              </RevealSection>
              <RevealSection title={`${card.name} · signature spots`} delay={0.22} isWide>
                <p className="mb-4 max-w-[76ch] text-[14px] text-text-2 leading-[22px]">
                  The specific boards and lines where this type's tendency sharpens — your concrete edges, not the field
                  average. Delta is versus the field on that exact spot.
                </p>
                <SignatureSpots name={card.name} color={color} />
              </RevealSection>
              <Leaks card={card} color={color} />
            </div>
          </div>
        </div>
      </div>
    </div>
  );
}

/**
 * Keyed by the confidence of a pack. Identity reads badge.color and badge.label without a check,
 * so a further confidence level needs an entry here first, or the page fails while rendering.
 */
const CONFIDENCE_BADGES = {
  high: { label: 'High confidence', color: MANUAL_PALETTE.green },
  medium: { label: 'Medium sample', color: MANUAL_PALETTE.gold },
  low: { label: 'Thin sample', color: MANUAL_PALETTE.grey },
};

/**
 * The left column: portrait, name, badge, three figures and advice. It is sticky only in a wide
 * window at least 960 pixels high; in a lower one it scrolls along with the page, so that a column
 * taller than the window is not pinned with its lower end out of view. The text follows the
 * portrait by a tenth of a second.
 */
function Identity({ card, color }: { card: ArchetypeCard; color: string }) {
  const { name, tagline, persona, pack } = card;
  // Icons are found by the display name, so renaming an archetype means renaming its key in
  // ARCHETYPE_ICONS too. The capital letter of the variable matters: JSX would take a lowercase
  // tag for an HTML element.
  const Icon = ARCHETYPE_ICONS[name];
  const badge = CONFIDENCE_BADGES[pack.confidence];
  // The labels also serve as React keys and must stay distinct. A missing aggression figure
  // becomes a dash, while 0 is still shown as 0, because ?? replaces just null and undefined.
  const figures = [
    { value: `${pack.player_share}%`, label: '% of field' },
    { value: pack.style.af ?? '—', label: 'postflop AF' },
    { value: pack.confidence, label: 'confidence' },
  ];
  // Worked out from the card on each render. An empty list hides the whole block with its heading.
  // The lines are their own keys, so two equal lines of advice would clash.
  const advice = archetypePlaybook(card);
  return (
    <aside className="w-[300px] shrink-0 max-lg:w-full max-lg:max-w-[640px] lg:[@media(min-height:960px)]:sticky lg:[@media(min-height:960px)]:top-5">
      <motion.div
        initial={{ opacity: 0, x: -24 }}
        animate={{ opacity: 1, x: 0 }}
        transition={{ duration: 0.55, ease: ARCHETYPE_EASE }}
      >
        <ArchetypeFrame card={card} />
      </motion.div>
      <motion.div
        initial={{ opacity: 0, y: 12 }}
        animate={{ opacity: 1, y: 0 }}
        transition={{ duration: 0.5, ease: ARCHETYPE_EASE, delay: 0.1 }}
      >
        <h1 className="type-heading mt-5 flex items-center gap-2.5">
          <Icon size={24} strokeWidth={2} style={{ color }} aria-hidden />
          {name}
        </h1>
        <p className="mt-1 text-[14px] leading-5" style={{ color }}>
          {tagline}
        </p>
        <p className="type-caption mt-2 inline-flex items-center gap-2 rounded-full border border-line-strong px-2.5 py-0.5 text-text-2">
          <span className="size-2 rounded-full" style={{ background: badge.color }} />
          {badge.label}
        </p>
        <p className="mt-3 text-[14px] text-text-2 leading-[22px]">{persona}</p>
        <dl className="mt-4 grid grid-cols-3 gap-3">
          {figures.map(({ value, label }) => (
            <div key={label}>
              <dd className="font-mono font-semibold text-[18px]">{value}</dd>
              <dt className="type-caption text-text-2">{label}</dt>
            </div>
          ))}
        </dl>
        {advice.length > 0 && (
          <div className="mt-4 border-line border-t pt-4">
            <h2 className="type-caption mb-2" style={{ color }}>
              How to play against a {name}
            </h2>
            <ul className="flex flex-col gap-1.5 text-[14px] leading-5">
              {advice.map(line => (
                <li key={line} className="flex gap-2.5">
                  <span className="mt-2 size-1.5 shrink-0 rounded-full" style={{ background: color }} />
                  {line}
                </li>
              ))}
            </ul>
          </div>
        )}
      </motion.div>
    </aside>
  );
}

/**
 * The last section of the grid, across both columns. It stays in place for an archetype without
 * leaks and then changes its title and shows a paragraph, so the page does not end abruptly after
 * the signature spots.
 */
const Leaks = ({ card, color }: { card: ArchetypeCard; color: string }) => {
  const { leaks } = card.pack;
  // The section starts to appear after 0.25 seconds and its cards from 0.3 on, each 0.05 later
  // than the one before: the third card has place 2 and waits 0.3 + 0.05 * 2 = 0.4 seconds. Titles
  // are the keys and must differ within one pack.
  return (
    <RevealSection title={leaks.length > 0 ? 'Leak-attack playbook' : 'No standout leaks'} delay={0.25} isWide>
      {leaks.length === 0 && (
        <p className="max-w-[76ch] text-text-2">
          This archetype plays close enough to a balanced strategy that no single tendency stands out as free money.
          Beat them with disciplined, position-aware poker and look for thinner edges in flow.
        </p>
      )}
      <div className="grid grid-cols-[repeat(auto-fill,minmax(min(280px,100%),1fr))] gap-3">
        {leaks.map(({ title, stat, baseline, edge, exploit }, place) => (
          <motion.article
            key={title}
            className="rounded-xl bg-white/3 px-4 py-3.5"
            initial={{ opacity: 0, y: 10 }}
            animate={{ opacity: 1, y: 0 }}
            transition={{ duration: 0.4, ease: ARCHETYPE_EASE, delay: 0.3 + 0.05 * place }}
          >
            <h3 className="flex justify-between gap-4 font-semibold text-[15px] leading-5">
              {title}
              <span className="shrink-0 font-mono text-[13px]" style={{ color }}>
                {stat}
              </span>
            </h3>
            <p className="mt-0.5 text-[12px] text-text-2">
              vs {baseline} · +{edge}
            </p>
            <p className="mt-2 flex gap-2.5 text-[14px] leading-[22px]">
              <Crosshair size={16} strokeWidth={1.75} className="mt-[3px] shrink-0" style={{ color }} aria-hidden />
              {exploit}
            </p>
          </motion.article>
        ))}
      </div>
    </RevealSection>
  );
};
