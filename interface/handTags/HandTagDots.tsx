import { findHandTags } from './handTags';

/** The tags of a hand where there is little room: their signs alone. */
export function HandTagDots({ tags, max = 3 }: { tags: string[]; max?: number }) {
  return (
    <>
      {findHandTags(tags.slice(0, max)).map(({ id, icon, label }) => (
        <span key={id} title={label} role="img" aria-label={label}>
          {icon}
        </span>
      ))}
      {tags.length > max && <span className="text-[12px]">+{tags.length - max}</span>}
    </>
  );
}
