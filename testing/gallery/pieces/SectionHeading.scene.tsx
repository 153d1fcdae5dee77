/*
 * Shows a section heading with its accent, badge and meta filled, and a paragraph as the content
 * below.
 */
import { SectionHeading } from '../../../interface/pieces/SectionHeading';
import { ToneBadge } from '../../../interface/pieces/ToneBadge';

export const room = 'width';

export const Scene = () => (
  <SectionHeading
    title="How Ostelvan"
    accent="works"
    badge={<ToneBadge tone="hero">+4.2 BB/100</ToneBadge>}
    meta="meta"
  >
    <p className="text-text-2">Four steps, and you only do the first one.</p>
  </SectionHeading>
);
