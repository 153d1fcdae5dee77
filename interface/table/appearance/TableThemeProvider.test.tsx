/*
 * Checks that a nested override wins over the stored seat style, that reading the theme outside
 * the provider throws, and that stored nulls get defaults.
 */
import { renderToString } from 'react-dom/server';
import { expect, test } from 'vitest';
import { SeatStyleOverride, TableThemeProvider, useTableTheme } from './TableThemeProvider';
import { tableAppearanceStore } from './tableAppearanceStore';
import { tableThemeValue } from './tableThemeValue';

const SeatStyle = () => useTableTheme().playerStackStyle;

test('a screen may ask for another seat style; without the provider there is none', () => {
  const table = (
    <TableThemeProvider>
      <SeatStyleOverride playerStackStyle="review">
        <SeatStyle />
      </SeatStyleOverride>
    </TableThemeProvider>
  );
  // Only the end is matched, because the provider may put its style element before the seat.
  expect(renderToString(table)).toMatch(/review$/);
  expect(() => renderToString(<SeatStyle />)).toThrow('useTableTheme must be used within TableThemeProvider');
});

test('what was stored as absent gets its meaning', () => {
  const absent = { showPlayerNames: null, chipStyle: null, showHud: null, heroSeatPosition: null };
  // Null has to be handled apart from undefined, since default values in destructuring skip it.
  // The cast lets it past the types.
  expect(tableThemeValue({ ...tableAppearanceStore.getState(), preferences: absent as never })).toMatchObject({
    showPlayerNames: true,
    chipStyle: 'classic',
    showHud: false,
    heroSeatPosition: 'bottom-right',
  });
});
