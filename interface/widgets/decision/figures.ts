import { roundTo } from '../../../figures/rounding';

/** 62.5 is "63". */
export const whole = (value: number) => String(roundTo(value, 0));

/** 62.5 is "62.5", 62 is "62.0". */
export const tenths = (value: number) => roundTo(value, 1).toFixed(1);
