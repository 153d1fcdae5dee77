/*
 * Keeps the streets in the order they are played and finds what comes before or after by place in
 * that list.
 */
import type { BettingStreet } from '../../../handHistory/handRecord';

export const STREETS: readonly BettingStreet[] = ['preflop', 'flop', 'turn', 'river'];

/**
 * False for the same street.
 */
export const isLater = (one: BettingStreet, other: BettingStreet) => STREETS.indexOf(one) > STREETS.indexOf(other);
/**
 * Undefined after the river.
 */
export const streetAfter = (street: BettingStreet): BettingStreet | undefined => STREETS[STREETS.indexOf(street) + 1];
/**
 * Undefined before preflop, where the place is -1.
 */
export const streetBefore = (street: BettingStreet): BettingStreet | undefined => STREETS[STREETS.indexOf(street) - 1];
