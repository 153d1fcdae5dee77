/*
 * Shows the coach's breakdown as a list of sections that unfold on a click. The list decides only
 * which section starts open; from then on each section keeps its own state, so opening one leaves
 * the others as they are. A closed section shows a short preview of its content beside the label,
 * and an open one shows the content as Markdown.
 */
import { Compass, Layers, type LucideIcon, Percent, Route, Ruler, Shield, Target, Users } from 'lucide-react';
import { useState } from 'react';
import { classes } from '../../look';
import { OpenMark } from '../../pieces/OpenMark';
import { Unfolding } from '../../pieces/Unfolding';
import { CoachMarkdown } from './CoachMarkdown';
import { sectionPreview } from './linkedProse';
import type { CoachBreakdownSection } from './splitCoachBreakdown';

/**
 * Keyed by the section's type. The accent colours the icon only while the section is open.
 */
export const BREAKDOWN_SECTIONS: ReadonlyMap<string, { icon: LucideIcon; accent: string }> = new Map([
  ['ranges', { icon: Users, accent: 'text-good' }],
  ['board', { icon: Layers, accent: 'text-caution' }],
  ['math', { icon: Percent, accent: 'text-accent' }],
  ['exploits', { icon: Target, accent: 'text-accent' }],
  ['sizing', { icon: Ruler, accent: 'text-caution' }],
  ['blockers', { icon: Shield, accent: 'text-good' }],
  ['position', { icon: Compass, accent: 'text-accent' }],
  ['plan', { icon: Route, accent: 'text-good' }],
]);
/**
 * Used for a type that the map doesn't know, so such a section still gets an icon and can be
 * opened.
 */
const OTHER_SECTION = { icon: Percent, accent: 'text-text' };

/**
 * The type serves as the React key, so it must be unique among the sections. `expandFirst` goes by
 * place in the list, not by type.
 */
type BreakdownSectionListProps = { sections: readonly CoachBreakdownSection[]; expandFirst?: boolean };

/** What the coach says about each side of a decision, to be opened one by one. */
export const BreakdownSectionList = ({ sections, expandFirst = true }: BreakdownSectionListProps) => (
  <div className="divide-y divide-line">
    {sections.map((section, place) => (
      <BreakdownSection key={section.type} section={section} defaultOpen={expandFirst && place === 0} />
    ))}
  </div>
);

function BreakdownSection({ section, defaultOpen }: { section: CoachBreakdownSection; defaultOpen: boolean }) {
  const { type, label, content } = section;
  // The default counts only when the section first appears. A later change of `expandFirst` or of
  // the order doesn't open or close a section that is already there.
  const [isOpen, setOpen] = useState(defaultOpen);
  const { icon: Icon, accent } = BREAKDOWN_SECTIONS.get(type) ?? OTHER_SECTION;
  // Left empty while open, which also drops the dash before it and spares the work of making a
  // preview.
  const preview = isOpen ? '' : sectionPreview(content);
  return (
    <section>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="type-small -outline-offset-2 flex min-h-9 w-full items-center gap-2 rounded-lg text-left hover:bg-card-hover"
      >
        <Icon
          size={14}
          strokeWidth={1.75}
          className={classes('shrink-0', isOpen ? accent : 'text-text-2')}
          aria-hidden
        />
        <span className="shrink-0 font-semibold text-[11px] uppercase tracking-[0.08em]">{label}</span>
        <span className="min-w-0 flex-1 truncate text-text-2">{preview && `— ${preview}`}</span>
        <OpenMark isOpen={isOpen} isAside size={14} className="text-text-2" />
      </button>
      <Unfolding isOpen={isOpen}>
        <div className="pt-1 pb-3 pl-[22px]">
          <CoachMarkdown>{content}</CoachMarkdown>
        </div>
      </Unfolding>
    </section>
  );
}
