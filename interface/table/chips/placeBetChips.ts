import { findChipOffsets, type Offset } from './chipPlacement';
import { hasArea, moved, type Rect } from './rect';

/**
 * Moves the bet chips of a drawn table off whatever they cover. The table's direct children are the `player-slot`s and the
 * `chip-slot`s in the order of the players, the `center-area` and the `table-felt`. Chips may lie on what has the attribute
 * `data-chip-pass`.
 */
export function placeBetChips(grid: HTMLElement | null) {
  const gridRect = grid?.getBoundingClientRect();
  if (!grid || !gridRect || !hasArea(gridRect)) return;
  const children = [...grid.children].filter(child => child instanceof HTMLElement);
  const withClass = (name: string) => children.filter(child => child.classList.contains(name));
  const seats = withClass('player-slot').map(seatExtent);

  const drawn = [];
  for (const [i, slot] of withClass('chip-slot').entries()) {
    const [rect, offset] = [slot.getBoundingClientRect(), offsetOf(slot)];
    if (hasArea(rect)) drawn.push({ slot, rect: moved(rect, -offset.dx, -offset.dy), offset, seat: seats[i] ?? null });
    else moveTo(slot, { dx: 0, dy: 0 });
  }
  const offsets = findChipOffsets(drawn, {
    grid: gridRect,
    felt: withClass('table-felt')[0]?.getBoundingClientRect() ?? gridRect,
    seats: seats.filter(seat => seat !== null),
    centre: withClass('center-area').flatMap(solidParts),
  });
  drawn.forEach(({ slot }, i) => {
    moveTo(slot, offsets[i]!);
  });
}

/** A seat with all that sticks out of it. Glows and layers that span the table don't count. */
export function seatExtent(slot: Element): Rect | null {
  const own = slot.getBoundingClientRect();
  if (!hasArea(own)) return null;
  const parts = [...slot.querySelectorAll('*')]
    .map(part => part.getBoundingClientRect())
    .filter(rect => hasArea(rect) && rect.width <= 4 * own.width && rect.height <= 4 * own.height);
  return {
    left: Math.min(own.left, ...parts.map(({ left }) => left)),
    top: Math.min(own.top, ...parts.map(({ top }) => top)),
    right: Math.max(own.right, ...parts.map(({ right }) => right)),
    bottom: Math.max(own.bottom, ...parts.map(({ bottom }) => bottom)),
  };
}

function solidParts(area: Element): Rect[] {
  return [...area.children].flatMap(part => {
    if (part.matches('[data-chip-pass]')) return [];
    if (part.querySelector('[data-chip-pass]')) return solidParts(part);
    const rect = part.getBoundingClientRect();
    return hasArea(rect) ? rect : [];
  });
}

const offsetOf = ({ dataset }: HTMLElement): Offset => ({
  dx: Number(dataset.clearX ?? 0),
  dy: Number(dataset.clearY ?? 0),
});

function moveTo(slot: HTMLElement, { dx, dy }: Offset) {
  const old = offsetOf(slot);
  if (old.dx === dx && old.dy === dy) return;
  slot.dataset.clearX = String(dx);
  slot.dataset.clearY = String(dy);
  // Apart from `transform`, which centres the slot.
  slot.style.translate = dx === 0 && dy === 0 ? '' : `${dx}px ${dy}px`;
}
