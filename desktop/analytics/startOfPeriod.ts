/** 2010-01-01. Whoever asks for all time names an earlier day. */
const FIRST_START = 1262304000;

/** The first second that counts. Null for all time, and for a text that is no date. */
export function startOfPeriod(startDate: string | null | undefined): number | null {
  const seconds = Math.floor(Date.parse(startDate ?? '') / 1000);
  return seconds >= FIRST_START ? seconds : null;
}
