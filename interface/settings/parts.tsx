/*
 * Gives the settings tabs their common building blocks: a heading with a line of explanation, a
 * titled card, and a row for one action. They only arrange what they are given and hold no state.
 */
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { Card } from '../pieces/Card';
import { SectionHeading } from '../pieces/SectionHeading';

/** The parts that all tabs are made of. */

type PanelHeaderProps = { title: string; accent?: string; children: ReactNode };

/**
 * The children land inside a paragraph, so they should be text or inline elements.
 */
export const PanelHeader = ({ title, accent, children }: PanelHeaderProps) => (
  <SectionHeading title={title} accent={accent} className="mb-6">
    <p className="text-text-2">{children}</p>
  </SectionHeading>
);

/** Controls that belong together. */
export const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card className="space-y-4">
    <h3 className="type-caption text-text-2">{title}</h3>
    {children}
  </Card>
);

/**
 * Without an icon its place is dropped, and an empty or null note leaves no line. A note is
 * announced to screen readers through its status role.
 */
type DeedProps = { icon?: LucideIcon; title: string; hint: string; note?: string | null; children: ReactNode };

/** Something that can be done, with its button at the right. */
export const Deed = ({ icon: Icon, title, hint, note, children }: DeedProps) => (
  <div className="flex flex-wrap items-center gap-x-4 gap-y-3">
    {Icon && <Icon size={20} strokeWidth={1.75} className="shrink-0 text-text-2" aria-hidden />}
    <div className="type-small min-w-48 flex-1">
      <p className="font-medium">{title}</p>
      <p className="text-text-2">{hint}</p>
      {note && (
        <p role="status" className="mt-1">
          {note}
        </p>
      )}
    </div>
    {children}
  </div>
);
