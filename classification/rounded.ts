/** To the nearest whole number, halves upwards. What is no number counts as 0, and so does -0. */
export const rounded = (value: number) => Math.round(value) || 0;
