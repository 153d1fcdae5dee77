import { fillText } from '../../words/fillText';
import families from './data/pressureFamilies.json';
import type { PoolHotspot, PostflopStreet } from './hotspots';
import type { PreflopSeat } from './poolRead';

/** A kind of pressure, with the line of the player who applies it. */
type PressureFamily = {
  family: string;
  label: string;
  advice?: string;
  title: string;
  story: string | Partial<Record<PostflopStreet, string>>;
  lineKey: string | Record<PostflopStreet, string>;
};

const PRESSURE_FAMILIES = new Map((families as PressureFamily[]).map(family => [family.family, family]));

export function pressureFamily(name: string): PressureFamily {
  const family = PRESSURE_FAMILIES.get(name);
  if (!family) throw new Error(`pressureFamily: nothing is known of "${name}"`);
  return family;
}

/** Whose bet it is: his who raised before the flop, or another's. */
const BETS_OF_OTHERS = new Set(['non_pfr_lead_probe', 'checkraise_pressure']);

export const heroRoleOf = ({ pot_type, pressure_family }: PoolHotspot): PreflopSeat =>
  pot_type === 'limped' ? 'limper' : BETS_OF_OTHERS.has(pressure_family) ? 'caller' : 'aggressor';

/** What a street was like for the one who raised before the flop, and for the others. */
const STREET_TOKENS: Record<string, { aggressor: string; caller: string }> = {
  xx: { aggressor: 'x', caller: 'x' },
  cbet: { aggressor: 'b', caller: 'xc' },
  lead: { aggressor: 'c', caller: 'b' },
};

/** What the hero of a row does on each street, as in "x>xc>b". */
export function playerLineOf(row: PoolHotspot): string {
  const seat = heroRoleOf(row) === 'aggressor' ? 'aggressor' : 'caller';
  const earlier = row.line_key.split('>').slice(1);
  const last = row.facing === 'vs_checkraise' ? 'xr' : 'b';
  return [...earlier.map(token => STREET_TOKENS[token]![seat]), last].join('>');
}

/** The line's name and what happens in it. A line that differs from its family's usual one is told street by street. */
export function lineStoryOf(row: PoolHotspot): { title: string; story: string } {
  const { title, story, lineKey } = pressureFamily(row.pressure_family);
  const { street } = row;
  const size = sizeWords(row);
  const line = playerLineOf(row);
  const fill = (text: string) => fillText(text, { street, size });
  const usual = line === ofStreet(lineKey, street) && ofStreet(story, street);
  const isLed = row.pressure_family === 'non_pfr_lead_probe' && !line.endsWith('x>b');
  return {
    title: isLed ? `Lead the ${street} into the raiser` : fill(title),
    story: usual
      ? `${row.facing === 'vs_checkraise' && row.pot_type === 'limped' ? 'Limped pot. ' : ''}${fill(usual)}`
      : tell(line, row),
  };
}

const sizeWords = ({ size, size_label }: PoolHotspot) => (size === 'overbet' ? 'more than the pot' : size_label);

const ofStreet = <Text>(text: Text | Partial<Record<PostflopStreet, Text>>, street: PostflopStreet) =>
  typeof text === 'string' ? text : (text as Partial<Record<PostflopStreet, Text>>)[street];

const STEP_SENTENCES: Record<string, (street: string) => string> = {
  x: street => `The ${street} checks through.`,
  b: street => `You bet the ${street}, they call.`,
  c: street => `They lead the ${street}, you call.`,
  xc: street => `You check and call the ${street}.`,
};

const ROLE_SENTENCES: Record<PreflopSeat, string> = {
  aggressor: 'You raise pre.',
  caller: 'You are the non-raiser.',
  limper: 'Limped pot, no raiser.',
};

function tell(line: string, row: PoolHotspot): string {
  const streets = ['flop', 'turn', 'river'];
  const earlier = line.split('>').slice(0, -1);
  const told = earlier.map((token, place) => STEP_SENTENCES[token]!(streets[place]!));
  const role = heroRoleOf(row);
  const last =
    row.facing === 'vs_checkraise'
      ? `You check the ${row.street}, they bet, and you check-raise ${sizeWords(row)}.`
      : role === 'aggressor'
        ? `They check the ${row.street} — you bet ${sizeWords(row)}.`
        : `On the ${row.street} you lead out ${sizeWords(row)}.`;
  return [ROLE_SENTENCES[role], ...told, last].join(' ');
}
