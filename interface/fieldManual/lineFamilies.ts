// The first rule that holds decides, so "delayed_turn_cbet" is a delayed line.
const LINE_FAMILIES = [
  { label: 'Gear-changes', words: /gear|transition/ },
  { label: 'Calldowns', words: /calldown|passive/ },
  { label: 'Raises', words: /raise/ },
  { label: 'Leads & probes', words: /lead|probe|donk/ },
  { label: 'Delayed lines', words: /delayed|stab|pfr_bet/ },
  { label: 'C-bets & barrels', words: /cbet|barrel/ },
];

/** What kind of line a family is. */
export const lineFamilyLabel = (family: string) =>
  LINE_FAMILIES.find(({ words }) => words.test(family.toLowerCase()))?.label ?? 'Other lines';
