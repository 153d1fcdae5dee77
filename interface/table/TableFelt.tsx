/*
 * Draws the table's body as two rounded layers with the same tilt: the rail, and the felt set a
 * little inside it. Colours, glow and inlay come from the theme. It is memoized on the layout,
 * though a change of the theme context still draws it again.
 */
import { memo } from 'react';
import { useTableTheme } from './appearance/TableThemeProvider';
import { type Inset, insetOf, type TableLayout } from './tableLayout.view';

/**
 * Used only when the theme's outline has no shadow of its own. The two glows are added in either
 * case.
 */
const RAIL_SHADOWS =
  '0 18px 40px rgb(0 0 0 / 0.35), inset 0 2px 0 rgb(255 255 255 / 0.16), inset 0 -10px 16px rgb(0 0 0 / 0.32)';
const LIGHT_FROM_ABOVE =
  'radial-gradient(62% 68% at 50% 22%, rgb(255 255 255 / 0.09), transparent), radial-gradient(72% 88% at 50% 40%, transparent 55%, rgb(0 0 0 / 0.2))';

/** The rail and the felt, which lean back. */
export const TableFelt = memo(function TableFelt({ layout: { rail, tilt, isVertical } }: { layout: TableLayout }) {
  const { felt, outline, glow } = useTableTheme().theme;
  const layer = 'absolute rounded-[9999px]';
  // A theme without an inner glow leaves an empty entry here. It is filtered out before joining,
  // as one invalid part would void the whole `box-shadow`.
  const feltShadows = [
    'inset 0 0 0 1px rgb(0 0 0 / 0.35)',
    'inset 0 6px 22px rgb(0 0 0 / 0.32)',
    'inset 0 0 70px rgb(0 0 0 / 0.14)',
    glow.inset && `inset 0 0 120px ${glow.inset}`,
  ];
  // Percentages at the top and bottom count against the height, those at the sides against the
  // width, so equal rims need unequal numbers: 1.6% of a width of 1000 and 3% of a height of 533
  // are both about 16 px.
  return (
    <>
      <div
        className={layer}
        style={{
          inset: insetOf(rail),
          transform: tilt,
          background: outline.value,
          border: outline.border,
          boxShadow: [
            outline.boxShadow ?? RAIL_SHADOWS,
            `0 0 80px ${glow.primary}`,
            `0 0 160px ${glow.secondary}`,
          ].join(', '),
        }}
      />
      <div
        className={`table-felt ${layer}`}
        style={{
          // As wide on every side.
          inset: insetOf(rail.map((inset, side) => inset + (side % 2 === 1 ? 1.6 : isVertical ? 1.2 : 3)) as Inset),
          transform: tilt,
          backgroundColor: felt.value,
          backgroundImage: felt.gradient,
          backgroundSize: felt.backgroundSize,
          boxShadow: feltShadows.filter(Boolean).join(', '),
        }}
      >
        <div className="absolute inset-0 rounded-[inherit]" style={{ background: LIGHT_FROM_ABOVE }} />
        {felt.inlay && (
          <div className="absolute inset-[2.2%] rounded-[inherit] border" style={{ borderColor: felt.inlay }} />
        )}
      </div>
    </>
  );
});
