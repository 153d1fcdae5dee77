/*
 * Draws a small sign for a range bucket: a ring, a dash, a peak or three rising bars. `RoleSwatch`
 * reuses it with the colour from `RANGE_BUCKETS`, and needs an entry there for the role it is
 * given.
 */
import { RANGE_BUCKETS, type RangeBucket } from '../../poker/rangeBuckets';
import { ROLE_ICON_COLORS, ROLE_ICON_TRACK } from './readLook';

type BucketRoleIconProps = { role: RangeBucket; color?: string; size?: number };

/**
 * Places in a box of 16 by 16. Since y is 14 less the height, the tops lie at 9, 6 and 3 and the
 * bars share a base at 14.
 */
const BARS = [
  { x: 2.6, height: 5 },
  { x: 6.9, height: 8 },
  { x: 11.2, height: 11 },
];
const LINE = { fill: 'none', strokeWidth: 1.9, strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

/** What a part of his range is to the player's hand, as a sign beside its name. */
export function BucketRoleIcon({ role, color = ROLE_ICON_COLORS[role], size = 15 }: BucketRoleIconProps) {
  // For "beats" the three bars are coloured, for "pairs" the first two, and the third keeps the
  // track colour. "rest" is drawn in the track colour whatever `color` says.
  return (
    <svg viewBox="0 0 16 16" width={size} height={size} className="shrink-0" aria-hidden>
      {role === 'air' && <circle cx={8} cy={8} r={3.4} fill="none" stroke={color} strokeWidth={1.7} opacity={0.75} />}
      {role === 'rest' && <path d="M4 8h8" stroke={ROLE_ICON_TRACK} {...LINE} />}
      {role === 'draws' && <path d="M3.2 10.2 8 5.6l4.8 4.6" stroke={color} {...LINE} />}
      {(role === 'beats' || role === 'pairs') &&
        BARS.map(({ x, height }, place) => (
          <rect
            key={x}
            x={x}
            y={14 - height}
            width={2.6}
            height={height}
            rx={1.1}
            fill={place < (role === 'beats' ? 3 : 2) ? color : ROLE_ICON_TRACK}
          />
        ))}
    </svg>
  );
}

/** The same in the colour that the bucket has in a bar. */
export const RoleSwatch = ({ role, size }: Pick<BucketRoleIconProps, 'role' | 'size'>) => (
  <BucketRoleIcon role={role} color={RANGE_BUCKETS.find(({ key }) => key === role)!.color} size={size} />
);
