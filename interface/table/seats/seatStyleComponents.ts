/*
 * Maps the id of a seat style to the component that draws the seat and the one that previews it.
 * Callers can go through seatStyleOf, which answers for every string.
 */
import type { ComponentType } from 'react';
import type { TableTheme } from '../appearance/tableThemes';
import { SeatMinimal, SeatMinimalPreview } from './SeatMinimal';
import { SeatPill, SeatPillPreview } from './SeatPill';
import { SeatReview, SeatReviewPreview } from './SeatReview';
import { SeatTag, SeatTagPreview } from './SeatTag';
import type { SeatProps } from './useSeatData';

type SeatStyle = { Seat: ComponentType<SeatProps>; Preview: ComponentType<{ theme: TableTheme }> };

/**
 * A constant of its own because two ids share it.
 */
const REVIEW: SeatStyle = { Seat: SeatReview, Preview: SeatReviewPreview };
const MINIMAL: SeatStyle = { Seat: SeatMinimal, Preview: SeatMinimalPreview };

export const SEAT_STYLE_COMPONENTS: ReadonlyMap<string, SeatStyle> = new Map([
  ['pill', { Seat: SeatPill, Preview: SeatPillPreview }],
  ['minimal', MINIMAL],
  ['tag', { Seat: SeatTag, Preview: SeatTagPreview }],
  ['review', REVIEW],
  ['racer', REVIEW], // its older name
]);

/**
 * An unknown id gets the minimal style, so there is always a seat to draw.
 */
export const seatStyleOf = (id: string) => SEAT_STYLE_COMPONENTS.get(id) ?? MINIMAL;
