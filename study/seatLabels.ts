const SEAT_WORDS: Partial<Record<string, string>> = {
  BU: 'BTN',
  BUTTON: 'BTN',
  SMALL: 'SB',
  SMALLBLIND: 'SB',
  BIG: 'BB',
  BIGBLIND: 'BB',
  CUTOFF: 'CO',
  HIJACK: 'HJ',
  LOJACK: 'LJ',
  UNDERTHEGUN: 'UTG',
};

/** For comparing seats, however they are written: "Small Blind" is "SB", "UTG+1" is "UTG1". */
export function normalizePositionName(label: string | null | undefined): string {
  const name = lettersOf(label);
  return SEAT_WORDS[name] ?? name;
}

/** As charts are asked for a seat, and as it is shown beside them. */
export function chartSeatLabel(label: string | null | undefined): string {
  const name = lettersOf(label);
  if (name === 'BU' || name === 'BUTTON') return 'BTN';
  return name === 'UTG1' ? 'UTG+1' : name;
}

/** In a sentence: "the BTN", but "UTG". */
export const theSeat = (seat: string) => (/^(?:UTG|MP)/.test(seat) ? seat : `the ${seat}`);

const lettersOf = (label: string | null | undefined) => (label ?? '').toUpperCase().replace(/[^A-Z0-9]/g, '');
